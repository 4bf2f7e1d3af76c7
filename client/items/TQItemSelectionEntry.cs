using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// One way out of a wait or a shortfall: an item, used from the hand or bought, or gems. It asks the popup that holds it what a tap brings.
/// </summary>
public sealed class TQItemSelectionEntry : Component
{
    public enum ItemButtonType { ITEM, OIL, CASH, GACHA_CREDIT, GEM_TIMER, GEM_RESOURCE, REFRESH_MINIJOB }

    public static readonly TQPrefab Template = new(static () => new TQItemSelectionEntry().row.Node);

    readonly Sprite row, icon, speedUpTypeSprite;
    readonly Label nameLabel, amount, Quantity;
    readonly MenuButton button;
    int shownGems = -1;

    public TQItemSelectionEntry()
    {
        icon = new Sprite { Place = new(-174, 0), Size = new(64, 64) };
        speedUpTypeSprite = new Sprite { Left = 60, Top = 4, Size = new(30, 30), Active = false };
        Quantity = new Label("", Styles.White(22)) { Left = 40, Width = 48, Bottom = 6, Pivot = Pivots.Right, Align = TextAlign.Right };
        nameLabel = new Label("", Styles.Dark(22)) { Width = 190, Align = TextAlign.Left };
        amount = new Label("", Styles.Dark(20).In(oilTextColor));
        button = new MenuButton("green", "Use") { Size = new(128, 56), Right = 14, OnClick = OnButtonClick };
        row = new Sprite("listrow")
        {
            Size = new(440, 88), Components = { this },
            Children = { icon, speedUpTypeSprite, Quantity, new Stack(Arrangement.Vertical) { Left = 98, Gap = -2, Pivot = Pivots.Left, Children = { nameLabel, amount } }, button },
        };
    }

    static readonly Color oilTextColor = Color.Hex(0xc2510f);

    public ItemButtonType itemButtonType { get; private set; }

    /// <summary>None for the row with the gems.</summary>
    public ItemProto? currItem { get; private set; }

    /// <summary>What a tap takes; 0 for what is in hand, and for what has become free.</summary>
    public int gemCost { get; private set; }

    public TQItemSelectionPopup? controller { get; private set; }

    /// <summary>What flies when it is used.</summary>
    public Sprite Icon => icon;

    /// <summary>Shows an item, as many as can still be used and, when there are none, their price.</summary>
    public void InitItem(TQItemSelectionPopup popup, ItemProto item)
    {
        (controller, currItem) = (popup, item);
        row.Name = item.Name;
        itemButtonType = item.ItemType switch
        {
            ItemType.ItemCash => ItemButtonType.CASH,
            ItemType.ItemOil => ItemButtonType.OIL,
            ItemType.ItemGachaCredit => ItemButtonType.GACHA_CREDIT,
            ItemType.RefreshMiniJob => ItemButtonType.REFRESH_MINIJOB,
            _ => ItemButtonType.ITEM,
        };
        icon.SpriteName = TQUtil.StripExtensions(item.ImgName);
        nameLabel.Text = item.Name;
        amount.Active = itemButtonType != ItemButtonType.REFRESH_MINIJOB;
        amount.Text = itemButtonType == ItemButtonType.ITEM ? TQUtil.TimeStringShort(TQUtil.MinToMilliseconds(item.Amount)) : TQUtil.ShortenNumber(item.Amount);
        var serves = TQValues.gameActionIcons.GetValueOrDefault(item.GameActionType, "");
        (speedUpTypeSprite.SpriteName, speedUpTypeSprite.Active) = (serves, serves.Length > 0);
        Refresh();
    }

    /// <summary>Shows gems, for the rest of the timer or of the resource.</summary>
    public void InitGem(TQItemSelectionPopup popup, ItemButtonType type)
    {
        (controller, currItem, itemButtonType, shownGems) = (popup, null, type, -1);
        row.Name = "Gems";
        icon.SpriteName = "diamond";
        nameLabel.Text = "Gems";
        amount.Active = speedUpTypeSprite.Active = false;
        (button.Tone, button.Usable) = ("purple", true);
        ShowGems(popup.GemsForRest);
    }

    /// <summary>Shows the count and the price anew after a use.</summary>
    public void Refresh()
    {
        if (currItem is not { } item || controller is not { } popup) return;
        var inHand = popup.InHand(item);
        Quantity.Text = $"{inHand}";
        gemCost = inHand > 0 ? 0 : item.ItemType == ItemType.ItemGachaCredit
            ? TQWhiteboard.calculateGemConversionForResourceType(ResourceType.GachaCredits, item.Amount)
            : TQWhiteboard.priceForItemId(item.ItemId);
        var isForSale = gemCost > 0;
        (button.Tone, button.Text) = isForSale ? ("purple", $"(g) {gemCost}") : ("green", "Use");
        button.Usable = inHand > 0 || isForSale;
    }

    /// <summary>The price follows the clock, or what is still missing. What costs nothing is free.</summary>
    public void ShowGems(int gems)
    {
        var held = TQResourceManager.resources[ResourceType.Gems];
        if (gems != shownGems) button.Text = gems < 1 ? "Free!" : $"(g) {TQUtil.CommafyNumber(gems)}";
        if (gems != shownGems || held != shownHeld) Quantity.Text = TQUtil.ShortenNumber(held);
        (gemCost, shownGems, shownHeld) = (gems, gems, held);
    }

    int shownHeld;

    void OnButtonClick()
    {
        PlayAudioClip();
        controller?.Use(this);
    }

    void PlayAudioClip()
    {
        var clip = itemButtonType switch
        {
            ItemButtonType.GEM_TIMER or ItemButtonType.GEM_RESOURCE => TQSoundManager.useGems,
            ItemButtonType.ITEM => TQSoundManager.useItems,
            ItemButtonType.OIL => TQSoundManager.useOil,
            ItemButtonType.CASH => TQSoundManager.useCash,
            _ => null,
        };
        if (clip is not null) TQSoundManager.instance?.PlayOneShot(clip);
    }
}
