using Com.Sorvik.Proto;
using JobType = Com.Sorvik.Proto.QuestJobProto.Types.QuestJobType;

namespace Brindlecove.Rules;

/// <summary>What brings the jobs of a quest on.</summary>
public static class QuestJobs
{
    /// <summary>What a won battle adds to a job. Whoever carries an item counts, whether or not it was left behind.</summary>
    public static int Won(QuestJobProto job, int taskId, IEnumerable<TaskStageProto> stages) => job.QuestJobType switch
    {
        JobType.KillSpecificMonster => stages.Sum(stage => stage.StageMonsters.Count(enemy => enemy.MonsterId == job.StaticDataId)),
        JobType.CollectSpecialItem => stages.Sum(stage => stage.StageMonsters.Count(enemy => enemy.ItemId == job.StaticDataId)),
        JobType.CompleteTask => taskId == job.StaticDataId ? 1 : 0,
        _ => 0,
    };

    /// <summary>What there is of a job already, whoever asked for it: levels of the map that are won, buildings that have reached a level.</summary>
    public static int Done(IPlayerRecords player, QuestJobProto job) => job.QuestJobType switch
    {
        JobType.CompleteTask => player.CompletedTasks.Any(task => task.TaskId == job.StaticDataId) ? 1 : 0,
        JobType.UpgradeStruct => player.Standing(job.StaticDataId),
        _ => 0,
    };

    /// <summary>Wins of a level are all counted, anything else only up to what was asked for.</summary>
    public static void Add(UserQuestJobProto record, QuestJobProto job, int amount)
    {
        record.Progress += amount;
        if (job.QuestJobType != JobType.CompleteTask) record.Progress = Math.Min(record.Progress, job.Quantity);
        record.IsComplete = record.Progress >= job.Quantity;
    }
}
