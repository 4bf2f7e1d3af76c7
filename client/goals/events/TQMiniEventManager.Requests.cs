using Com.Sorvik.Proto;
using Engine;
using RewardTier = Com.Sorvik.Proto.RedeemMiniEventRewardRequestProto.Types.RewardTier;

namespace Brindlecove;

// What the server is told and asked.
public sealed partial class TQMiniEventManager
{
    /// <summary>Seconds from one question for a new event to the next.</summary>
    public const float NewMiniEventRetrievalTimeInterval = 60;

    /// <summary>An answer is taken no sooner than this.</summary>
    const float LeastWait = 10;

    Routine? retrieving;
    double? lastRetrieved;
    bool isRedeeming;

    /// <summary>Events begin when the squad goals are collected.</summary>
    public static bool CheckMiniEventDisplayPreRequisits() => TQAchievementManager.instance is { AreSquadGoalsCollected: true };

    /// <summary>Asks for a new event, as soon as that makes sense.</summary>
    public void RetryRetrieveMiniEvent()
    {
        retrieving?.Stop();
        retrieving = Run(Retrieve());
    }

    /// <summary>What became of progress that was told.</summary>
    public void HandleUpdateMiniEventResponseProto(UpdateMiniEventResponseProto message)
    {
        if (message.Status != ResponseStatus.Success) TQActionManager.Popup.DisplayRedError?.Invoke("Server failed to update mini event.");
    }

    /// <summary>Collects the reward of a tier. What it grants is the player's when the answer comes, whoever still looks on.</summary>
    /// <param name="callback">Told the answer, which is no at once while another one is collected.</param>
    public void HandleRedeemMiniEventRewardInitiatedByUserWithCallback(Action<RedeemMiniEventRewardResponseProto> callback, int tierRedeemed)
    {
        if (HasMiniEvent && !isRedeeming && tierRedeemed is >= 1 and <= EventPoints.Tiers) Run(Redeem(tierRedeemed, callback));
        else callback(new() { Status = ResponseStatus.FailOther });
    }

    IEnumerator<Wait> Retrieve()
    {
        // It never runs on within the call that has dropped the last event.
        yield return Wait.Frame;
        while (UWSNetworkManager.Instance is not { connectionReady: true, udid.Length: > 0 } || TQTutorialManager.IsOn || !CheckMiniEventDisplayPreRequisits()) yield return NewMiniEventRetrievalTimeInterval;
        while (lastRetrieved is { } last && Time.Now - last < NewMiniEventRetrievalTimeInterval) yield return Wait.Frame;
        lastRetrieved = Time.Now;
        yield return UWSNetworkManager.Instance.Ask(new RetrieveMiniEventRequestProto { Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis }, out Answer<RetrieveMiniEventResponseProto> answer);
        while (Time.Now - lastRetrieved < LeastWait) yield return Wait.Frame;
        // From here on a new question is another routine.
        retrieving = null;
        Init(answer.Reply?.UserMiniEvent);
    }

    static void Report(UserMiniEventGoalProto progress) => UWSNetworkManager.Instance?.SendRequest(
        new UpdateMiniEventRequestProto { Sender = TQWhiteboard.localMup, UpdatedGoals = { progress }, ClientTime = TQUtil.timeNowMillis }, EventProtocolRequest.CUpdateMiniEventEvent);

    IEnumerator<Wait> Redeem(int tier, Action<RedeemMiniEventRewardResponseProto> callback)
    {
        isRedeeming = true;
        var record = miniEventProto!;
        yield return UWSNetworkManager.Instance.AskOrLose(new RedeemMiniEventRewardRequestProto
        {
            Sender = TQWhiteboard.localMupWithResources, TierRedeemed = (RewardTier)tier, MefplId = record.MiniEvent.LvlEntered.MefplId, ClientTime = TQUtil.timeNowMillis,
        }, out Answer<RedeemMiniEventRewardResponseProto> answer);
        // What is given comes right behind the answer.
        yield return Wait.Frame;
        isRedeeming = false;
        var reply = answer.Reply ?? new();
        if (reply.Status == 0) reply.Status = ResponseStatus.FailOther;
        if (reply.Status == ResponseStatus.Success) HandleRedeemMiniEventRewards(record, reply.Rewards ?? new(), tier);
        else TQActionManager.Popup.DisplayRedError?.Invoke("That did not work. Try again!");
        callback(reply);
    }

    void HandleRedeemMiniEventRewards(UserMiniEventProto record, UserRewardProto rewards, int tier)
    {
        EventPoints.Redeem(record, tier);
        TQSolvaneManager.instance?.RecordEventRewardCollected(rewards, record.MiniEvent.Name, tier);
        TQWhiteboard.UpdateGameStateForRewardProto(rewards);
        TQActionManager.Popup.DisplayPurpleError?.Invoke($"You collected your Tier {tier} reward!");
        TQAnalyticsManager.instance?.LogDailyEventRewardCollect(record.MiniEventId, record.MiniEvent.Name, tier, [.. EventPoints.Prizes(record, tier)]);
        CountUp();
        if (HasEventEnded && CompletedTiersWithUnredeemedRewards == 0)
        {
            Drop();
            TQActionManager.MiniEvent.OnMiniEventUnAvailable?.Invoke();
        }
        else TQActionManager.MiniEvent.OnMiniEeventTierRewardAvailableOrRedeemed?.Invoke();
    }
}
