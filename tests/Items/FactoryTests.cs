/*
 * Tests the making of battle items from order to shelf: queueing, paying, cancelling, speeding up,
 * refusals and the room in the works. Begin writes a known state into the server and restarts, so
 * that the client starts from it. Make then orders plasters on the client, Pass moves time on, and
 * Await waits until the stock shows the expected number. An order changes the client first and
 * reaches the server in a later message, which is why many tests check again after Restart. Ask
 * goes round the client's queue and sends a request exactly as the test has written it.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using Google.Protobuf;

namespace Brindlecove.Tests.Items;

/// <summary>The factory of battle items, with the real server.</summary>
public class FactoryTests : TownGame
{
    const int Plaster = 1, ShortNap = 1;

    /// <summary>
    /// Has to match the time the game data gives a plaster, since the time left in the tests is
    /// reckoned from it: three queued take six minutes.
    /// </summary>
    static readonly TimeSpan plasterTime = TimeSpan.FromMinutes(2);

    /// <summary>
    /// Looked up anew at each use, so a test never holds on to a manager from before a Restart.
    /// </summary>
    static BattleItemsManager Mine => BattleItemsManager.instance!;

    static BattleItemProto PlasterKind => TQDataManager.instance.Get<BattleItemProto>(Plaster)!;

    /// <summary>A first Gadget Works, an empty shelf and money for some plasters.</summary>
    void Begin(int plasters = 0)
    {
        // Read before the turn, because the server's code finds the player by this id. The 900
        // Cash set below pays for exactly three plasters at 300. With plasters at 0 the shelf has
        // no entry for them at all, not an entry of zero.
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            player.User.Cash = 900;
            player.BattleItems.BattleItem.Clear();
            if (plasters > 0) player.BattleItems.BattleItem.Add(new UserBattleItemProto { UserUuid = me, BattleItemId = Plaster, Quantity = plasters });
            player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = "works", UserUuid = me, StructId = 1400, IsComplete = true, PurchaseTime = turn.Now, Coordinates = new() { X = 1, Y = 1 } });
        }).Wait();
        // The turn has changed the server alone; the client learns of the works, the stock and the
        // money by starting again.
        Restart();
    }

    /// <summary>
    /// Changes the works on the server only, so a Restart has to follow before the client can show
    /// it. Needs Begin first: without a building called "works", First throws.
    /// </summary>
    void ReplaceWorks(Action<FullUserStructureProto> change)
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn => change(turn.PlayerOf(me).Town.OwnerNormStructs.First(building => building.UserStructUuid == "works"))).Wait();
    }

    /// <summary>
    /// Sets up a research that is still running. It does not restart, so it has to come before
    /// Begin, whose Restart brings both changes to the client.
    /// </summary>
    void ResearchSoup()
    {
        const int Tank = 1301, SoupRecipe = 1301;
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = "tank", UserUuid = me, StructId = Tank, IsComplete = true, PurchaseTime = turn.Now, Coordinates = new() { X = 4, Y = 1 } });
            player.Research.UserResearchs.Add(new UserResearchProto { UserResearchUuid = "soup", UserUuid = me, ResearchId = SoupRecipe, TimePurchased = turn.Now });
        }).Wait();
    }

    /// <summary>
    /// Orders one at a time, as taps would. An order that finds no room is not queued, so the queue
    /// may grow by less than units.
    /// </summary>
    static void Make(int units)
    {
        for (var i = 0; i < units; i++) Mine.BuyBattleItem(PlasterKind);
    }

    /// <summary>
    /// Waits for the exact number, so a plaster too many fails as well as one too few.
    /// </summary>
    static void Await(int owned) => Robot.Wait(() => Mine.GetQuantity(Plaster) == owned, $"{owned} plasters");

    [Fact]
    public void What_is_due_is_there_wherever_the_player_is_and_after_a_restart()
    {
        Begin();
        Make(3);
        Assert.Equal((0, 3), (Cash, Mine.battleItemQueue.Count));
        // After 2:30 the first plaster is done and the second has had 30 of its 120 seconds. That
        // leaves about 90,000 ms, and the range below allows for the seconds the restart takes.
        Pass(plasterTime + TimeSpan.FromSeconds(30));
        Await(1);
        Restart();
        Assert.Equal((0, 1, 2), (Cash, Mine.GetQuantity(Plaster), Mine.battleItemQueue.Count));
        Assert.InRange(Mine.queueObjectTimer!.timeLeft, 80_000, 92_000);

        Pass(TimeSpan.FromHours(1));
        Restart();
        Await(3);
        Assert.Empty(Mine.battleItemQueue);
    }

    /// <summary>The page of the factory slides away when it is closed, and the server has not heard of the order.</summary>
    [Fact]
    public async Task An_order_is_told_however_the_player_leaves_the_factory()
    {
        Begin();
        TQGoonScreen.Open(GoonScreenMode.MAKE_ITEM);
        Robot.Run(1);
        Make(1);
        // The tap and Escape follow at once upon the order, so the page is left before anything
        // else could have sent it.
        Robot.Tap("Next");
        Robot.Press(Key.Escape);
        Robot.Run(1);
        AwaitAnswers();
        var (me, cash) = (TQWhiteboard.localMup!.UserUuid, 0);
        // The server itself is asked, because the client's own Cash has already fallen. 900 less
        // 300 is 600 only if the order has arrived.
        await Server.Do(turn => cash = turn.PlayerOf(me).User.Cash);
        Assert.Equal(600, cash);
    }

    [Fact]
    public void The_next_one_starts_when_the_first_is_cancelled_and_the_money_comes_back()
    {
        Begin();
        Make(3);
        // The first plaster is half done when it is cancelled. Its full 300 comes back all the
        // same, and the second begins with its whole two minutes, not with the one that was left.
        Pass(TimeSpan.FromMinutes(1));
        Mine.removeBattleQueueObject(Mine.battleItemQueue[0]);
        Assert.Equal(300, Cash);
        Assert.InRange(Mine.queueObjectTimer!.timeLeft, 119_000, 120_000);
        Restart();
        Assert.Equal((300, 2), (Cash, Mine.battleItemQueue.Count));
        Assert.InRange(Mine.queueObjectTimer!.timeLeft, 110_000, 120_000);
    }

    [Fact]
    public void Whoever_would_not_get_the_money_back_is_asked()
    {
        Begin();
        Make(1);
        // Sends the order now, so that it is settled on the server before the vault is filled.
        Mine.sendBattleItemQueueMessage();
        AwaitAnswers();
        // 900 less 300 leaves 600, and 1900 more makes 2500, a full vault. The 300 for a cancelled
        // plaster would then find no room, which is what brings up the question.
        TQResourceManager.instance!.SpendGemsForOtherResource(ResourceType.Cash, 1900);
        Robot.Wait(static () => Cash == 2500, "a full vault");
        AwaitAnswers();
        TQGoonScreen.Open(GoonScreenMode.MAKE_ITEM);
        // "No" has to come first: it leaves the plaster in the queue, so that there is still one
        // to remove for "Yes".
        foreach (var (answer, left) in new[] { ("No", 1), ("Yes", 0) })
        {
            Robot.Tap("Remove");
            Robot.Wait("300 Cash will be lost because of insufficient storage! Do you still wish to cancel?");
            Robot.Tap($"GenericPopup/{answer}");
            Robot.Run(0.5f);
            Assert.Equal(left, Mine.battleItemQueue.Count);
        }
    }

    [Fact]
    public void Minutes_that_one_does_not_need_go_into_the_next()
    {
        Begin();
        Make(3);
        Mine.SpeedUpCurrentBattleItemQueue();
        Robot.Wait("SPEED UP COMPLETION");
        Robot.Run(0.5f);
        Robot.Tap("Short Nap/Use");
        // A Short Nap is worth five minutes. Two go to the first plaster, two to the second, and
        // the last one leaves the third with about a minute.
        Await(2);
        Robot.Run(0.5f);
        Assert.InRange(Mine.queueObjectTimer!.timeLeft, 50_000, 60_000);
        Restart();
        Assert.InRange(Mine.queueObjectTimer!.timeLeft, 40_000, 60_000);
        Assert.Equal(4, TQItemManager.instance!.GetUserItemCount(ShortNap));
    }

    [Fact]
    public void An_item_goes_to_what_is_made_by_now_also_when_the_offer_was_opened_before()
    {
        Begin();
        Make(3);
        Mine.SpeedUpCurrentBattleItemQueue();
        Robot.Wait("SPEED UP COMPLETION");
        // The offer was opened with six minutes to go, and now there are four. The nap must be
        // reckoned against the queue as it is at the tap, and then its five minutes finish both
        // that are left.
        Pass(plasterTime);
        Await(1);
        Robot.Tap("Short Nap/Use");
        Await(3);
    }

    [Fact]
    public void The_last_minutes_are_free_and_more_costs_gems_once()
    {
        Begin();
        var gems = Gems;
        Make(3);
        // Read before paying, since the timer is gone once the queue is empty. The range makes
        // sure that six minutes do cost something and that the player can afford it.
        var price = Mine.battleItemTimer!.gemsNeededToComplete;
        Assert.InRange(price, 1, gems);
        Mine.SpeedUpBattleItemQueueWithGems();
        Await(3);
        Restart();
        Assert.Equal((gems - price, 3, 0), (Gems, Mine.GetQuantity(Plaster), Mine.battleItemQueue.Count));

        // The three plasters have used up the 900, so exactly one more has to be paid for with
        // gems. The gems are counted again afterwards, to keep this purchase out of the
        // comparison.
        TQResourceManager.instance!.SpendGemsForOtherResource(ResourceType.Cash, PlasterKind.CreateCost);
        Robot.Wait(() => Cash == PlasterKind.CreateCost, "money");
        Make(1);
        gems = Gems;
        // A single plaster takes two minutes, which is short enough to be finished without an
        // offer and without gems.
        Mine.SpeedUpCurrentBattleItemQueue();
        Await(4);
        Assert.Equal(gems, Gems);
    }

    [Fact]
    public void What_the_server_does_not_take_is_out_of_the_queue_and_paid_back()
    {
        Begin();
        Make(1);
        // The refusal is set up before the message goes out, so it hits the first order. The
        // second is made while that answer is still due, and must survive it: 900 less one plaster
        // is 600, with one in the queue.
        Server.Faults.Refuse(EventProtocolRequest.CCreateBattleItemEvent);
        Mine.sendBattleItemQueueMessage();
        Make(1);
        Robot.Wait(() => (Cash, Mine.battleItemQueue.Count) == (600, 1), "the second one alone");
        Restart();
        Assert.Equal((600, 1), (Cash, Mine.battleItemQueue.Count));
    }

    [Fact]
    public void What_is_not_handed_over_is_asked_for_again()
    {
        Begin();
        Make(1);
        Server.Faults.Refuse(EventProtocolRequest.CCompleteBattleItemEvent);
        Pass(plasterTime);
        // Gives the client time to ask for the finished plaster and to be refused. It must then
        // stay in the queue, not vanish or count as owned.
        Robot.Frames(2);
        AwaitAnswers();
        Assert.Equal((0, 1), (Mine.GetQuantity(Plaster), Mine.battleItemQueue.Count));
        // The client asks again by itself after a few seconds; nothing here prompts it.
        Pass(TimeSpan.FromSeconds(4));
        Await(1);
    }

    [Fact]
    public void Stock_and_queue_share_the_power_and_what_was_used_makes_room()
    {
        Begin(plasters: 9);
        // Nine in stock and one queued fill the ten places, so the second order is not taken. Once
        // one is used there are eight in stock, and two fit into the queue; 900 less two plasters
        // is 300.
        Make(2);
        Assert.Equal((10, 10, 1), (Mine.currentQueuePowerLimit, Mine.itemFactoryPowerLimit, Mine.battleItemQueue.Count));
        Mine.UpdateBattleItemQuantity(Plaster);
        Mine.sendDiscardBattleItemsMessage();
        Make(1);
        Restart();
        Assert.Equal((8, 2, 300), (Mine.GetQuantity(Plaster), Mine.battleItemQueue.Count, Cash));

        // Only a works that is finished has more room.
        foreach (var (isComplete, limit) in new[] { (false, 10), (true, 14) })
        {
            ReplaceWorks(works => (works.StructId, works.IsComplete) = (1401, isComplete));
            Restart();
            Assert.Equal(limit, Mine.itemFactoryPowerLimit);
        }
    }

    [Fact]
    public void A_recipe_that_is_found_while_the_page_is_open_turns_into_an_item()
    {
        ResearchSoup();
        Begin();
        TQGoonScreen.Open(GoonScreenMode.MAKE_ITEM);
        Robot.Wait("Chicken Soup/LOCKED");
        // Passes just the time the research still needs, so the page has to change while it is
        // open.
        Pass(TimeSpan.FromMilliseconds(TQResearchManager.Instance!.researchTimer!.timeLeft));
        Robot.Wait("Chicken Soup/2,500");
    }

    [Fact]
    public void Nobody_makes_items_for_nothing_or_faster_than_time_goes()
    {
        Begin();
        // The entry claims to have started at the very beginning of time. The server must not
        // believe it, or the plaster would be finished as soon as it is ordered.
        var entry = new BattleItemQueueForUserProto { Priority = 1, BattleItemId = Plaster, ExpectedStartTime = 1 };
        Assert.NotEqual(ResponseStatus.Success, Ask<CreateBattleItemResponseProto>(new CreateBattleItemRequestProto { Sender = TQWhiteboard.localMupWithResources, BiqfuNew = { entry } }, EventProtocolRequest.CCreateBattleItemEvent).Status);
        Assert.Equal(ResponseStatus.Success, Ask<CreateBattleItemResponseProto>(new CreateBattleItemRequestProto { Sender = TQWhiteboard.localMupWithResources, BiqfuNew = { entry }, CashChange = -300 }, EventProtocolRequest.CCreateBattleItemEvent).Status);

        var finish = new CompleteBattleItemRequestProto { Sender = TQWhiteboard.localMup, BiqfuCompleted = { entry } };
        Assert.Equal(ResponseStatus.FailNotComplete, Ask<CompleteBattleItemResponseProto>(finish, EventProtocolRequest.CCompleteBattleItemEvent).Status);
        Pass(plasterTime);
        // Told twice, it is one.
        for (var i = 0; i < 2; i++) Assert.Equal(1, Ask<CompleteBattleItemResponseProto>(finish, EventProtocolRequest.CCompleteBattleItemEvent).UbiUpdated.Single().Quantity);
    }

    /// <summary>
    /// Sends one request and waits for its answer, which the callback fetches by its tag. The type
    /// asked for has to belong to the request, because the wait ends only when such an answer is
    /// there.
    /// </summary>
    static T Ask<T>(IMessage request, EventProtocolRequest code) where T : class, IMessage
    {
        T? reply = null;
        UWSNetworkManager.Instance.SendRequest(request, code, tag => reply = UWSNetworkManager.Instance.GetResponse<T>(tag));
        Robot.Wait(() => reply is not null, "the answer");
        return reply!;
    }
}
