/*
 * Shows rewards as a row of cards, for purchases and for gems from ads. The two static methods
 * turn their input into RewardProto entries and pass them to Show, which takes cards from
 * TQPoolManager into itemsGrid and opens the window unless it is live already. OnDisable gives the
 * cards back to the pool.
 */
using Com.Sorvik.Proto;
using Engine;
using Kind = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove;

/// <summary>Thanks the player, and shows what they have got. They have it already.</summary>
public sealed class TQRewardPopup : PopupWindow
{
    /// <summary>
    /// The last popup opened, of either sort. It is not set back to null on closing, so Node.IsLive
    /// has to tell whether it can still take cards.
    /// </summary>
    static TQRewardPopup? shown;

    readonly List<TQSalesItemCard> salesItemList = [];
    readonly Stack itemsGrid = new() { Gap = 14, MaxWidth = 400 };

    TQRewardPopup(string header) : base(header, new(600, 316))
    {
        Ribbon.Tone = "purple";
        Ribbon.Style = Styles.White(24);
        var rays = new TweenRotation { To = new(0, 0, 360), Duration = 24, Repeat = Repeat.Loop, Enabled = true };
        Children.Add(new Sprite("lightrays") { Size = new(270, 270), Place = new(0, 16), Components = { rays } });
        Children.Add(new Widget { Place = new(0, 16), Scale = 1.35f, Children = { itemsGrid } });
        Children.Add(new MenuButton("green", "Collect") { Bottom = 26, OnClick = () => TQPopupManager.instance.ClosePopupIfTop(Popup) });
    }

    public static void OnInAppVerificationSuccess(InAppPurchaseResponseProto reply, bool hadHighRollerMode)
    {
        // A package comes before DiamondsGained. High roller mode is left out if the player had it
        // before this purchase, so the caller must ask before it applies the rewards. If nothing
        // remains, no popup opens.
        List<RewardProto> got = reply.PurchasedSalesPackage is { } bought
            ? [.. bought.Sdip.Select(static item => item.Reward).Where(reward => !hadHighRollerMode || reward is not { Typ: Kind.Item, StaticDataId: Grabs.HighRollerMode })]
            : reply.DiamondsGained > 0 ? [Gems(reply.DiamondsGained)] : [];
        if (got.Count > 0) new TQRewardPopup("THANK YOU FOR YOUR PURCHASE").Show(got);
    }

    /// <summary>Another one, while the first is still looked at, comes beside it.</summary>
    public static void OnAdRewardClaim(int gems) => (shown is { Node.IsLive: true } open ? open : new TQRewardPopup("AD REWARD CLAIMED!")).Show([Gems(gems)]);

    static RewardProto Gems(int amount) => new() { Typ = Kind.Gems, Amt = amount };

    void Show(IEnumerable<RewardProto> rewards)
    {
        foreach (var reward in rewards)
        {
            var card = TQPoolManager.instance.Get<TQSalesItemCard>(TQSalesItemCard.Template, itemsGrid.Node);
            card.Show(reward);
            salesItemList.Add(card);
        }
        // A popup that is open already only gains cards, without a second opening or sound.
        if (Node.IsLive) return;
        shown = this;
        Open();
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.collectGems);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        foreach (var card in salesItemList) card.Pool();
        // Without this, the next disable would pool the same cards again.
        salesItemList.Clear();
    }
}
