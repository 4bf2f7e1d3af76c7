using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The quests that the player has taken on. Won battles, buildings and gifts bring them on; the server has the last word on whether one is done.</summary>
public sealed partial class TQQuestManager : Component
{
    public static TQQuestManager? instance;

    /// <summary>What the player has accepted and not redeemed, in the order in which it came.</summary>
    public readonly List<TQFullQuest> currQuests = [];

    /// <summary>Those that have just been done. Each return to the town redeems one that the storages have room for.</summary>
    public readonly List<TQFullQuest> completeQuests = [];

    /// <summary>The tasks that the player has won.</summary>
    public readonly Dictionary<int, bool> taskDict = [];

    /// <summary>How many have come since the start, and nobody has looked at them, or wait to be redeemed. Badges ask in every frame.</summary>
    public int newQuests
    {
        get
        {
            var count = 0;
            foreach (var quest in currQuests)
                if (quest.newQuest || quest.userQuest.IsComplete && !redeeming.Contains(quest)) count++;
            return count;
        }
    }

    public void Init(StartupResponseProto response)
    {
        currQuests.Clear();
        completeQuests.Clear();
        foreach (var record in response.UserQuests)
            if (TQDataManager.instance.Get<FullQuestProto>(record.QuestId) is { } quest) currQuests.Add(new(quest, record));
        taskDict.Clear();
        foreach (var task in response.CompletedTasks) taskDict[task.TaskId] = true;
    }

    /// <summary>Redeems the next quest that is done; tells whether there was one. Nothing may be lost of its reward, so it can have to wait for room.</summary>
    public bool TryCompleteNextQuest()
    {
        if (completeQuests.Find(static done => TQResourceManager.instance!.HasRoom(done.quest.CashReward, done.quest.OilReward)) is not { } next) return false;
        CompleteQuest(next);
        return true;
    }

    public void CompleteNextQuest() => TryCompleteNextQuest();

    public void CompleteQuest(TQFullQuest quest)
    {
        completeQuests.Remove(quest);
        if (redeeming.Add(quest)) Run(RedeemQuest(quest));
    }

    /// <summary>A battle is won, against whom the whiteboard knows.</summary>
    public void OnTaskCompleted() => Count(static (job, _) => QuestJobs.Won(job, TQWhiteboard.currTaskId, TQWhiteboard.currTaskStages ?? []));

    /// <summary>
    /// Gives away as many as the job asks for, the weakest first, and none that is locked, busy or the last one.
    /// </summary>
    /// <param name="answered">Called once they are gone, or back.</param>
    /// <returns>Whether there were enough.</returns>
    public bool AttemptDonation(TQFullQuest quest, QuestJobProto job, UserQuestJobProto record, Action answered)
    {
        var roster = TQMonsterManager.instance!;
        var given = roster.GetMonstersByMonsterId(job.StaticDataId, "").Where(static zindle => zindle is { isAvailable: true, userMonster.IsRestrictd: false })
            .OrderBy(static zindle => zindle.level).Take(job.Quantity).ToList();
        if (record.IsComplete || given.Count < job.Quantity || roster.userMonsters.Count(static zindle => zindle.isComplete) == given.Count) return false;
        foreach (var zindle in given) roster.RemoveMonster(zindle.monsterUUID);
        TQActionManager.Goon.OnTeamChanged?.Invoke();
        Run(Donate(quest, job, record, given, answered));
        return true;
    }

    protected override void OnCreate() => instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Quest.OnTaskCompleted, OnTaskCompleted);
        Hear(ref TQActionManager.Scene.OnCity, CompleteNextQuest);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeComplete, OnBuildingUpgraded);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeBegin, RedeemAtHome);
    }

    void OnBuildingUpgraded(TQBuilding building)
    {
        CatchUp();
        RedeemAtHome(building);
    }

    // Nobody who builds has to leave the town for a reward, also not for one that has waited for room.
    void RedeemAtHome(TQBuilding building)
    {
        if (TQWhiteboard.currSceneType == SceneType.CITY) CompleteNextQuest();
    }

    /// <summary>Counts what the player had done before a quest asked for it.</summary>
    void CatchUp() => Count(static (job, record) => QuestJobs.Done(TQWhiteboard.records, job) - record.Progress);

    void Count(Func<QuestJobProto, UserQuestJobProto, int> added)
    {
        foreach (var quest in currQuests)
        {
            if (quest.userQuest.IsComplete) continue;
            var updated = new List<UserQuestJobProto>();
            foreach (var job in quest.quest.Jobs)
            {
                if (quest.Record(job) is not { } record || added(job, record) is not (> 0 and var more)) continue;
                updated.Add(record.Clone());
                QuestJobs.Add(updated[^1], job, more);
            }
            if (updated.Count > 0) UpdateQuestProgress(quest, updated);
        }
    }
}
