using Engine;

namespace Brindlecove;

/// <summary>Lets the fighters follow what the player does on the board: his own cheer a long combo, the enemy turns round to see where it comes from.</summary>
public sealed class Onlooker(PZCombatManager battle) : Component
{
    const int Good = 3, Every = 3;
    const float Looks = 0.9f;

    protected override void Listen() => Hear(ref TQActionManager.Puzzle.OnComboChange, Watch);

    void Watch(int combo)
    {
        if (combo < Good || combo % Every != 0) return;
        if (battle.activePlayer.alive) battle.activePlayer.unit!.Cheer();
        if (battle.activeEnemy is { alive: true, moving: false, unit: { animat: TQUnit.AnimationType.IDLE, direction: TQValues.Direction.WEST } enemy }) Run(LookRound(enemy));
    }

    static IEnumerator<Wait> LookRound(TQUnit enemy)
    {
        enemy.direction = TQValues.Direction.SOUTH;
        yield return Wait.Seconds(Looks);
        if (enemy.direction == TQValues.Direction.SOUTH) enemy.direction = TQValues.Direction.WEST;
    }
}
