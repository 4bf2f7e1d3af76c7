/*
 * Takes quests through their dealings with the server: accepting them, reporting progress,
 * donating monsters and redeeming. The waiting methods are routines that go on once the answer is
 * there, and a missing reply counts as a refusal. Count passes new counts to UpdateQuestProgress,
 * which sends without waiting. AttemptDonation and CompleteQuest first take the monsters or mark
 * the quest in redeeming, and then start Donate or RedeemQuest.
 */
using Com.Sorvik.Proto;
using Engine;
using AcceptStatus = Com.Sorvik.Proto.QuestAcceptResponseProto.Types.QuestAcceptStatus;
using ProgressStatus = Com.Sorvik.Proto.QuestProgressResponseProto.Types.QuestProgressStatus;
using RedeemStatus = Com.Sorvik.Proto.QuestRedeemResponseProto.Types.QuestRedeemStatus;

namespace Brindlecove;

// What the server is asked. A refusal leaves everything as it was.
public sealed partial class TQQuestManager
{
    /// <summary>Those that the server is being asked to pay.</summary>
    readonly HashSet<TQFullQuest> redeeming = [];

    /// <summary>Takes on a quest that has become open.</summary>
    public IEnumerator<Wait> AcceptQuest(FullQuestProto quest)
    {
        yield return UWSNetworkManager.Instance.Ask(new QuestAcceptRequestProto { Sender = TQWhiteboard.localMup, QuestId = quest.QuestId }, out Answer<QuestAcceptResponseProto> answer);
        if (answer.Reply is not { Status: AcceptStatus.Success })
        {
            TQUtil.Log($"Problem accepting quest: {answer.Reply?.Status}");
            yield break;
        }
        // The flag newQuest puts it into the count behind the badges. CatchUp has to follow the
        // Add, as it walks currQuests and would miss this quest otherwise.
        currQuests.Add(new(quest, new() { UserUuid = TQWhiteboard.localMup!.UserUuid, QuestId = quest.QuestId }, newQuest: true));
        CatchUp();
    }

    /// <summary>Puts new counts of its jobs into a quest, and tells the server. One that is done now waits to be redeemed.</summary>
    void UpdateQuestProgress(TQFullQuest quest, List<UserQuestJobProto> updated)
    {
        // Count calls this while it walks currQuests, so nothing here may add to that list or
        // remove from it. Once IsComplete is set, Count passes the quest over, which keeps it from
        // entering completeQuests again.
        var request = Report(quest, updated);
        quest.userQuest.IsComplete = request.IsComplete;
        UWSNetworkManager.Instance.SendRequest(request, EventProtocolRequest.CQuestProgressEvent);
        if (request.IsComplete) completeQuests.Add(quest);
    }

    /// <summary>
    /// Matches by QuestJobId and overwrites the quest's own records, then sends all of them,
    /// changed or not. quest.complete is read after the loop, with the new counts in place.
    /// </summary>
    static QuestProgressRequestProto Report(TQFullQuest quest, List<UserQuestJobProto> updated)
    {
        var records = quest.userQuest.UserQuestJobs;
        foreach (var update in updated)
            foreach (var record in records)
                if (record.QuestJobId == update.QuestJobId) (record.Progress, record.IsComplete) = (update.Progress, update.IsComplete);
        return new() { Sender = TQWhiteboard.localMup, QuestId = quest.quest.QuestId, UserQuestJobs = { records }, IsComplete = quest.complete };
    }

    IEnumerator<Wait> Donate(TQFullQuest quest, QuestJobProto job, UserQuestJobProto record, List<PZMonster> given, Action answered)
    {
        // The copy must be taken before Report, which writes the full count into the quest's
        // record. Until the answer comes the job thus looks done, and AttemptDonation turns down a
        // second try.
        var before = record.Clone();
        var request = Report(quest, [new(record) { Progress = job.Quantity, IsComplete = true }]);
        request.DeleteUserMonsterUuids.Add(given.Select(static zindle => zindle.monsterUUID));
        yield return UWSNetworkManager.Instance.Ask(request, out Answer<QuestProgressResponseProto> answer);
        if (answer.Reply is { Status: ProgressStatus.Success })
        {
            quest.userQuest.IsComplete = quest.complete;
            if (quest.complete) completeQuests.Add(quest);
        }
        else
        {
            TQUtil.LogError($"Problem donating: {answer.Reply?.Status}");
            TQActionManager.Popup.DisplayRedError?.Invoke("They could not be donated. Please try again.");
            (record.Progress, record.IsComplete) = (before.Progress, before.IsComplete);
            var roster = TQMonsterManager.instance!;
            // AttemptDonation took these out of the roster before the request, so a refusal puts
            // them back and rebuilds the team before its listeners hear of it.
            roster.UpdateOrAddAll([.. given.Select(static zindle => zindle.userMonster).OfType<FullUserMonsterProto>()]);
            roster.ReBuildTeam();
            TQActionManager.Goon.OnTeamChanged?.Invoke();
        }
        answered();
    }

    IEnumerator<Wait> RedeemQuest(TQFullQuest done)
    {
        var quest = done.quest;
        // What was collected before comes into the purse before the reward.
        yield return TQResourceManager.instance!.RunCollectResources();
        yield return UWSNetworkManager.Instance.Ask(new QuestRedeemRequestProto { Sender = TQWhiteboard.localMupWithResources, QuestId = quest.QuestId }, out Answer<QuestRedeemResponseProto> answer);
        // Released on either answer, because CompleteQuest starts nothing for a quest in this set.
        // After a refusal it is still in currQuests and counts for the badges again.
        redeeming.Remove(done);
        if (answer.Reply is not { Status: RedeemStatus.Success } reply)
        {
            TQUtil.LogError($"Problem redeeming quest: {answer.Reply?.Status}");
            yield break;
        }
        currQuests.Remove(done);
        // The purse follows by itself.
        TQResourceManager.instance!.GainExp(quest.ExpReward);
        if (reply.Fump is { } zindle) TQMonsterManager.instance!.UpdateOrAddAll([zindle]);
        foreach (var opened in reply.NewlyAvailableQuests) Run(AcceptQuest(opened));
        TQHudNotificationManager.Instance.AddNotification(new TQQuestCompletePopup(quest));
    }
}
