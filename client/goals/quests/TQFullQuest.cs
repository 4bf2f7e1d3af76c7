using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>A quest that the player has accepted, and how far it is.</summary>
public sealed class TQFullQuest
{
    public TQFullQuest(FullQuestProto quest, FullUserQuestProto userQuest, bool newQuest = false)
    {
        (this.quest, this.userQuest, this.newQuest) = (quest, userQuest, newQuest);
        foreach (var job in quest.Jobs)
            if (Record(job) is null) userQuest.UserQuestJobs.Add(new UserQuestJobProto { QuestId = quest.QuestId, QuestJobId = job.QuestJobId });
    }

    public FullQuestProto quest { get; }
    public FullUserQuestProto userQuest { get; }

    /// <summary>Nobody has looked at it since it was accepted.</summary>
    public bool newQuest { get; set; }

    /// <summary>Every job is done; so is a quest without jobs.</summary>
    public bool complete => userQuest.UserQuestJobs.All(static job => job.IsComplete);

    public string progressString => $"{userQuest.UserQuestJobs.Count(static job => job.IsComplete)}/{quest.Jobs.Count}";

    /// <summary>How far the player is with a job.</summary>
    public UserQuestJobProto? Record(QuestJobProto job) => userQuest.UserQuestJobs.FirstOrDefault(record => record.QuestJobId == job.QuestJobId);
}
