/*
 * Drives purchases through the shop's popups and checks the goods together with the bookkeeping:
 * gems, billing's unconsumed purchases and the flag for a purchase under way. Choose asks for a
 * product and Buy also taps the button; a test then waits for thanks, a refusal or a lost
 * connection. Server faults are set before the purchase they are to hit. A restart afterwards
 * shows what lasts and that nothing is granted twice. LaunchTests turns the notices on and checks
 * their order around a purchase.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using static Com.Sorvik.Proto.EventProtocolRequest;
using Tab = Brindlecove.TQTriggerShopPopupButton.Button;

namespace Brindlecove.Tests.Shop;

/// <summary>The whole way from a price to what it was for, with the store that the game ships with and the real server.</summary>
public class StoreTests : TownGame
{
    /// <summary>
    /// Stands at 1 after a payment whose answer was cut off, and at 0 once a purchase is settled or
    /// refused.
    /// </summary>
    static int Owed => TQIAPManager.Billing!.Unconsumed.Count;

    [Fact]
    public void Play_money_buys_gems_until_it_is_spent_and_the_next_month_brings_more()
    {
        var gems = Gems;
        Choose("gem2");
        Robot.Wait("Play money. Nobody pays anything.");
        Robot.Tap("Cancel");
        Robot.Run(0.5f);
        Assert.False(TQIAPManager.IsDoingInApp);
        Choose("gem2");
        // Two quick taps must make one purchase. The later total of 650, which is 550 and then 100
        // for gem1, leaves no room for a second 550.
        Robot.DoubleTap(Robot.Reach("Buy"));
        Robot.Wait("THANK YOU FOR YOUR PURCHASE");
        Robot.Wait(() => Gems == gems + 550, "the gems");
        Robot.Tap("Collect");

        Choose("gem1");
        Robot.Run(0.5f);
        // Taps by position, 250 to the right of Cancel, and the dialog must stay open with Buy
        // still in sight. The same product can be bought once 30 days have passed.
        Robot.Tap(Robot.Reach("Cancel") + new System.Numerics.Vector2(250, 0));
        Robot.Run(0.5f);
        Assert.True(Robot.Sees("Buy"));
        Robot.Press(Key.Escape);
        Pass(TimeSpan.FromDays(30));
        Buy("gem1");
        Robot.Wait(() => Gems == gems + 650, "more gems");
        Assert.Equal((0, false), (Owed, TQIAPManager.IsDoingInApp));
    }

    /// <summary>
    /// Crosses both values of the disconnect's isLost with two ways back, the Reconnect button and
    /// a reopened game. The four cases must end alike, at 550 more gems and nothing owed.
    /// </summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public void What_is_paid_for_comes_once_however_the_game_ends(bool isLost, bool isKilled)
    {
        var gems = Gems;
        Server.Faults.Disconnect(CInAppPurchaseEvent, isLost);
        Buy("gem2");
        Robot.Wait("Reconnect");
        Assert.Equal((1, false), (Owed, TQIAPManager.IsDoingInApp));
        if (isKilled) Reopen();
        else
        {
            Robot.Tap("Reconnect");
            WaitForTown();
        }
        Robot.Wait("THANK YOU FOR YOUR PURCHASE");
        Robot.Tap("Collect");
        Robot.Wait(() => Gems == gems + 550, "the gems");
        // A purchase still owed would be granted again on this start, so the gems are compared
        // once more after it.
        Restart();
        Robot.Run(2);
        Assert.Equal((gems + 550, 0), (Gems, Owed));
    }

    [Fact]
    public void A_refusal_is_told_and_costs_nothing()
    {
        // The fault is used up by the first attempt: the second goes through with no reset in
        // between.
        Server.Faults.Refuse(CInAppPurchaseEvent);
        Buy("starterbuilderpack");
        Robot.Wait("That did not work. It has cost you nothing.");
        Robot.Tap("Okay");
        Assert.Equal(0, Owed);
        Buy("starterbuilderpack");
        Robot.Wait("THANK YOU FOR YOUR PURCHASE");
        Assert.True(TQItemManager.instance!.hasBuilderPack);
        Assert.DoesNotContain(TQWhiteboard.SalesPackageList, offer => offer.SalesProductId == "starterbuilderpack");
        Restart();
        Assert.DoesNotContain(TQWhiteboard.SalesPackageList, offer => offer.SalesProductId == "starterbuilderpack");
    }

    [Fact]
    public void A_gem_mine_bought_in_battle_stands_in_the_town_afterwards_runs_dry_and_is_renewed()
    {
        Robot.Tap("Battle");
        Robot.Wait("LEVEL 1");
        Robot.Run(1);
        Robot.Tap("Fight!");
        // Loading must be over, combat active and the enemy alive, or the shop would open before
        // there is a fight to disturb.
        Robot.Wait(() => TQSceneManager.instance is { loadingState: false } && PZCombatManager.instance is { combatActive: true, activeEnemy.alive: true }, "the fight");
        ShopPage.OpenAt(Tab.FUNDS, SceneType.PUZZLE);
        Robot.Wait("A Cupful");
        TQIAPManager.PurchaseProduct("gemminewithsale");
        Robot.Tap("Buy");
        Robot.Wait(() => Owed == 0, "the answer");
        // The purchase is settled while the fight goes on, but the mine is not there until OnCity
        // brings the town back.
        Assert.True(PZCombatManager.instance!.activeEnemy!.alive);
        Assert.False(TQWhiteboard.hasMoneyTree);
        TQActionManager.Scene.OnCity!();
        Robot.Wait(() => TQWhiteboard.hasMoneyTree, "the mine");

        var mine = Find("Gem Mine");
        Pass(TimeSpan.FromDays(31));
        Robot.Wait(() => mine.isDry, "a dry mine");
        // The renewal sign is awaited after the dry mine has been emptied.
        mine.collector!.Collect();
        Robot.Wait(() => mine.bubbleIcon is { Node.IsLive: true, SpriteName: "renewbubble" }, "the sign");
        Town.SetSelectedBuilding(mine);
        Robot.Tap("TaskBar/¤ 5");
        Robot.Tap("Buy");
        Robot.Wait(() => !mine.isDry, "a mine that works");
        Restart();
        Assert.False(Find("Gem Mine").isDry);
    }

    static void Buy(string product)
    {
        Choose(product);
        Robot.Tap("Buy");
    }

    /// <summary>
    /// Closes what is open first, so that earlier popups do not cover the shop. The product is
    /// asked for with the Uuid of the offer that sells it, or with an empty one if no offer does.
    /// </summary>
    static void Choose(string product)
    {
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        TQTriggerShopPopupButton.GotoShortCut(Tab.FUNDS);
        Robot.Run(0.3f);
        TQIAPManager.PurchaseProduct(product, TQWhiteboard.SalesPackageList.Find(offer => offer.SalesProductId == product)?.Uuid ?? "");
    }
}

/// <summary>What comes by itself when the game starts.</summary>
public class LaunchTests : TownGame
{
    protected override bool HasNotices => true;

    [Fact]
    public void The_gift_of_the_day_comes_first_one_offer_a_start_last_and_what_was_paid_for_holds_them_only_a_moment()
    {
        Robot.Wait("DAY 1");
        Assert.False(Robot.Sees("Special Offer"));
        Robot.Tap("Collect");
        PassOffer();
        Restart();
        PassOffer();
        Robot.Run(3);
        // No popup is left after the one offer of this start, so a second offer would show up here
        // as a layer above 0.
        Assert.Equal(0, TQPopupManager.instance.topLayer);

        Server.Faults.Disconnect(CInAppPurchaseEvent, isLost: true);
        TQIAPManager.PurchaseProduct("starterbuilderpack");
        Robot.Tap("Buy");
        Robot.Tap("Reconnect");
        WaitForTown();
        Robot.Wait("THANK YOU FOR YOUR PURCHASE");
        // The notices must go on before Collect is tapped, so their pause does not depend on the
        // player closing the thanks.
        Robot.Wait(() => !TQHudNotificationManager.Instance.IsPaused, "the notices to go on");
        Robot.Tap("Collect");
        Robot.Run(3);
        Assert.False(Robot.Sees("Special Offer"));
    }
}
