/*
 * Shows the three places of the team above the list of Zindles that could join, with the squad
 * section beside the places. Choices go to the roster in TQMonsterManager, and the events bound in
 * Listen bring the changes back: OnMobsterAdded and OnMobsterRemoved refresh the places, while
 * MoveIntoSlot and MoveIntoList move the cards themselves. A teamSlot counts from 1 and playerTeam
 * from 0, so each step between them needs a shift by one. LayOutTeam divides the row, and
 * currentSelectedTeamCard tells which place stays open while the squad section takes its share.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The three that fight, above all others that could. A tap brings one into the team, another tap on it there tells more.</summary>
public sealed partial class TQTeamScreen : TQFunctionalScreen
{
    const float Gap = 14, Collapsed = 136;

    public static TQTeamScreen? instance;

    readonly TQMobsterGrid mobsterGrid = new() { Left = 22, Right = 18, Top = 18, Bottom = 20 };
    readonly Widget teamCardsGrid = new() { Left = 18, Right = 18, Top = 16, Bottom = 18 };

    public TQTeamScreen()
    {
        instance = this;
        foreach (var place in playerTeam)
        {
            place.OnAdd = AddStrongest;
            teamCardsGrid.Children.Add(place);
        }
        Children.Add(new Sprite("itemsquare") { Left = 16, Right = 16, Top = 12, Height = 174, Children = { teamCardsGrid, clanRequestSection } });
        Children.Add(new Sprite("itemsquare") { Left = 16, Right = 16, Top = 196, Bottom = 12, Children = { mobsterGrid } });
        foreach (var part in (Widget[])[clanRequestCard, requestButton, speedupButton, donateTimeLabel]) clanRequestSection.Children.Add(part);
        requestButton.OnClick = () => RequestZindleButtonOnTap(requestButton);
        speedupButton.OnClick = () => RequestZindleButtonOnTap(speedupButton);
        // The plus acts as whichever button is shown, so while the countdown runs it stands for
        // paying with gems.
        clanRequestCard.OnAdd = () => RequestZindleButtonOnTap(requestButton.Active ? requestButton : speedupButton);
    }

    public TQMobsterGrid Grid => mobsterGrid;

    public TQGoonTeamCard[] playerTeam { get; } = [new(1), new(2), new(3)];

    /// <summary>The place that shows its details while there is room for one only.</summary>
    public int currentSelectedTeamCard { get; private set; }

    /// <summary>The first place that nobody has.</summary>
    public TQGoonTeamCard? firstOpenCard => Array.Find(playerTeam, place => place.goon is not { monster.MonsterId: > 0 });

    public override bool IsAvailable => true;

    public override void Init()
    {
        // Needed before UpdateTeamSlotViews at the end, which works out the countdown from it.
        LastTeamDonateSolicitationTime = Math.Max(0, TQWhiteboard.localUser?.LastTeamDonationSolicitation ?? 0);
        mobsterGrid.Init(GoonScreenMode.TEAM, recycle: true);
        // With an unusable member on the team, HasFighter decides between advice to clear the
        // place and advice to wait for the hospital. Without one, an empty list is taken to mean
        // that everybody is on the team already.
        mobsterGrid.EmptyText = TQMonsterManager.instance?.userTeam.Any(static member => member is { monster.MonsterId: > 0 } && !TQUtil.IsUsable(member)) == true
            ? TQUtil.HasFighter ? "Whoever cannot fight must leave the team first.\nTap the red minus, and go on with the others!" : "Nobody here can fight now.\nWhoever is hurt gets well in the hospital!"
            : "All your Heroes are on the team.\nWin more of them in battle!";
        currentSelectedTeamCard = 0;
        // The roster must have an entry for each of the three places, null for a free one. Init
        // shows the details of each place, and Reposition, called through UpdateTeamSlotViews,
        // then hides those of the closed ones.
        for (var i = 0; i < playerTeam.Length; i++) playerTeam[i].Init(TQMonsterManager.instance?.userTeam[i]);
        RefreshTitle();
        UpdateTeamSlotViews(reposition: true);
    }

    public override void Reset() => mobsterGrid.RecycleCards();

    public void RefreshTitle() => TQGoonScreen.instance?.title =
        $"{TQLocalizationManager.Get("Team")} ({TQMonsterManager.instance?.currTeamPower}/{TQMonsterManager.TeamCostLimit} POWER)";

    /// <summary>A tap on a member: all about it, or its details first where they are hidden.</summary>
    public void TeamGoonCardOntap(PZMonster goon)
    {
        // With the squad section shown and the first place open, a tap on the member in slot 3
        // only calls Select(2); a second tap opens the popup.
        if (!showsClanDonateZindleSection || goon.teamSlot == currentSelectedTeamCard + 1) TQGoonInfoPopup.Open(goon);
        else Select(goon.teamSlot - 1);
    }

    // Whoever does not choose gets the strongest who leaves enough power for the other free places, or is told why nobody can join.
    void AddStrongest()
    {
        // FindAll keeps the order of the list, so each search below takes the first match in that
        // order.
        var (roster, able) = (TQMonsterManager.instance!, mobsterGrid.legitMonsters.FindAll(static zindle => zindle is { isAvailable: true, currHP: >= 1 }));
        // The free power is split among the empty places: a limit of 100 with 40 used and two
        // places empty gives 30 each. Math.Max prevents a division by zero when none is empty.
        var share = (TQMonsterManager.TeamCostLimit - roster.currTeamPower) / Math.Max(1, playerTeam.Count(static place => place.goon is null));
        // The choice widens in steps: within the share, then within the whole limit, then simply
        // the first. The last may cost too much, and it is left to AddToTeam to take it or not.
        // With nobody able, nothing happens.
        if ((able.Find(zindle => zindle.teamCost <= share) ?? able.Find(roster.FitsPowerLimit) ?? able.FirstOrDefault()) is not { } zindle) return;
        // One that has a card joins through it; for one without, the roster is changed directly
        // and the list has to be refreshed.
        if (CardOf(zindle) is { } card) card.AddToTeam();
        else if (roster.AddToTeam(zindle)) mobsterGrid.RefreshSoon();
    }

    void Select(int selected)
    {
        currentSelectedTeamCard = selected;
        for (var i = 0; i < playerTeam.Length; i++)
        {
            playerTeam[i].HideRightSideDetails(i == selected, instant: false);
            if (i == 0) continue;
            // Places up to the selected one go left and later ones right, so the room opens just
            // behind the selected portrait. With 1 selected, place 1 goes left and place 2 right.
            if (selected >= i) playerTeam[i].MoveLeft();
            else playerTeam[i].MoveRight();
        }
    }

    /// <summary>The card goes from the list to the place that its Zindle has got.</summary>
    internal void MoveIntoSlot(TQGoonCard card)
    {
        // The roster must have set teamSlot before this; a 0 would give index -1 and throw.
        var slot = card.monster!.teamSlot - 1;
        mobsterGrid.TakeOut(card);
        card.SetParent(playerTeam[slot].CardPlace);
        card.ShiftBigToMedium();
        card.Medium.Health.Active = true;
        // Closes the place unless it is the selected one. Without the squad section this call does
        // nothing.
        playerTeam[slot].HideRightSideDetails(slot == currentSelectedTeamCard, instant: true);
    }

    internal void MoveIntoList(TQGoonCard card)
    {
        card.ShiftMediumToBig();
        mobsterGrid.PutBack(card);
    }

    internal TQGoonCard? CardOf(PZMonster goon) => mobsterGrid.FindCard(goon);

    protected override void Listen()
    {
        Hear(ref TQActionManager.Goon.OnMonsterAddTeam, OnMobsterAdded);
        Hear(ref TQActionManager.Goon.OnMonsterRemoveTeam, OnMobsterRemoved);
        Hear(ref TQActionManager.Goon.OnMonsterRemovedFromPlayerInventory, OnMonsterRemovedFromInventory);
        Hear(ref TQActionManager.Goon.OnMonsterFinishHeal, OnMonsterFinishHeal);
        Hear(ref TQActionManager.Goon.OnMonsterListChanged, mobsterGrid.RefreshSoon);
        Hear(ref TQActionManager.Clan.OnPlayerClanChange, OnPlayerClanChange);
        Hear(ref TQActionManager.ResponseHandlers.OnUpdateUserClient, UpdateUserClientHandler);
    }

    void OnMobsterAdded(PZMonster goon)
    {
        playerTeam[goon.teamSlot - 1].Init(goon);
        ShowFirstEmpty();
        RefreshTitle();
    }

    void OnMobsterRemoved(PZMonster goon)
    {
        for (var i = 0; i < playerTeam.Length; i++)
        {
            // The place is found by its Zindle and not by teamSlot, so the result does not depend
            // on what the slot number says by now.
            if (playerTeam[i].goon != goon) continue;
            playerTeam[i].Init(null);
            // Init has just shown the labels of an empty place, so a closed one must hide them
            // again.
            playerTeam[i].HideRightSideDetails(i == currentSelectedTeamCard, instant: true);
        }
        ShowFirstEmpty();
        RefreshTitle();
    }

    void OnMonsterRemovedFromInventory(string userMonsterUuid)
    {
        foreach (var place in playerTeam)
            if (place.goon is { } goon && goon.monsterUUID == userMonsterUuid) OnMobsterRemoved(goon);
    }

    // The list shows by itself who is well again. A member stands outside it, and does not make room for anybody any more.
    void OnMonsterFinishHeal(PZMonster goon)
    {
        if (Array.Find(playerTeam, place => place.goon == goon) is not { } place) return;
        // Writes the name afresh, which drops the healing note that SetBottomLabel had appended to
        // it.
        place.Init(goon);
        CardOf(goon)?.Init(goon, GoonCardMode.TEAM);
        RefreshTitle();
        mobsterGrid.RefreshSoon();
    }

    void ShowFirstEmpty()
    {
        // A change in one place can move the first free one: if place 1 empties while place 2 is
        // free, place 2 must lose its invitation. So all are told again.
        foreach (var place in playerTeam) place.SetAsFirstEmpty(place == firstOpenCard);
    }

    // Three equal places; or one with its details, two without, and the squad's section.
    void LayOutTeam()
    {
        var (room, count) = (teamCardsGrid.Width, playerTeam.Length);
        // Without a width there is nothing to divide yet; OnResize calls again when the size
        // changes.
        if (room <= 0) return;
        // For a room of 600, the open place gets 600 - 2 * (136 + 14) = 300 beside the squad
        // section. Without the section each place gets (600 - 2 * 14) / 3, about 190.
        var wide = showsClanDonateZindleSection ? room - (count - 1) * (Collapsed + Gap) : (room - (count - 1) * Gap) / count;
        for (var i = 0; i < count; i++)
        {
            // Both offsets count from the left edge of the row. In a room of 600 with the section
            // shown, place 1 stands at 150 or 314 and place 2 at 300 or 464, where its 136 end
            // exactly at 600.
            var (left, right) = showsClanDonateZindleSection
                ? (i * (Collapsed + Gap), i == 0 ? 0 : wide + Gap + (i - 1) * (Collapsed + Gap))
                : (i * (wide + Gap), i * (wide + Gap));
            var isOpen = !showsClanDonateZindleSection || i == currentSelectedTeamCard;
            // Half the room is taken off because positions count from the middle of the grid: in a
            // room of 600 the first place starts at -300.
            playerTeam[i].LayOut(left - room / 2, right - room / 2, wide, Collapsed, isOpen);
            playerTeam[i].Height = teamCardsGrid.Height;
        }
    }

    protected override void OnResize()
    {
        FitSection();
        LayOutTeam();
    }
}
