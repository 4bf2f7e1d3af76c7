/*
 * Plays the claw machines through the game's own screens and checks that tickets, tokens, gems and
 * prizes come out right, also when a request is refused or the connection breaks. Begin writes a
 * starting state into the server's player, restarts the game so that it loads that state, and
 * opens a machine. Robot then taps and waits as a player would, and Grab sees a single go through
 * to its end. Tickets and Tokens read the game's side, and Same compares that side with the
 * server's.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using static Com.Sorvik.Proto.EventProtocolRequest;

namespace Brindlecove.Tests.Shop;

/// <summary>The claw machines as a player has them, with the real server.</summary>
public class ClawTests : TownGame
{
    const int Basic = 1, Ultimate = 2, BasicTicket = 21, Handful = 51;

    static TQGachaScreen Screen => TQGachaScreen.Instance;

    static int Tokens => TQResourceManager.resources[ResourceType.GachaCredits];

    static int Tickets => TQWhiteboard.noOfFreeSpinsForBoosterPack(Basic);

    [Fact]
    public void A_free_go_comes_first_then_a_ticket_then_tokens_and_what_is_missing_can_be_bought()
    {
        // The order shows in the amounts: the daily go leaves (1, 5), the ticket (0, 5), and a go
        // for tokens costs the last 5. After that the Handful from Begin covers a go exactly, and
        // the exchange pays for 5 tokens in gems.
        Begin(tickets: 1, tokens: 5);
        Grab("DAILY SPIN!");
        Assert.Equal((1, 5), (Tickets, Tokens));
        Grab("1 FREE SPIN!");
        Assert.Equal((0, 5), (Tickets, Tokens));
        Grab("Grab!");
        Assert.Equal(0, Tokens);

        Robot.Tap("Grab!");
        Robot.Tap("Handful of Tokens/Use");
        AwaitPrize();
        Assert.Equal(0, Tokens);

        var gems = Gems;
        Robot.Tap("Exchange");
        AwaitPrize();
        Assert.Equal((0, gems - TQResourceManager.instance!.GetGemsForResource(ResourceType.GachaCredits, 5)), (Tokens, Gems));
        Same();
    }

    [Fact]
    public void Eleven_at_once_are_shown_one_by_one_and_all_of_them_stay()
    {
        Begin(tokens: 250, Ultimate);
        Robot.Tap("Grab 11");
        Robot.Wait("Unlock High Roller Mode");
        Robot.Press(Key.Escape);
        Robot.Run(0.5f);

        // Written to the server's player, so the game has to restart before it knows of the item.
        // Begin is not called again, as it would clear the items.
        Change(player => player.Items.UserItems.Add(new UserItemProto { ItemId = Grabs.HighRollerMode }));
        Restart();
        Screen.Open(TQDataManager.instance.Get<BoosterPackProto>(Ultimate));
        var before = TQMonsterManager.instance!.userMonsters.Count;
        Robot.Tap("Grab 11");
        Robot.Wait("Skip");
        Assert.False(Robot.Sees("Right"));
        var won = TQMonsterManager.instance.userMonsters.Count - before;
        // Eleven prizes can add fewer than eleven monsters, since pieces of the same one are put
        // together and a prize can also be an item.
        Assert.InRange(won, 2, 11);
        Robot.Tap("Skip");
        // Two pieces of one Zindle are two prizes.
        var shown = new List<TQGachaRevealedMobster>();
        Screen.reveal.Node.GetAllBelow(shown);
        Assert.Equal(11, shown.Count);
        Robot.Tap("Right");
        Robot.Wait(() => Screen.reveal.zindleIndex == 1, "the second one");
        Robot.Run(1);
        Robot.Tap("Left");
        Robot.Wait(() => Screen.reveal.zindleIndex == 0, "the first one");
        Same();
    }

    /// <summary>A tap closes what was won, but not one that asks for a skill, nor the one after it.</summary>
    [Fact]
    public void The_skills_of_what_was_won_can_be_read()
    {
        Begin(tokens: 0, Ultimate);
        var reveal = new TQGachaReveal();
        reveal.Show([new() { UserMonsterUuid = "won", MonsterId = 42, IsComplete = true, CurrentLvl = 1 }], isMultiSpin: false);
        Robot.Run(4);
        Robot.Tap("Party Crasher");
        Robot.Wait("PASSIVE");
        // The skill's text is open at first, so the first tap leaves the reveal running and only
        // the second ends it.
        foreach (var isThere in new[] { true, false })
        {
            Robot.Run(1);
            Robot.Tap(new System.Numerics.Vector2(300, 300));
            Robot.Run(1);
            Assert.Equal(isThere, reveal.IsRunning);
        }
    }

    /// <summary>The server agrees while the page is on its way out, or another window lies over it.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Whoever_is_elsewhere_when_the_tokens_come_keeps_them(bool hasLeft)
    {
        Begin(tokens: 0, Ultimate);
        Screen.Node.GetBelow<TQGachaSpinner>()!.ExchangeGemsForGachaCredits();
        if (hasLeft) TQActionManager.Popup.CloseAllPopups!();
        else TQPopupManager.CreatePopup("Not Enough Gems", "", ["Enter Shop"], [""], [static () => TQActionManager.Popup.CloseAllPopups!()]);
        // Sleeps in real time without running a frame, so that the answer is met only after the
        // page was closed or covered.
        Thread.Sleep(100); // the next frame has the answer
        Robot.Run(0.5f);
        if (!hasLeft) Robot.Tap("Enter Shop");
        AwaitAnswers();
        Robot.Run(0.5f);
        Assert.True(Tokens > 0);
        Same();
    }

    [Fact]
    public void Whoever_is_short_of_tokens_finds_the_way_to_the_funds()
    {
        Begin(tokens: 0, Ultimate);
        Robot.Tap("Grab!");
        Robot.Tap("ItemSelection/icon-plus");
        Robot.Wait("A Cupful");
        Assert.Equal(1, TQPopupManager.instance.topLayer);
    }

    /// <summary>When the connection breaks: how long after the tap, or with the request or its answer.</summary>
    public static TheoryData<string, float> Moments => new() { { "request", 0 }, { "answer", 0 }, { "", 0.5f }, { "", 4.9f }, { "", 6 }, { "", 7.5f } };

    [Theory]
    [MemberData(nameof(Moments))]
    public void Whatever_happens_in_the_middle_nothing_is_lost_and_the_game_goes_on(string lost, float seconds)
    {
        Begin(tickets: 1, tokens: 0, isFree: false);
        // Set before the tap, so that it strikes this very trade. If the request is lost, the
        // server never trades and the ticket is still there; if only the answer is lost, the
        // ticket is spent and the prize has to turn up after reconnecting. Without a fault, the
        // answers are awaited before the connection is cut, so the ticket is spent too.
        if (lost != "") Server.Faults.Disconnect(CTradeItemForBoosterEvent, isLost: lost == "request");
        Robot.Tap("1 FREE SPIN!");
        // Nobody can leave, or do anything else.
        Robot.Press(Key.Escape);
        Robot.Tap(new System.Numerics.Vector2(40, 40));
        Assert.True(Screen.selfPopup.Node.IsLive);
        if (lost == "") AwaitAnswers();
        Robot.Run(seconds);
        if (lost == "") Server.Disconnect();
        Robot.Tap("Reconnect");
        WaitForTown();
        Assert.False(TQTutorialManager.instance!.disableInput);
        Assert.Equal(lost == "request" ? 1 : 0, Tickets);
        Same();
        Robot.Tap("Hatch");
        Robot.Wait("Machines");
    }

    [Fact]
    public void What_is_refused_costs_nothing()
    {
        // One row for each way to pay: the daily go, the ticket and the tokens. The refusal holds
        // for one request, so the Grab at the end of the round gets its prize.
        foreach (var (code, button, tickets, isFree) in new[] { (CPurchaseBoosterPackEvent, "DAILY SPIN!", 1, true), (CTradeItemForBoosterEvent, "1 FREE SPIN!", 1, false), (CPurchaseBoosterPackEvent, "Grab!", 0, false) })
        {
            Begin(tickets, 5, isFree);
            Server.Faults.Refuse(code, ResponseStatus.FailOther);
            Robot.Tap(button);
            AwaitAnswers();
            Robot.Run(0.5f);
            Assert.Equal((tickets, 5), (Tickets, Tokens));
            // The same go is still to be had.
            Grab(button);
        }
    }

    [Fact]
    public void The_odds_that_are_told_are_those_that_are_drawn()
    {
        var content = Brindlecove.Server.Content.Load(Brindlecove.Server.ServerOptions.ShippedContent);
        foreach (var (machine, told) in new[] { (Basic, TQDropRates.basicGrabRates), (Ultimate, TQDropRates.ultimateGrabRates) })
        {
            // Adds up the chances by the monster's quality, with all other prizes under "Items",
            // and writes them as whole percentages, so 0.25 becomes "25%".
            var drawn = content.Own.BoosterPrizes.Where(prize => prize.BoosterPackId == machine)
                .GroupBy(prize => prize.Reward.Typ == RewardProto.Types.RewardType.Monster ? $"{content.Monsters[prize.Reward.StaticDataId].Quality}" : "Items")
                .ToDictionary(kind => kind.Key, kind => $"{kind.Sum(prize => prize.ChanceToAppear) * 100:0}%");
            // Eight characters in front and three at the end are cut from the told names and
            // rates, which leaves the bare text to compare.
            Assert.Equal(told.ToDictionary(row => row.Name[8..^3], row => row.Rate[8..^3]), drawn);
            // Nobody is shown what cannot be won.
            var pack = content.Find<BoosterPackProto>(machine)!;
            var inside = content.Own.BoosterPrizes.Where(prize => prize.BoosterPackId == machine).ToList();
            Assert.All(pack.SpecialItems, item => Assert.Contains(inside, prize => prize.Equals(item)));
            // Display items need to match only in type and id, whereas special items must equal a
            // prize in full, chance included.
            Assert.All(pack.DisplayItems, item => Assert.Contains(inside, prize => (prize.Reward.Typ, prize.Reward.StaticDataId) == (item.Reward.Typ, item.Reward.StaticDataId)));
        }
    }

    [Fact]
    public void The_town_tells_of_the_free_go_as_soon_as_the_day_is_over()
    {
        Begin(isFree: false);
        Robot.Press(Key.Escape);
        Robot.Run(1);
        var badge = TQTriggerShopPopupButton.Instance!.badge;
        Assert.Equal(0, badge.notifications);
        // A day has 86,400,000 milliseconds, so this puts the last free go just over a day back.
        // Only the game's own user is changed: the badge has to follow without a restart or an
        // answer from the server.
        TQWhiteboard.localUser!.LastFreeBoosterPackTime -= 86_400_001;
        Robot.Run(0.1f);
        Assert.Equal(1, badge.notifications);
    }

    /// <summary>
    /// Opens the basic machine with the free go still to be had, whereas the overload with a
    /// machine starts without it unless asked.
    /// </summary>
    void Begin(int tickets = 0, int tokens = 0, bool isFree = true) => Begin(tokens, Basic, tickets, isFree);

    void Begin(int tokens, int machine, int tickets = 0, bool isFree = false)
    {
        Change(player =>
        {
            player.User.GachaCredits = tokens;
            // 0 puts the last free go far in the past, so it is due; the present time means that
            // it was just taken.
            player.User.LastFreeBoosterPackTime = isFree ? 0 : TQUtil.timeNowMillis;
            player.Items.UserItems.Clear();
            player.Items.UserItems.Add(new UserItemProto { ItemId = BasicTicket, Quantity = tickets });
            player.Items.UserItems.Add(new UserItemProto { ItemId = Handful, Quantity = 1 });
        });
        Restart();
        Screen.Open(TQDataManager.instance.Get<BoosterPackProto>(machine));
        Robot.Run(0.5f);
    }

    /// <summary>
    /// Wait blocks until the turn has run and throws what failed inside it, so assertions in change
    /// reach the test.
    /// </summary>
    void Change(Action<Brindlecove.Server.Player> change) => Server.Do(turn => change(turn.PlayerOf(TQWhiteboard.localUser!.UserUuid))).Wait();

    static void Grab(string button)
    {
        Robot.Tap(button);
        AwaitPrize();
    }

    static void AwaitPrize()
    {
        Robot.Wait(() => Robot.Sees("Reveal") || Robot.Sees("You won!"), "the prize");
        // Gives the reveal time to play out before Escape closes it. The machine has to be on top
        // again afterwards, or the next tap would not reach it.
        Robot.Run(3.5f);
        Robot.Press(Key.Escape);
        Robot.Run(0.6f);
        Assert.True(TQPopupManager.instance.IsThisTopLayer(Screen.selfPopup));
    }

    /// <summary>The game knows of all that the server keeps.</summary>
    void Same() => Change(static player =>
    {
        // Both sides are sorted, so only the content counts. Pieces are compared along with the
        // ids, because a prize can add to a monster that is already there.
        Assert.Equal(player.Roster.UsersMonsters.Select(zindle => (zindle.UserMonsterUuid, zindle.NumPieces)).Order(), TQMonsterManager.instance!.userMonsters.Select(zindle => (zindle.userMonster!.UserMonsterUuid, zindle.userMonster.NumPieces)).Order());
        Assert.Equal(player.Items.UserItems.Select(item => (item.ItemId, item.Quantity)).Order(), TQItemManager.instance!.currUserItems.Values.Select(item => (item.ItemId, item.Quantity)).Order());
    });
}
