using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The reward for each day on which the player comes. The server gives it on the first visit to the town; the calendar shows what it was.
/// </summary>
public sealed class TQDailyLoginManager : Component
{
    public static TQDailyLoginManager? Instance;

    TQDailyLoginPopup? popup;
    bool isAsking;

    /// <summary>The calendar as the server has told it last. Its rewards are taken out once the player has seen them.</summary>
    public LoginBonusResponseProto? cachedResponse { get; private set; }

    /// <summary>The server has told of at least one collected day.</summary>
    public bool hasCollectedDay1 { get; private set; }

    /// <summary>When the next daily reward is due, and the server is asked again; 0 before that is known.</summary>
    public long nextNotificationTime { get; private set; }

    TQDailyLoginPopup loginPopup => popup ??= new();

    public bool hasNewReward => cachedResponse?.Rewards is { } rewards
        && (rewards is { Cash: > 0 } or { Oil: > 0 } or { Gems: > 0 } or { GachaCredits: > 0 } || rewards.UpdatedOrNewMonsters.Count + rewards.UpdatedUserItems.Count > 0);

    /// <summary>How much of the purse the player has still to take from the calendar. It is counted when they do.</summary>
    public int GetUnseen(ResourceType resource) => cachedResponse?.Rewards is not { } rewards ? 0 : resource switch
    {
        ResourceType.Cash => rewards.Cash,
        ResourceType.Oil => rewards.Oil,
        ResourceType.Gems => rewards.Gems,
        ResourceType.GachaCredits => rewards.GachaCredits,
        _ => 0,
    };

    /// <summary>The town is entered.</summary>
    public void CityLoaded()
    {
        if (!IsUpToDate && !TQTutorialManager.IsOn)
        {
            if (!isAsking) Run(Claim());
            return;
        }
        hasCollectedDay1 = false;
        ShowPopupIfAvailable();
    }

    /// <summary>Shows the calendar by itself when something waits in it.</summary>
    public void ShowPopupIfAvailable()
    {
        if (!TQTutorialManager.IsOn && hasNewReward) TQHudNotificationManager.Instance.AddNotification(loginPopup);
    }

    public void OpenLoginPoup() => loginPopup.Open();

    /// <summary>The player has taken today's reward, which is theirs since the server gave it.</summary>
    public void OnClaimClicked()
    {
        cachedResponse!.Rewards = null;
        TQResourceManager.TellAll();
        TQActionManager.UI.OnDailyBonusClaimed?.Invoke();
        TQActionManager.Popup.DisplayPurpleError?.Invoke("Login Bonus Claimed!");
    }

    bool IsUpToDate => nextNotificationTime >= TQUtil.timeNowMillis;

    /// <summary>A new day has begun in a town that was left open, and the player is at nothing else.</summary>
    bool IsNextDay => cachedResponse is not null && !IsUpToDate && !TQTutorialManager.IsOn
        && TQWhiteboard.currSceneType == SceneType.CITY && TQPopupManager.instance.topLayer == 0;

    protected override void OnCreate() => Instance = this;

    protected override void OnEnable()
    {
        base.OnEnable();
        Run(StayUpToDate());
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Scene.OnCity, CityLoaded);
        Hear(ref TQActionManager.Tutorial.RecheckDailyLogin, CityLoaded);
    }

    IEnumerator<Wait> StayUpToDate()
    {
        while (true)
        {
            yield return Wait.Until(() => IsNextDay);
            CityLoaded();
            // A server that does not answer is not asked all the time.
            yield return Wait.Seconds(60);
        }
    }

    IEnumerator<Wait> Claim()
    {
        isAsking = true;
        // What was collected before comes into the purse before the reward.
        if (TQResourceManager.instance is { } wallet) yield return wallet.RunCollectResources();
        yield return UWSNetworkManager.Instance.AskOrLose(new LoginBonusRequestProto { Sender = TQWhiteboard.localMupWithResources, ClientTime = TQUtil.timeNowMillis }, out Answer<LoginBonusResponseProto> answer);
        // What is given comes right behind the answer.
        yield return Wait.Frame;
        isAsking = false;
        if (answer.Reply is not { Status: ResponseStatus.Success, DisplayProto: { BonusList: [_, ..] days } } reply)
        {
            TQUtil.LogError($"[HandleLoginBonusClaimRequest] response failed : \n{answer.Reply?.Status}");
            yield break;
        }
        cachedResponse = reply;
        TQResourceManager.TellAll();
        var first = days.MinBy(static day => day.Day)!;
        nextNotificationTime = TQUtil.timeNowMillis + TQUtil.MinToMilliseconds((int)first.Duration);
        hasCollectedDay1 = days.Any(static day => day.IsComplete);
        if (reply.Rewards is { } rewards)
        {
            TQAnalyticsManager.instance?.LogDailyRewardCollect(days.Count(static day => day.IsComplete) - 1);
            TQSolvaneManager.instance?.RecordDailyRewardCollected(rewards);
            TQWhiteboard.UpdateGameStateForRewardProto(rewards);
        }
        ShowPopupIfAvailable();
    }
}
