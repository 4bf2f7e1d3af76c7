/*
 * Checks the rules of a battle in the running game: turns, strikes, deaths, replacements and the
 * end. A test sets up a team and enemies with Begin, usually waits with AwaitTurn until the player
 * may move, and then acts through Move, Attack or a direct call to the battle. The effects come
 * only as game time goes on, so Until or Robot.Wait runs the game up to a certain state before
 * anything is compared. Values that a strike will change are therefore read beforehand.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

public class BattleTests : BattleGame
{
    [Fact]
    public void Three_moves_make_an_attack()
    {
        Begin();
        AwaitTurn();
        var before = battle.activeEnemy.health;
        Move();
        var gathered = battle.currPlayerDamage;
        Assert.True(gathered > 0);
        Move();
        // Two moves only gather: the damage doubles, the turn counts 2, and the enemy is unhurt
        // until the third.
        Assert.Equal((2 * gathered, 2, before), (battle.currPlayerDamage, battle.currTurn, battle.activeEnemy.health));
        Move();
        Until(() => battle.activeEnemy.health < before, "the hit");
        // The enemy loses not the plain sum of three moves, but what CalculateDamage makes of it
        // for the element of the attacker.
        Assert.Equal(battle.activeEnemy.CalculateDamage(3 * gathered, battle.activePlayer.monster!.monster.MonsterElement), before - battle.activeEnemy.health);
        AwaitTurn();
        Assert.Equal((0, 0), (battle.currTurn, battle.currPlayerDamage));
    }

    /// <summary>Blows that follow fast push and hold the same fighter; the next battle may even begin in the middle of one.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void After_blows_everybody_stands_in_his_place(bool isCutShort)
    {
        Begin([15, 3, 30], (12, 30));
        AwaitTurn();
        battle.InteruptWithPlayerTurn((int)(battle.activePlayer.monster!.totalDamage * 5));
        // At the third blow the strike is still under way, which is the moment at which the next
        // battle has to cut in.
        Until(() => battle.activeEnemy.Blows == 3, "the third shot");
        if (isCutShort)
        {
            BattlePages.Enter([(12, 30)]);
            AwaitTurn();
        }
        Until(() => battle.currInterruptingGoon is null, "the end of the strike");
        Robot.Run(1);
        // A push moves the node and a fast strike changes the pace, so place, speed and animation
        // must all be back to those of a fighter at rest.
        foreach (var (fighter, place) in new[] { (battle.activePlayer, battle.View.PlayerSpot), (battle.activeEnemy, battle.View.EnemySpot) })
            Assert.Equal((place, TQUnit.Pace, TQUnit.AnimationType.IDLE), (fighter.Node.Position, fighter.unit!.sprite.Animator.Speed, fighter.unit.animat));
    }

    [Theory]
    [InlineData(1680, 720), InlineData(720, 1280)]
    public void The_land_has_no_edge_in_sight_while_it_is_jolted(int width, int height)
    {
        Screen.Resize(width, height);
        Begin();
        AwaitTurn();
        // In high windows the board lies on a page of its own.
        var (land, below) = (PZScrollingBackground.instance!, battle.View.Node.Find("Below")!.Get<Widget>()!);
        // Heights are counted from the middle of the screen, so its lower edge lies at minus half
        // its height. Where the board has its own page, the land need only reach down to the top
        // of that page.
        var lowest = below.Node.IsLive ? HeightOf(below, below.Area.Top) : -Ui.Screen.Height / 2;
        battle.View.Shake(1, 1);
        // The edge might show for a single frame, so each of the 30 is checked, the first before
        // any time has passed.
        for (var frame = 0; frame < 30; frame++, Robot.Frames(1))
            Assert.True(HeightOf(land, land.Area.Top) > Ui.Screen.Height / 2 && HeightOf(land, land.Area.Y) < lowest, $"in frame {frame}");

        static float HeightOf(Widget widget, float y) => widget.ToScreen(new(0, y)).Y;
    }

    [Fact]
    public void The_number_of_a_hit_stays_below_the_plates_when_the_window_changes_meanwhile()
    {
        Begin([30, 3, 14]);
        AwaitTurn();
        var number = battle.activePlayer.PZDamage!;
        number.RunDamageLabel(5);
        Robot.Run(0.3f);
        Screen.Resize(720, 1280);
        Robot.Frames(2);
        // Read while the first number is still running, but after the window has changed. A second
        // run in the settled window has to start from the same place, so nothing of the old size
        // may remain.
        var place = number.Place;
        Robot.Run(2);
        number.RunDamageLabel(5);
        Assert.Equal(place, number.Place);
    }

    [Fact]
    public void The_last_enemy_brings_the_victory()
    {
        Begin();
        for (var enemy = 1; enemy <= 2; enemy++)
        {
            Attack(200);
            // The next attack has to meet the next enemy, so the fall is awaited first.
            Until(() => battle.defeatedEnemies.Count == enemy, "the enemy to fall");
        }
        Robot.Wait("Hooray!");
        Assert.Equal((1, 2), (results, battle.battleStats.monstersDefeated));
    }

    [Fact]
    public void A_boss_brings_his_own_tune()
    {
        TQActionManager.Scene.OnPuzzle?.Invoke();
        // The first and the last enemy are given alike, yet the tune may come only with the last
        // one.
        Begin(null, (21, 5), (9, 4), (21, 5));
        for (var enemy = 0; enemy < 2; enemy++)
        {
            AwaitTurn();
            Assert.NotEqual(TQSoundManager.bossMusic, Sound.Music.Clip);
            Attack(gems: 500);
        }
        AwaitTurn();
        Assert.Equal((TQSoundManager.bossMusic, true), (Sound.Music.Clip, Sound.Music.IsPlaying));
    }

    /// <summary>Not even when the battle before was against a player, and cost a place in the league. During an attack it waits for the end of the blow.</summary>
    [Fact]
    public void Who_runs_away_has_lost_nothing()
    {
        Begin();
        // This answer is left over from a battle against a player, with a fall from rank 8 to 9.
        // If it lived on into the next battle, the defeat there would show "-1".
        battle.endPvPBattleResponse = new() { StatsBefore = new() { LeagueId = 1, Rank = 8 }, StatsAfter = new() { LeagueId = 1, Rank = 9 } };
        BattlePages.Enter([(21, 5)]);
        Attack();
        battle.RunPlayerForfeit();
        Robot.Wait("YOU LOST");
        // Four seconds give a lost place the time to appear; without them its absence would prove
        // nothing.
        Robot.Run(4);
        Assert.False(Robot.Sees("-1"));
    }

    [Fact]
    public void Who_has_fallen_is_replaced_by_the_player()
    {
        Begin();
        AwaitTurn();
        var (first, second) = (battle.playerGoonies[0], battle.playerGoonies[1]);
        battle.activePlayer.Run(battle.activePlayer.TakeDamage(100_000, canDie: true, isPlayer: true, isShield: false));
        Robot.Wait("PZDeployPopup");
        // There is no way around it.
        Robot.Run(1);
        Robot.Tap(new System.Numerics.Vector2(300, 620));
        Robot.Run(1);
        Assert.True(Robot.Sees("PZDeployPopup"));
        TQActionManager.Puzzle.OnDeploy!(second);
        // The fallen fighter stays the active one until the next has come, so being alive and
        // being the chosen monster are both asked for.
        Until(() => battle.activePlayer is { alive: true } && battle.activePlayer.monster == second, "the next one");
        Assert.Equal(0, first.currHP);
        AwaitTurn();
        // The last one comes up from behind the others, where he could hardly be seen.
        var waiting = battle.backupPvPAllies[0];
        Assert.Equal((battle.playerGoonies[2], waiting.Spot), (waiting.monster, waiting.Node.Position));
    }

    /// <summary>Whoever wants to strike meanwhile waits, and the dead neither strike nor are hit.</summary>
    [Fact]
    public void Strikes_follow_one_another()
    {
        Begin([14], (9, 30));
        AwaitTurn();
        var (mine, theirs) = (battle.activePlayer.health, battle.activeEnemy.health);
        // All three are asked for at once. The first takes 10 from the enemy, the second 10 from
        // the player, and the third kills.
        Routine[] strikes = [battle.InteruptWithPlayerTurn(10), battle.InteruptWithEnemyTurn(10), battle.InteruptWithPlayerTurn(100_000)];
        Until(() => strikes[0].Done, "the first strike");
        Assert.Equal((mine, theirs - 10), (battle.activePlayer.health, battle.activeEnemy.health));
        Until(() => strikes[2].Done, "the others");
        // This strike belongs to an enemy who is already dead. It must still finish, or whoever
        // waits for it would hang, but the player's loss stays at 10.
        var late = battle.InteruptWithEnemyTurn(10);
        Until(() => late.Done, "the end of one that never came");
        Assert.Equal((mine - 10, false), (battle.activePlayer.health, battle.activeEnemy.alive));
        Robot.Wait("Hooray!");
        Assert.Equal(1, results);
    }

    /// <summary>Both leave the field, and what the enemy carried is lost. Whoever has health left may come back against the next one.</summary>
    [Fact]
    public void Who_is_full_of_cake_bursts()
    {
        Begin([14]);
        AwaitTurn();
        PZSkillManagerNew.Instance!.forceEnemySkill = 11;
        // Kept now, because neither of the two is active any more when the popup comes.
        var (me, burst) = (battle.activePlayer.monster!, battle.activeEnemy.monster!.taskMonster!.TsfuUuid);
        Attack(0);
        Robot.Wait("PZDeployPopup");
        // A burst is no defeat: the stage is noted as one without loot, and the list of defeated
        // enemies stays empty.
        Assert.Equal((burst, 0), (Assert.Single(battle.droplessStageIds), battle.defeatedEnemies.Count));
        // Otherwise the next enemy would be given the same skill.
        PZSkillManagerNew.Instance.forceEnemySkill = 0;
        TQActionManager.Puzzle.OnDeploy!(me);
        Attack(300);
        Robot.Wait("Hooray!");
        Assert.Equal(1, results);
    }

    [Fact]
    public void Who_has_won_does_not_run_away()
    {
        Begin([14], (9, 4));
        Attack(500);
        // The deadly strike has begun but has not landed. Running away at this point must wait for
        // it, and by then the battle is won.
        Until(() => battle.currInterruptingGoon == battle.activePlayer, "the attack");
        battle.RunPlayerForfeit();
        Robot.Wait("Hooray!");
        Assert.Equal((1, 1), (results, battle.defeatedEnemies.Count));
    }

    [Fact]
    public void Who_dies_of_poison_gets_no_turn()
    {
        Begin();
        AwaitTurn();
        // The enemy is twice as fast and so has two turns after the player's one. The poison has
        // to kill him between them, or the second would strike.
        scheduler.Schedule(1, 2, 1);
        scheduler.GetNextMove();
        battle.activeEnemy.SetPoisonDamageDetails(100_000, 2, 1);
        var mine = battle.activePlayer.health;
        Attack(0);
        Until(() => battle.activePlayer.health < mine, "the enemy's turn");
        // Read again after the enemy's first turn; if this value stays the same, the second turn
        // never came.
        mine = battle.activePlayer.health;
        Until(() => battle.defeatedEnemies.Count == 1, "the poison");
        Until(() => battle.enemies.Count == 0 && scheduler.turns.Count > 0, "the next one");
        Assert.Equal((mine, 1), (battle.activePlayer.health, battle.battleStats.monstersDefeated));
    }

    [Fact]
    public void Who_hits_himself_to_the_ground_is_replaced_before_anybody_strikes()
    {
        Begin();
        AwaitTurn();
        var (confused, turn) = (battle.activePlayer.monster!, scheduler.currInd);
        PZSkillManagerNew.Instance!.AddToConfusedPlayer(confused.monsterUUID, 1, 3, "skillconfusion");
        Attack(500);
        Robot.Wait("PZDeployPopup");
        // The blow went to the player's own fighter, so the enemy has full health. The schedule
        // has not moved on either, so nobody strikes before the replacement is there.
        Assert.Equal((0, battle.activeEnemy.monster!.maxHP, turn), (confused.currHP, battle.activeEnemy.health, scheduler.currInd));
    }

    /// <summary>The player's first battle: its story says who fights and when a turn begins; the battle does the rest.</summary>
    [Fact]
    public void The_first_battle_follows_its_story()
    {
        Show(BattlePages.Make([14, 3, 30], [(21, 5)]));
        var tutorial = TQTutorialManager.instance!;
        (tutorial.inTutorial, tutorial.firstCombat) = (true, true);
        var kinds = new[] { 21, 9, 4 }.Select(id => TQDataManager.instance.Get<MonsterProto>(id)!).ToArray();
        battle.InitTutorial(kinds[0], kinds[1], kinds[2]);
        PZPuzzleManager.instance!.InitBoard(6, 6, "");
        var arrival = battle.RunScrollToNextEnemy(fromLoad: false);
        Until(() => arrival.Done, "everybody to come in");

        // In this battle the test takes the part of the story: it names the active enemy and
        // starts each turn itself.
        battle.activeEnemy = battle.backupPvPEnemies[1];
        battle.RunPickNextTurn(false);
        Attack();
        Until(() => !battle.activeEnemy.alive, "the first one to fall, whatever the moves were");

        battle.activeEnemy = battle.backupPvPEnemies[0];
        Robot.Run(3);
        var before = battle.activeEnemy.health;
        battle.RunPickNextTurn(false);
        Attack();
        // The second blow takes 34 whatever was gathered, and stops at zero: 50 becomes 16, and 20
        // becomes 0. Only an enemy who survives it strikes back.
        Until(() => battle.activeEnemy.health == Math.Max(0, before - 34), "the second blow");
        if (battle.activeEnemy.alive) Until(() => battle.activePlayer.health == 14, "the one that strikes back");
    }

    /// <summary>8 against 16 is one turn against two, also in the strip, and a cake in the middle of a turn changes only what comes after it.</summary>
    [Fact]
    public void The_turns_follow_the_speeds()
    {
        Begin([14], (21, 5));
        AwaitTurn();
        (battle.activePlayer.monster!.speed, battle.activeEnemy.monster!.speed) = (8, 8);
        scheduler.Schedule(battle.activePlayer.monster, battle.activeEnemy.monster, 1);
        scheduler.GetNextMove();
        Move();
        // Both speeds were 8, and the 2 makes the enemy count as 16. One move is already made, and
        // the current turn must keep both its owner and that move.
        scheduler.CakeReset(2);
        Assert.Equal((CombatTurn.PLAYER, 1), (scheduler.GetCurrentMove(), battle.currTurn));
        // GetNthMove(0) is the turn after the current one, so the player's own turn is missing
        // from the list.
        Assert.Equal([CombatTurn.ENEMY, CombatTurn.ENEMY, CombatTurn.PLAYER], Enumerable.Range(0, 3).Select(scheduler.GetNthMove));
        // Two more moves complete the three of this turn, and then the new order takes effect.
        Move();
        Move();
        Until(() => battle.currInterruptingGoon == battle.activeEnemy, "the enemy's turn");
    }
}
