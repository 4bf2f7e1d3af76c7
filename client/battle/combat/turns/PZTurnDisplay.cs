/*
 * Keeps a row of pooled cards in step with the turn list of the scheduler, which decides whose
 * turn a card shows. RunInit sets the index of the first card, then slides the strip in with fresh
 * cards or flips those already there. RunOnNextTurn moves the row on by one card, and DoMoveOut
 * slides the strip away and empties it. UpdateTurnDisplayIconData marks the cards that are there
 * at the time, so Refresh follows when cards were added or turned over.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>The strip of the coming turns: a card for each, the first one for the turn that runs.</summary>
public sealed class PZTurnDisplay : Widget
{
    public static PZTurnDisplay? instance;

    const float pixelsPerTurn = 63, WideScreen = 1.6f, timeBetweenFlips = 0.04f, timeForJump = 0.3f, jumpTargetY = 12, Slides = 0.3f;

    static readonly Vector2 BorderShift = new(0, -6);
    static readonly TQPrefab Card = new(() => new PZTurnIcon().Node);

    readonly Sprite background = new("turnstrip") { Inset = 0 }, currentBorder = new("turnborder") { Size = new(68, 79), Alpha = 0 };
    readonly Node turnGrid = new("Cards");
    readonly List<PZTurnIcon> icons = [];
    readonly List<PZSkillIconData> SkillIconsData = [];
    readonly TweenPosition moveInTween = new() { From = new(0, 130, 0), Duration = Slides, Curve = Ease.OutBack };
    readonly Node strip = new("Strip");
    int numTurnsToDisplay = 6;

    /// <summary>Which of the scheduled turns the first card stands for.</summary>
    int first;

    public PZTurnDisplay()
    {
        strip.Components.Add(moveInTween);
        strip.Children.Add(new Widget { Inset = 0, Children = { background } });
        strip.Children.Add(turnGrid);
        strip.Children.Add(currentBorder);
        Children.Add(strip);
        SetSize();
        moveInTween.Sample(0);
    }

    /// <summary>It is on the screen and holds its cards.</summary>
    public bool isItIn { get; private set; }

    /// <summary>Fewer cards where there is less room.</summary>
    public void SetSize()
    {
        numTurnsToDisplay = TQUtil.screenRatio > WideScreen ? 6 : 4;
        Size = new(numTurnsToDisplay * pixelsPerTurn + 14, 72);
        while (icons.Count > numTurnsToDisplay)
        {
            icons[^1].Pool();
            icons.RemoveAt(icons.Count - 1);
        }
        for (var i = 0; i < icons.Count; i++) icons[i].Place = PlaceOf(i);
        currentBorder.Place = PlaceOf(0) + BorderShift;
        // An empty strip stays empty here, since InitAndMoveIn fills it. Both monsters must be
        // there because Init of a new card reads them.
        if (icons.Count is 0 || icons.Count == numTurnsToDisplay || PZCombatManager.instance is not { activePlayer.monster: not null, activeEnemy.monster: not null }) return;
        while (icons.Count < numTurnsToDisplay) AddIcon(PlaceOf(icons.Count));
        Refresh();
    }

    /// <summary>
    /// GetNthMove counts from currInd, so that is taken off again to get a fixed index in the list:
    /// with first 3 and currInd 4, card 0 asks for -1 and gets turn 3.
    /// </summary>
    bool IsEnemys(int card)
    {
        var scheduler = PZCombatScheduler.instance!;
        return scheduler.GetNthMove(first + card - scheduler.currInd) == CombatTurn.ENEMY;
    }

    /// <summary>Shows the order of turns anew, from the one that is taken next or, while one runs, from that.</summary>
    public Routine RunInit(PZMonster player, PZMonster enemy, bool isTurnRunning = false)
    {
        // The first battle has its own order.
        if (TQTutorialManager.IsFirstRun) return Run(Nothing());
        // GetNextMove has already moved currInd past a turn that runs, so one is taken off to keep
        // that turn on the first card.
        first = PZCombatScheduler.instance!.currInd - (isTurnRunning ? 1 : 0);
        return Run(isItIn ? InitAlreadyIn() : InitAndMoveIn());
    }

    static IEnumerator<Wait> Nothing() { yield break; }

    IEnumerator<Wait> InitAndMoveIn()
    {
        Recycle();
        SetSize();
        isItIn = true;
        while (icons.Count < numTurnsToDisplay) AddIcon(PlaceOf(icons.Count));
        Refresh();
        moveInTween.PlayForward();
        yield return Wait.Seconds(Slides);
        yield return Wait.For(MakeCurrentIconJump());
    }

    // The cards turn over one after the other, and the turns may go on meanwhile.
    IEnumerator<Wait> InitAlreadyIn()
    {
        // Owners and cards are copied before the first wait, because OnNextTurn may change both
        // icons and first between two flips.
        foreach (var (card, isEnemys) in icons.Select((card, i) => (card, IsEnemys(i))).ToArray())
        {
            Run(card.Flip(isEnemys));
            yield return Wait.Seconds(timeBetweenFlips);
        }
        // With the pause after the last card this makes 0.2 seconds, as long as a flip takes. Only
        // then does the last card have its new owner, by which marks are given.
        yield return Wait.Seconds(timeBetweenFlips * 4);
        Refresh();
    }

    /// <summary>One turn has passed.</summary>
    public Routine RunOnNextTurn() => Run(OnNextTurn());

    IEnumerator<Wait> OnNextTurn()
    {
        if (icons.Count == 0) yield break;
        // Leave gives the card back to the pool once it has faded, so it must go from icons now or
        // Recycle would pool it again.
        icons[0].Leave();
        icons.RemoveAt(0);
        // Must come before AddIcon, which looks up the new card's turn from first.
        first++;
        while (icons.Count < numTurnsToDisplay) AddIcon(PlaceOf(icons.Count + 1) + new Vector2(60, 0));
        for (var i = 0; i < icons.Count; i++) icons[i].Node.MoveTo(PlaceOf(i), Slides).With(Ease.OutBack);
        Refresh();
        yield return Wait.Seconds(Slides);
        yield return Wait.For(MakeCurrentIconJump());
    }

    IEnumerator<Wait> MakeCurrentIconJump()
    {
        if (icons.Count == 0) yield break;
        currentBorder.Place = PlaceOf(0) + BorderShift;
        currentBorder.Alpha = 1;
        yield return icons[0].Node.Jump(jumpTargetY, timeForJump);
    }

    public IEnumerator<Wait> DoMoveOut()
    {
        if (!isItIn) yield break;
        isItIn = false;
        moveInTween.PlayReverse();
        yield return Wait.Seconds(Slides);
        // RunInit may have brought the strip back during the wait; its new cards must then stay.
        if (!isItIn) Recycle();
    }

    void AddIcon(Vector2 place)
    {
        var card = TQPoolManager.instance.Get<PZTurnIcon>(Card, turnGrid);
        (card.Place, card.Alpha, card.Node.Scale) = (place, 1, Vector3.One);
        card.DisableSkillEffectIcon();
        // The count is the new card's own index only until it is added.
        card.Init(IsEnemys(icons.Count));
        icons.Add(card);
    }

    void Recycle()
    {
        foreach (var icon in icons) icon.Pool();
        icons.Clear();
        currentBorder.Alpha = 0;
    }

    /// <summary>
    /// Centres the row: six cards make a width of 392 and places from -157.5 to 157.5.
    /// </summary>
    Vector2 PlaceOf(int card) => new(-Width / 2 + 38.5f + card * pixelsPerTurn, 0);

    // Effects that last

    /// <summary>Marks the cards of the turns on which an effect still lasts.</summary>
    public void UpdateTurnDisplayIconData(List<PZSkillIconData> icons)
    {
        if (TQTutorialManager.IsOn) return;
        // Given its own list, clearing it would lose the effects.
        if (icons != SkillIconsData)
        {
            SkillIconsData.Clear();
            SkillIconsData.AddRange(icons);
        }
        foreach (var card in this.icons) card.Effects.Clear();
        var active = PZCombatManager.instance?.activePlayer?.monster?.monsterUUID;
        foreach (var effect in SkillIconsData)
            if (effect.iconsOn == TurnIconOwner.PLAYER && effect.uuid == active) Mark(effect);
        foreach (var effect in SkillIconsData)
            if (effect.iconsOn == TurnIconOwner.ENEMY) Mark(effect);
        foreach (var card in this.icons) card.ShowEffects();
    }

    /// <summary>
    /// Marks the first cards of the effect's side, one for each turn left. With 2 turns on the
    /// enemy and cards player, enemy, enemy, enemy, the second and third are marked; turns beyond
    /// the last card are dropped.
    /// </summary>
    void Mark(PZSkillIconData effect)
    {
        var turns = effect.turns;
        foreach (var card in icons)
        {
            if (turns < 1) return;
            if (card.owner != effect.iconsOn) continue;
            card.Effects.Add(effect.iconName);
            turns--;
        }
    }

    static void Refresh() => PZSkillVisualManager.Instance?.Refresh();

    protected override void OnCreate() => instance = this;

    protected override void OnDisable()
    {
        base.OnDisable();
        // Makes the next RunInit slide in with fresh cards instead of flipping an empty row.
        isItIn = false;
        moveInTween.Sample(0);
        Recycle();
    }
}
