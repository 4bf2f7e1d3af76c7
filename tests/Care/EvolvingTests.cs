/*
 * Evolves a pair of Zindles with the help of a third, from the screen to the real server and back.
 * Settle stores the pair, two helpers, a chamber and enough oil on the server and restarts the
 * game; Begin goes through the screen as a player would. The tests then follow the evolution to
 * its end by time, by gems or by refusal. Most of them restart before looking again, so that the
 * stored result is checked along with the shown one.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Care;

/// <summary>Two of a kind and a professor, with the real server.</summary>
public class EvolvingTests : TownGame
{
    const int Kind = 28;

    static TQEvolutionManager Chamber => TQEvolutionManager.instance!;
    static PZMonster? Zindle(string name) => TQMonsterManager.instance!.GetMonsterByMonsterUUID(name);
    /// <summary>
    /// Worked out from the static data and Kind, so it can be asked for before and after the
    /// evolution alike.
    /// </summary>
    static MonsterProto Next => Evolving.Next(TQDataManager.instance, TQDataManager.instance.Get<MonsterProto>(Kind)!)!;
    /// <summary>
    /// Expected to be 1 at the end, which holds as long as the player owns none of the next form
    /// beforehand.
    /// </summary>
    static int Evolved => TQMonsterManager.instance!.MonsterCountbyId(Next.MonsterId);

    /// <summary>A chamber, a pair, two professors of whom the better one is wanted elsewhere, and oil.</summary>
    void Settle(int chamber = 902)
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            var (player, kind) = (turn.PlayerOf(me), turn.Content.Monsters[Kind]);
            // A is at its highest level and B at 2, which is enough for a pair. The two helpers
            // differ in level, 5 and 1, so that a test can tell which one is taken.
            foreach (var (name, id, level) in (ReadOnlySpan<(string, int, int)>)[("A", Kind, kind.MaxLevel), ("B", Kind, 2), ("Good", kind.EvolutionCatalystMonsterId, 5), ("Weak", kind.EvolutionCatalystMonsterId, 1)])
                player.Roster.UsersMonsters.Add(new FullUserMonsterProto { UserMonsterUuid = name, UserUuid = me, MonsterId = id, CurrentLvl = level, CurrentHealth = 10, IsComplete = true, NumPieces = 1 });
            player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = "chamber", UserUuid = me, StructId = chamber, IsComplete = true, Coordinates = new() { X = 5, Y = 10 }, PurchaseTime = turn.Now, LastRetrieved = turn.Now });
            // Room for what it costs.
            player.Town.OwnerNormStructs.First(building => building.StructId == 300).StructId = 304;
            // Has to go with the larger storage set just above, so that the amount fits.
            player.User.Oil = 5000;
        }).Wait();
        Restart();
    }

    /// <summary>
    /// Needs a chamber that is good enough: with a lower one the card shows its requirement instead
    /// of "Ready!" and the first tap finds nothing.
    /// </summary>
    static void Begin()
    {
        TQGoonScreen.Open(GoonScreenMode.PICK_EVOLVE);
        Robot.Run(0.5f);
        Robot.Tap("Ready!");
        Robot.Run(0.5f);
        Robot.Tap("Evolve");
    }

    [Fact]
    public void The_new_form_is_there_once()
    {
        Settle();
        var team = TQMonsterManager.instance!;
        // Empties the first place so that A can take it; the new form is looked for in that same
        // place later.
        if (team.userTeam[0] is { } first) team.RemoveFromTeam(first);
        Assert.True(team.AddToTeam(Zindle("A")!));
        // Settle added four, so others counts the rest. Three are used up and one is made: 4 - 3 +
        // 1 = 2, hence others + 2 below.
        var (oil, price, others) = (Oil, Evolving.Price(Zindle("A")!.monster), TQMonsterManager.instance!.userMonsters.Count - 4);
        Begin();
        Robot.Wait(() => Chamber.isEvolving, "the evolution to begin");
        Assert.Equal(oil - price, Oil);
        foreach (var name in (string[])["A", "B", "Weak"]) Assert.Equal(MonsterStatus.EVOLVING, Zindle(name)!.monsterStatus);
        // The helper of level 1 is used, and the one of level 5 stays free.
        Assert.True(Zindle("Good")!.isAvailable);

        var left = Chamber.timeLeftMillis;
        Pass(TimeSpan.FromMilliseconds(left / 2));
        Restart();
        // Half of the time has passed, so about half must remain; 3000 milliseconds are allowed
        // for the restart.
        Assert.InRange(Chamber.timeLeftMillis, left / 2 - 3000, left / 2 + 3000);
        // The full duration passes although about half is left, so the evolution is over when the
        // game starts again.
        Pass(TimeSpan.FromMilliseconds(left));
        Restart();
        Robot.Wait(() => !Chamber.isEvolving, "the new form");
        // The new form takes over A's place in the team.
        Assert.Equal(Next, TQMonsterManager.instance!.userTeam[0]?.monster);
        // The second round follows a Restart, which would show a new form that was handed out
        // twice or a parent that came back.
        for (var i = 0; i < 2; i++)
        {
            Assert.Equal((1, others + 2), (Evolved, TQMonsterManager.instance!.userMonsters.Count));
            Assert.True(Zindle("A") is null && Zindle("B") is null && Zindle("Weak") is null);
            Restart();
        }
    }

    [Fact]
    public void Gems_end_it_and_a_refusal_is_not_asked_about_again()
    {
        Settle();
        // Hits the first request; the later tap on Evolve is answered normally, with the pair
        // still chosen.
        Server.Faults.Refuse(EventProtocolRequest.CEvolveMonsterEvent);
        var oil = Oil;
        Begin();
        Robot.Wait("The evolution could not begin. Please try again.");
        Robot.Wait(() => Oil == oil, "the oil");
        Robot.Tap("Evolve");
        Robot.Wait(() => Chamber.isEvolving, "the evolution to begin");
        // The button is found by its price, so the price is read right before the tap. It must be
        // above zero, or the gems below would prove nothing.
        var (gems, price) = (Gems, Chamber.evoTimer!.gemsNeededToComplete);
        Assert.True(price > 0);
        Robot.Tap("Speed Up!");
        Robot.Tap($"(g) {price}");
        Robot.Wait(() => !Chamber.isEvolving, "the new form");
        Assert.Equal((1, gems - price), (Evolved, Gems));
        // The same pair of numbers again, this time as the server has stored them.
        Restart();
        Assert.Equal((1, gems - price), (Evolved, Gems));
    }

    [Fact]
    public void A_low_chamber_says_so()
    {
        // Building 900 in place of the default 902 is too low for this kind.
        Settle(chamber: 900);
        TQGoonScreen.Open(GoonScreenMode.PICK_EVOLVE);
        Robot.Run(0.5f);
        Robot.Tap("Req. LVL 2 Evo Chamber");
        Robot.Wait("Common Heroes require a Level 2 Evo Chamber");
        // The server knows it as well.
        Chamber.TryEvolveMonster(Zindle("A")!, Zindle("B"));
        // These two calls go round the screen, which would not let the player get this far. No
        // fault is set in this test, so the refusal is the server's own judgement.
        Chamber.StartEvolution(null);
        Robot.Wait("The evolution could not begin. Please try again.");
        Assert.False(Chamber.isEvolving);
    }
}
