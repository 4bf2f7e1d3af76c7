/*
 * Plays the game against the real server and checks which events and balances are reported, and
 * when. Change alters the player on the server and restarts the game, so that a test begins with a
 * known purse and an empty Published list. Told then sums up what has been published since its
 * last call, checks each balance against what the player has, and empties the list. Server.Faults
 * refuses chosen requests, which shows that a gain or price is not reported until the server has
 * agreed.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;
using Talcor;
using Talcor.Analytics;
using Talcor.Analytics.Providers;
using static Com.Sorvik.Proto.EventProtocolRequest;

namespace Brindlecove.Tests.Analytics;

/// <summary>What the statistics hear of a game with the real server.</summary>
public class ReportTests : TownGame
{
    readonly Statistics heard = new();

    /// <summary>
    /// One listener serves both analytics services, so an event sent to both is in the list twice.
    /// Comparisons of order therefore use Distinct, which keeps the first of each name.
    /// </summary>
    public ReportTests() => (Platform.Analytics, Platform.SecondAnalytics, Platform.Publisher) = (heard, heard, heard);

    [Fact]
    public void A_session_is_told_from_its_first_start_to_the_closed_window()
    {
        Assert.Equal(["newPlayer", "install", "clientDevice"], heard.Names.Distinct().Take(3));
        // A missing name has the index -1, so this fails too if no session was started.
        Assert.True(heard.Names.IndexOf("sessionStart") > heard.Names.IndexOf("clientDevice"));
        Assert.Equal((1, 1), (heard.Names.Count(name => name == "startDLC"), heard.Names.Count(name => name == "endDLC")));
        Assert.Equal(TQWhiteboard.localMup!.UserUuid, heard.UserId);
        Assert.Equal(heard.UserId, heard.Player!.UserId);
        heard.Events.Clear();
        Reopen();
        // The attribution is left out because its place among the others does not matter here.
        Assert.Equal(["sessionEnd", "clientDevice", "sessionStart"], heard.Names.Where(name => name is not "attribution").Distinct().Take(3));
        Assert.Equal(2, heard.Events.First(told => told.Name == "sessionEnd").Properties["numBuilders"]);
        // Sessions is not cleared before reopening, so its first entry belongs to the first start
        // and is skipped.
        Assert.Equal("close", heard.Sessions.Skip(1).First());
        Assert.Equal(1, Preferences.GetInt("sess_cnt_key"));
        // A reload is no session of its own.
        heard.Events.Clear();
        Restart();
        Assert.DoesNotContain("sessionStart", heard.Names);
    }

    [Fact]
    public void What_is_gained_and_spent_in_town_is_told_once_it_is_certain()
    {
        Change((turn, player) =>
        {
            (player.User.Gems, player.User.GachaCredits) = (5000, 5);
            player.Town.OwnerNormStructs.First(static building => building.StructId == 500).StructId = 501;
            // The numbers from 400 to 499 are taken as hospitals. Both patients below must name
            // this one to share its queue.
            var hospital = player.Town.OwnerNormStructs.First(static building => building.StructId is >= 400 and < 500).UserStructUuid;
            foreach (var name in (string[])["A", "B"])
            {
                player.Roster.UsersMonsters.Add(new FullUserMonsterProto { UserMonsterUuid = name, UserUuid = player.Id, MonsterId = 3, CurrentLvl = 45, CurrentHealth = 1, IsComplete = true, NumPieces = 1 });
                // The letter serves as a number: A is 65 and B is 66, so the two have different
                // places in the queue.
                player.Care.MonstersHealing.Add(new UserMonsterHealingProto { UserUuid = player.Id, UserMonsterUuid = name, UserHospitalStructUuid = hospital, QueuedTimeMillis = turn.Now, Priority = name[0] });
            }
        });
        Robot.Tap("Cash Printer");
        Assert.Equal("collectEarnings +600 Cash", Told());

        Robot.Tap("Goals");
        // Only the next such request is refused: the first tap must report nothing, and the
        // second, on the same goal, succeeds.
        Server.Faults.Refuse(CAchievementRedeemEvent);
        Robot.Tap("COLLECT");
        Assert.Equal("", Told());
        Robot.Tap("COLLECT");
        Assert.Equal("collectEarnings +20 Gems", Told());
        Robot.Press(Key.Escape);

        TQGachaScreen.Instance.Open(TQDataManager.instance.Get<BoosterPackProto>(1));
        Assert.Equal("purchase +1 prize", Grab("DAILY SPIN!"));
        Assert.Equal("purchase -1 basicGrab +1 prize", Grab("1 FREE SPIN!"));
        // Uses up the 5 credits given at the start. The two grabs before it cost nothing and one
        // basicGrab item.
        Assert.Equal("purchase -5 GrabToken +1 prize", Grab("Grab!"));
        Robot.Press(Key.Escape);

        TQGoonScreen.Open(GoonScreenMode.HEAL);
        Robot.Tap("Speed Up!");
        Server.Faults.Refuse(CTradeItemForSpeedUpsEvent);
        Robot.Tap("Short Nap/Use");
        Assert.Equal("", Told());
        Robot.Tap("Short Nap/Use");
        Assert.Equal("Timer -1 Short Nap", Told());
        // Two are well at once, for one price.
        var price = TQNewHospitalManager.instance!.gemsToFinishForHospitalQueue(TQNewHospitalManager.instance.currentHospitalQueue!);
        Robot.Tap($"(g) {price}");
        // Both patients get a Timer event, but the first carries the whole price. Told lists a
        // Timer even without a transaction, so the second shows as its bare kind.
        Assert.Equal($"Timer -{price} Gems; Timer", Told());

        string Grab(string button)
        {
            Robot.Tap(button);
            Robot.Wait(() => Robot.Sees("Reveal") || Robot.Sees("You won!"), "the prize");
            Robot.Run(3.5f);
            Robot.Press(Key.Escape);
            // The prize differs from run to run, so its name is replaced by a fixed word. It has
            // to be read before Told, which empties the list.
            var prize = heard.Published[^1].Transactions[^1].Name;
            return Told().Replace(prize, "prize");
        }
    }

    [Fact]
    public void A_battle_brings_nothing_before_it_is_won_and_the_server_agrees()
    {
        HealTeam();
        BeginFight();
        Battle.activeEnemy.Run(Battle.activeEnemy.TakeDamage(100_000, canDie: true, isPlayer: false, isShield: false));
        Robot.Wait(static () => Battle.defeatedEnemies.Count == 1 && Battle.activeEnemy.alive, "the next enemy");
        // With the others at no health nobody can step in when the active one falls, so the battle
        // is lost although one enemy was beaten.
        foreach (var zindle in Battle.playerGoonies) zindle.currHP = 0;
        Battle.activePlayer.Run(Battle.activePlayer.TakeDamage(100_000, canDie: true, isPlayer: true, isShield: false));
        Robot.Tap("Done");
        Robot.Wait("Town Hall");
        Assert.Equal("missionEnd", Told());
        Assert.Contains("pveResult", heard.Names);
        // Events has not been cleared in this test, so this covers everything since its start.
        Assert.DoesNotContain("zindleEarn", heard.Names);

        HealTeam();
        BeginFight();
        Fight("Hooray!");
        // The text is compared only up to the monster's name, which may vary.
        Assert.StartsWith("missionEnd +450 Cash +360 Oil +1 ", Told());
        Robot.Tap("Hooray!");

        BeginFight();
        Server.Faults.Refuse(CEndDungeonEvent);
        Fight("Reconnect");
        // Not even a bare missionEnd may appear, though Told would list one without transactions.
        Assert.Equal("", Told());
    }

    [Fact]
    public void A_service_that_fails_disturbs_nobody()
    {
        heard.Fails = true;
        // Neither call may throw, although the listener does so for both kinds of report.
        TQAnalyticsManager.instance!.LogPlaceBuilding("Residence", 1, 100, 0, 0);
        TQSolvaneManager.instance!.RecordCashCollected(5);
        Expect("out of order");
        heard.Fails = false;
    }

    /// <summary>
    /// Looked up anew each time, since a later fight may have another manager.
    /// </summary>
    static PZCombatManager Battle => PZCombatManager.instance!;

    /// <summary>Begins with a player of whom nothing has been told yet.</summary>
    void Change(Action<Brindlecove.Server.Turn, Player> change)
    {
        // Waits for the turn to end, so that the restarted game loads the changed player.
        Server.Do(turn => change(turn, turn.PlayerOf(TQWhiteboard.localUser!.UserUuid))).Wait();
        Restart();
        heard.Published.Clear();
    }

    void HealTeam() => Change(static (turn, player) =>
    {
        foreach (var zindle in player.Roster.UsersMonsters) (zindle.CurrentLvl, zindle.CurrentHealth) = (15, turn.Content.Monsters[zindle.MonsterId].LvlInfo[^1].Hp);
    });

    static void BeginFight()
    {
        Robot.Tap("Battle");
        Robot.Wait("Fight!");
        Robot.Run(1);
        Robot.Tap("Fight!");
        // Damage dealt before the fight is running would not count. A manager that is still null
        // simply fails the pattern, and the wait goes on.
        Robot.Wait(static () => TQSceneManager.instance is { loadingState: false } && Battle is { combatActive: true, activeEnemy.alive: true }, "the fight");
    }

    /// <summary>What has been told of gains, prices and results since the last time. The player has by now what the balances say.</summary>
    string Told()
    {
        Robot.Run(1);
        AwaitAnswers();
        // FindAll makes a new list, so clearing Published below does not empty this one.
        var told = heard.Published.FindAll(static told => told.Kind is "missionEnd" or "Timer" || told.Transactions.Count > 0);
        heard.Published.Clear();
        // Balances are compared with what the player has now, so a test must call this after each
        // step: if one currency changed twice in between, the earlier balance would no longer
        // match. The name is in both pairs to show up in a failure.
        Assert.All(told.SelectMany(static told => told.Transactions), static part => Assert.Equal((part.Name, Has(part.Name)), (part.Name, part.Balance)));
        // Gains get a plus sign and events are parted by semicolons, as in "Timer -1 Short Nap" or
        // "missionEnd +450 Cash +360 Oil".
        return string.Join("; ", told.Select(static told => $"{told.Kind}{string.Concat(told.Transactions.Select(static part => $" {part.Delta:+0;-0} {part.Name}"))}"));
    }

    /// <summary>
    /// Tries currencies first, then items by name, and takes any other name for a monster's, so an
    /// unknown one counts as 0.
    /// </summary>
    static int Has(string name) => name switch
    {
        "Cash" => Cash,
        "Oil" => Oil,
        "Gems" => Gems,
        "GrabToken" => TQResourceManager.resources[ResourceType.GachaCredits],
        _ when TQDataManager.instance.GetList<ItemProto>().Find(item => item.Name == name) is { } item => TQItemManager.instance!.GetUserItemCount(item.ItemId),
        _ => TQMonsterManager.instance!.userMonsters.Count(zindle => zindle.monster.DisplayName == name),
    };
}
