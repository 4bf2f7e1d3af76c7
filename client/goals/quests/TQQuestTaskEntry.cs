/*
 * Shows one job of a quest as a row and lets the player act on it. Init fills the row, and fills
 * it again when a donation has been answered. A press goes either to Donate, which hands the job
 * to TQQuestManager, or to Leave, which closes the popups and leads to where the job is done.
 */
using Com.Sorvik.Proto;
using Engine;
using JobType = Com.Sorvik.Proto.QuestJobProto.Types.QuestJobType;

namespace Brindlecove;

/// <summary>One job of a quest: how far it is, and what can be done about it here.</summary>
public sealed class TQQuestTaskEntry : Sprite
{
    const string DONE_STRING = "Done!", VISIT_STRING = "GO", DONATE_STRING = "DONATE";

    public static readonly TQPrefab Template = new(static () => new TQQuestTaskEntry().Node);

    /// <summary>
    /// doneLabel and visitOrDone take the same spot at the right edge, so Init shows one or the
    /// other.
    /// </summary>
    readonly Label
        taskNumberLabel = new("", Styles.White(24)) { Place = new(0, 1) }, taskNameLabel = new("", Styles.Dark(22)) { Left = 80, Pivot = Pivots.Left },
        progressLabel = new("", Styles.Dark(24).In(Styles.Plum)) { Right = 184, Pivot = Pivots.Right }, doneLabel = new(DONE_STRING, Styles.Dark(24).In(Styles.Green)) { Right = 14, Width = 148 };
    readonly MenuButton visitOrDone = new("green") { Right = 14, Size = new(148, 56) };

    TQFullQuest? quest;
    QuestJobProto? job;
    UserQuestJobProto? userJob;
    int num;

    public TQQuestTaskEntry() : base("listrow")
    {
        (Name, Size, visitOrDone.OnClick) = ("Job", new(728, 78), ButtonClick);
        Children.Add(new Sprite("darksquadrewardcircle") { Left = 14, Size = new(50, 50), Children = { taskNumberLabel } });
        foreach (var part in (Widget[])[taskNameLabel, progressLabel, doneLabel, visitOrDone]) Children.Add(part);
    }

    /// <summary>
    /// The job is found by the record's QuestJobId. With 3 of 5 done the label reads 3/5; if the
    /// quest has no such job, name and total stay blank and a press does nothing.
    /// </summary>
    public void Init(TQFullQuest quest, UserQuestJobProto record, int number)
    {
        (this.quest, userJob, num, job) = (quest, record, number, quest.quest.Jobs.FirstOrDefault(job => job.QuestJobId == record.QuestJobId));
        (taskNumberLabel.Text, taskNameLabel.Text, progressLabel.Text) = ($"{number}", job?.Description ?? "", $"{record.Progress}/{job?.Quantity}");
        visitOrDone.Text = job?.QuestJobType == JobType.DonateMonster ? DONATE_STRING : VISIT_STRING;
        (doneLabel.Active, visitOrDone.Active, visitOrDone.Waits) = (record.IsComplete, !record.IsComplete, false);
    }

    // Only giving away is done here. Anything else is done in the town, or on the map.
    void ButtonClick()
    {
        if (job is not { } asked) return;
        if (asked.QuestJobType == JobType.DonateMonster) Donate(asked);
        else Leave(asked);
    }

    void Donate(QuestJobProto asked)
    {
        // The row may be given another job before the answer comes. The callback therefore works
        // on these copies, and redraws only if the row still shows the same record; that Init also
        // ends the button's waiting.
        var (shown, record, number) = (quest!, userJob!, num);
        if (TQQuestManager.instance!.AttemptDonation(shown, asked, record, () => { if (userJob == record) Init(shown, record, number); })) visitOrDone.Waits = true;
        else TQActionManager.Popup.DisplayRedError?.Invoke("You have too few of them to give away.");
    }

    static void Leave(QuestJobProto asked)
    {
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        if (asked.QuestJobType == JobType.UpgradeStruct)
        {
            TQBuildingManager.instance!.PointArrowToUpgradeStructId(asked.StaticDataId, asked.Quantity);
            return;
        }
        TQDeepLinkManager.instance!.HandleDeeplink(TQDeepLinkManager.AttackView, null, 0);
        if (asked.QuestJobType == JobType.KillSpecificMonster && TQTaskMap.instance is { IsRunning: true } map) map.SelectTaskAgainst(asked.StaticDataId);
    }

    protected override void OnResize()
    {
        base.OnResize();
        // At a width of 728 the name runs from 80 to 458, and the progress text, which ends at
        // 544, has 86 left.
        taskNameLabel.Width = Width - 350;
    }
}
