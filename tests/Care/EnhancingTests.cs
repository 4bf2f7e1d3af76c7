/*
 * Plays the feeding of one Zindle with others through the screens, while the real server keeps the
 * books. Settle writes Zindles and a building into the player's rows on the server and restarts,
 * so that the game loads them. Begin then picks A, hands over the feeders and taps Feed, and
 * Finish waits until the laboratory reports the end. The tests compare what the game shows with
 * what is left after a further Restart, which tells what the server has stored.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Care;

/// <summary>Zindles fed to one another, with the real server.</summary>
public class EnhancingTests : TownGame
{
    static TQEnhancementManager Laboratory => TQEnhancementManager.instance!;
    static PZMonster? Zindle(string name) => TQMonsterManager.instance!.GetMonsterByMonsterUUID(name);
    /// <summary>
    /// Looked up by name at each use, because a Restart loads the roster again and a PZMonster held
    /// from before would show old numbers.
    /// </summary>
    static PZMonster Fed => Zindle("A")!;

    /// <summary>A laboratory that takes three, and whom it can feed.</summary>
    void Settle(int level = 6)
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            // Experience.For keeps the experience in step with the level. Everybody starts at 10
            // health, so a gain in health by A can be seen.
            foreach (var (name, kind) in (ReadOnlySpan<(string, int)>)[("A", 1), ("B", 4), ("C", 4), ("D", 7)])
                player.Roster.UsersMonsters.Add(new FullUserMonsterProto { UserMonsterUuid = name, UserUuid = me, MonsterId = kind, CurrentLvl = level, CurrentExp = Experience.For(turn.Content.Monsters[kind], level), CurrentHealth = 10, IsComplete = true, NumPieces = 1 });
            // First throws if the player has no building 825, so this relies on the town that the
            // base class starts with.
            player.Town.OwnerNormStructs.First(building => building.StructId == 825).StructId = 826;
        }).Wait();
        // The rows were changed behind the game's back, so it has to load them before a lookup by
        // name can succeed.
        Restart();
    }

    /// <summary>
    /// Leaves the game just after the tap on Feed, before any answer is waited for. The feeders go
    /// straight to the manager instead of through their cards, so Init has to follow for the screen
    /// to take them in. Their order matters: it decides who is eaten first.
    /// </summary>
    static void Begin(params string[] feeders)
    {
        TQGoonScreen.Open(GoonScreenMode.PICK_ENHANCE);
        Robot.Run(0.5f);
        TQPickEnhanceScreen.instance!.PickMonster(Fed);
        Robot.Run(0.5f);
        foreach (var feeder in feeders) Assert.True(Laboratory.AddMonster(Zindle(feeder)!));
        TQDoEnhanceScreen.instance!.Init();
        Robot.Tap("Feed");
    }

    static void Finish() => Robot.Wait(() => Laboratory.finished, "the last bite");

    /// <summary>
    /// The four ways differ in what happens once the collecting animation runs. "restart" has no
    /// case in the switch: its first check is made while the animation may still be running, and
    /// the Restart in the loop then cuts it off.
    /// </summary>
    [Theory]
    [InlineData("watch")]
    [InlineData("skip")]
    [InlineData("close")]
    [InlineData("restart")]
    public void It_ends_at_the_same_numbers_however_it_is_collected(string way)
    {
        Settle();
        // Taken before Begin, which spends the oil; the health is needed later to show that A has
        // gained some.
        var (oil, price, health) = (Oil, Fed.enhanceCost, Fed.currHP);
        Begin("B", "C", "D");
        Robot.Wait(() => Laboratory.hasEnhancement, "the first bite");
        // The price is per feeder and is taken for all three at once. C counts as SACRIFICING
        // although B is eaten before it.
        Assert.Equal((oil - 3 * price, MonsterStatus.SACRIFICING), (Oil, Zindle("C")!.monsterStatus));
        // The forecast needs the feeders, who are gone after collecting, so it is worked out now
        // and compared at the end.
        var grown = Fed.GetExpProtoWithMonsters(Laboratory.currEnhancement!.Feeders);

        Pass(TimeSpan.FromMilliseconds(Laboratory.timeLeft / 2));
        var (left, order) = (Laboratory.timeLeft, Laboratory.feeders.Select(feeder => feeder.monsterUUID).ToArray());
        Restart();
        Assert.InRange(Laboratory.timeLeft, left - 3000, left + 3000);
        // The list runs from last to first: B, C, D were added, and it reads D, C, B. B at its end
        // has the least time left, so a change to the order would change who is eaten next.
        Assert.Equal(["D", "C", "B"], order);
        Assert.Equal(order, Laboratory.feeders.Select(feeder => feeder.monsterUUID));
        Assert.True(Zindle("B")!.enhanceTimeLeft < Zindle("C")!.enhanceTimeLeft);

        Pass(TimeSpan.FromHours(1));
        Finish();
        TQGoonScreen.Open(GoonScreenMode.PICK_ENHANCE);
        Robot.Run(0.5f);
        Robot.Tap("Collect");
        // The Skip button shows that collecting has begun; without this wait the cases below could
        // act too early.
        Robot.Wait("Skip");
        Robot.Run(0.3f);
        switch (way)
        {
            case "watch": Robot.Wait(() => !TQDoEnhanceScreen.instance!.collectAnimationStarted, "the end"); break;
            case "skip": Robot.Tap("Skip"); break;
            case "close":
                TQActionManager.Popup.CloseAllPopups!();
                Robot.Run(0.5f);
                // Closing the screen in the middle of the animation must also clear the Zindle
                // that was kept for it.
                Assert.Null(Laboratory.tempEnhancementMonster);
                break;
        }
        // The first round checks the running game, the second what the server gives back after a
        // Restart.
        for (var i = 0; i < 2; i++)
        {
            Assert.Equal((grown.ExpectedExperience, grown.ExpectedLevel, grown.ExpectedHp), (Fed.currentXp, Fed.level, Fed.currHP));
            Assert.True(Fed.level > 6 && Fed.currHP > health && Zindle("B") is null && Zindle("D") is null && !Laboratory.hasEnhancement);
            Restart();
        }
    }

    [Fact]
    public void What_the_server_refuses_has_not_happened()
    {
        Settle();
        var oil = Oil;
        // One call refuses one request: the second tap on Feed below gets through without anything
        // being reset.
        Server.Faults.Refuse(EventProtocolRequest.CSubmitMonsterEnhancementEvent);
        Begin("B");
        Robot.Wait($"{Fed.monster.DisplayName} could not be fed. Please try again.");
        // Waited for, since the oil may come back a little after the message.
        Robot.Wait(() => Oil == oil, "the oil");
        Assert.True(Zindle("B")!.isAvailable && !Laboratory.hasEnhancement);
        // B is not added again, so this also shows that a refusal leaves the chosen feeders on the
        // screen.
        Robot.Tap("Feed");
        Robot.Wait(() => Laboratory.hasEnhancement, "the first bite");
        // In its last minutes, a tap ends it.
        Robot.Tap("Free!");
        Finish();
        Server.Faults.Refuse(EventProtocolRequest.CCollectMonsterEnhancementEvent);
        Robot.Tap("Collect");
        Robot.Wait("This could not be collected. Please try again.");
        // A refused collection must not use up the feeder; B goes when the second one is accepted.
        Assert.NotNull(Zindle("B"));
        Robot.Tap("Collect");
        Robot.Wait(() => Zindle("B") is null, "the result");
    }

    [Fact]
    public void A_member_is_back_in_the_streets_when_it_need_not_feed_anybody()
    {
        Settle();
        // Settle puts nobody into the team, so this is somebody the player already had there.
        var member = TQMonsterManager.instance!.userTeam[0]!;
        TQGoonScreen.Open(GoonScreenMode.PICK_ENHANCE);
        Robot.Run(0.5f);
        TQPickEnhanceScreen.instance!.PickMonster(Fed);
        Robot.Run(0.5f);
        TQDoEnhanceScreen.instance!.Node.GetBelow<TQMobsterGrid>()!.FindCard(member)!.OnCardTap();
        // Continue and Sacrifice confirm the choice of a team member. Feed is not tapped in this
        // test, so closing the screen has to give the member back.
        Robot.Tap("Continue");
        Robot.Tap("Sacrifice");
        Robot.Run(0.5f);
        Assert.Contains(member, Laboratory.feeders);
        Assert.False(Town.playerUnits.ContainsKey(member.monsterUUID));
        TQActionManager.Popup.CloseAllPopups!();
        Robot.Run(0.5f);
        Assert.True(Town.playerUnits.ContainsKey(member.monsterUUID));
    }
}
