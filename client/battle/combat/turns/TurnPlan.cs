using Engine;

namespace Brindlecove;

/// <summary>Makes the order of turns from two speeds: 8 against 16 gives one turn against two.</summary>
public static class TurnPlan
{
    /// <param name="rigTurn">1 when the player begins, -1 when the enemy does, 0 to let the speeds draw for it.</param>
    public static List<CombatTurn> Make(int playerSpeed, int enemySpeed, int rigTurn)
    {
        var (player, enemy) = (Math.Max(playerSpeed, 1), Math.Max(enemySpeed, 1));
        var isPlayerFirst = rigTurn == 0 ? IsPlayerFirst(player, enemy) : rigTurn > 0;
        var first = isPlayerFirst ? CombatTurn.PLAYER : CombatTurn.ENEMY;
        var second = isPlayerFirst ? CombatTurn.ENEMY : CombatTurn.PLAYER;
        var (firstSpeed, secondSpeed) = isPlayerFirst ? (player, enemy) : (enemy, player);
        var rounds = Math.Min(player, enemy);
        var extraRounds = RoundsWithExtra(rounds, Math.Max(player, enemy) % rounds);

        var turns = new List<CombatTurn>(player + enemy);
        for (var round = 0; round < rounds; round++)
        {
            var extra = extraRounds.Contains(round) ? 1 : 0;
            turns.AddRange(Enumerable.Repeat(first, firstSpeed / rounds + (firstSpeed > secondSpeed ? extra : 0)));
            turns.AddRange(Enumerable.Repeat(second, secondSpeed / rounds + (secondSpeed > firstSpeed ? extra : 0)));
        }
        return turns;
    }

    /// <summary>The faster one more often.</summary>
    public static bool IsPlayerFirst(int playerSpeed, int enemySpeed) => Chance.Range(0, playerSpeed + enemySpeed) < playerSpeed;

    // What does not divide evenly is spread by chance, at most one more turn in a round.
    static HashSet<int> RoundsWithExtra(int rounds, int extra)
    {
        var all = Enumerable.Range(0, rounds).ToList();
        TQUtil.ShuffleList(all);
        return [.. all.Take(extra)];
    }
}
