/*
 * Plays purchases in a town against the running server and checks what has left the wallet once
 * the answer is in. A test first brings the wallet to a known amount, with SpendAll or ComeWith,
 * then reaches the upgrade popup through OpenUpgrade or taps the plus in the Hud. Refusals and
 * delays are set on Server.Faults before the tap that sends the request, or they would come too
 * late for it.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

/// <summary>What things cost the player in the end, with the real server.</summary>
public class SpendingTests : TownGame
{
    static void OpenUpgrade(string building)
    {
        Town.SetSelectedBuilding(Find(building));
        Robot.Tap("TaskBar/Upgrade");
        Robot.Wait("Ready for Upgrade!");
        Robot.Run(0.5f);
    }

    static void SpendAll(ResourceType resource)
    {
        // Only the asked resource is spent, and the wait ends when the wallet itself shows zero.
        var (cash, oil) = resource == ResourceType.Cash ? (Cash, 0) : (0, Oil);
        TQResourceManager.instance!.TrySendUpdateUserCurrencySpend(cash, oil, 0, "test");
        Robot.Wait(() => TQResourceManager.resources[resource] == 0, "the wallet");
    }

    void ComeWith(int cash)
    {
        // The amount is written into the server's own record, so the client learns of it only by
        // the Restart that follows; Wait makes sure that it is there by then.
        var me = TQWhiteboard.localUser!.UserUuid;
        Server.Do(turn => turn.PlayerOf(me).User.Cash = cash).Wait();
        Restart();
    }

    [Fact]
    public void A_refused_upgrade_costs_nothing_although_the_wallet_was_told_meanwhile()
    {
        // What the building has made is collected before it is upgraded, and the server answers with what the player owns.
        Find("Cash Printer").collector!.Collect();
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
    public void A_refused_upgrade_leaves_more_than_the_storages_hold()
    {
        // Five times the room, so a refund that was cut to the maximum would show.
        var much = 5 * TQResourceManager.maxes[ResourceType.Cash];
        ComeWith(much);
        Server.Faults.Refuse(EventProtocolRequest.CUpgradeNormStructureEvent);
        OpenUpgrade("Town Hall");
        Robot.Tap("UpgradePopup/600");
        Robot.Wait("Whoops!");
        Assert.Equal(much, Cash);
    }

    [Fact]
    public void The_rest_of_a_price_costs_the_gems_that_were_asked()
    {
        SpendAll(ResourceType.Cash);
        var gems = Gems;
        OpenUpgrade("Town Hall");
        Robot.Tap("UpgradePopup/600");
        Robot.Wait("MISSING 600 Cash");
        Robot.Tap("(g) 3");
        Robot.Wait(() => !Find("Town Hall").upgrade.isComplete, "the builder");
        Assert.Equal(gems - 3, Gems);
    }

    [Fact]
    public void The_plus_fills_the_storages_for_gems()
    {
        var (gems, room) = (Gems, TQResourceManager.maxes[ResourceType.Cash]);
        SpendAll(ResourceType.Cash);
        var price = TQResourceManager.instance!.GetGemsForResource(ResourceType.Cash, room);
        Robot.Tap("Hud/icon-plus");
        Robot.Wait("FILL CASH");
        Robot.Tap($"(g) {price}");
        Robot.Wait(() => (Gems, Cash) == (gems - price, room), "a full vault");
        // Coming back loads the amounts from the server, which shows that it counted the same as
        // the client did.
        Restart();
        Assert.Equal((gems - price, room), (Gems, Cash));
        Robot.Tap("Hud/icon-plus");
        Robot.Wait("FILL CASH");
        Assert.False(Robot.Sees("Items/Gems"));
        Robot.Press(Key.Escape);
        Robot.Tap("Hud/icon-plus#4");
        Robot.Wait("GET MORE TOKENS");
    }

    [Fact]
    public void The_back_key_leaves_no_popup_that_waits_for_the_server()
    {
        // The answer is still on its way when Escape is pressed, so the popup has to stay until it
        // arrives.
        Server.Faults.Delay = TimeSpan.FromMilliseconds(300);
        OpenUpgrade("Town Hall");
        Robot.Tap("UpgradePopup/600");
        Robot.Press(Key.Escape);
        Assert.True(Robot.Sees("Ready for Upgrade!"));
        Robot.Wait("TaskBar/Speed Up!");
    }
}
