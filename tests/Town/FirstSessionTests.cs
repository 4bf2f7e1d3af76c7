using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

/// <summary>What a new player does in the first minutes, with nothing but taps. The pictures lie beside the tests' program.</summary>
public class FirstSessionTests : TownGame
{
    static void Keep(string name) => Robot.Save(Path.Combine(AppContext.BaseDirectory, "pictures", $"first-session-{name}.png"));

    [Fact]
    public void A_new_player_collects_builds_upgrades_and_comes_back()
    {
        Pass(TimeSpan.FromMinutes(30));
        Robot.Wait("cashready");
        Keep("1-ready");
        Robot.Tap("Cash Printer");

        Robot.Tap("Build");
        Robot.Wait("Shop");
        Robot.Run(1);
        Keep("2-shop");
        Robot.Tap("Oil Drill/60");
        Robot.Tap("Confirm");
        Robot.Wait(() => Town.buildersAvailable == 1, "the builder to begin");
        Robot.Run(1);
        Keep("3-building");
        Pass(TimeSpan.FromMinutes(1));
        Robot.Wait(() => Town.buildersAvailable == 2, "the builder to end");
        Robot.Run(2);
        Assert.Equal(2, Town.buildings.Values.Count(building => building.Node.Name == "Oil Drill" && building.upgrade.isComplete));

        Town.FullDeselect();
        Robot.Tap("Town Hall");
        Robot.Tap("TaskBar/Upgrade");
        Robot.Wait("Ready for Upgrade!");
        Robot.Run(1);
        Keep("4-upgrade");
        Robot.Tap("UpgradePopup/600");
        Robot.Wait(() => Town.buildersAvailable == 1, "the upgrade to begin");
        Robot.Wait("FREE!");
        Robot.Tap("FREE!");
        Robot.Wait(() => Town.buildersAvailable == 2, "the upgrade to end");
        Robot.Run(3);
        Keep("5-upgraded");

        var buildings = Town.buildings.Count;
        Restart();
        Keep("6-again");
        Assert.Equal((buildings, 2), (Town.buildings.Count, Find("Town Hall").staticStruct.Level));
    }
}
