using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// Offers what ends a wait or fills a gap: gems first, then items, those in hand before those to buy. What the player picks for a missing
/// amount is spent together, as soon as it is enough; whoever closes the popup before that has spent nothing.
/// </summary>
public sealed partial class TQItemSelectionPopup : Component, ILateUpdate
{
    public enum ItemScreenType { SPEED_UP, FILL_RESOURCES, REFRESH_MINIJOB }

    static TQItemSelectionPopup? made;

    static TQItemSelectionPopup() => GameState.Resetting += static () => made = null;

    readonly PopupWindow window = new("", PopupWindow.Large) { Name = "ItemSelection" };
    readonly Bar bar = new("timersyellow") { Left = 52, Right = 32, Top = 66, Height = 38, Filling = { tweenToVal = true, speed = 2.5f } };
    readonly Sprite barIcon = new("icon-clock") { Left = 28, Top = 58, Size = new(54, 54) };
    readonly Label gainLabel = new("", Styles.White(26).In(Styles.Lime)) { Active = false };
    readonly WalletPlace packageGroup = new(ResourceType.GachaCredits) { Top = 66, HasPlus = true };
    readonly Widget list = new() { Left = 0, Right = 0, Bottom = 22 };
    readonly Grid table = new() { CellWidth = 456, CellHeight = 102, MaxPerLine = 2 };
    readonly List<TQItemSelectionEntry> entries = [];

    ItemScreenType itemScreenType;
    Action? OnActionCompleteCallback, OnGemActionFinishedCallback;
    bool gemPermissionAsked, resourceWastePermission;

    /// <summary>Items on their way to the bar.</summary>
    int flying;

    /// <summary>The bar's value, and how much of its change is still in the air.</summary>
    long last, held;

    int openings;

    /// <summary>What items are about to bring, in milliseconds or money: the second click of a hasty player wastes no other.</summary>
    long coming;

    TQItemSelectionPopup()
    {
        // With few items it is low, and the town can be seen above and below it.
        window.Popup.stillsWorld = false;
        window.Ribbon.Tone = "purple";
        window.Children.Add(bar);
        window.Children.Add(barIcon);
        window.Children.Add(gainLabel);
        packageGroup.Plus!.OnClick = CloseAllAndGoToShop;
        window.Children.Add(packageGroup);
        var scroll = new ScrollBar("scrolltrack", "scrollthumb") { Right = 10, Top = 4, Bottom = 4, Width = 16 };
        list.Children.Add(new ScrollView { Name = "Items", Left = 24, Right = 24, Top = 0, Bottom = 0, VerticalBar = scroll, Children = { table } });
        list.Children.Add(scroll);
        window.Children.Add(list);
        window.Components.Add(this);
    }

    /// <summary>The one that serves the town and the battle.</summary>
    public static TQItemSelectionPopup Instance => made ??= new();

    /// <summary>What gems take for all that is left.</summary>
    internal int GemsForRest => itemScreenType == ItemScreenType.SPEED_UP ? TQMath.GemsForTime(currTimer!.timeLeft, currTimer.canBeFree)
        : gemsForMissing?.Invoke(Missing) ?? TQWhiteboard.calculateGemConversionForResourceType(screenResourceType, Missing);

    /// <summary>How many of an item the player can still use here.</summary>
    internal int InHand(ItemProto item) => Math.Max(0, Items.GetUsableCount(item.ItemId) - itemsSelected.GetValueOrDefault(item.ItemId));

    static TQItemManager Items => TQItemManager.instance!;

    static TQResourceManager Wallet => TQResourceManager.instance!;

    /// <summary>A tap on a row.</summary>
    internal void Use(TQItemSelectionEntry entry)
    {
        if (!TQPopupManager.instance.IsThisTopLayer(window.Popup)) return;
        if (entry.currItem is not { } item) UseGems(entry);
        else if (itemScreenType == ItemScreenType.SPEED_UP) Allowed(entry, item, () => SpeedUp(entry, item));
        else if (itemScreenType == ItemScreenType.REFRESH_MINIJOB) Allowed(entry, item, () => TQMiniJobManager.instance!.DoRefreshMinijob(item, CloseItemPopup));
        else UseToken(entry, item);
    }

    public void CloseItemPopup() => TQPopupManager.instance.ClosePopupIfTop(window.Popup);

    /// <summary>Leaves for the shop, where play money buys more.</summary>
    public static void CloseAllAndGoToShop() => Wallet.EnterShop(TQWhiteboard.currSceneType);

    protected override void OnDisable() => Forget();

    void ILateUpdate.LateUpdate()
    {
        if (itemScreenType == ItemScreenType.SPEED_UP) FollowTimer();
        else if (itemScreenType == ItemScreenType.FILL_RESOURCES) FollowResource();
    }

    /// <summary>Gems are asked about once in an opening.</summary>
    void Allowed(TQItemSelectionEntry entry, ItemProto item, Action act)
    {
        var gems = entry.gemCost;
        if (gems < 1 || gemPermissionAsked)
        {
            act();
            return;
        }
        TQPopupManager.CreatePopup("Use Gems?", $"Would you like to purchase a {item.Name} package for {gems} gems?", [$"{gems}"], ["purplemenuoption"], [Agree], "purple",
            b_localiseText: false, topCloseButton: true);

        void Agree()
        {
            gemPermissionAsked = true;
            TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
            if (Wallet.IsGemsAvaialable(gems)) act();
        }
    }

    /// <summary>What was picked and not traded is not spent.</summary>
    void Forget()
    {
        if (totalGemsSpent > 0) Wallet.ResourceStateUpdate(ResourceType.Gems, totalGemsSpent, enforceMax: false, updateUI: true);
        (totalGemsSpent, picked, flying, held, last, coming) = (0, 0, 0, 0, 0, 0);
        itemsSelected.Clear();
        foreach (var entry in entries) entry.Pool();
        entries.Clear();
        openings++;
        (currTimer, OnActionCompleteCallback, OnGemActionFinishedCallback) = (null, null, null);
    }

    void UseGems(TQItemSelectionEntry entry)
    {
        var pay = OnGemActionFinishedCallback;
        if (entry.itemButtonType == TQItemSelectionEntry.ItemButtonType.GEM_RESOURCE)
        {
            FillWithGems(pay);
            return;
        }
        var (timer, gems) = (currTimer!, entry.gemCost);
        CloseItemPopup();
        if (Wallet.CanSpend(ResourceType.Gems, gems)) SpeedUpReport.Send(timer, null, gems);
        pay?.Invoke();
    }

    /// <summary>Shows the gems, where they can help, and the items.</summary>
    void Show(ItemScreenType type, string title, TQItemSelectionEntry.ItemButtonType? gems, IEnumerable<ItemProto> items)
    {
        itemScreenType = type;
        gemPermissionAsked = resourceWastePermission = false;
        window.Ribbon.Text = title;
        window.Open();
        if (gems is { } kind) Add().InitGem(this, kind);
        foreach (var item in items) Add().InitItem(this, item);
        table.Reposition();
        list.Top = bar.Active || packageGroup.Active ? 122 : 54;
        window.Resize(new(PopupWindow.Large.X, list.Top.Value + 28 + 102 * Math.Clamp((entries.Count + 1) / 2, 2, 4)));
    }

    /// <summary>Lets an item fly into the bar, which tells there what it has brought.</summary>
    void Send(TQItemSelectionEntry entry, string gain)
    {
        flying++;
        var (opening, place) = (openings, barIcon.Active ? barIcon : packageGroup.Icon);
        Flight.Send(entry.Icon, place, () =>
        {
            if (opening != openings) return;
            // What the server has refused brings nothing.
            var brings = held != 0;
            held -= held / flying--;
            if (!brings) return;
            (gainLabel.Text, gainLabel.Active, gainLabel.Alpha) = (gain, true, 1);
            gainLabel.Node.WorldPosition = place.Node.WorldPosition;
            var from = gainLabel.Node.Place + new Vector2(64, 26);
            gainLabel.Node.Place = from;
            gainLabel.Node.MoveTo(from + new Vector2(0, 34), 0.8f).With(Ease.OutQuad);
            gainLabel.Node.FadeTo(0, 0.8f).With(Ease.InQuad);
        });
    }

    /// <summary>What the bar shows of a value that an item in the air has changed already.</summary>
    /// <param name="tick">Smaller changes come by themselves.</param>
    long Shown(long value, long tick)
    {
        if (flying > 0 && Math.Abs(last - value) > tick) held += last - value;
        last = value;
        return value + held;
    }

    TQItemSelectionEntry Add()
    {
        var entry = TQPoolManager.instance.Get<TQItemSelectionEntry>(TQItemSelectionEntry.Template, table.Node);
        entries.Add(entry);
        return entry;
    }

    /// <summary>What to do with the server's answer to an item that brings so much.</summary>
    Action Await(long gain)
    {
        var opening = openings;
        coming += gain;
        return () =>
        {
            if (opening == openings) coming -= gain;
            Refresh();
        };
    }

    void Refresh()
    {
        foreach (var entry in entries) entry.Refresh();
    }

    /// <summary>What the player has first, then what is offered to everybody or was owned once; the small ones first.</summary>
    static IEnumerable<ItemProto> Offered(Func<ItemProto, bool> fits) =>
        from item in TQDataManager.instance.GetAll<ItemProto>().Values
        where fits(item) && (item.AlwaysDisplayToUser || (item.ItemType == ItemType.ItemGachaCredit ? Items.DoIOwnThisItem(item.ItemId) : Items.DoIOwnOrOwnedThisItem(item.ItemId)))
        orderby !Items.DoIOwnThisItem(item.ItemId), item.Amount
        select item;
}
