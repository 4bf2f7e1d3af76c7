/*
 * Shows the production queue above a tabbed catalogue of the items that can be made. Init builds
 * the tiles once and afterwards only refreshes them, then brings the chosen tab, the queue and the
 * owned count up to date. Show filters the tiles by tab and LayOut sizes them, which happens again
 * whenever the screen changes size. Events keep the count and the tiles current in between.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The Gadget Works' page: the queue above all that can be made.</summary>
public sealed class TQItemFactoryScreen : TQFunctionalScreen
{
    /// <summary>
    /// Smallest and Largest bound the scale of a tile, where 1 stands for a cell of 208 by 134.
    /// </summary>
    const float CellWidth = 208, CellHeight = 134, Gap = 12, Smallest = 0.9f, Largest = 1.5f;

    readonly Sprite shelf = new("buildingcreateitems") { Size = new(64, 64), Place = new(0, 8) };
    readonly BattleItemQueueManager battleItemQueue;
    readonly TQBadge ownedItems = new() { Right = -8, Top = -8 };
    readonly Grid itemsGrid = new() { CellWidth = CellWidth, CellHeight = CellHeight };
    readonly ScrollView catalogue;
    readonly TabRow tabs = new() { Tabs = { { "All Items" }, { "Potions" }, { "Puzzle" } } };
    readonly List<BattleItemTile> battleItemTiles = [];

    public TQItemFactoryScreen()
    {
        Instance = this;
        battleItemQueue = new() { Left = 148, Right = 24, Top = 21, Shelf = shelf };
        Children.Add(new Sprite("itemsquare")
        {
            Left = 16, Right = 16, Top = 12, Height = 162,
            Children =
            {
                new Button("buildingoptionbutton")
                {
                    Name = "My Items", Left = 28, Size = new(96, 96), PressedSprite = "buildingoptionbuttonpressed", OnClick = OpenItemsInventory,
                    Children = { shelf, new Label("My Items", Styles.White(18)) { Bottom = 6 }, ownedItems },
                },
                battleItemQueue,
            },
        });
        var bar = new ScrollBar("scrolltrack", "scrollthumb") { Right = 10, Top = 18, Bottom = 18, Width = 16 };
        catalogue = new ScrollView { Left = 24, Right = 18, Top = 20, Bottom = 12, VerticalBar = bar, Children = { itemsGrid } };
        Children.Add(new Sprite("itemsquare") { Left = 16, Right = 16, Top = 244, Bottom = 16, Children = { tabs, catalogue, bar } });
        // The enum's numbers index the tabs, so the two must keep the same order: 0 all, 1
        // potions, 2 puzzle. Each handler captures a mode of its own.
        foreach (var mode in Enum.GetValues<ItemFactoryScreenMode>()) tabs[(int)mode].button!.OnClick = () => Show(mode);
    }

    public static TQItemFactoryScreen? Instance { get; private set; }

    public ItemFactoryScreenMode screenMode { get; private set; }

    public override bool IsAvailable => TQGoonScreen.CheckIfModeUnlocked(GoonScreenMode.MAKE_ITEM);

    public override void Init()
    {
        // Tiles outlive the visit; only a screen without any builds them.
        if (battleItemTiles.Count == 0)
            foreach (var item in TQDataManager.instance.GetList<BattleItemProto>())
            {
                var tile = new BattleItemTile(item);
                battleItemTiles.Add(tile);
                itemsGrid.Children.Add(tile);
            }
        foreach (var tile in battleItemTiles) tile.Refresh();
        Show(screenMode);
        battleItemQueue.Init();
        UpdateBattleItemsCount();
    }

    public override void Reset()
    {
        tabs[0].OnClick();
        Show(ItemFactoryScreenMode.ALL_ITEMS);
        BattleItemsManager.instance?.sendBattleItemQueueMessage();
    }

    /// <summary>The picture of something that can be made, if it is seen.</summary>
    public Sprite? IconOf(int battleItemId) => battleItemTiles.Find(tile => tile.battleItemProto.BattleItemId == battleItemId && tile.IsRunning)?.Icon;

    public void OpenItemsInventory() => ItemSelectionPopup.Instance.InitWithBattleItems();

    void Show(ItemFactoryScreenMode mode)
    {
        screenMode = mode;
        // The category is compared by number, so POTION and PUZZLE must match the proto's values.
        // A category with another number is seen under ALL_ITEMS only.
        foreach (var tile in battleItemTiles)
            tile.Active = mode == ItemFactoryScreenMode.ALL_ITEMS || (int)tile.battleItemProto.BattleItemCategory == (int)mode;
        LayOut();
        catalogue.ResetPosition();
    }

    void UpdateBattleItemsCount() => ownedItems.notifications = BattleItemsManager.instance!.NumberOfItems;

    void OnResearchComplete(ResearchProto research)
    {
        // Whichever research it was, all tiles are refreshed, for nothing here tells which of them
        // it concerns.
        foreach (var tile in battleItemTiles) tile.Refresh();
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.BattleItems.OnBattleItemsDiscard, UpdateBattleItemsCount);
        Hear(ref TQActionManager.BattleItems.OnBattleItemsComplete, UpdateBattleItemsCount);
        Hear(ref TQActionManager.Research.OnResearchComplete, OnResearchComplete);
    }

    protected override void OnResize()
    {
        base.OnResize();
        LayOut();
        catalogue.FitContent();
    }

    // As large as there is room for all of them; together they fill the line.
    void LayOut()
    {
        var (wide, high) = (Width - 82, catalogue.Height);
        // The most columns that fit at the smallest scale: 1000 wide gives 1000 / 208 / 0.9 = 5.3,
        // so 5. A very narrow page still gets one.
        var most = Math.Max(1, (int)(wide / CellWidth / Smallest));
        // Tries each count and keeps the one with the largest tiles. With 1000 by 400 and 12
        // tiles, 5 per line give 0.96, 4 give 0.995 and 3 only 0.75, so 4 wins. MaxBy keeps the
        // first of equals, and the reversed order makes that the longer line.
        var perLine = Enumerable.Range(1, most).Reverse().MaxBy(SizeWith);
        var size = SizeWith(perLine);
        // When even the best is too small, fitting the height is given up: the lines get as many
        // columns as possible, the width alone sets the scale, and the page scrolls. 40 tiles in
        // the same space would shrink to 0.37, so they get 5 per line at 0.96.
        if (size < Smallest) (perLine, size) = (most, Math.Min(1, wide / most / CellWidth));
        (itemsGrid.MaxPerLine, itemsGrid.CellWidth, itemsGrid.CellHeight) = (perLine, wide / perLine, CellHeight * size);
        // The scale multiplies the width as well, so it is divided out beforehand. A cell of 250
        // then shows a tile of 238, whatever its scale, and leaves the gap of 12.
        foreach (var tile in battleItemTiles) (tile.Scale, tile.Width) = (size, (itemsGrid.CellWidth - Gap) / size);
        itemsGrid.Reposition();

        float SizeWith(int perLine)
        {
            // Counts all tiles, not just those of the chosen tab, so their size stays the same
            // from tab to tab. At least one line is assumed, which avoids dividing by zero before
            // there are tiles.
            var lines = Math.Max(1, (battleItemTiles.Count + perLine - 1) / perLine);
            return Math.Min(Largest, Math.Min(wide / perLine / CellWidth, high / (lines * CellHeight)));
        }
    }
}
