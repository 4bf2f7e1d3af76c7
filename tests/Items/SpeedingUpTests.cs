/*
 * Uses items to shorten a construction and to fill gaps in the purse, and checks that each is
 * spent and paid for once. Tests for time call BuildForLong and then OpenSpeedUps; tests for money
 * bring Cash to a known sum or ask for a fixed amount more than there is. Give and SetCash keep
 * client and server alike without a restart. Many tests end with Restart, to see that the server
 * has counted the same as the client.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Items;

/// <summary>Items in place of waiting and of money, with the real server.</summary>
public class SpeedingUpTests : TownGame
{
    const int ShortNap = 1, PocketMoney = 41, FiveMinutes = 300_000;

    static TQItemManager Mine => TQItemManager.instance!;

    /// <summary>
    /// Looked up each time, because a restart builds the town and its timers anew. Only there while
    /// the Town Hall is under construction.
    /// </summary>
    static TQTimer Hall => Find("Town Hall").upgrade.buildTimer!;

    /// <summary>Gives the player items on both sides.</summary>
    void Give(int itemId, int quantity)
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        // The server's number is replaced, not added to. The client is told directly below, so the
        // item can be used at once.
        Server.Do(turn =>
        {
            var items = turn.PlayerOf(me).Items.UserItems;
            if (items.FirstOrDefault(item => item.ItemId == itemId) is { } owned) owned.Quantity = quantity;
            else items.Add(new UserItemProto { ItemId = itemId, Quantity = quantity });
        }).Wait();
        Mine.AddItem(itemId, quantity);
    }

    /// <summary>The Town Hall takes hours.</summary>
    void BuildForLong()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            // Looks for the Town Hall at its first level, so this works once in a game. The
            // construction starts at the server's present time, and the restart shows it to the
            // client.
            var hall = turn.PlayerOf(me).Town.OwnerNormStructs.First(building => building.StructId == 500);
            (hall.StructId, hall.IsComplete, hall.PurchaseTime) = (504, false, turn.Now);
        }).Wait();
        Restart();
    }

    static void OpenSpeedUps()
    {
        // Asks for the offer with items. The half second afterwards lets the popup settle before
        // anything is tapped.
        Find("Town Hall").upgrade.FinishWithPremium(playAudio: false, null, withItems: true);
        Robot.Wait("SPEED UP COMPLETION");
        Robot.Run(0.5f);
    }

    [Fact]
    public void Items_used_on_a_building_still_count_after_a_restart_and_only_for_this_construction()
    {
        BuildForLong();
        Give(ShortNap, 3);
        OpenSpeedUps();
        // Compares the time of finishing, not the time left, as that stays the same while the test
        // runs: two naps take off 600,000 ms.
        var before = Hall.finishTime;
        Robot.Tap("Short Nap/Use");
        Robot.Tap("Short Nap/Use");
        Robot.Wait(() => Hall.finishTime == before - 2 * FiveMinutes, "two naps");
        Assert.Equal(1, Mine.GetUserItemCount(ShortNap));

        // The third nap is refused. It must come back into the hand, so the count stays at one.
        Server.Faults.Refuse(EventProtocolRequest.CTradeItemForSpeedUpsEvent);
        Robot.Tap("Short Nap/Use");
        Robot.Wait("That did not work. Try again!");
        Assert.Equal(1, Mine.GetUserItemCount(ShortNap));

        Restart();
        Assert.Equal((before - 2 * FiveMinutes, 1), (Hall.finishTime, Mine.GetUserItemCount(ShortNap)));
        // Asks as if a construction had begun a minute from now. Both naps were used before that,
        // so they must not shorten it.
        Assert.Equal(0, Mine.GetSpeedupTimeForUserDataUUID(GameActionType.UpgradeStruct, Hall.UserDataUuid!, TQUtil.timeNowMillis + 60_000));
    }

    [Fact]
    public void An_item_that_is_bought_is_asked_about_once_and_paid_once()
    {
        BuildForLong();
        var (gems, before) = (Gems, Hall.finishTime);
        OpenSpeedUps();
        Robot.Tap("Long Lunch/(g) 9");
        Robot.Wait("Use Gems?");
        Robot.Run(0.5f);
        // The first purchase is confirmed in a popup. The second goes through with the one tap,
        // and together they cost 18 gems.
        Robot.Tap("GenericPopup/9");
        Robot.Wait(() => Hall.finishTime < before, "the first lunch");
        Robot.Run(0.5f);
        Robot.Tap("Long Lunch/(g) 9");
        Robot.Wait(() => Hall.finishTime == before - 2 * 3_600_000, "the second lunch");
        Restart();
        Assert.Equal(gems - 18, Gems);
    }

    [Fact]
    public void Tokens_are_picked_until_they_are_enough_and_then_the_upgrade_starts_by_itself()
    {
        // With an empty wallet the whole 600 for the upgrade is missing. Pocket Money brings 1000,
        // so 400 must be left once the upgrade has begun.
        TQResourceManager.instance!.TrySendUpdateUserCurrencySpend(Cash, 0, 0, "test");
        Robot.Wait(() => Cash == 0, "an empty wallet");
        Give(PocketMoney, 1);
        OpenUpgrade();
        Robot.Tap("UpgradePopup/600");
        Robot.Wait("MISSING 600 Cash");
        Robot.Run(0.5f);
        Robot.Tap("Pocket Money/Use");
        Robot.Wait(() => !Find("Town Hall").upgrade.isComplete, "the builder");
        Robot.Run(1);
        Assert.Equal((400, 0), (Cash, Mine.GetUserItemCount(PocketMoney)));
        Restart();
        Assert.Equal((400, 0), (Cash, Mine.GetUserItemCount(PocketMoney)));
    }

    [Fact]
    public void Whoever_closes_the_offer_half_way_has_spent_nothing()
    {
        Give(PocketMoney, 1);
        var gems = Gems;
        // The callback stands for the purchase and must not run, as the gap is never filled: 2500
        // less 1000 from the token in hand and 1000 from a bought one leaves 500.
        TQResourceManager.instance!.Spend(ResourceType.Cash, Cash + 2500, () => Assert.Fail("not enough"));
        Robot.Wait("MISSING 2,500 Cash");
        Robot.Run(0.5f);
        Robot.Tap("Pocket Money/Use");
        Robot.Tap("Pocket Money/(g) 4");
        Robot.Wait("Use Gems?");
        Robot.Run(0.5f);
        Robot.Tap("GenericPopup/4");
        Robot.Wait("MISSING 500 Cash");
        // The gems already look spent while the offer is open. Escape must give them back, along
        // with the token that was picked.
        Assert.Equal(gems - 4, Gems);
        Robot.Press(Key.Escape);
        Robot.Run(0.5f);
        Assert.Equal((gems, 1), (Gems, Mine.GetUsableCount(PocketMoney)));
    }

    [Fact]
    public void What_is_in_hand_goes_first_and_only_the_rest_is_paid()
    {
        Give(PocketMoney, 1);
        var (gems, isEnough) = (Gems, false);
        // One token in hand and two bought ones make 3000, enough for the 2500. Only the bought
        // ones cost gems, four each, so eight are gone after the restart.
        TQResourceManager.instance!.Spend(ResourceType.Cash, Cash + 2500, () => isEnough = true);
        Robot.Run(0.5f);
        Robot.Tap("Pocket Money/Use");
        Robot.Tap("Pocket Money/(g) 4");
        Robot.Tap("GenericPopup/4");
        Robot.Tap("Pocket Money/(g) 4");
        Robot.Wait(() => isEnough, "the money");
        Restart();
        Assert.Equal((gems - 8, 0), (Gems, Mine.GetUserItemCount(PocketMoney)));
    }

    [Fact]
    public void Money_that_was_on_its_way_is_enough_by_itself()
    {
        var (gems, isPaid) = (Gems, false);
        SetCash(500);
        // The last argument is for a gap that is filled with items or gems, and must not be called
        // here. The offer has to notice that the Cash has come from the server and go on by
        // itself. Cash still reads 2000 afterwards, so Pay has only checked the sum, not taken it.
        TQResourceManager.instance!.Pay(ResourceType.Cash, 1000, () => isPaid = true, (_, _) => Assert.Fail("paid for what is there"));
        Robot.Wait("MISSING 500 Cash");
        SetCash(2000);
        Robot.Wait(() => isPaid, "the purchase");
        Assert.Equal((2000, gems), (Cash, Gems));
    }

    /// <summary>The vault holds 2,500.</summary>
    [Theory]
    [InlineData(900, 9000, false)]
    [InlineData(2400, 8000, true)]
    public void Who_would_lose_some_is_asked_before(int cash, int price, bool loses)
    {
        // The bank holds 10,000, and what counts is the money left after the purchase. 900 and
        // 10,000 less 9000 is 1900, which fits into the vault. 2400 and 10,000 less 8000 is 4400,
        // which is 1900 too much, so the player is asked.
        const int PiggyBank = 43;
        SetCash(cash);
        Give(PiggyBank, 1);
        TQResourceManager.instance!.Spend(ResourceType.Cash, price);
        Robot.Run(0.5f);
        Robot.Tap("Piggy Bank/Use");
        Robot.Run(0.3f);
        Assert.Equal(loses, Robot.Sees("1,900 Cash will be lost because of insufficient storage! Do you still wish to continue with this purchase?"));
    }

    [Fact]
    public void A_token_that_is_refused_is_still_in_hand()
    {
        SetCash(500);
        Give(PocketMoney, 1);
        // Set before the tap, so the trade is the request that fails. Neither the Cash nor the
        // token may have changed then.
        Server.Faults.Refuse(EventProtocolRequest.CTradeItemForResourcesEvent);
        TQItemSelectionPopup.Instance.Init(ResourceType.Cash, 0, fillToMax: true);
        Robot.Tap("Pocket Money/Use");
        Robot.Wait("That did not work. Try again!");
        Assert.Equal((500, 1), (Cash, Mine.GetUsableCount(PocketMoney)));
    }

    /// <summary>The server is far away, and this town holds 11,500.</summary>
    [Fact]
    public void A_second_click_wastes_no_other_item()
    {
        const int DayOff = 6;
        // Comes first because it restarts the game; what is given after it reaches the client
        // directly.
        BuildForLong();
        Give(DayOff, 2);
        Give(PocketMoney, 3);
        SetCash(10_000);
        // Slow answers mean that the second tap comes while the first is still under way.
        Server.Faults.Delay = TimeSpan.FromMilliseconds(100);
        TQItemSelectionPopup.Instance.Init(ResourceType.Cash, 0, fillToMax: true);
        Robot.Run(0.5f);
        Robot.Tap("Pocket Money/Use");
        // The first token makes 11,000, which fits. The second would make 12,000, 500 more than
        // the town holds, so the question must already count the first one. After "No", two of
        // three are left.
        Robot.Tap("Pocket Money/Use");
        Robot.Run(0.3f);
        Assert.True(Robot.Sees("500 Cash will be lost because of insufficient storage! Do you still wish to continue with this purchase?"));
        Robot.Tap("No");
        Robot.Press(Key.Escape);
        Robot.Run(0.5f);
        OpenSpeedUps();
        Robot.Tap("Day Off/Use");
        // One Day Off is enough to finish the Town Hall, so the second tap must not use up the
        // other.
        Robot.Tap("Day Off/Use");
        Robot.Wait(() => Find("Town Hall").upgrade.isComplete, "the Town Hall");
        AwaitAnswers();
        Assert.Equal((1, 2), (Mine.GetUserItemCount(DayOff), Mine.GetUserItemCount(PocketMoney)));
    }

    /// <summary>
    /// Sets the money on the server and has it tell the player, so no restart is needed and an open
    /// popup stays open. Returns once the client shows the new sum.
    /// </summary>
    void SetCash(int amount)
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            turn.PlayerOf(me).User.Cash = amount;
            turn.Tell(turn.PlayerOf(me));
        }).Wait();
        Robot.Wait(() => Cash == amount, "the purse");
    }

    /// <summary>
    /// Goes the way a player would, from the selected building through the task bar, and stops
    /// before the price is tapped.
    /// </summary>
    static void OpenUpgrade()
    {
        Town.SetSelectedBuilding(Find("Town Hall"));
        Robot.Tap("TaskBar/Upgrade");
        Robot.Wait("Ready for Upgrade!");
        Robot.Run(0.5f);
    }
}
