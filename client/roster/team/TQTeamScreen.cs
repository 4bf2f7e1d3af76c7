using Engine;

namespace Brindlecove;

/// <summary>The three that fight, above all others that could.</summary>
public sealed class TQTeamScreen : TQFunctionalScreen
{
    public static TQTeamScreen? instance;

    readonly TQMobsterGrid mobsterGrid = new() { Left = 20, Right = 16, Top = 18, Bottom = 10 };
    readonly Widget slots = new() { Left = 20, Right = 20, Top = 18, Bottom = 18 };

    public TQTeamScreen()
    {
        instance = this;
        foreach (var slot in playerTeam) slots.Children.Add(slot);
        Children.Add(new Sprite("itemsquare") { Left = 16, Right = 16, Top = 12, Height = 176, Children = { slots } });
        Children.Add(new Sprite("itemsquare") { Left = 16, Right = 16, Top = 198, Bottom = 14, Children = { mobsterGrid } });
    }

    public TQGoonTeamCard[] playerTeam { get; } = [new(1), new(2), new(3)];

    /// <summary>The first place that nobody has.</summary>
    public TQGoonTeamCard? firstOpenCard => Array.Find(playerTeam, place => place.goon is not { monster.MonsterId: > 0 });

    public override bool IsAvailable => true;

    public override void Init()
    {
        for (var i = 0; i < playerTeam.Length; i++) playerTeam[i].Init(TQMonsterManager.instance?.userTeam[i], instant: true);
        mobsterGrid.Init(GoonScreenMode.TEAM, recycle: true);
        RefreshTitle();
    }

    public override void Reset() => mobsterGrid.RecycleCards();

    public void UpdateTeamSlotViews(bool reposition) { }

    public void RefreshTitle()
    {
        var team = TQMonsterManager.instance;
        TQGoonScreen.instance?.title = $"{TQLocalizationManager.Get("Team")} ({team?.currTeamPower}/{TQMonsterManager.TeamCostLimit} POWER)";
    }

    public void TeamGoonCardOntap(PZMonster goon) => TQGoonInfoPopup.Open(goon);

    /// <summary>The card goes from the list to the place that its Zindle has got.</summary>
    internal void MoveIntoSlot(TQGoonCard card)
    {
        mobsterGrid.TakeOut(card);
        card.SetParent(playerTeam[card.monster!.teamSlot - 1].CardPlace);
        card.Medium.Health.Active = true;
        card.ShiftBigToMedium();
    }

    internal void MoveIntoList(TQGoonCard card)
    {
        mobsterGrid.PutBack(card);
        card.ShiftMediumToBig();
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Goon.OnMonsterAddTeam, OnMobsterAdded);
        Hear(ref TQActionManager.Goon.OnMonsterRemoveTeam, OnMobsterRemoved);
    }

    void OnMobsterAdded(PZMonster goon)
    {
        playerTeam[goon.teamSlot - 1].Init(goon, instant: true);
        RefreshTitle();
    }

    void OnMobsterRemoved(PZMonster goon)
    {
        foreach (var place in playerTeam)
            if (place.goon == goon) place.Init(null, instant: true);
        RefreshTitle();
    }

    protected override void OnResize()
    {
        for (var i = 0; i < playerTeam.Length; i++)
        {
            var width = (slots.Width - 2 * 16) / 3;
            playerTeam[i].Left = i * (width + 16);
            playerTeam[i].Width = width;
        }
    }
}
