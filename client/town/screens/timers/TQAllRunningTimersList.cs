/*
 * Keeps a panel of rows in step with the timers that the managers hold. UpdateTimers makes one
 * pass: it unmarks the rows, has LoadTimers go through the managers, where createCell marks a
 * known row or takes a new one from the pool, and then removes rows that stayed unmarked or have
 * run out. UpdateUI ends the pass and lays the panel out again only if the row count or the fold
 * has changed.
 */
using Com.Sorvik.Proto;
using Engine;
using Color = Brindlecove.TQRunningTimerCell.TimerProgressColor;

namespace Brindlecove;

/// <summary>
/// Everything of the player's that takes its time, below the player's plate. It owns no timer: it looks at those of the managers in every
/// frame and keeps a row for each. From three rows on it can be folded up.
/// </summary>
public sealed class TQAllRunningTimersList : Component
{
    public enum TimersUIState { TimersUIStateNoMore, TimersUIStateExpanded, TimersUIStateCollapsed }

    const float FoldedRows = 2, MostRows = 3, MoreRoom = 32;

    /// <summary>What it hangs from covers so much of it.</summary>
    const float TopRoom = 18;

    public static TQAllRunningTimersList? Instance { get; private set; }

    /// <summary>
    /// Keyed by the UserDataUuid of the timer, so one id has at most one row.
    /// </summary>
    readonly Dictionary<string, TQRunningTimerCell> timerCellsDict = [];
    readonly Stack TimersGrid = new(Arrangement.Vertical) { Gap = 0, Pivot = Pivots.TopLeft };
    readonly ScrollView TimersScrollView;
    readonly Label NoCurrentTimersLabel = new("Nothing to wait for", Styles.Text(16).In(Styles.Lilac)) { Bottom = 12 };
    readonly Label MoreButtonLabel = new("", Styles.White(18));
    readonly Sprite moreButtonArrow = new("engagearrow") { Width = 18 };
    readonly Button MoreButton;
    readonly Sprite background = new("topbarbg") { Inset = 0 };
    readonly Widget panel;
    /// <summary>
    /// Chosen once, when the list is made: 1920 by 1080 is wider than 1.6 to 1 and gives 0.9, while
    /// 4 to 3 gives 0.8.
    /// </summary>
    readonly float timerGridScale = Screen.Width >= 1.6f * Screen.Height ? 0.9f : 0.8f;

    /// <summary>
    /// Filled while the rows are walked and worked off afterwards, so that RemoveTimer does not
    /// change the dictionary inside that loop.
    /// </summary>
    readonly List<TQRunningTimerCell> ended = [];
    (int Rows, TimersUIState State) shown = (-1, default);

    public TQAllRunningTimersList()
    {
        TimersScrollView = new ScrollView { Left = 4, Right = 0, Top = TopRoom, Bottom = 10, Children = { TimersGrid } };
        MoreButton = new Button("nothing")
        {
            Left = 0, Right = 0, Bottom = 7, Height = MoreRoom, OnClick = MoreButtonTapped, Children = { new Stack { Children = { MoreButtonLabel, moreButtonArrow } } },
        };
        panel = new Widget { Solid = true, Components = { this }, Children = { background, TimersScrollView, NoCurrentTimersLabel, MoreButton } };
        panel.Size = new(TQRunningTimerCell.Width * timerGridScale + 8, 40);
        UpdateUI();
    }

    public static Widget Make() => new TQAllRunningTimersList().panel;

    /// <summary>How far from the left edge it covers the town, with what it hangs from; nothing while it is out of sight.</summary>
    public static float Reach => Instance is { Node.IsLive: true } list ? list.panel.Width + 44 : 0;

    public TimersUIState currentState { get; private set; }

    float RowHeight => TQRunningTimerCell.Height * timerGridScale;

    public void UpdateTimers()
    {
        foreach (var cell in timerCellsDict.Values) cell.IsLookedAt = false;
        LoadTimers();
        // What was sped up to its end is nobody's any more, whatever its clock says.
        foreach (var cell in timerCellsDict.Values)
            if (!cell.IsLookedAt || !cell.UpdateTimers()) ended.Add(cell);
        // Finds the row by the id its timer carries now, which therefore must not change while the
        // row exists.
        foreach (var cell in ended) RemoveTimer(cell.Timer!.UserDataUuid!);
        ended.Clear();
        UpdateUI();
    }

    public void RemoveTimer(string key)
    {
        if (!timerCellsDict.Remove(key, out var cell)) return;
        cell.Pool();
        UpdateUI();
    }

    public void LoadTimers()
    {
        // Without a town nothing gets marked, so the pass in UpdateTimers then clears the rows.
        if (TQBuildingManager.instance is not { } town) return;
        foreach (var building in town.buildings.Values)
            if (building.userStructProto is { IsComplete: false }) createCell(building.upgrade.buildTimer, building.combinedProto!.structInfo.Name, Color.TimerProgressColorYellow);
        foreach (var place in town.obstacles)
            if (place.obstacle is { isRemoving: true } obstacle) createCell(obstacle.removeTimer, obstacle.obstacle.Name, Color.TimerProgressColorYellow);
        foreach (var zindle in TQMonsterManager.instance?.userMonsters ?? [])
            if (zindle.isCombining) createCell(zindle.Timer, "Combining", Color.TimerProgressColorGreen);
        if (TQEnhancementManager.instance is { hasEnhancement: true, finished: false } laboratory) createCell(laboratory.enhanceQueueTimer, "Enhancing", Color.TimerProgressColorGreen);
        if (TQEvolutionManager.instance is { isEvolving: true } chamber) createCell(chamber.evoTimer, "Evolving", Color.TimerProgressColorGreen);
        if (TQNewHospitalManager.instance is { } hospitals)
            foreach (var queue in hospitals.hospitalQueues) createCell(hospitals.getHealQueueTimer(queue), "Healing Heroes", Color.TimerProgressColorGreen);
        if (TQMiniJobManager.instance?.currActiveJob is { } job) createCell(TQMiniJobManager.instance.jobTimer, job.MiniJob.Name, Color.TimerProgressColorGreen);
        createCell(BattleItemsManager.instance?.battleItemTimer, "Creating items", Color.TimerProgressColorGreen);
        createCell(TQResearchManager.Instance?.researchTimer, "Research", Color.TimerProgressColorGreen);
    }

    public void MoreButtonTapped()
    {
        // Only an open list folds; from either other state the tap opens it.
        currentState = currentState == TimersUIState.TimersUIStateExpanded ? TimersUIState.TimersUIStateCollapsed : TimersUIState.TimersUIStateExpanded;
        UpdateUI();
    }

    protected override void OnCreate() => Instance = this;

    void createCell(TQTimer? timer, string text, Color color)
    {
        // Callers may hand over a missing timer, or one without an id; both are passed over.
        if (timer?.UserDataUuid is not { } tag) return;
        if (timerCellsDict.TryGetValue(tag, out var row))
        {
            // One match among several calls with the same id is enough. If a manager has put a new
            // timer under an old id, the row stays unmarked, goes at the end of this pass, and can
            // be made anew in the next.
            row.IsLookedAt |= row.Timer == timer;
            return;
        }
        // A timer this near its end gets no new row; a row that already exists was dealt with
        // above and stays.
        if (timer.timeLeft < 2) return;
        var cell = TQPoolManager.instance.Get<TQRunningTimerCell>(TQRunningTimerCell.Template, TimersGrid.Node);
        cell.SetTimerInfo(timer, text, color);
        (cell.Scale, cell.IsLookedAt) = (timerGridScale, true);
        timerCellsDict.Add(tag, cell);
    }

    void UpdateUI()
    {
        var rows = timerCellsDict.Count;
        // One or two rows forget the fold, so a list that shrinks from three to two and grows
        // again comes back open. With no rows the state is left as it was.
        if (rows is 1 or 2) currentState = TimersUIState.TimersUIStateNoMore;
        else if (rows > 0 && currentState != TimersUIState.TimersUIStateCollapsed) currentState = TimersUIState.TimersUIStateExpanded;
        // Spares the layout below when nothing has changed. The row count in shown starts at -1,
        // which no real count equals, so the call in the constructor always gets through.
        if (shown == (rows, currentState)) return;
        shown = (rows, currentState);

        var hasMore = rows >= MostRows;
        var isFolded = currentState == TimersUIState.TimersUIStateCollapsed;
        // Five rows open take three row heights + 66 (18 + 32 + 16), and folded two row heights +
        // 66. Two rows take two row heights + 32, and an empty list 52.
        panel.Height = TopRoom + (rows == 0 ? 34 : hasMore ? (isFolded ? FoldedRows : MostRows) * RowHeight + MoreRoom + 16 : rows * RowHeight + 14);
        background.SpriteName = hasMore ? "timersBGWithMore" : "topbarbg";
        NoCurrentTimersLabel.Active = rows == 0;
        MoreButton.Active = hasMore;
        // Five rows folded read "3 More", as two stay in sight.
        MoreButtonLabel.Text = isFolded ? $"{rows - FoldedRows} More" : "Close";
        moreButtonArrow.Node.Angles = new(0, 0, isFolded ? -90 : 90);
        TimersScrollView.Bottom = hasMore ? MoreRoom + 14 : 10;
        TimersGrid.Reposition();
        // Goes back to the start of the list, but only after a change, so scrolling between
        // changes is left alone.
        TimersScrollView.ResetPosition();
    }
}
