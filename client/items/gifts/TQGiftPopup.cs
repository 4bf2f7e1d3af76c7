/*
 * Opens the next secret gift, redeems it and counts the gifts taken. InitCurrentGift remembers the
 * gift on show, and Collect compares it with the manager's next one afterwards to learn whether
 * redeeming worked. Only then do the coins, the analytics and the count follow.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What the secret gift holds. Whoever has collected a second one is asked, once, whether to be told of the next.</summary>
public sealed class TQGiftPopup : RewardWindow
{
    const string GIFT_ACCEPTED = "secretGiftsAccepted";

    static TQGiftPopup? made;

    static TQGiftPopup() => GameState.Resetting += static () => made = null;

    UserSecretGiftProto? gift;

    TQGiftPopup() : base("Secret Gift") { }

    public static TQGiftPopup Instance => made ??= new();

    public void InitCurrentGift()
    {
        if (TQItemManager.instance?.nextRedeemGift is not { } next) return;
        gift = next;
        var reward = new TQReward(gift.Reward);
        Show(reward, reward.name);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.SecretGiftOpened);
    }

    protected override void Collect(Action done)
    {
        TQItemManager.instance!.DoRedeemSecretGift(() =>
        {
            // If the same gift is still next, it was not redeemed: the window closes all the same,
            // but nothing is logged or counted.
            var isCollected = TQItemManager.instance.nextRedeemGift != gift;
            // Launched before done closes the window, since the coins start from where the icon
            // is. Rewards without a resource send none.
            if (isCollected && new TQReward(gift!.Reward).Resource is { } type) CoinFlight.Instance.Launch(type, new(icon.Node.WorldPosition.X, icon.Node.WorldPosition.Y), 10);
            done();
            if (!isCollected) return;
            TQAnalyticsManager.instance?.LogFreeGiftCollectTransaction(gift!.Reward);
            CheckForPushNotification();
        });
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.SecretGiftCollected);
    }

    static void CheckForPushNotification()
    {
        var giftsCollected = Preferences.GetInt(GIFT_ACCEPTED) + 1;
        Preferences.Set(GIFT_ACCEPTED, giftsCollected);
        // The count is kept in the preferences and only goes up, so exactly 2 comes once; the
        // first gift and the third pass silently.
        if (giftsCollected != 2) return;
        TQLocalPushRequestPopup.Instance.Init("Secret Gift", "Would you like to receive push notifications when your secret gift is ready?");
    }
}
