using Com.Sorvik.Proto;
using Engine;
using Talcor;

namespace Brindlecove;

// What the server is told and asked.
public sealed partial class TQAchievementManager
{
    /// <summary>Tells how far these are, and the player which of them are done.</summary>
    public IEnumerator<Wait> SendAchievements(List<TQFullAchievement> changed)
    {
        if (changed.Count == 0 || UWSNetworkManager.Instance is null) yield break; // a page of its own has no server
        yield return UWSNetworkManager.Instance.Ask(new AchievementProgressRequestProto
        {
            Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, UapList = { changed.Select(static mine => mine.userAchievement) },
        }, out Answer<AchievementProgressResponseProto> answer);
        // It has nothing to say, and must not stay among the replies.
        _ = answer.Reply;
        AchievementsComplete(changed.FindAll(static mine => mine.userAchievement.IsComplete));
        MessageBroker.Publish(Messages.ACHIEVEMENTS_CHANGED_NOTIFICATION);
    }

    /// <summary>Collects the gems of one that is done. Whatever comes of it, the lock is open again in the end.</summary>
    /// <param name="answered">Told whether they were paid.</param>
    public IEnumerator<Wait> RedeemAchievement(TQFullAchievement mine, TQLoadLock loadLock, Action<bool>? answered = null)
    {
        var record = mine.userAchievement;
        if (!mine.IsWaiting)
        {
            TQPopupManager.CreatePopup(record.IsRedeemed ? "Attempting to redeem achievement that has already been redeemed." : "Attempting to redeem achievement that is not complete.");
            answered?.Invoke(false);
            yield break;
        }
        loadLock.Lock();
        // It may be done thanks to money that the server has not heard of yet.
        yield return TQResourceManager.instance!.RunCollectResources();
        yield return UWSNetworkManager.Instance.Ask(new AchievementRedeemRequestProto
        {
            Sender = TQWhiteboard.localMup, AchievementId = record.AchievementId, ClientTime = TQUtil.timeNowMillis,
        }, out Answer<AchievementRedeemResponseProto> answer);
        // What is paid comes right behind the answer.
        yield return Wait.Frame;
        var isPaid = answer.Reply is { Status: ResponseStatus.Success };
        if (isPaid) Collected(mine);
        else TQUtil.LogError($"Problem redeeming achievement: {answer.Reply?.Status}");
        loadLock.Unlock();
        answered?.Invoke(isPaid);
    }

    void Collected(TQFullAchievement mine)
    {
        var achievement = mine.achievement;
        TQAnalyticsManager.instance?.LogAchiementCompleted(achievement.Name, achievement.GemReward);
        TQSolvaneManager.instance?.RecordAchievementRewardCollected(achievement.GemReward, achievement.Name, achievement.Lvl);
        mine.MarkAsRedeemed();
        CountWaiting();
        UpdateFreeGemsButton();
        TQActionManager.Popup.DisplayPurpleError?.Invoke($"You collected {achievement.GemReward} Gems for completing {achievement.Name}{(mine.clanAchievement ? "" : $": Rank {achievement.Lvl}")}!");
        if (mine.clanAchievement && AreSquadGoalsCollected)
        {
            TQMiniEventManager.instance?.RetryRetrieveMiniEvent();
            TQClanEventManager.Instance?.fetchTournaments();
        }
        if (achievement.AchievementId == LastSquadGoal) TQActionManager.AdEvents.RefreshAdButton?.Invoke();
    }

    static void AchievementsComplete(List<TQFullAchievement> done)
    {
        if (done.Count > 1) TQActionManager.Popup.DisplayGreenError?.Invoke($"{done.Count} Achievements Complete! Tap on the Goals button to collect your rewards.");
        else if (done is [{ achievement: { PrerequisiteId: not 0 } or { Priority: not 0 } } one]) TQActionManager.Popup.DisplayGreenError?.Invoke($"Achievement Complete! {one.achievement.Name}: Rank {one.achievement.Lvl}");
    }
}
