/*
 * Puts hurt Zindles into hospital and checks queue, money, time and health against the real
 * server. Settle gives the player four Zindles with 1 health and the wanted hospitals; LayDown
 * builds on it and writes larger patients straight into the server's healing rows. Heal and
 * TakeOut change the current queue through the game. Time is moved on with Pass, and a Restart
 * makes the game rebuild its queues from what the server stored, so an end time or a health that
 * survives it was the same on both sides.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Care;

/// <summary>Hurt Zindles in the hospital, with the real server.</summary>
public class HealingTests : TownGame
{
    static TQNewHospitalManager Hospitals => TQNewHospitalManager.instance!;
    /// <summary>
    /// Follows the hospital chosen on the screen, and is another object after a Restart, so it is
    /// read anew instead of being kept.
    /// </summary>
    static HospitalQueue Queue => Hospitals.currentHospitalQueue!;
    static PZMonster Zindle(string name) => TQMonsterManager.instance!.GetMonsterByMonsterUUID(name)!;
    static string[] Names => [.. Queue.healingItems.Select(item => item.userMonsterUuid)];

    /// <summary>Four that are badly hurt, and a hospital that takes three.</summary>
    void Settle(int hospitals = 1, int cash = 900)
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            player.User.Cash = cash;
            // All four are the same in kind, level and health, so one price and one healing time
            // hold for all of them.
            foreach (var name in (string[])["A", "B", "C", "D"])
                player.Roster.UsersMonsters.Add(new FullUserMonsterProto { UserMonsterUuid = name, UserUuid = me, MonsterId = 1, CurrentLvl = 6, CurrentHealth = 1, IsComplete = true, NumPieces = 1 });
            // Takes away the hospitals the player already has. RemoveAt moves the rest down, so i
            // steps back: once entry 2 is gone, the old entry 3 is the new 2 and would be skipped.
            for (var i = 0; i < player.Town.OwnerNormStructs.Count; i++)
                if (player.Town.OwnerNormStructs[i].StructId is >= 400 and < 500) player.Town.OwnerNormStructs.RemoveAt(i--);
            // The first becomes building 400 at Y 10, the second building 401 at Y 14, so they
            // differ in level and do not share a spot.
            for (var i = 0; i < hospitals; i++)
                player.Town.OwnerNormStructs.Add(new FullUserStructureProto
                {
                    UserStructUuid = $"hospital {i}", UserUuid = me, StructId = 400 + i, IsComplete = true, Coordinates = new() { X = 5, Y = 10 + 4 * i }, PurchaseTime = turn.Now, LastRetrieved = turn.Now,
                });
        }).Wait();
        Restart();
    }

    /// <summary>Large ones, who take hours.</summary>
    void LayDown(params string[] names)
    {
        Settle();
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            // Changes the whole roster, the team included, not just the four from Settle.
            foreach (var zindle in player.Roster.UsersMonsters) (zindle.MonsterId, zindle.CurrentLvl) = (3, 45);
            // The letter's character code serves as priority: A is 65 and B is 66, so A comes
            // first. The hospital's name has to match the one Settle gives. No cash is taken this
            // way.
            foreach (var name in names)
                player.Care.MonstersHealing.Add(new UserMonsterHealingProto { UserUuid = me, UserMonsterUuid = name, UserHospitalStructUuid = "hospital 0", QueuedTimeMillis = turn.Now, Priority = name[0] });
        }).Wait();
        Restart();
    }

    static void Open()
    {
        TQGoonScreen.Open(GoonScreenMode.HEAL);
        Robot.Run(0.5f);
    }

    /// <summary>
    /// Returns once the server has answered. While there is no healing item the pattern does not
    /// match, so the wait goes on.
    /// </summary>
    static void Heal(string name)
    {
        TQHealScreen.instance!.AddZindleToCurrentQueue(Zindle(name), null);
        Robot.Wait(() => Zindle(name).healingItem is { isAsking: false }, $"{name} to lie down");
    }

    static void TakeOut(string name)
    {
        Assert.True(Hospitals.removeMonsterFromQueue(Zindle(name)));
        Robot.Run(0.5f);
    }

    [Fact]
    public void Everybody_goes_on_with_what_they_had()
    {
        Settle();
        Open();
        // Read while A is still at 1 health, before healing can change what it costs.
        var price = Zindle("A").healCost;
        foreach (var name in (string[])["A", "B", "C"]) Heal(name);
        Assert.Equal(900 - 3 * price, Cash);
        // Milliseconds divided by 2000 give half the time in seconds: 60,000 left means 30 seconds
        // pass. A is then about half healed.
        Pass(TimeSpan.FromSeconds(Zindle("A").healTimeLeftMillis / 2000));
        TakeOut("B");
        // B's price comes back in full: 900 - 3 prices + 1 price.
        Robot.Wait(() => Cash == 900 - 2 * price, "the money back");
        Heal("D");
        // Taken after D has joined, because B's leaving and D's coming both move the end of the
        // queue.
        var (progress, end) = (Zindle("A").healProgressPercentage, Queue.queueEndTime!.timeIntervalSince1970);
        Assert.InRange(progress, 0.4f, 0.6f);

        Restart();
        // D stands behind C and not in the gap that B left.
        Assert.Equal(["A", "C", "D"], Names);
        Assert.InRange(Zindle("A").healProgressPercentage, progress - 0.1f, progress + 0.1f);
        Assert.InRange(Queue.queueEndTime!.timeIntervalSince1970, end - 2000, end + 2000);

        // The first gets up while the game is closed, the others while it looks on.
        Pass(TimeSpan.FromMilliseconds(Zindle("A").healTimeLeftMillis + 1000));
        Restart();
        Robot.Wait(() => Names is ["C", "D"], "A to get up");
        Assert.Equal(Zindle("A").maxHP, Zindle("A").currHP);
        Pass(TimeSpan.FromMilliseconds(Queue.timeLeft + 1000));
        // C and D both finish in the time that passed, and share one message.
        Robot.Wait("2 Heroes have finished healing!");
        Robot.Run(0.5f);
        Restart();
        // B was taken out before its end and is still at 1 health.
        Assert.True(Names.Length == 0 && Zindle("C").currHP == Zindle("C").maxHP && Zindle("B").currHP == 1);
    }

    [Fact]
    public void Two_hospitals_have_one_banner()
    {
        Settle(hospitals: 2);
        Open();
        Heal("A");
        // Changes the current queue, so the next Heal goes to the second hospital. "LEVEL 2"
        // confirms that the screen has moved on.
        Robot.Tap("Next hospital");
        Robot.Run(0.5f);
        Robot.Wait("LEVEL 2");
        Heal("B");
        Pass(TimeSpan.FromHours(1));
        // The patients lay in different queues, yet they are counted together.
        Robot.Wait("2 Heroes have finished healing!");
    }

    [Fact]
    public void What_the_server_refuses_is_taken_back()
    {
        Settle();
        Open();
        // Refuses a single request, so the Heal of A further down is accepted.
        Server.Faults.Refuse(EventProtocolRequest.CHealMonsterEvent);
        Robot.Tap(Zindle("A").monster.DisplayName);
        Robot.Wait($"{Zindle("A").monster.DisplayName} could not be healed. Please try again.");
        Robot.Wait(() => Cash == 900, "the wallet to be right");
        Assert.True(Names.Length == 0 && !Zindle("A").isHealing);
        Heal("A");
        // The same kind of request is sent again when A is done. Refused at that point, it cannot
        // simply be taken back, and the game reports a connection problem.
        Server.Faults.Refuse(EventProtocolRequest.CHealMonsterEvent);
        Pass(TimeSpan.FromHours(1));
        Robot.Wait("Connection Problems");
    }

    [Fact]
    public void Gems_pay_what_is_missing_and_the_last_minutes_are_free()
    {
        Settle(cash: 10);
        Open();
        var gems = Gems;
        // The four share one name, and the waits below need this tap to reach A.
        Robot.Tap(Zindle("A").monster.DisplayName);
        Robot.Run(0.5f);
        // Gems cover the missing part alone: for a cost of 100 with 10 in the wallet they pay for
        // 90. It has to be worked out before the cash is spent.
        var price = TQResourceManager.instance!.GetGemsForResource(ResourceType.Cash, Zindle("A").healCost - Cash);
        Robot.Tap($"(g) {price}");
        Robot.Wait(() => Zindle("A").healingItem is { isAsking: false }, "A to lie down");
        // The 10 in cash are used up as well.
        Assert.Equal((0, gems - price), (Cash, Gems));
        Robot.Tap("Free!");
        Robot.Wait($"{Zindle("A").monster.DisplayName} has finished healing!");
        Robot.Run(0.5f);
        Restart();
        // The gems are still at gems - price, so the "Free!" button has cost nothing.
        Assert.Equal((Zindle("A").maxHP, gems - price), (Zindle("A").currHP, Gems));
    }

    [Fact]
    public void An_item_moves_the_whole_queue_ahead_and_gems_end_it()
    {
        LayDown("A", "B");
        var (end, item) = (Queue.queueEndTime!.timeIntervalSince1970, TQDataManager.instance.Get<ItemProto>(2)!);
        TQItemManager.instance!.DoTradeItemsForSpeedUps(TQItemManager.instance.GetUserItem(2)!, Hospitals.getHealQueueTimer(Queue)!, 0, null);
        // Asks for more than a second of change, so that a small correction of the end is not
        // taken for the item's effect.
        Robot.Wait(() => Queue.queueEndTime!.timeIntervalSince1970 < end - 1000, "the item to help");
        // The item's amount is in minutes: 5 would bring the end forward by 300,000 milliseconds.
        end -= item.Amount * 60_000;
        Assert.InRange(Queue.queueEndTime!.timeIntervalSince1970, end - 2000, end + 2000);
        Restart();
        Assert.InRange(Queue.queueEndTime!.timeIntervalSince1970, end - 2000, end + 2000);

        Open();
        // Both are read just before paying, since the price is also the label of the button to
        // tap.
        var (gems, price) = (Gems, Hospitals.gemsToFinishForHospitalQueue(Queue));
        Robot.Tap("Speed Up!");
        Robot.Tap($"(g) {price}");
        Robot.Wait("2 Heroes have finished healing!");
        Robot.Run(0.5f);
        Restart();
        Assert.Equal((gems - price, Zindle("B").maxHP), (Gems, Zindle("B").currHP));
    }

    [Fact]
    public void A_new_level_heals_faster_from_then_on()
    {
        LayDown("A", "B");
        var hospital = Queue.myHospital!;
        // Offers 300 oil if the player has that much and 0 otherwise.
        hospital.upgrade.StartUpgrade(TQResourceManager.instance!.CanSpend(ResourceType.Oil, 300) ? 300 : 0, 0);
        Robot.Wait(() => !hospital.upgrade.isComplete, "the builders");
        var (before, healed) = (Queue.queueEndTime!.timeIntervalSince1970, Zindle("A").healProgressPercentage);
        // The queue must outlast the five minutes of building, or nobody would be left to heal
        // faster.
        Assert.True(Queue.timeLeft > 10 * 60_000);
        Pass(TimeSpan.FromMinutes(5));
        Robot.Wait(() => hospital.upgrade.isComplete && !hospital.upgrade.progressBar.upgrading, "the new level");
        var end = Queue.queueEndTime!.timeIntervalSince1970;
        // Ends are compared as points in time, so the five minutes that passed do not count as a
        // gain; the queue itself must finish over a minute sooner. What A had already healed is
        // kept.
        Assert.True(end < before - 60_000 && Zindle("A").healProgressPercentage > healed);
        Restart();
        Assert.InRange(Queue.queueEndTime!.timeIntervalSince1970, end - 2500, end + 2500);
    }

    [Fact]
    public async Task A_research_for_more_health_keeps_nobody_in_hospital()
    {
        LayDown("A");
        var me = TQWhiteboard.localMup!.UserUuid;
        await Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            player.User.Gems = 10_000;
            // Only a little hurt: to somebody as large as this, the new health is more than that.
            var zindle = player.Roster.UsersMonsters.First(static zindle => zindle.UserMonsterUuid == "A");
            (zindle.CurrentLvl, zindle.CurrentHealth) = (50, 2770);
            // Begun but not complete, so that the gems given above can finish it while A is in
            // bed.
            player.Research.UserResearchs.Add(new UserResearchProto { UserResearchUuid = "vest", UserUuid = me, ResearchId = 1075, TimePurchased = turn.Now });
        });
        Restart();
        // Taken before the research ends. Just this much time passes afterwards, so a stay made
        // longer by the higher maximum would fail the test.
        var (left, before) = (Queue.timeLeft, Zindle("A").maxHP);
        TQResearchManager.Instance!.SpeedUpActiveResearchWithGems();
        Robot.Wait(() => Zindle("A").maxHP > before, "the research");
        Pass(TimeSpan.FromMilliseconds(left));
        Robot.Wait($"{Zindle("A").monster.DisplayName} has finished healing!");
        // The server must have the healed health before the Restart reads it back.
        AwaitAnswers();
        Restart();
        Assert.Equal(Zindle("A").maxHP, Zindle("A").currHP);
    }

    [Fact]
    public void Who_lies_in_hospital_does_not_fight()
    {
        LayDown("A");
        var roster = TQMonsterManager.instance!;
        roster.RemoveFromTeam(roster.userTeam[1]!);
        // Set directly instead of through AddToTeam, to have a patient in the team when the fight
        // is prepared.
        roster.userTeam[1] = Zindle("A");
        // The fight is set up by hand: the server's answer has to be in loadedDungeon before the
        // board and the combat manager are prepared from it.
        var tag = UWSNetworkManager.Instance.SendRequest(new BeginDungeonRequestProto { Sender = TQWhiteboard.localMup, TaskId = 2 }, EventProtocolRequest.CBeginDungeonEvent);
        Robot.Wait(() => UWSNetworkManager.responseDict.Has(tag), "the mission");
        TQWhiteboard.loadedDungeon = UWSNetworkManager.Instance.GetResponse<BeginDungeonResponseProto>(tag);
        TQWhiteboard.currSceneType = SceneType.PUZZLE;
        TQActionManager.Scene.OnPuzzle?.Invoke();
        PZPuzzleManager.instance!.InitBoard(TQDataManager.instance.Get<FullTaskProto>(2)!);
        PZCombatManager.instance!.PreInitTask();
        Assert.Equal([roster.userTeam[0]!], PZCombatManager.instance!.playerGoonies);
    }
}
