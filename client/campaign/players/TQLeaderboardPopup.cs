/*
 * Loads the ranking in pages and shows the chosen player's profile beside it. Opening it clears
 * the list and asks for the first page; after that Update looks in each frame whether the end of
 * the list is near. LoadData sets the range of ranks, Refresh waits for the server, and
 * UpdateTable adds the rows. Three flags hold Update back: a request under way, a list that is
 * complete, and a failure that waits for the player to try again.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>All players by their strength, a page at a time while the list is scrolled, and beside it the one who was tapped.</summary>
public sealed class TQLeaderboardPopup : PopupWindow, IUpdate
{
    const int HIGHEST_RANK_INCREMENT = 25;

    /// <summary>How near to its end the list asks for more.</summary>
    const float Ahead = 120;

    readonly TQLeaderboardItem MyLeaderboardItem = new() { Left = 32, Top = 52 };
    readonly ScrollList grid = new() { Left = 32, Right = 24, Top = 158, Bottom = 24, Gap = 6 };
    readonly TQProfileCard profile = new() { Right = 0, Top = 0 };
    /// <summary>
    /// Both take turns as the last row of the list, and ShowLast puts them in and out.
    /// </summary>
    readonly Widget tableLoadingIndicator = Last(new Spinner { Size = new(48, 48) }), again;
    /// <summary>
    /// The ids of all players who have a row, used to keep anyone from being listed twice.
    /// </summary>
    readonly List<string> listed = [];
    TQLeaderboardItem? chosen;
    int highestRankShown, highestRankToShow;
    bool waitingforServer, isComplete, hasFailed, eventTriggered;

    public TQLeaderboardPopup() : base("Leaderboard", new(1096, TQProfileCard.High))
    {
        // Two panels in place of one.
        (Frame.SpriteName, Frame.Solid, Ribbon.Active) = ("", false, false);
        again = Last(new MenuButton("green", "Try Again")
        {
            Size = new(200, 56),
            OnClick = () =>
            {
                // Update asks for nothing while this is set, so a failed request is not repeated
                // in every frame. Only this button or a new opening clears it.
                hasFailed = false;
                LoadData();
            },
        });
        MyLeaderboardItem.OnClick = ShowMe;
        Children.Add(new Sprite("itemsquare")
        {
            Left = 0, Top = 0, Size = new(548, TQProfileCard.High), Solid = true,
            Children = { new Label("Your Ranking", Styles.Heading) { Left = 32, Top = 18 }, MyLeaderboardItem, new Label("Leaderboard", Styles.Heading) { Left = 32, Top = 122 }, grid },
        });
        Children.Add(profile);
        Components.Add(new AskPermission(2));
    }

    /// <summary>Who is in the list, from the strongest on.</summary>
    public IReadOnlyList<string> Listed => listed;

    protected override void OnEnable()
    {
        base.OnEnable();
        foreach (var row in grid.Content.Node.Children.ToArray()) row.Parent = null;
        listed.Clear();
        highestRankShown = highestRankToShow = 0;
        waitingforServer = isComplete = hasFailed = eventTriggered = false;
        MyLeaderboardItem.Active = false;
        LoadData();
        ShowMe();
    }

    void ShowMe() => Choose(MyLeaderboardItem, TQWhiteboard.localMup?.UserUuid ?? "");

    void Choose(TQLeaderboardItem row, string userUuid)
    {
        // The old row is unmarked before the new one is marked, so choosing the same row twice
        // leaves it marked.
        chosen?.IsChosen = false;
        chosen = row;
        row.IsChosen = true;
        profile.Init(userUuid);
    }

    void IUpdate.Update()
    {
        var view = grid.View;
        // ClipOffset.Y falls below zero as the list is scrolled, so the sum is what still lies
        // below the view. With 1650 of content, a view of 400 and an offset of -1150, 100 are
        // left, which is less than 120, and the next page is loaded. A list shorter than its view
        // asks at once.
        if (!waitingforServer && !isComplete && !hasFailed && view.ContentBounds.Height - view.Height + view.ClipOffset.Y < Ahead) LoadData();
    }

    void LoadData()
    {
        if (waitingforServer || TQWhiteboard.localMup is null) return;
        // The first page covers ranks 1 to 25. If rank 25 was the last to come, the next covers 26
        // to 50.
        highestRankToShow = highestRankShown + HIGHEST_RANK_INCREMENT;
        ShowLast(tableLoadingIndicator);
        Run(Refresh());
    }

    IEnumerator<Wait> Refresh()
    {
        // Set before the wait, so that Update does not ask for the same page again in the frames
        // until the answer comes.
        waitingforServer = true;
        yield return UWSNetworkManager.Instance.Ask(new RetrieveStrengthLeaderBoardRequestProto { Sender = TQWhiteboard.localMup, MinRank = highestRankShown + 1, MaxRank = highestRankToShow }, out Answer<RetrieveStrengthLeaderBoardResponseProto> answer);
        waitingforServer = false;
        // The spinner leaves before the new rows are added, which would otherwise stand below it.
        // No reply at all is treated as a failure, like any status but Success.
        ShowLast(null);
        var reply = answer.Reply;
        if (reply?.Status == ResponseStatus.Success) UpdateTable(reply);
        else
        {
            TQUtil.LogError($"Problem RetrieveStrengthLeaderBoardResponseProto : {reply?.Status}");
            hasFailed = true;
            ShowLast(again);
        }
    }

    void UpdateTable(RetrieveStrengthLeaderBoardResponseProto reply)
    {
        if (reply.SenderLeaderBoardInfo is { } own)
        {
            // Every page may bring the player's own entry, but the view is recorded once for each
            // opening.
            if (!eventTriggered) TQSolvaneManager.instance?.RecordLeaderboardView(own.Rank, own.Strength);
            eventTriggered = true;
            MyLeaderboardItem.Active = true;
            // The rank comes from the server, but the strength is the one the game holds itself.
            MyLeaderboardItem.UpdateDetails(own.Rank, TQExpBar.MyStrength, TQWhiteboard.localMup!, isMarked: false);
        }
        // A short page is not the last one, an empty one is.
        isComplete = reply.LeaderBoardInfo.Count == 0;
        foreach (var entry in reply.LeaderBoardInfo)
        {
            // Counted before the check for doubles, so that a page full of players already listed
            // still moves the next request on instead of asking for the same ranks again.
            highestRankShown = Math.Max(highestRankShown, entry.Rank);
            // Who has fallen behind meanwhile is in the list already.
            if (listed.Contains(entry.Mup.UserUuid)) continue;
            listed.Add(entry.Mup.UserUuid);
            grid.Children.Add(Row(entry));
        }
        grid.View.UpdateBars();
    }

    TQLeaderboardItem Row(StrengthLeaderBoardProto entry)
    {
        var row = new TQLeaderboardItem();
        row.OnClick = () => Choose(row, entry.Mup.UserUuid);
        row.UpdateDetails(entry.Rank, entry.Strength, entry.Mup, isMarked: entry.Mup.UserUuid == TQWhiteboard.localMup!.UserUuid);
        return row;
    }

    /// <summary>
    /// Gives its content the size of a player's row, so that it takes one place in the list.
    /// </summary>
    static Widget Last(Widget content) => new() { Size = new(TQLeaderboardItem.Wide, 60), Children = { content } };

    void ShowLast(Widget? row)
    {
        // Both are taken out first, so at most one is in the list and it stands at the end. Null
        // only clears them.
        tableLoadingIndicator.Node.Parent = again.Node.Parent = null;
        if (row is not null) grid.Children.Add(row);
    }
}
