/*
 * Builds the shop as a page of tabs, with one instance for the town and one for battle, each made
 * when Of first needs it and kept until the game state resets. The constructor adds the tabs that
 * belong to the view. OpenAt fetches the page, opens it unless it is live already and shows the
 * wanted tab, while OnEnable counts the badges anew.
 */
using Com.Sorvik.Proto;
using Engine;
using Tab = Brindlecove.TQTriggerShopPopupButton.Button;

namespace Brindlecove;

/// <summary>The shop: buildings, what play money buys, and the claw machines. In a battle there are only the funds.</summary>
public sealed class ShopPage : Page
{
    static ShopPage? inTown, inBattle;

    /// <summary>
    /// Dropping both pages makes the next call of Of build new ones, with contents made from the
    /// data of that time.
    /// </summary>
    static ShopPage() => GameState.Resetting += static () => inTown = inBattle = null;

    readonly TabRow tabs = new();
    /// <summary>
    /// Entry n names tab n of the row, so the two must grow together, as they do in Add; Show finds
    /// its tab by this index.
    /// </summary>
    readonly List<Tab> order = [];
    readonly TQBadge buildingBadge = new(), monstersBadge = new();

    public ShopPage(SceneType view = SceneType.CITY) : base("Shop")
    {
        Wallet = view == SceneType.CITY ? [ResourceType.Cash, ResourceType.Oil, ResourceType.Gems] : [ResourceType.Gems];
        var panel = new Sprite("itemsquare") { Left = 16, Right = 16, Top = 152, Bottom = 16, Components = { new NoHigherThan(TQBuildingMenu.Height) }, Children = { tabs } };
        if (view == SceneType.CITY) Add(Tab.BUILDING, "Buildings", "icon-hammer", TQBuildingMenu.Make(), buildingBadge);
        Add(Tab.FUNDS, "Funds", "icon-cash", TQShopManager.Make());
        if (view == SceneType.CITY) Add(Tab.MONSTERS, "Zindles", "grabchip", Grabs(), monstersBadge);
        Children.Add(panel);
        Children.Add(new SupportButton { Right = 28, Top = 88 });

        void Add(Tab tab, string name, string icon, Widget contents, TQBadge? badge = null)
        {
            tabs.Tabs.Add(name, icon, contents.Node, badge);
            panel.Children.Add(contents);
            order.Add(tab);
        }
    }

    /// <summary>The one of a view.</summary>
    public static ShopPage Of(SceneType view) => view == SceneType.PUZZLE ? inBattle ??= new(view) : inTown ??= new();

    /// <summary>Opens it at a tab, over whatever there is.</summary>
    public static void OpenAt(Tab tab, SceneType view = SceneType.CITY)
    {
        TQAnalyticsManager.instance?.inAppLocation = "shop";
        TQBuildingManager.instance?.FullDeselect();
        var shop = Of(view);
        if (!shop.Node.IsLive) shop.Open();
        shop.Show(tab);
    }

    /// <summary>
    /// IndexOf gives -1 for a tab that the view lacks, and Math.Max turns it into 0: asked for
    /// MONSTERS in battle, the page shows FUNDS, the only tab there.
    /// </summary>
    public void Show(Tab tab) => tabs[Math.Max(0, order.IndexOf(tab))].OnClick();

    protected override void OnEnable()
    {
        base.OnEnable();
        buildingBadge.notifications = TQWhiteboard.calculateNumberOfUnpurchasedStructs();
        monstersBadge.notifications = TQTriggerShopPopupButton.FreeSpins().Count;
    }

    static Stack Grabs()
    {
        var machines = new Stack { Name = "Machines", Gap = 20, Place = new(0, -2) };
        // Read once, while the page is built, so packs that arrive later do not appear in a page
        // that exists already.
        foreach (var pack in TQDataManager.instance.GetAll<BoosterPackProto>().Values) machines.Children.Add(new GrabCard(pack));
        return machines;
    }
}
