/*
 * Shows the waiting mini jobs as pooled rows with a team view beside them, and puts a collection
 * view in their place once the running job is done. Init closes an open job, rebuilds the rows
 * from the manager and then looks for a finished job. Messages heard in Listen lead back to Init
 * through Anew, or to Refresh, which keeps a pick that is under way. An open job is held in
 * currJob and in the back button's Active; OpenJob sets both and CloseJob clears both. LayOut
 * reads currJob, so it has to run after currJob changes.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The Job Board's page: the jobs, and beside them the team for the one that was tapped. In narrow windows the two take turns. A job that is
/// done is collected first.
/// </summary>
public sealed class TQMiniJobPopup : TQFunctionalScreen, IUpdate
{
    const float ListWidth = 460, Edge = 16, Gap = 12, Narrow = 1000;

    public static TQMiniJobPopup? instance;

    readonly Widget board = new() { Inset = 0 };
    readonly Sprite list = new("itemsquare") { Left = Edge, Top = 12, Bottom = 12 };
    readonly ScrollList rows = new() { Left = 22, Right = 14, Top = 82, Bottom = 14, Gap = 10 };
    readonly Label newJobSpawnTimer = new("", Styles.Dark(25)), noJobsLabel = new("No jobs right now", Styles.Heading.In(Styles.Plum)) { Active = false };
    readonly MiniJobTeamView team = new() { Top = 12, Bottom = 12, Right = Edge };
    readonly Button backButton = new("backbutton") { Name = "Back", Left = 12, Top = -74, PressedSprite = "backbuttonpressed", Active = false };
    readonly List<TQMiniJobEntry> jobEntries = [];
    MiniJobCollection? collection;
    /// <summary>
    /// No count of seconds equals -1, so the first Update writes the label even when 0 are left.
    /// </summary>
    long shownSeconds = -1;

    public TQMiniJobPopup()
    {
        instance = this;
        list.Children.Add(new Stack
        {
            Left = 28, Top = 20, Pivot = Pivots.TopLeft,
            Children = { new Sprite("icon-clock") { Height = 46 }, new Stack(Arrangement.Vertical) { Gap = -5, Pivot = Pivots.Left, Children = { new Label("New jobs in", Styles.Small), newJobSpawnTimer } } },
        });
        list.Children.Add(new MenuButton("green", "Refresh") { Right = 26, Top = 18, Size = new(152, 54), OnClick = static () => TQItemManager.instance?.InitMiniJobRefresh() });
        list.Children.Add(rows);
        list.Children.Add(noJobsLabel);
        backButton.OnClick = CloseJob;
        board.Children.Add(list);
        board.Children.Add(team);
        Children.Add(board);
        Children.Add(backButton);
    }

    /// <summary>The job that was tapped.</summary>
    public UserMiniJobProto? currJob { get; private set; }

    public override bool IsAvailable => Manager?.currJobCenter is { StructInfo.Level: > 0 };

    static TQMiniJobManager? Manager => TQMiniJobManager.instance;

    public override void Init()
    {
        // Comes before the rows are rebuilt, so that they are laid out with no job open; in a
        // narrow window the list would otherwise stay hidden.
        CloseJob();
        ShowBoard();
        if (Manager is { isCompleted: true }) ShowCollection();
    }

    public override void Reset()
    {
        // Takes the mark off the rows, so it has to come before they go back to the pool.
        CloseJob();
        ClearJobEntries();
        collection?.Node.Destroy();
        collection = null;
    }

    // The team

    public void Pick(TQGoonCard card) => team.Pick(card);

    public void RemoveFromTeam(TQGoonCard card) => team.Remove(card);

    void OpenJob(TQMiniJobEntry entry)
    {
        currJob = entry.job;
        Mark();
        LayOut();
        team.Open(currJob!, Manager!.currActiveJob);
        backButton.Active = true;
        TQGoonScreen.instance?.TopFadeOut();
        TQGoonScreen.instance?.SetSubScreenTitle((Manager.currActiveJob ?? currJob)!.MiniJob.Name);
    }

    // The one that is told of.
    void Mark()
    {
        // A running job wins over the tapped one, as it does in the title: with A running and B
        // tapped, A is marked. One of the two must be set, so callers make sure of currJob first.
        var shown = (Manager!.currActiveJob ?? currJob)!.UserMiniJobUuid;
        foreach (var entry in jobEntries) entry.Selected = entry.job!.UserMiniJobUuid == shown;
    }

    void CloseJob()
    {
        currJob = null;
        foreach (var entry in jobEntries) entry.Selected = false;
        team.Close();
        // The back button tells whether a job was open. Init and Reset also come here with none
        // open, and then the top and the title of the goon screen are left alone.
        if (backButton.Active)
        {
            backButton.Active = false;
            TQGoonScreen.instance?.TopFadeIn();
            TQGoonScreen.instance?.SetSubScreenTitle(null);
        }
        LayOut();
    }

    // The board

    void ShowBoard()
    {
        ClearJobEntries();
        foreach (var job in Manager?.userMiniJobs ?? [])
        {
            // A finished job is told of by the collection view and gets no row, so the empty label
            // can show while the manager still holds a job.
            if (job.TimeCompleted > 0) continue;
            var entry = TQPoolManager.instance.Get<TQMiniJobEntry>(TQMiniJobEntry.Template, rows.Content.Node);
            entry.Init(job, OpenJob);
            jobEntries.Add(entry);
        }
        noJobsLabel.Active = jobEntries.Count == 0;
        // Gives the new rows their widths, and therefore runs before they are placed.
        LayOut();
        rows.Content.Reposition();
        rows.View.ResetPosition();
    }

    void ClearJobEntries()
    {
        foreach (var entry in jobEntries) entry.Recycle();
        jobEntries.Clear();
    }

    /// <summary>Jobs have come or gone. Whoever is picking a team for one that is still there goes on with it.</summary>
    void Refresh()
    {
        if (!Node.IsLive) return;
        // ShowBoard leaves currJob as it is. The job is then looked for by its uuid, because the
        // manager may have put a new record in place of this one.
        var open = currJob;
        ShowBoard();
        if (open is null) return;
        if (jobEntries.Exists(entry => entry.job!.UserMiniJobUuid == open.UserMiniJobUuid)) Mark();
        else CloseJob();
    }

    void ShowCollection()
    {
        // Anew can run Init again while the view is up, and a second one would be laid over the
        // first.
        if (collection is not null) return;
        Children.Add(collection = new MiniJobCollection(Manager!, Collected));
        collection.Alpha = 0;
        collection.Node.FadeTo(1, 0.3f);
        board.Node.FadeTo(0, 0.3f);
    }

    void Collected()
    {
        var done = collection;
        // Let go of before the fade, so that ShowCollection can build a new one; the old node is
        // destroyed only when its fade has ended.
        collection = null;
        done?.Node.FadeTo(0, 0.3f).Then(done.Node.Destroy);
        CloseJob();
        ShowBoard();
        board.Node.FadeTo(1, 0.3f);
    }

    void Anew()
    {
        if (Node.IsLive) Init();
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.MiniJob.OnMiniJobComplete, Anew);
        Hear(ref TQActionManager.MiniJob.OnMiniJobBeginResponse, Anew);
        Hear(ref TQActionManager.MiniJob.OnMiniJobRefreshResponse, Refresh);
        Hear(ref TQActionManager.MiniJob.OnMiniJobRestock, Refresh);
        Hear(ref TQActionManager.Controls.OnBackButton, OnBackButton);
    }

    void OnBackButton()
    {
        // With a job open, the first press closes it and the next one closes the popup layer.
        if (TQGoonScreen.instance is not { IsOnTop: true }) return;
        if (currJob is not null) CloseJob();
        else TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }

    void IUpdate.Update()
    {
        // Whole seconds, rounded down: 59,999 ms gives 59, and the label is written only when this
        // number changes. A time that has passed, or no manager, counts as 0.
        var left = Math.Max(0, Manager?.timeUntilRefresh ?? 0) / 1000;
        if (left == shownSeconds) return;
        shownSeconds = left;
        newJobSpawnTimer.Text = TQUtil.TimeStringShort(left * 1000);
    }

    protected override void OnResize()
    {
        base.OnResize();
        LayOut();
    }

    void LayOut()
    {
        // At a width of 900 the list gets 900 - 32 = 868 and shares its place with the team; at
        // 1200 it keeps 460 and the team starts at 16 + 460 + 12 = 488.
        var isNarrow = Width < Narrow;
        var width = isNarrow ? Width - 2 * Edge : ListWidth;
        (list.Active, team.Active) = (!isNarrow || currJob is null, !isNarrow || currJob is not null);
        list.Width = width;
        team.Left = isNarrow ? Edge : Edge + ListWidth + Gap;
        // The room of a scroll bar that is not there belongs to the rows.
        var needed = jobEntries.Sum(entry => entry.Height + rows.Gap) - rows.Gap;
        // Three rows of 100 need 3 * 110 - 10 = 320, so the bar gets room when the page is lower
        // than 440. Without rows the sum is -10 and no room is kept.
        rows.View.Right = needed > Height - 120 ? ScrollList.BarRoom : 0;
        foreach (var entry in jobEntries) entry.Width = width - 44 - rows.View.Right.Value;
    }
}
