using Com.Sorvik.Proto;
using Engine;
using Goal = Com.Sorvik.Proto.MiniEventGoalProto.Types.MiniEventGoalType;

namespace Brindlecove;

/// <summary>The event of these days: all kinds of things earn points, and three marks on the way pay. The server counts the same, and has the last word.</summary>
public sealed partial class TQMiniEventManager : Component, ILateUpdate
{
    /// <summary>The event whose start was reported.</summary>
    public const string CURR_EVT_KEY = "CurrEvt";

    public static TQMiniEventManager? instance;

    /// <summary>The event in force, with how far the player is; none before the first one. It outlives its end while a reward waits.</summary>
    public UserMiniEventProto? miniEventProto { get; private set; }

    /// <summary>How long it still runs; none when it does not.</summary>
    public TQTimer? MiniEventTimer { get; private set; }

    public int pointsEarned { get; private set; }

    public int CompletedTiersWithUnredeemedRewards { get; private set; }

    /// <summary>Its button in the town is to be seen. It gives way to that of the squad goals.</summary>
    public bool IsButtonShown { get; private set; }

    public bool HasMiniEvent => miniEventProto is { MiniEventId: not 0 };

    public bool HasEventEnded => !HasMiniEvent || miniEventProto!.MiniEvent.MiniEventEndTime < TQUtil.timeNowMillis;

    /// <summary>Milliseconds until it ends, 0 without one.</summary>
    public long TimeLeft => HasEventEnded ? 0 : MiniEventTimer?.timeLeft ?? 0;

    public string TimeLeftString => TimeLeft > 0 ? TQUtil.TimeStringShort(TimeLeft) : "";

    /// <summary>Takes the event that the server tells of, or none.</summary>
    public void Init(UserMiniEventProto? userMiniEvent)
    {
        miniEventProto = userMiniEvent is { MiniEvent.LvlEntered: not null } ? userMiniEvent : null;
        MiniEventTimer = null;
        CountUp();
        if (HasEventEnded && CompletedTiersWithUnredeemedRewards == 0)
        {
            Drop();
            return;
        }
        retrieving?.Stop();
        if (!HasEventEnded) Start();
        UpdateMiniEventButton();
        TQActionManager.MiniEvent.OnMiniEventAvailable?.Invoke();
    }

    public void UpdateMiniEventButton()
    {
        IsButtonShown = TQAchievementManager.instance is not { SquadRewardButton: true } && HasMiniEvent && (!HasEventEnded || CompletedTiersWithUnredeemedRewards > 0);
        if (!IsButtonShown || TQAnalyticsManager.instance is not { isEventUnlocked: false } analytics) return;
        analytics.isEventUnlocked = true;
        analytics.LogUnlockedMiniEvent();
    }

    /// <summary>The player has done something, and the event may have a goal for it.</summary>
    public void HandleUserProgressOnMiniEventGoal(int goalType, int amount)
    {
        if (amount <= 0 || goalType is < (int)Goal.NoGoal or > (int)Goal.DonateZindleStrength || HasEventEnded || EventPoints.Add(miniEventProto!, (Goal)goalType, amount) is not var (progress, points)) return;
        Report(progress);
        if (points <= 0) return;
        CountUp();
        TQActionManager.Popup.DisplayGreenError?.Invoke($"+{TQUtil.CommafyNumber(points)} Points Earned!");
        TQActionManager.MiniEvent.OnPointsEarned?.Invoke();
        if (CompletedTiersWithUnredeemedRewards > 0) TQActionManager.MiniEvent.OnMiniEeventTierRewardAvailableOrRedeemed?.Invoke();
    }

    protected override void OnCreate() => instance = this;

    void ILateUpdate.LateUpdate()
    {
        if (MiniEventTimer is { timeLeft: <= 0 }) CurrentActiveMiniEventEnded();
    }

    void Start()
    {
        var (id, running) = (miniEventProto!.MiniEventId, miniEventProto.MiniEvent);
        MiniEventTimer = new(GameActionType.EnterPersistentEvent, "", id, running.MiniEventEndTime - TQUtil.timeNowMillis);
        if (Preferences.GetInt(CURR_EVT_KEY, -1) == id) return;
        Preferences.Set(CURR_EVT_KEY, id);
        TQSolvaneManager.instance?.RecordEventStart(running.Name, (int)MiniEventTimer.timeLeft);
    }

    // While something waits to be collected it stays, and its button says so.
    void CurrentActiveMiniEventEnded()
    {
        MiniEventTimer = null;
        if (CompletedTiersWithUnredeemedRewards == 0)
        {
            Drop();
            TQActionManager.MiniEvent.OnMiniEventUnAvailable?.Invoke();
            return;
        }
        TQActionManager.MiniEvent.OnMiniEventEnded?.Invoke();
        if (Preferences.GetInt(CURR_EVT_KEY, -1) != miniEventProto!.MiniEventId) return;
        TQSolvaneManager.instance?.RecordEventEnd(miniEventProto.MiniEvent.Name);
        Preferences.Set(CURR_EVT_KEY, -1);
    }

    // The next one is asked for.
    void Drop()
    {
        miniEventProto = null;
        CountUp();
        UpdateMiniEventButton();
        RetryRetrieveMiniEvent();
    }

    void CountUp()
    {
        pointsEarned = miniEventProto is null ? 0 : EventPoints.Of(miniEventProto);
        CompletedTiersWithUnredeemedRewards = HasMiniEvent ? EventPoints.Waiting(miniEventProto!).Count() : 0;
    }
}
