using Engine;

namespace Brindlecove;

/// <summary>What the secret gift holds.</summary>
[Pending("asking whether the player wants to be told of the next one")]
public sealed class TQGiftPopup : RewardWindow
{
    const string GIFT_ACCEPTED = "secretGiftsAccepted";

    static TQGiftPopup? made;

    static TQGiftPopup() => GameState.Resetting += static () => made = null;

    TQGiftPopup() : base("Secret Gift") { }

    public static TQGiftPopup Instance => made ??= new();

    public void InitCurrentGift()
    {
        if (TQItemManager.instance?.nextRedeemGift is not { } gift) return;
        var reward = new TQReward(gift.Reward);
        Show(reward.imageName, reward.name, reward.shorterName, reward.quantity);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.SecretGiftOpened);
    }

    protected override void Collect(Action done)
    {
        TQItemManager.instance!.DoRedeemSecretGift(() =>
        {
            Preferences.Set(GIFT_ACCEPTED, Preferences.GetInt(GIFT_ACCEPTED) + 1);
            done();
        });
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.SecretGiftCollected);
    }
}
