/*
 * Shows a gift in one of two sections that fill the same space, and UpdateForGift picks which is
 * seen. UpdateForExpireDate writes the time left and sets the Collect button; OnTimerUpdate leads
 * to it again through LetTimePass when the second has changed. Collecting itself is left to
 * TQChatManager, which is also asked whether it is still under way.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A gift: closed, with the time left to collect it, or opened, with what was in it.</summary>
public sealed class TQChatGiftCell : TQChatCell
{
    public static readonly TQPrefab Template = new(static () => new TQChatGiftCell().Node);

    const float Text = 124, Wide = 300;

    readonly Sprite giftIcon = new() { Left = 8, Height = 96 };
    readonly Label
        giftNameLabel = new("", Styles.Dark(26)) { Left = Text, Top = 14, Pivot = Pivots.Left, Width = Wide, Align = TextAlign.Left },
        expiresLabel = new("", Styles.Body) { Left = Text, Top = 52, Pivot = Pivots.TopLeft },
        giftRarityLabel = new("", Styles.Dark(24)) { Left = Text, Top = 14, Pivot = Pivots.Left, Width = Wide, Align = TextAlign.Left },
        rewardNameLabel = new("", Styles.Small.In(Styles.Grey)) { Left = Text, Top = 50, Pivot = Pivots.TopLeft, Width = Wide, Wraps = true };
    readonly TQMiniJobReward rewardCard = new() { Left = 14, Scale = 1.5f };
    readonly MenuButton collectButton = new("green", "Collect") { Right = 0, Size = new(164, 60) }, sendGiftButton = new("purple", "Send Gift") { Right = 0, Size = new(164, 60), OnClick = SendGiftButtonOnTap };
    readonly Widget unOpenedSection, openedSection;

    UserGiftProto? currentUserGift;
    long secondsShown;

    TQChatGiftCell() : base(596, 104)
    {
        collectButton.OnClick = CollectButtonOnTap;
        Children.Add(unOpenedSection = new() { Inset = 0, Children = { giftIcon, giftNameLabel, expiresLabel, collectButton } });
        Children.Add(openedSection = new() { Inset = 0, Children = { rewardCard, giftRarityLabel, rewardNameLabel, sendGiftButton } });
    }

    /// <summary>What is in a gift, as it is told: "Long Lunch x 2".</summary>
    public static string ContentOf(UserGiftProto gift)
    {
        // A gift without a reward is read as an empty one instead of failing on null. A quantity
        // below 2 is left out of the words.
        var reward = new TQReward(gift.Reward ?? new());
        return reward.quantity >= 2 ? $"{reward.name} x {reward.quantity}" : reward.name;
    }

    public void UpdateForGift(UserGiftProto gift)
    {
        // This comes before UpdateForExpireDate, which asks the manager about currentUserGift and
        // not about a gift handed to it.
        currentUserGift = gift;
        (unOpenedSection.Active, openedSection.Active) = (!gift.IsRedeemed, gift.IsRedeemed);
        giftNameLabel.Text = gift.Gift?.Name ?? "";
        giftIcon.SpriteName = TQUtil.StripExtensions(gift.Gift?.ImageName ?? "");
        UpdateForExpireDate(gift.expireDate);
        // A closed gift stops here, so the opened section keeps its former content, hidden.
        if (!gift.IsRedeemed) return;
        rewardCard.Init(gift.Reward ?? new());
        (giftRarityLabel.Text, rewardNameLabel.Text) = (ContentOf(gift), $"Opened from the {gift.Gift?.Name}");
    }

    public void UpdateForExpireDate(long time)
    {
        var left = time - TQUtil.timeNowMillis;
        secondsShown = left / 1000;
        expiresLabel.Text = $"[646c90]Expires:[-] [4f8200]{(left > 0 ? TQUtil.TimeStringShort(left).ToUpperInvariant() : "Expired")}[-]";
        // Waits is set first because the next line reads it: a gift whose time runs out while it
        // is being collected keeps its button until that is done.
        collectButton.Waits = TQChatManager.instance?.IsCollecting(currentUserGift!) == true;
        collectButton.Active = left > 0 || collectButton.Waits;
    }

    protected override void Listen() => Hear(ref TQActionManager.UI.OnTimerUpdate, LetTimePass);

    void LetTimePass()
    {
        // The division must match the one that set secondsShown. With 5,400 ms left both give 5
        // and nothing is drawn; at 4,999 it gives 4 and the label is written anew.
        if (currentUserGift is { HasBeenCollected: false } gift && (gift.expireDate - TQUtil.timeNowMillis) / 1000 != secondsShown) UpdateForExpireDate(gift.expireDate);
    }

    void CollectButtonOnTap()
    {
        TQChatManager.instance?.CollectGift(currentUserGift!);
        // Draws again at once, so that the button can show the wait without the next change of
        // second.
        UpdateForExpireDate(currentUserGift!.expireDate);
    }

    static void SendGiftButtonOnTap() => TQItemSelectionPopup.CloseAllAndGoToShop();
}
