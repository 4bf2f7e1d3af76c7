/*
 * Fills one pooled row of the job board. Init sets it up for a job and takes reward icons from the
 * pool; Recycle must give them back before the row is used again, as Init adds to the list. A row
 * counts as running when its job has a start time, and then Update shows the manager's remaining
 * time in place of the whole duration.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One job on the board: how good it is, what it pays, and how long it takes, or how long the team still needs.</summary>
public sealed class TQMiniJobEntry : Button, IUpdate
{
    public static readonly TQPrefab Template = new(static () => new TQMiniJobEntry().Node);

    readonly Sprite jobRarityLabel = new() { Left = 10, Size = new(62, 63) }, arrow = new("engagegrayarrow") { Right = 12, Width = 26 };
    readonly Label nameLabel = new("", Styles.Dark(22)) { Left = 80, Top = 10, Width = 288, Pivot = Pivots.TopLeft }, totalTimeLabel = new("", Styles.Small.In(Styles.Plum)) { Right = 44, Place = new(0, -10), Pivot = Pivots.Right };
    readonly Stack rewardGrid = new() { Left = 80, Bottom = 12, Gap = 8, Pivot = Pivots.BottomLeft };
    readonly IconText timeLeftLabel = new("icon-clock", "", Styles.Dark(18).In(Styles.Green), 24) { Right = 12 };
    readonly List<TQMiniJobReward> rewards = [];
    long shownSeconds;

    TQMiniJobEntry() : base("listrow")
    {
        Size = new(380, 108);
        PressedColor = Color.White;
        foreach (var part in (Widget[])[jobRarityLabel, nameLabel, rewardGrid, totalTimeLabel, arrow, timeLeftLabel]) Children.Add(part);
    }

    public UserMiniJobProto? job { get; private set; }

    public bool Selected { set => NormalSprite = value ? "listrowselected" : "listrow"; }

    /// <summary>
    /// The manager starts a clone and leaves the old message as it was, so a row turns to running
    /// through Init with that clone.
    /// </summary>
    bool IsRunning0 => job is { TimeStarted: > 0 };

    public void Init(UserMiniJobProto job, Action<TQMiniJobEntry> onClick)
    {
        this.job = job;
        (Name, OnClick, Selected, shownSeconds) = (job.MiniJob.Name, () => onClick(this), false, -1);
        (nameLabel.Text, nameLabel.Color) = (job.MiniJob.Name, TQColors.qualityColors[job.MiniJob.Quality]);
        // The sprite name is the quality's enum name in small letters with "job" behind it, so a
        // new quality needs a picture of that name.
        jobRarityLabel.SpriteName = $"{job.MiniJob.Quality.ToString().ToLowerInvariant()}job";
        foreach (var reward in (RewardProto?[])[job.MiniJob.RewardOne, job.MiniJob.RewardTwo, job.MiniJob.RewardThree])
        {
            if (reward is null) continue;
            var icon = TQPoolManager.instance.Get<TQMiniJobReward>(TQMiniJobReward.Template, rewardGrid.Node);
            icon.Init(reward);
            rewards.Add(icon);
        }
        rewardGrid.Reposition();
        (arrow.Active, totalTimeLabel.Active, timeLeftLabel.Active) = (!IsRunning0, !IsRunning0, IsRunning0);
        // Puts what follows the hours on a second line. "HR " does not match inside "HRS ", so the
        // two replacements don't get in each other's way.
        totalTimeLabel.Text = TQUtil.TimeStringMed(MiniJobs.Milliseconds(job)).Replace("HR ", "HR\n").Replace("HRS ", "HRS\n");
    }

    /// <summary>Back to the pool, with its pictures.</summary>
    public void Recycle()
    {
        foreach (var icon in rewards) icon.Pool();
        // Without this the next Init would keep icons that are already back in the pool, and they
        // would be pooled twice.
        rewards.Clear();
        this.Pool();
    }

    void IUpdate.Update()
    {
        if (!IsRunning0 || TQMiniJobManager.instance is not { } manager) return;
        // Time past the end counts as 0, and 1,999 ms still shows as 1 second.
        var left = Math.Max(0, manager.timeLeft) / 1000;
        if (left == shownSeconds) return;
        shownSeconds = left;
        timeLeftLabel.Text = TQUtil.TimeStringShort(left * 1000);
    }
}
