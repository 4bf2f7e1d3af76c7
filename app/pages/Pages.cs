using Engine;

namespace Brindlecove.App;

/// <summary>Pages that can be shown alone, by name: <c>--page Splash</c>. Add yours here to look at it while you build it.</summary>
public static class Pages
{
    static readonly Dictionary<string, Func<Node>> all = new(StringComparer.OrdinalIgnoreCase)
    {
        ["Splash"] = SplashPage.Make,
        ["Nothing"] = () => new Node("Nothing"),
        ["TownAtLarge"] = TownAtLargePage.Make,
        ["Town"] = TownPages.New,
        ["TownBuying"] = TownPages.Buying,
        ["TownCosy"] = TownPages.Cosy,
        ["TownGrown"] = TownPages.Grown,
        ["Stroll"] = StrollPage.Make,
        ["Mission"] = MissionPage.Make,
        ["Roads"] = MissionPage.Roads,
        ["Moves"] = () => CreaturesPage.Moves("scorchador"),
        ["Creatures"] = () => CreaturesPage.Make(0),
        ["Creatures2"] = () => CreaturesPage.Make(24),
        ["Creatures3"] = () => CreaturesPage.Make(48),
        ["Creatures4"] = () => CreaturesPage.Make(72),
        ["Creatures5"] = () => CreaturesPage.Make(96),
        ["Creatures6"] = () => CreaturesPage.Make(120),
        ["Loading"] = LoadingOverTown,
        ["Name"] = () => TQCreateUserPopup.Make().Node,
        ["Drawing"] = DrawingPage.Make,
        ["Gallery"] = () => Gallery.Page().Node,
        ["Popups"] = PopupsPage.Make,
        ["Kit"] = KitPage.Make,
        ["KitShop"] = KitPages.Shop,
        ["KitUpgrade"] = KitPages.Upgrade,
        ["Funds"] = WalletPages.Cards,
        ["Hud"] = WalletPages.Hud,
        ["Shop"] = TownScreenPages.Shop,
        ["Actions"] = TownScreenPages.Actions,
        ["Timers"] = TownScreenPages.Timers(5),
        ["Timers0"] = TownScreenPages.Timers(0),
        ["Timers2"] = TownScreenPages.Timers(2),
        ["UpgradeResearch"] = TownScreenPages.Research,
        ["Upgrade"] = TownScreenPages.Upgrade(401),
        ["UpgradeHall"] = TownScreenPages.Upgrade(502),
        ["UpgradeBlocked"] = TownScreenPages.Upgrade(401, 500, 401, 700),
        ["UpgradeMost"] = TownScreenPages.Upgrade(409, 509, 409),
        ["UpgradeDear"] = TownScreenPages.Upgrade(508, 508, 409, 708),
        ["UpgradeRuin"] = TownScreenPages.Upgrade(825),
        ["Collecting"] = WalletPages.Collecting,
    };

    static Node LoadingOverTown()
    {
        var screen = TQLoadingScreen.Make();
        screen.Node.Active = true;
        return new Node("Page") { Children = { TownScene.Make(), screen.Node } };
    }

    public static IEnumerable<string> Names => all.Keys;

    public static Node Make(string name) =>
        all.TryGetValue(name, out var make) ? make() : throw new RobotException($"There is no page {name}; there are {string.Join(", ", Names)}");
}
