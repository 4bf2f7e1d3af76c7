namespace Brindlecove;

public enum BattleNeed { Turn, Fighter, Enemy, Victory, Defeat }

/// <summary>What a battle needs next. It is told from who still stands, and from nothing else: so there is one way on, and one end.</summary>
public static class BattleCourse
{
    /// <param name="hasReserve">Somebody of the team could take the place of the one who fights.</param>
    /// <param name="hasEnemies">More enemies are to come.</param>
    public static BattleNeed Next(bool playerStands, bool hasReserve, bool enemyStands, bool hasEnemies) =>
        !playerStands && !hasReserve ? BattleNeed.Defeat
        : !enemyStands && !hasEnemies ? BattleNeed.Victory
        : !playerStands ? BattleNeed.Fighter
        : !enemyStands ? BattleNeed.Enemy
        : BattleNeed.Turn;
}
