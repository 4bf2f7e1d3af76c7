using Engine;

namespace Brindlecove;

/// <summary>Who strikes when: a list of turns made from the speeds of the two fighters, used over and over.</summary>
public sealed class PZCombatScheduler : Component
{
    public static PZCombatScheduler? instance;

    public PZMonster? player, enemy;
    public List<CombatTurn> turns = [];

    /// <summary>How many of them have been taken.</summary>
    public int currInd;

    /// <param name="rigTurn">1 when the player begins, -1 when the enemy does, 0 to let the speeds draw for it.</param>
    public void Schedule(PZMonster player, PZMonster enemy, int rigTurn)
    {
        (this.player, this.enemy) = (player, enemy);
        Schedule((int)player.speed, (int)enemy.speed, rigTurn);
    }

    public void Schedule(int speedA, int speedB, int rigTurn)
    {
        turns = TurnPlan.Make(speedA, speedB, rigTurn);
        currInd = 0;
    }

    /// <summary>Takes the next turn.</summary>
    public CombatTurn GetNextMove()
    {
        var next = GetNthMove(0);
        currInd++;
        return next;
    }

    /// <summary>The turn that was taken last; nobody but the enemy has one before the first.</summary>
    public CombatTurn GetCurrentMove() => turns.Count == 0 ? CombatTurn.ENEMY : turns[Math.Max(currInd - 1, 0) % turns.Count];

    /// <param name="n">0 for the next turn.</param>
    public CombatTurn GetNthMove(int n) => turns.Count == 0 ? CombatTurn.PLAYER : turns[(currInd + n) % turns.Count];

    public void ClearTurns() => turns = [];

    /// <summary>The enemy has eaten a cake and is so many times faster from now on. The running turn goes on, and counts as taken.</summary>
    public void CakeReset(float speedMux)
    {
        if (player is null || enemy is null || turns.Count == 0) return;
        enemy.speed *= speedMux;
        Schedule(player, enemy, GetCurrentMove() == CombatTurn.PLAYER ? 1 : -1);
        currInd = 1;
        PZTurnDisplay.instance?.RunInit(player, enemy, isTurnRunning: true);
        PZCombatManager.instance?.UpdateScheduledTurns();
    }

    protected override void OnCreate() => instance = this;
}
