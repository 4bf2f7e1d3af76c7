/*
 * Shows the current squad war in a popup, with its pictures and time or the waiting reward on the
 * left, and the ranking on the right. Opening it, or a change in the war or in the player's squad,
 * leads to Refresh, which empties the list and starts over. LoadData then runs Fetch, whose answer
 * goes to UpdateTable, and Update calls LoadData again when the player scrolls near the end. The
 * fields shown, listed, highestRankToShow and moreScoresAvailable describe the list as it stands,
 * so Refresh renews them together. A routine of its own renews the time every second.
 */
using Com.Sorvik.Proto;
using Engine;
using RankingStatus = Com.Sorvik.Proto.FetchTournamentLeaderboardResponseProto.Types.FetchTournamentLeaderboardStatus;

namespace Brindlecove;

/// <summary>The squad war: how long it goes on, who leads, where the player's squad stands, and what it has won in the end.</summary>
public sealed class TQClanEventLeaderboardPopup : PopupWindow, IUpdate
{
    const int HIGHEST_RANK_INCREMENT = 25;
    /// <summary>
    /// The left panel ends at 24 + 404 = 428, and the right column begins 20 further on. That
    /// column is 1088 - 448 - 24 = 616 wide, enough for rows of 580.
    /// </summary>
    const float Side = 404, List = 448;

    /// <summary>How near to its end the list asks for more.</summary>
    const float Ahead = 120;

    readonly Sprite headerBGImage = new() { Top = 16 }, eventInfoImage = new() { Top = 86 };
    readonly Label title = new("", Styles.White(36)) { Top = 172, Width = Side - 32 }, timeLeftLabel = new("", Styles.Dark(22)) { Top = 250 };
    readonly IconText SquadEventReaminingTime = new("icon-clock", "", Styles.Dark(34), 44) { Top = 280 };
    readonly Widget about = new() { Inset = 0 };
    readonly MiniEventCollectRewardSection collectSection = new(isTall: true) { Left = 16, Right = 16, Top = 140, Bottom = 20 };
    readonly Widget yourRanking = new() { Left = List, Right = 24, Top = 20, Height = 98 }, leaderboard = new() { Left = List, Right = 24, Bottom = 24 };
    readonly TQClanEventLeaderboardItem MyLeaderboardItem = new() { Left = 0, Top = 38 };
    readonly ScrollList grid = new() { Left = 0, Right = 0, Top = 38, Bottom = 0, Gap = 8 };
    readonly Widget tableLoadingIndicator = new() { Name = "More", Size = new(TQClanEventLeaderboardItem.Wide, 60), Children = { new Spinner { Size = new(48, 48) } } };
    readonly MenuButton again = new("green", "Try Again") { Size = new(200, 56) };
    /// <summary>
    /// The ids of the squads that have a row, so that a longer answer adds just the new ones.
    /// </summary>
    readonly HashSet<string> listed = [];

    int highestRankToShow;
    bool moreScoresAvailable, eventTriggered;
    Routine? refreshing;
    UserTournament? shown;

    public TQClanEventLeaderboardPopup() : base("", new(1088, 596))
    {
        (Name, Ribbon.Active) = ("SquadWar", false);
        again.OnClick = LoadData;
        about.Children.Add(title);
        about.Children.Add(timeLeftLabel);
        about.Children.Add(SquadEventReaminingTime);
        about.Children.Add(EarnPointsButton = new MenuButton("green", "Earn Points") { Bottom = 100, Size = new(340, 68), OnClick = OpenEarnPointsTab });
        about.Children.Add(ViewRewardsButton = new MenuButton("purple", "View Rewards", "giftitem") { Bottom = 20, Size = new(340, 68), OnClick = static () => new TQClanEventRewardsPopup().Open() });
        Children.Add(new Sprite("panel-inset") { Left = 24, Top = 24, Bottom = 24, Width = Side, Children = { eventInfoImage, headerBGImage, about, collectSection } });
        yourRanking.Children.Add(new Label("Your Ranking", Styles.Heading) { Left = 0, Top = 0 });
        yourRanking.Children.Add(MyLeaderboardItem);
        leaderboard.Children.Add(new Label("Leaderboard", Styles.Heading) { Left = 0, Top = 0 });
        leaderboard.Children.Add(grid);
        Children.Add(yourRanking);
        Children.Add(leaderboard);
    }

    /// <summary>Where the way to points and to the rewards is shown.</summary>
    public MenuButton EarnPointsButton { get; }
    public MenuButton ViewRewardsButton { get; }

    /// <summary>Opens it over the town.</summary>
    public static TQClanEventLeaderboardPopup ShowLeaderboard()
    {
        // The node is kept in TQPopupManager and opened again the next time, so OnEnable has to
        // bring old contents up to date.
        var popup = (TQPopupManager.instance.popups.clanLeaderboardPopup ??= new TQClanEventLeaderboardPopup().Node).Get<TQClanEventLeaderboardPopup>()!;
        popup.Open();
        return popup;
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.ClanEvent.ClanEventIsAvailable, Refresh);
        Hear(ref TQActionManager.ClanEvent.ClanEventHasEnded, Refresh);
        Hear(ref TQActionManager.ClanEvent.ClanEventTierAvailableOrRedeemed, Refresh);
        Hear(ref TQActionManager.ClanEvent.ClanEventIsUnavailable, Refresh);
        Hear(ref TQActionManager.Clan.OnPlayerClanChange, OnPlayerClanChange);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Lets Report record the ranking once for this opening, however many answers follow.
        eventTriggered = false;
        if (TQClanEventManager.Instance is { currentTournament: null or { secondsTillCoolDownEnd: < 0 } } wars) wars.fetchTournaments();
        if (TQClanEventManager.Instance?.currentTournament is { } war) TQSolvaneManager.instance?.RecordSquadWarView(war.tournament.Title);
        Refresh();
        Run(UpdateTimeRemainingLabel());
    }

    void IUpdate.Update()
    {
        var view = grid.View;
        // The sum is what lies below the visible part, with ClipOffset.Y falling as the list
        // scrolls down. 25 rows are 25 * 60 + 24 * 8 = 1692 high; in a view of 400 at an offset of
        // -1200, 92 remain, which is less than 120, so more is loaded. A fetch that is still
        // running holds this back.
        if (moreScoresAvailable && refreshing is not { Done: false } && view.ContentBounds.Height - view.Height + view.ClipOffset.Y < Ahead) LoadData();
    }

    // It stays open: whatever has changed is shown anew.
    void Refresh()
    {
        // An answer to the earlier request must not fill the list that is emptied here.
        refreshing?.Stop();
        shown = TQClanEventManager.Instance?.currentTournament;
        // Taking a row out changes Children, so the loop goes over a copy.
        foreach (var row in grid.Content.Node.Children.ToArray()) row.Parent = null;
        listed.Clear();
        highestRankToShow = 0;
        moreScoresAvailable = false;
        ShowOwn(null);
        ShowLast(tableLoadingIndicator);
        // Without a war the spinner stays in the list until a later Refresh finds one.
        if (shown is null) return;
        ShowPictures(shown.tournament);
        ShowTimeLeft();
        var waiting = shown.pendingRewards;
        collectSection.Active = waiting is { Reward.Count: > 0 };
        about.Active = !collectSection.Active;
        // A granted claim raises ClanEventIsUnavailable, which leads back to Refresh, so the
        // section needs no clearing here.
        if (collectSection.Active) collectSection.Show("Your Rewards are Ready", waiting!.Reward, TQClanEventManager.Instance!.handleRedeemTournamentRewardInitiatedByUserWithDelegate);
        LoadData();
    }

    void OnPlayerClanChange(string clanUuid, UserClanStatus status, int clanIconId) => Refresh();

    void ShowPictures(TournamentRecordProto war)
    {
        title.Text = war.Title;
        var bundle = TQUtil.StripExtensions(war.AnimatedConfig);
        TQSpriteUtil.instance?.SetSprite(bundle, TQUtil.StripExtensions(war.HeaderIcon), headerBGImage, after: () => headerBGImage.Within(Side - 16, 114));
        TQSpriteUtil.instance?.SetSprite(bundle, TQUtil.StripExtensions(war.FooterIcon), eventInfoImage, after: () => eventInfoImage.Within(Side - 24, 114));
    }

    void LoadData()
    {
        // The request names no starting place, so the whole top is asked for again with 25 more:
        // 25, 50, 75. The war must be known by now; Refresh checks it, and Update and the button
        // lead here only after an earlier Fetch.
        highestRankToShow += HIGHEST_RANK_INCREMENT;
        ShowLast(tableLoadingIndicator);
        refreshing = Run(Fetch(shown!.tournament));
    }

    IEnumerator<Wait> Fetch(TournamentRecordProto war)
    {
        yield return UWSNetworkManager.Instance.Ask(new FetchTournamentLeaderboardRequestProto { Sender = TQWhiteboard.localMup, TournamentId = war.TournamentId, MaxSize = highestRankToShow }, out Answer<FetchTournamentLeaderboardResponseProto> answer);
        if (answer.Reply is { Status: RankingStatus.Success } reply)
        {
            Report(war, reply.OwnRanking);
            UpdateTable(reply);
            yield break;
        }
        // The count goes back by one step, so Try Again asks for the same number: 50 falls to 25
        // and rises to 50 again. With moreScoresAvailable off, Update does not repeat a failed
        // request in every frame.
        TQUtil.LogError($"Problem FetchTournamentLeaderboardResponseProto : {answer.Reply?.Status}");
        (moreScoresAvailable, highestRankToShow) = (false, highestRankToShow - HIGHEST_RANK_INCREMENT);
        ShowLast(again);
    }

    void Report(TournamentRecordProto war, LimitedLeaderboardClanProto? own)
    {
        if (own is null || eventTriggered) return;
        eventTriggered = true;
        TQSolvaneManager.instance?.RecordSquadWarLeaderboardViewScreenView(war.Title, own.Rank, own.LatestScore, shown!.secondsTillCoolDownEnd);
    }

    void UpdateTable(FetchTournamentLeaderboardResponseProto reply)
    {
        ShowLast(null);
        ShowOwn(reply.OwnRanking);
        // A full answer means that there may be more. If 50 are asked for and 43 come, the list
        // has ended; if exactly 50 exist, a further request for 75 finds that out.
        moreScoresAvailable = reply.Rankings.Count >= highestRankToShow;
        foreach (var line in reply.Rankings)
        {
            if (!listed.Add(line.ClanInfo.ClanUuid)) continue;
            var row = new TQClanEventLeaderboardItem();
            row.Init(line);
            grid.Children.Add(row);
        }
        grid.View.UpdateBars();
    }

    // Whoever is in no squad has more room for the others.
    void ShowOwn(LimitedLeaderboardClanProto? own)
    {
        yourRanking.Active = own is not null;
        // 130 is the top of the own ranking, 20, with its height of 98 and a gap of 12.
        leaderboard.Top = own is null ? 20 : 130;
        if (own is not null) MyLeaderboardItem.Init(own);
    }

    void ShowLast(Widget? row)
    {
        // Spinner and button share the last place, so both are taken out before one is put in;
        // null leaves neither.
        tableLoadingIndicator.Node.Parent = again.Node.Parent = null;
        if (row is not null) grid.Children.Add(row);
    }

    IEnumerator<Wait> UpdateTimeRemainingLabel()
    {
        while (true)
        {
            ShowTimeLeft();
            yield return 1;
        }
    }

    void ShowTimeLeft()
    {
        // The first arm that fits wins. A running war shows the time to its end. After that a
        // negative CoolDown gives "coming soon", a break still going on is counted down, and
        // otherwise "ended" stands alone, with the clock hidden because its text is empty.
        var (label, time) = shown switch
        {
            null => ("", ""),
            { hasTournamentEnded: false } => ("time left:", TQUtil.TimeStringShort(shown.secondsTillTournamentEndTime)),
            { tournament.CoolDown: < 0 } => ("time left:", "coming soon"),
            { secondsTillCoolDownEnd: > 0 } => ("next in:", TQUtil.TimeStringShort(shown.secondsTillCoolDownEnd)),
            _ => ("ended", ""),
        };
        timeLeftLabel.Text = label;
        SquadEventReaminingTime.Active = time.Length > 0;
        SquadEventReaminingTime.Text = time;
    }

    static void OpenEarnPointsTab()
    {
        // Points are earned in the mini event's popup, so a notice takes its place when no such
        // event is on show.
        if (TQMiniEventManager.instance is { HasEventEnded: false, IsButtonShown: true })
        {
            TQActionManager.Popup.CloseAllPopups?.Invoke();
            TQMiniEventPopup.ShowPopup().EarnPointTabOnTap();
        }
        else
            TQPopupManager.CreatePopup("No Event!", "New Event starting soon, try again later!", ["Okay"], ["greymenuoption"],
                [static () => TQActionManager.Popup.CloseAllPopups?.Invoke()], topCloseButton: true);
    }
}
