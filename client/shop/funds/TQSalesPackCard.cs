/*
 * Shows one offer of the store and keeps its countdown running. InitSalesPackCardWithProto is the
 * way in: it clears what an earlier offer left, asks for the pictures, fills the grid with pooled
 * item cards, sets up the buy button and starts UpdateTimer. Reset stops that routine and returns
 * the cards, so a card used again has neither two timers nor old items.
 */
using Com.Sorvik.Proto;
using Engine;
using Kind = Com.Sorvik.Proto.RewardProto.Types.RewardType;

namespace Brindlecove;

/// <summary>An offer of the store: its pictures, what is in it, how long it lasts, and its price.</summary>
public sealed class TQSalesPackCard : Widget
{
    public const float Wide = 476, High = 210;

    /// <summary>
    /// The room for the row of items. Three cards with their gaps take 3 * 92 - 6 = 270 and keep
    /// their size; four take 362 and are scaled by 284 / 362, about 0.78.
    /// </summary>
    const float ItemsWide = 284;

    /// <summary>
    /// Offers with exactly these names have no countdown.
    /// </summary>
    const string HIGH_ROLLER = "HighRoller", STARTER_BUILDER = "StarterBuilder";

    public static readonly TQPrefab Template = new(static () => new TQSalesPackCard().Node);

    readonly RoundPicture packBackground = new() { Inset = 0 };
    readonly Sprite packCharacter = new() { Left = 8, Bottom = 6 }, packValue = new() { Left = -4, Top = -6 };
    readonly Label title = new("", Styles.White(26)) { Top = 8, Right = 14, Width = 284 }, itemGridTitle = new("", Styles.White(13)) { Top = 41, Right = 14, Width = 284 }, saleTimer = new("", Styles.White(17));
    readonly Stack itemGrid = new() { Gap = 6 }, saleTimerContainer = new() { Gap = 4, Left = 14, Bottom = 10 };
    readonly Sprite clock = new("icon-clock") { Height = 28 };
    readonly TQIAPButton iapButton = new() { Right = 66, Bottom = 12, Size = new(180, 48) };
    readonly List<TQSalesItemCard> itemCardList = [];

    Routine? counting;

    public TQSalesPackCard()
    {
        Size = new(Wide, High);
        saleTimerContainer.Children.Add(clock);
        saleTimerContainer.Children.Add(saleTimer);
        foreach (var part in (Widget[])[packBackground, packCharacter, packValue, title, itemGridTitle, new Widget { Right = 14, Top = 58, Size = new(ItemsWide, 88), Children = { itemGrid } }, saleTimerContainer, iapButton]) Children.Add(part);
    }

    public SalesPackageProto? salePackProto { get; private set; }

    public void InitSalesPackCardWithProto(SalesPackageProto pack)
    {
        Reset();
        salePackProto = pack;
        foreach (var picture in pack.Cmp) Show(picture.Key, TQUtil.StripExtensions(picture.ImageName), TQUtil.StripSpaces(pack.Name.ToLowerInvariant()));
        // The store's own title goes first; the offer's name stands in while the store knows no
        // such product.
        title.Text = TQIAPManager.GetProductById(pack.SalesProductId)?.product.title ?? pack.Name;
        itemGridTitle.Text = $"INCLUDES THESE {pack.Sdip.Count} ITEMS";
        foreach (var item in pack.Sdip)
        {
            // High roller mode is not listed for a player who has it already.
            if (item.Reward is { Typ: Kind.Item, StaticDataId: Grabs.HighRollerMode } && TQItemManager.instance is { hasHighRollerMode: true }) continue;
            var card = TQPoolManager.instance.Get<TQSalesItemCard>(TQSalesItemCard.Template, itemGrid.Node);
            card.Show(item.Reward);
            itemCardList.Add(card);
        }
        // Three fit as they are.
        itemGrid.Scale = Math.Min(1, ItemsWide / (itemCardList.Count * (TQSalesItemCard.Wide + itemGrid.Gap) - itemGrid.Gap));
        iapButton.InitWithIAPProduct(pack.SalesProductId, pack.Uuid);
        // Kept so that Reset can stop it; otherwise the old routine would go on writing its time
        // into the same label.
        counting = Run(UpdateTimer(pack));
    }

    public void Reset()
    {
        counting?.Stop();
        foreach (var card in itemCardList) card.Pool();
        // Cleared after pooling, so that a second Reset does not return the same cards again.
        itemCardList.Clear();
    }

    IEnumerator<Wait> UpdateTimer(SalesPackageProto pack)
    {
        var hasEnd = pack.Name is not (HIGH_ROLLER or STARTER_BUILDER);
        // The time left is read from the clock on each round, not counted down, so late rounds add
        // no error. An offer without an end, or one whose end has passed, skips the loop and goes
        // straight to the closing text.
        for (long left; hasEnd && (left = pack.TimeEnd - TQUtil.timeNowMillis) > 0;)
        {
            (clock.Active, saleTimer.Text) = (true, TQUtil.TimeStringShort(left));
            yield return 1;
        }
        (clock.Active, saleTimer.Text) = (false, hasEnd ? "Limited time!" : "One time only!");
    }

    /// <summary>
    /// The key says which part of the card the picture is for, and other keys are passed over.
    /// Background and character come from a bundle named after the offer, so "Starter Builder" is
    /// sought in "starterbuilder"; the value badge comes from one shared bundle. Character and
    /// badge are fitted to size in the callback, after the picture is set.
    /// </summary>
    void Show(string key, string picture, string bundle)
    {
        if (TQSpriteUtil.instance is not { } art) return;
        if (key == "background") art.SetSprite(bundle, picture, 0, (_, found) => packBackground.Art = found);
        else if (key == "character") art.SetSprite(bundle, picture, packCharacter, after: () => packCharacter.Within(164, 188));
        else if (key == "value") art.SetSprite("dollarvalue", picture, packValue, after: () => packValue.Within(72, 72));
    }
}
