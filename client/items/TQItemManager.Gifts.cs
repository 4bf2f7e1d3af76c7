/*
 * Keeps the player's secret gifts and gives them out one at a time. Init fills the list, sets the
 * collect time and calls WaitForGift; DoRedeemSecretGift asks the server, and on success the gift
 * makes way for new ones and the wait starts again. Whoever changes secretGifts or
 * LastSecretGiftCollectTime has to call WaitForGift afterwards, since the waiting routine depends
 * on both.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Gifts for whoever waits: the next one's time runs from the moment the last one was collected.
public sealed partial class TQItemManager
{
    /// <summary>The oldest first.</summary>
    public readonly List<UserSecretGiftProto> secretGifts = [];

    Routine? waitingForGift;

    /// <summary>
    /// In milliseconds. When the server has none, Init takes the present time, so the first wait
    /// starts there.
    /// </summary>
    public long LastSecretGiftCollectTime { get; private set; }

    public UserSecretGiftProto? nextRedeemGift => secretGifts.Count > 0 ? secretGifts[0] : null;

    /// <summary>Milliseconds until the next one can be collected.</summary>
    public long SecretGiftTimeLeft => nextRedeemGift is { } gift ? SecretGifts.Left(gift, LastSecretGiftCollectTime, TQUtil.timeNowMillis) : 0;

    /// <summary>
    /// The check for null is needed because SecretGiftTimeLeft is 0 without a gift, too.
    /// </summary>
    public bool CanGiftBeRedeemed => nextRedeemGift is not null && SecretGiftTimeLeft == 0;

    /// <param name="OnComplete">Called with the answer, whatever it is.</param>
    public void DoRedeemSecretGift(Action? OnComplete)
    {
        if (nextRedeemGift is { } gift) Run(RedeemSecretGift(gift, OnComplete));
        else TQUtil.LogError("There are no secret gifts to give!");
    }

    IEnumerator<Wait> RedeemSecretGift(UserSecretGiftProto gift, Action? OnComplete)
    {
        // The time is taken before the waits below: the server is sent the same moment from which
        // the next gift is counted.
        var (network, now) = (UWSNetworkManager.Instance, TQUtil.timeNowMillis);
        // What was collected before comes into the purse before the gift.
        if (TQResourceManager.instance is { } wallet) yield return wallet.RunCollectResources();
        yield return network.Ask(new RedeemSecretGiftRequestProto { Sender = TQWhiteboard.localMup, ClientTime = now, UisgUuid = { gift.UisgUuid } }, out Answer<RedeemSecretGiftResponseProto> answer);
        var reply = answer.Reply;
        if (reply is { Status: ResponseStatus.Success })
        {
            // List and time have to be up to date before WaitForGift, which decides by them
            // whether there is anything to wait for.
            secretGifts.Remove(gift);
            AddGifts(reply.NuGifts);
            LastSecretGiftCollectTime = now;
            WaitForGift();
            if (reply.Reward is { } reward) GrantRewardToUser(reward);
        }
        else
        {
            TQUtil.LogError($"Error redeeming secret gift: {reply?.Status}");
            TQActionManager.Popup.DisplayRedError?.Invoke("Your gift could not be collected. Please try again.");
        }
        // Reached after a failure as well; the gift is then still in the list and can be tried
        // again.
        TQActionManager.Items.OnRedeemSeecretGift?.Invoke();
        OnComplete?.Invoke();
    }

    void WaitForGift()
    {
        // The old routine goes first, or two of them could tell of the same gift.
        waitingForGift?.Stop();
        if (!CanGiftBeRedeemed) waitingForGift = Run(TellOfGift());
    }

    // Whoever looks at the town sees it hop.
    IEnumerator<Wait> TellOfGift()
    {
        yield return Wait.Until(() => CanGiftBeRedeemed);
        if (TQWhiteboard.currSceneType != SceneType.CITY || TQPopupManager.instance.topLayer > 0) TQNotificationManager.Tell("Your Secret Gift just became available. Collect it now!");
    }

    static void GrantRewardToUser(UserRewardProto reward)
    {
        TQWhiteboard.UpdateGameStateForRewardProto(reward);
        // Counts one report for each item record, whatever its quantity.
        foreach (var owned in reward.UpdatedUserItems)
            if (Kind(owned.ItemId) is { } item)
            {
                TQSolvaneManager.instance?.RecordSecretGiftCollection(item);
                TQAnalyticsManager.instance?.LogSecretGiftCollect(item);
            }
    }

    void AddGifts(IEnumerable<UserSecretGiftProto> gifts)
    {
        secretGifts.AddRange(gifts);
        // nextRedeemGift takes the first entry, so the list must be sorted after each addition.
        // Gifts of equal CreateTime may come in either order.
        secretGifts.Sort(static (one, other) => one.CreateTime.CompareTo(other.CreateTime));
    }
}
