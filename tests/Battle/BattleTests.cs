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
        Assert.Equal((2 * gathered, 2, before), (battle.currPlayerDamage, battle.currTurn, battle.activeEnemy.health));
        Move();
        Until(() => battle.activeEnemy.health < before, "the hit");
        Assert.Equal(battle.activeEnemy.CalculateDamage(3 * gathered, battle.activePlayer.monster!.monster.MonsterElement), before - battle.activeEnemy.health);
        AwaitTurn();
        Assert.Equal((0, 0), (battle.currTurn, battle.currPlayerDamage));
    }

    [Fact]
    public void The_last_enemy_brings_the_victory()
    {
        Begin();
        for (var enemy = 1; enemy <= 2; enemy++)
        {
            Attack(200);
            Until(() => battle.defeatedEnemies.Count == enemy, "the enemy to fall");
        }
        Robot.Wait("Hooray!");
        Assert.Equal((1, 2), (results, battle.battleStats.monstersDefeated));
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
        Until(() => battle.activePlayer is { alive: true } && battle.activePlayer.monster == second, "the next one");
        Assert.Equal(0, first.currHP);
        AwaitTurn();
    }
}
