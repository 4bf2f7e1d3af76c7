/*
 * Keeps the connection to the offerwall and the list of unclaimed rewards, and reports changes of
 * both through TQActionManager.AdEvents, to which TQAdButton listens. OnStart connects; the
 * player's id and a request for content go out once the connection and the id are both there,
 * whichever comes first. SendClaimRequest sends the list to the server, and
 * HandleEarnFreeDiamondsResponse replaces it with the one in a successful answer.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Shows the offers for which players get gems, and claims what the server has noted of them. It outlives every scene.</summary>
public sealed class TQAdNetworkManager : Component
{
    const string HOME_PLACEMENT = "Offerwall";

    public static TQAdNetworkManager? Instance;

    static TQAdNetworkManager() => GameState.Resetting += static () => Instance = null;

    /// <summary>
    /// isConnected outlasts a new Init. isClaiming holds from the sending of a claim until its
    /// answer or the next Init.
    /// </summary>
    bool isConnected, isClaiming;

    /// <summary>As the server has told them last.</summary>
    public IReadOnlyList<UnclaimedRewardProto> unclaimedRewards { get; private set; } = [];

    public bool IsContentReady => isConnected && Platform.Offerwall.IsContentReady(HOME_PLACEMENT);

    // Covers the game while it claims. Each start of the game has one of its own.
    static TQLoadingScreen? loadingScreen => TQSceneManager.instance?.centralPanelLoading;

    /// <summary>The player's state has come: after a reload it may be another player's.</summary>
    public void Init(StartupResponseProto response)
    {
        (unclaimedRewards, isClaiming) = ([.. response.UnclaimedRewards], false);
        // Does nothing before the connection; Connected then makes the same call again.
        SetUserId();
    }

    public void ShowContent()
    {
        if (!IsContentReady) return;
        Platform.Offerwall.ShowContent(HOME_PLACEMENT);
        TQSolvaneManager.instance?.RecordOfferWallClick(HOME_PLACEMENT);
    }

    public void SendClaimRequest()
    {
        // A second tap before the answer would send the same rewards twice.
        if (isClaiming) return;
        isClaiming = true;
        loadingScreen?.Init();
        Platform.AskServer<EarnFreeDiamondsResponseProto>(new EarnFreeDiamondsRequestProto
        {
            Sender = TQWhiteboard.localMup, FreeDiamondsType = EarnFreeDiamondsType.Tapjoy, ClientTime = TQUtil.timeNowMillis, UnclaimedRewards = { unclaimedRewards },
        }, EventProtocolRequest.CEarnFreeDiamondsEvent, HandleEarnFreeDiamondsResponse);
    }

    public void HandleEarnFreeDiamondsResponse(EarnFreeDiamondsResponseProto? message)
    {
        // Cleared before the status is looked at, so that the player can try again after a
        // failure.
        isClaiming = false;
        loadingScreen?.StopManualWaitScreen();
        if (message is not { Status: ResponseStatus.Success })
        {
            TQActionManager.Popup.DisplayRedError?.Invoke("Your gems could not be claimed. Please try again.");
            return;
        }
        // Set before the events below, because TQAdButton reads the count while it handles them.
        unclaimedRewards = [.. message.UnclaimedRewards];
        // One event goes out for each successful answer, and gems come first: with 5 gems paid and
        // 2 rewards left only ClaimedRewardGems is raised, and the button finds the 2 when it
        // reloads.
        if (message.Rewards is { Gems: > 0 and var gems })
        {
            TQActionManager.AdEvents.ClaimedRewardGems?.Invoke(gems);
            TQSolvaneManager.instance?.RecordAdvertisementReward(gems, HOME_PLACEMENT);
        }
        else if (unclaimedRewards.Count > 0) TQActionManager.AdEvents.UnclaimedRewardsUpdate?.Invoke();
        else TQActionManager.AdEvents.RefreshAdButton?.Invoke();
    }

    protected override void OnCreate() => Instance ??= this;

    /// <summary>
    /// The last callback asks for new content once the present one has been shown.
    /// </summary>
    protected override void OnStart() => Platform.Offerwall.Start(Connected, static () => TQActionManager.AdEvents.AdContentReady?.Invoke(), RequestContent);

    void Connected()
    {
        isConnected = true;
        SetUserId();
    }

    void SetUserId()
    {
        if (!isConnected || TQWhiteboard.localMup is not { UserUuid: { Length: > 0 } id }) return;
        Platform.Offerwall.SetUserId(id);
        RequestContent();
    }

    static void RequestContent() => Platform.Offerwall.RequestContent(HOME_PLACEMENT);
}
