/*
 * Shows which pairs can evolve and what the others still lack. Init reloads the pairs from the
 * evolution manager, then fills both card areas and chooses between the professors and the running
 * evolution for the side panel. Init only adds ready cards, so Reset has to come before the next
 * Init, as in Renew. The evolution to be shown next is passed on through the manager's
 * tempEvolution.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The evolution chamber's first page: pairs that can evolve now, and beside them the professors or who is evolving already; below, everybody
/// who could one day.
/// </summary>
public sealed class TQPickEvolveScreen : TQFunctionalScreen
{
    /// <summary>
    /// Side is the width of the right panel, Head the line where the upper panels end. The right
    /// one covers 16 to 360 from the right edge and the left one stops at 344 + 26 = 370, which
    /// leaves a gap of 10; the lower panel starts 10 below Head, at 196.
    /// </summary>
    const float Side = 344, Head = 186;

    public static TQPickEvolveScreen? instance;

    readonly TQMobsterGrid notReadyGrid = new() { Left = 22, Right = 18, Top = 18, Bottom = 20, EmptyText = "Nobody else can evolve" };
    readonly Grid readyToEvolveGrid = new() { CellWidth = 236, CellHeight = 152 };
    readonly ScrollView readyView = new() { Movement = Movement.Horizontal, CentersFew = true, Left = 24, Right = 18, Top = 12, Bottom = 10 };
    readonly Label noneReadyHeader = new("Nobody is ready to evolve.\nIt takes two of a kind, one of them at its top level, and a professor.", Styles.Body.In(Styles.Plum)) { Left = 40, Right = 40, Wraps = true };
    readonly Widget scientists = new() { Inset = 0 };
    readonly TQEvolutionMonster evolutionDetails = new() { Inset = 0 };
    readonly List<TQEvoScientistButton> scientistTable = [];
    readonly Label numbers = new("", Styles.Small) { Bottom = 18, Width = Side - 36 };
    readonly List<TQGoonCard> evoReadyCards = [];
    /// <summary>
    /// The group whose numbers are on show, kept so that ShowScientists can count it afresh each
    /// time the page opens.
    /// </summary>
    IReadOnlyList<MonsterProto> counted = [];

    public TQPickEvolveScreen()
    {
        instance = this;
        evolutionDetails.OnClick = ClickBottom;
        readyView.Children.Add(readyToEvolveGrid);
        scientists.Children.Add(new Label("Professors", Styles.Name) { Top = 20 });
        scientists.Children.Add(numbers);
        Children.Add(new Sprite("itemsquare") { Left = 16, Right = Side + 26, Top = 12, Height = Head - 12, Children = { readyView, noneReadyHeader } });
        Children.Add(new Sprite("itemsquare") { Right = 16, Width = Side, Top = 12, Height = Head - 12, Children = { scientists, evolutionDetails } });
        Children.Add(new Sprite("itemsquare") { Left = 16, Right = 16, Top = Head + 10, Bottom = 12, Children = { notReadyGrid } });
    }

    static TQEvolutionManager Manager => TQEvolutionManager.instance!;

    public override bool IsAvailable => TQBuildingManager.currEvoChamber is not null && TQEvolutionManager.instance is { hasEvolution: false };

    public override void Init()
    {
        // Drops what ClickBottom may have left here on an earlier visit.
        Manager.tempEvolution = null;
        // Has to come before ShowReady, which reads the manager's ReadyToEvolve.
        Manager.ReloadMonsterEvoData(throttled: false);
        notReadyGrid.Init(GoonScreenMode.PICK_EVOLVE, recycle: true);
        ShowReady();
        noneReadyHeader.Active = evoReadyCards.Count == 0;
        (scientists.Active, evolutionDetails.Active) = (!Manager.isEvolving, Manager.isEvolving);
        if (Manager.isEvolving) evolutionDetails.Init();
        else ShowScientists();
        readyView.ResetPosition();
    }

    public override void Reset()
    {
        foreach (var card in evoReadyCards) card.Pool();
        // Cards that are back in the pool must leave the list, or the next Reset would pool them a
        // second time.
        evoReadyCards.Clear();
        notReadyGrid.RecycleCards();
    }

    public TQEvoItem? GetEvoItem(string uuid) => Manager.GetEvoItem(uuid);

    /// <summary>Completes the card of one that could evolve: with its partner, and what is missing.</summary>
    public void SetUp(TQGoonCard card)
    {
        if (card.monster is not { } zindle || GetEvoItem(zindle.monsterUUID) is not { } pair) return;
        var needed = Manager.EvoChamberLevelToEvolveMonster(zindle.monster.MonsterId);
        // No chamber counts as too low. The level goes before all else: if 3 is needed and the
        // chamber has 2, the card says "Req. LVL 3" in red even when the pair is ready.
        var isLow = TQBuildingManager.currEvoChamber?.StructInfo is not { } chamber || chamber.Level < needed;
        card.TintElements(isLow);
        if (pair.GetSecondMonster is not null) card.BuddyUp(pair, isLow);
        (card.Big.BottomText.Text, card.Big.BottomText.Color) = isLow ? ($"Req. LVL {needed} {TQBuildingManager.currEvoChamber?.StructInfo.Name}", Styles.Red)
            : pair.isReadyForEvolution ? ("Ready!", Styles.Green) : (Missing(pair), Styles.Red);
    }

    /// <summary>The running evolution.</summary>
    public void ClickBottom()
    {
        Manager.tempEvolution = Manager.currEvolution;
        TQGoonScreen.instance!.TopFadeOut();
        TQGoonScreen.instance.DoShiftRight(doIcon: false);
    }

    /// <summary>
    /// Names just the first thing that is missing: the level, then the partner, then the
    /// professors. If 3 are required it says "Needs 3 professors", for 1 or less "Needs a
    /// professor".
    /// </summary>
    static string Missing(TQEvoItem pair) => !Evolving.HasLevel(pair.GetMainMonster.growth) ? $"Needs L{pair.GetMainMonster.monster.MaxLevel}" : pair.GetSecondMonster is null ? "Needs a partner"
        : pair.GetMainMonster.monster.NumCatalystMonstersRequired is > 1 and var all ? $"Needs {all} professors" : "Needs a professor";

    void ShowReady()
    {
        foreach (var pair in Manager.ReadyToEvolve)
        {
            var card = TQMobsterGrid.GetNewGoonCard(pair.GetMainMonster, GoonCardMode.PICK_EVOLVE, readyToEvolveGrid.Node);
            card.ShowReadyToEvolve(card.Big.BottomText.Text, card.Big.BottomText.Color);
            evoReadyCards.Add(card);
        }
        readyToEvolveGrid.Reposition();
    }

    void ShowScientists()
    {
        // The buttons are made once, the first time that this panel is needed; later visits only
        // refresh them.
        if (scientistTable.Count == 0) MakeScientists();
        foreach (var group in scientistTable) group.Refresh();
        ShowNumbers(counted);
    }

    // Each element has its own.
    void MakeScientists()
    {
        var kinds = TQDataManager.instance.GetAll<MonsterProto>().Values;
        // Professors are found through the others: a kind is one if some kind with a next form
        // names it as its catalyst.
        var wanted = kinds.Where(static kind => kind.EvolutionMonsterId > 0).Select(static kind => kind.EvolutionCatalystMonsterId).ToHashSet();
        foreach (var group in kinds.Where(kind => wanted.Contains(kind.MonsterId)).GroupBy(static kind => kind.MonsterElement).OrderBy(static group => group.Key))
        {
            // Count is read before the button joins the list, so they stand at 18, 70, 122 and so
            // on.
            var button = new TQEvoScientistButton([.. group.OrderBy(static kind => kind.EvolutionLevel)], ShowNumbers)
            {
                Left = 18 + scientistTable.Count * 52, Top = 52,
            };
            scientistTable.Add(button);
            scientists.Children.Add(button);
            if (scientistTable.Count == 1) button.OnClick!();
        }
    }

    void ShowNumbers(IReadOnlyList<MonsterProto> group)
    {
        counted = group;
        numbers.Text = string.Join(", ", group.Select(static kind => $"{kind.DisplayName} {TQEvoScientistButton.Free(kind)}"));
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Goon.OnEvolutionComplete, Renew);
        Hear(ref TQActionManager.Goon.OnMonsterListChanged, notReadyGrid.RefreshSoon);
    }

    void Renew(PZMonster evolved)
    {
        // The event also arrives while another page is up; that one is left alone, as Init builds
        // this page anew when it opens.
        if (TQGoonScreen.instance?.currentScreenComponent != this) return;
        Reset();
        Init();
    }
}
