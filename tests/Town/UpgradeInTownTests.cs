using Com.Sorvik.Proto;
using Brindlecove.App;

namespace Brindlecove.Tests;

/// <summary>Upgrades as a player asks for them, with the real server.</summary>
public class UpgradeInTownTests : TownGame
{
    static void OpenUpgrade(string building)
    {
        Town.SetSelectedBuilding(Find(building));
        Robot.Tap("TaskBar/Upgrade");
        Robot.Wait("Ready for Upgrade!");
        Robot.Run(0.5f);
    }

    [Fact]
    public void A_refused_upgrade_costs_nothing_although_the_wallet_was_told_meanwhile()
    {
        // What the building has made is collected before it is upgraded, and the server answers with what the player owns.
        Pass(TimeSpan.FromMinutes(30));
        var oil = Oil;
        Server.Faults.Refuse(EventProtocolRequest.CUpgradeNormStructureEvent);
        OpenUpgrade("Cash Printer");
        Robot.Tap("UpgradePopup/150");
        Robot.Wait("Whoops!");
        Robot.Run(0.5f);
        Assert.Equal(oil, Oil);
    }

    [Fact]
    public void The_rest_of_the_price_costs_the_gems_that_were_asked()
    {
        TQResourceManager.instance!.TrySendUpdateUserCurrencySpend(Cash, 0, 0, "test");
        Robot.Wait(() => Cash == 0, "the wallet");
        var gems = Gems;
        OpenUpgrade("Town Hall");
        Robot.Tap("UpgradePopup/600");
        Robot.Wait("MISSING 600 Cash");
        Robot.Tap("(g) 3");
        Robot.Wait(() => Town.buildersAvailable == 0, "the builder");
        Assert.Equal(gems - 3, Gems);
    }
}
