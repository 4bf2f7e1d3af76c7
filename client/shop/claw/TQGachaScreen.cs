/*
 * Builds and runs the claw machine screen, of which one instance is kept until the game state
 * resets. Open either calls Init for a live panel or opens the popup, whose OnEnable gives the
 * tabs their machines and then calls Init. Init hands the machine to spinner, tabs, picture and
 * the strip of featured prizes, and UpdateSpinCountForCurrentPack sets buttons and prices. That
 * last step runs again when items or tokens change. The strip reuses three widgets: one that loops
 * round gets the next prize from Pick.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using BoosterPackType = Com.Sorvik.Proto.BoosterPackProto.Types.BoosterPackType;

namespace Brindlecove;

/// <summary>
/// The claw machines: a tab for each, the Zindles it is proud of, the wheel, and what a go costs. The machine stands beside all that, or
/// above it where the window is high.
/// </summary>
public sealed class TQGachaScreen : Component
{
    /// <summary>
    /// How many widgets the strip has, however many prizes the machine features. The code around
    /// counts on a middle one with a neighbour on either side.
    /// </summary>
    const int Featured = 3;
    const float BlockWide = 735, BlockHigh = 615;

    static readonly Vector2 machineSize = new(360, 580);

    static TQGachaScreen? made;

    /// <summary>The machine that is shown. It stays the same until another one is asked for.</summary>
    static BoosterPackProto? currPack;

    static TQGachaScreen()
    {
        // The next use of Instance then builds a new screen.
        GameState.Resetting += static () => made = null;
        // OnEnable then picks a machine from the data anew.
        GameState.Reloading += static () => currPack = null;
    }

    public readonly ClawMachine machine = new();
    public readonly TQGachaReveal reveal = new();

    readonly TQGachaSpinner spinner;
    readonly List<TQGachaFeaturedMobster> featuredMobsters = [];
    readonly ScrollView carousel = new() { Name = "Featured", Movement = Movement.Horizontal, RestrictWithinPanel = false, Pivot = Pivots.Center, Inset = 12 };
    readonly CenterOnChild centerChild = new() { SpringStrength = 10 };
    readonly TQPageControl pageControl = new() { gridParent = new Grid { CellWidth = 22, CellHeight = 20, Pivot = Pivots.Center }, dot = static () => new ColorBox(Color.White) { Size = new(12, 12), Radius = 6 }.Node };
    readonly TQGachaTab basicGrab, goonieGrab;
    readonly MenuButton
        exchange = new("purple", "", "gemicon") { Name = "Exchange", Left = 0, Bottom = 0, Size = new(102, 54) },
        singleSpin = new("purple", "Grab!") { Left = 112, Bottom = 0, Size = new(214, 54) },
        multiSpin = new("orange", "Grab 11") { Name = "Grab 11", Left = 344, Bottom = 0, Size = new(264, 54) },
        odds = new("grey", "Odds") { Right = 14, Bottom = 0, Size = new(82, 54), Style = Styles.White(20) };
    readonly Label price = new("", Styles.Price), multiPrice = new("", Styles.Price);
    readonly Widget buttons = new() { Inset = 0 }, block = new() { Name = "Grabs", Size = new(BlockWide, BlockHigh) };
    readonly Panel panel;

    /// <summary>
    /// Places in SpecialItems of the prizes that come in next at the left and right end, just
    /// outside the three that are shown.
    /// </summary>
    int nextLeftIndex, nextRightIndex;

    TQGachaScreen()
    {
        (basicGrab, goonieGrab) = (new() { screen = this }, new() { screen = this });
        // Has to exist before the buttons below take its methods.
        spinner = new() { gachaScreen = this, Left = 0, Right = 0, Top = 436, Height = 106 };
        (singleSpin.OnClick, multiSpin.OnClick, odds.OnClick) = (spinner.SingleSpin, spinner.MultiSpin, infoButtontapped);
        exchange.OnClick = spinner.ExchangeGemsForGachaCredits;
        AddPrice(singleSpin, price);
        AddPrice(multiSpin, multiPrice);

        // One explanation is shared by all three featured Zindles.
        var skillInfo = new TQSetSkillInformation { Place = new(180, 20) };
        for (var i = 0; i < Featured; i++)
        {
            var shown = new TQGachaFeaturedMobster(skillInfo) { Place = new((i - 1) * TQGachaFeaturedMobster.Wide, 0) };
            // Half the length of the strip, 1.5 widths from the middle.
            shown.looper.xLimit = Featured * TQGachaFeaturedMobster.Wide / 2;
            // The side decides which end of the strip goes on, and so which of the two next prizes
            // is taken.
            shown.looper.onLoop = left => shown.Init(left ? PickGoonRight() : PickGoonLeft());
            featuredMobsters.Add(shown);
            carousel.Children.Add(shown);
        }
        carousel.Components.Add(centerChild);
        centerChild.OnCenter = ShowPage;
        // One step of the mouse wheel turns the page.
        (carousel.WheelStep, carousel.OnStoppedMoving) = (TQGachaFeaturedMobster.Wide * 0.6f, centerChild.Recenter);
        foreach (var button in (Widget[])[exchange, singleSpin, multiSpin, odds]) buttons.Children.Add(button);
        var close = new CloseButton(all: true) { Right = -8, Top = 0 };
        foreach (var part in (Widget[])
                 [
                     new Sprite("itemsquare") { Name = "Panel", Left = 0, Right = 0, Top = 62, Height = 351, Children = { carousel, skillInfo } },
                     new Widget { Left = 26, Top = 0, Size = new(400, 64), Children = { basicGrab.Make(0), goonieGrab.Make(194) } },
                     new WalletPlace(ResourceType.GachaCredits, 144) { Left = 470, Top = 12 }.Filled(), close, spinner, buttons,
                 ]) block.Children.Add(part);
        block.Children.Add(new Node("Dots") { Place = new(-190, -74), Components = { pageControl }, Children = { pageControl.gridParent! } });

        var (rise, fall) = (new TweenAlpha { From = 0, To = 1, Duration = 0.18f }, new TweenAlpha { From = 1, To = 0, Duration = 0.15f });
        selfPopup = new TQMenuPopup { inTweens = { rise }, outTweens = { fall }, hasBar = false };
        panel = new Panel
        {
            Name = "Claw", Components = { rise, fall, selfPopup, this },
            Children = { new Sprite("pagebg") { Solid = true, Components = { new CoverScreen() } }, machine, block },
        };
    }

    public static TQGachaScreen Instance => made ??= new();

    public Node SpinButton => singleSpin.Node;
    public Node UltimateTab => goonieGrab.Node;

    public TQMenuPopup selfPopup { get; }

    /// <summary>Opens the screen at a machine, or at the one that was shown last.</summary>
    public void Open(BoosterPackProto? pack = null)
    {
        // Without a pack the last machine stays.
        currPack = pack ?? currPack;
        // A live panel is not enabled again, so Init is called directly; otherwise OnEnable does
        // it.
        if (panel.Node.IsLive && currPack is { } shown) Init(shown);
        else TQPopupManager.Open(selfPopup);
    }

    /// <summary>Shows a machine.</summary>
    public void Init(BoosterPackProto pack)
    {
        // Comes first, because LoopDisplayItemIndex and UpdateSpinCountForCurrentPack read
        // currPack and not the parameter.
        currPack = pack;
        // The spinner needs the machine before the prices are set, as MissingTokens counts for the
        // spinner's own pack.
        spinner.Init(pack);
        basicGrab.OnNewBoosterActive(pack);
        goonieGrab.OnNewBoosterActive(pack);
        machine.Machine = TQUtil.StripExtensions(pack.MachineImgName);
        if (pack.Type == BoosterPackType.Ultimate) TQSolvaneManager.instance?.RecordUltimateGrabView();
        else TQSolvaneManager.instance?.RecordBasicGrabView();
        ShowFeatured(pack);
        UpdateSpinCountForCurrentPack();
    }

    /// <summary>Tells what the next go costs, at this machine and by the badges at both.</summary>
    public void UpdateSpinCountForCurrentPack()
    {
        // The badges belong to both tabs, so they are counted even when no machine is chosen.
        UpdateGrabBadges();
        if (currPack is not { } pack) return;
        var (free, isBasic) = (FreeGoes.At(pack).Text, pack.Type != BoosterPackType.Ultimate);
        // A free go puts its own text on the button in place of "Grab!".
        singleSpin.Text = free.Length > 0 ? free : "Grab!";
        price.Text = $"{pack.GachaCreditsPrice}";
        // The parent is the Stack from AddPrice, so the chip disappears together with the number.
        price.Node.Parent!.Active = free.Length == 0;
        // Whoever is short of tokens for the next go can pay the rest in gems.
        exchange.Active = spinner.MissingTokens > 0;
        // The price in gems of just the tokens that are missing, not of the whole go.
        if (exchange.Active) exchange.Text = $"{TQResourceManager.instance!.GetGemsForResource(ResourceType.GachaCredits, spinner.MissingTokens)}";
        // Only the Ultimate machine offers the grab of 11.
        multiSpin.Active = !isBasic;
        // Alone it stands below the pointer.
        singleSpin.Left = isBasic ? (BlockWide - singleSpin.Width) / 2 : 112;
        // Keeps the distance of the constructor, 112: the button's own 102 and a gap of 10. At a
        // basic machine singleSpin stands at (735 - 214) / 2 = 260.5, which puts this one at
        // 148.5.
        exchange.Left = singleSpin.Left - 112;
        // Grey does not mean disabled: without High Roller Mode a press makes MultiSpin offer the
        // purchase.
        multiSpin.Tone = TQItemManager.instance is { hasHighRollerMode: true } ? "orange" : "grey";
        // Grabs.Price also gives the amount that MultiSpin spends, so label and charge agree.
        multiPrice.Text = $"{Grabs.Price(TQDataManager.instance, pack, inBulk: true)}";
    }

    /// <summary>While the wheel turns there is nothing to press.</summary>
    public void ShowBusy(bool isBusy) => buttons.Node.FadeTo(isBusy ? 0.35f : 1, 0.2f);

    public void infoButtontapped() =>
        new TQDropRates(currPack?.BoosterPackName ?? "", currPack?.Type == BoosterPackType.Ultimate ? TQDropRates.ultimateGrabRates : TQDropRates.basicGrabRates).Open();

    public void OnBackButton()
    {
        // While a go lasts, revealed is false and back does nothing. With a popup on top, such as
        // the reveal, this screen stays open too.
        if (TQTutorialManager.IsOn || spinner.spinning || !spinner.revealed || !TQPopupManager.instance.IsThisTopLayer(selfPopup)) return;
        TQActionManager.Popup.CloseAllPopups?.Invoke();
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Controls.OnBackButton, OnBackButton);
        Hear(ref TQActionManager.Items.OnUserItemsUpdated, CountTickets);
        Hear(ref TQActionManager.UI.OnChangeResource[ResourceType.GachaCredits], CountTokens);
        Hear(ref Screen.Resized, Fit);
    }

    /// <summary>
    /// Init comes after the loop, so that both tabs have their machines when it marks the active
    /// one and counts the badges. With nothing chosen yet, the first pack of the data is shown.
    /// </summary>
    protected override void OnEnable()
    {
        Fit();
        foreach (var pack in TQDataManager.instance.GetAll<BoosterPackProto>().Values)
        {
            currPack ??= pack;
            if (pack.BoosterPackName == "Basic Grab") basicGrab.Init(pack);
            if (pack.BoosterPackName == "Ultimate Grab") goonieGrab.Init(pack);
        }
        if (currPack is { } shown) Init(shown);
    }

    /// <summary>
    /// The items themselves do not matter here: a changed ticket can alter the free goes, so
    /// everything is counted again.
    /// </summary>
    void CountTickets(IEnumerable<UserItemProto> items) => UpdateSpinCountForCurrentPack();

    void CountTokens(int amount) => UpdateSpinCountForCurrentPack();

    /// <summary>
    /// A tab that has no machine yet is passed over.
    /// </summary>
    void UpdateGrabBadges()
    {
        foreach (var tab in (TQGachaTab[])[basicGrab, goonieGrab])
            if (tab.booster is { } pack) tab.badge.notifications = FreeGoes.At(pack).Count;
    }

    void ShowFeatured(BoosterPackProto pack)
    {
        var count = pack.SpecialItems.Count;
        pageControl.Init(count);
        carousel.Active = count > 0;
        // Without featured prizes the strip is hidden, and the indexing below must not be reached.
        if (count == 0) return;
        // The first one stands in the middle, whatever was scrolled before.
        carousel.StopMoving();
        foreach (var (shown, i) in featuredMobsters.Select((shown, i) => (shown, i)))
        {
            // Places count from the carousel, so its scroll offset is taken off: scrolled to -300,
            // the middle one gets 300 and appears at 0.
            shown.Node.Place = new((i - 1) * TQGachaFeaturedMobster.Wide - carousel.Node.Place.X, 0);
            // With five prizes the strip shows 4, 0 and 1, and the next ones are 3 at the left and
            // 2 at the right. With fewer than three, prizes repeat.
            shown.Init(pack.SpecialItems[LoopDisplayItemIndex(i - 1)]);
        }
        (nextLeftIndex, nextRightIndex) = (LoopDisplayItemIndex(-2), LoopDisplayItemIndex(2));
    }

    void ShowPage(Node centred)
    {
        if (currPack is not { } pack || centred.Get<TQGachaFeaturedMobster>() is not { prize: { } prize }) return;
        // The dots can only be moved a step at a time, so they turn until they stand at the
        // centred prize. The bound of one round ends the search if it is not found.
        for (var i = 0; i < pack.SpecialItems.Count && pack.SpecialItems[pageControl.currentIndex] != prize; i++) pageControl.OnScroll(Left: true);
    }

    /// <summary>
    /// The remainder of a negative number is negative in C#, hence the added count: -2 of 5 gives
    /// -2, then 3. Without prizes it is 0.
    /// </summary>
    int LoopDisplayItemIndex(int index) => currPack is { SpecialItems.Count: > 0 and var count } ? (index % count + count) % count : 0;

    // The strip goes on to the left: what stood furthest right comes in there.
    BoosterItemProto PickGoonLeft() => Pick(nextLeftIndex, -1);

    BoosterItemProto PickGoonRight() => Pick(nextRightIndex, 1);

    /// <summary>
    /// Both ends move together, as a prize that comes in at one side drops out at the other. With
    /// five prizes and next ones 3 and 2, a pick at the right returns 2 and leaves 4 and 3.
    /// ShowFeatured must have set them for a machine that has prizes.
    /// </summary>
    BoosterItemProto Pick(int index, int way)
    {
        (nextLeftIndex, nextRightIndex) = (LoopDisplayItemIndex(nextLeftIndex + way), LoopDisplayItemIndex(nextRightIndex + way));
        return currPack!.SpecialItems[index];
    }

    /// <summary>
    /// The label goes into a Stack of its own with the chip; UpdateSpinCountForCurrentPack hides
    /// that Stack through the label's parent.
    /// </summary>
    static void AddPrice(MenuButton button, Label label) =>
        button.IconSprite.Node.Parent!.Children.Add(new Stack { Gap = 6, Children = { new Sprite("grabchip") { Height = 34 }, label } });

    void Fit()
    {
        var (wide, high) = (Ui.Screen.Width, Ui.Screen.Height);
        // A window counts as high from 0.95 of its width, so a square one does too.
        if (high > wide * 0.95f)
        {
            block.Scale = Math.Min(1, (wide - 32) / BlockWide);
            // What remains above the block for the machine. At 640 by 1136 the block has scale 608
            // / 735 = 0.83 and is 509 high, which leaves 603.
            var left = high - BlockHigh * block.Scale - 24;
            // The lower edge of the block is 16 above that of the screen.
            block.Node.Place = new(0, -high / 2 + 16 + BlockHigh * block.Scale / 2);
            machine.Scale = Math.Min(1.1f, left / machineSize.Y);
            // This is 12 above the upper edge of the block.
            machine.Node.Place = new(0, high / 2 - left + 4);
            return;
        }
        var all = machineSize.X + BlockWide;
        // Machine and block share one scale, so they stay in proportion as a row of 1095. It
        // shrinks below a width of 1119: at 1024 it is 1000 / 1095 = 0.91.
        var scale = Math.Min(1, (wide - 24) / all);
        (block.Scale, machine.Scale) = (scale, scale);
        // The row is centred as a whole, and the block is drawn 4 towards the machine.
        block.Node.Place = new((machineSize.X / 2 - 4) * scale, 0);
        machine.Node.Place = new((-all / 2 + machineSize.X / 2) * scale, -270 * scale);
    }
}
