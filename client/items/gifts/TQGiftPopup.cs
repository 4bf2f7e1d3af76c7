using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What the secret gift holds.</summary>
[Pending("asking whether the player wants to be told of the next one")]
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
        Show(reward.imageName, reward.name, reward.shorterName, reward.quantity);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.SecretGiftOpened);
    }

    protected override void Collect(Action done)
    {
        TQItemManager.instance!.DoRedeemSecretGift(() =>
        {
            Preferences.Set(GIFT_ACCEPTED, Preferences.GetInt(GIFT_ACCEPTED) + 1);
            if (TQItemManager.instance.nextRedeemGift != gift && new TQReward(gift!.Reward).Resource is { } type)
                CoinFlight.Instance.Launch(type, new(icon.Node.WorldPosition.X, icon.Node.WorldPosition.Y), 10);
            done();
        });
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.SecretGiftCollected);
    }
}
