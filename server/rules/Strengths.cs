/*
 * Sums three parts, finished building levels, research benefits held and Zindles, into one total.
 * Each part is widened to long before it is added, so a big roster cannot overflow.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What a player's buildings, research and Zindles are worth. What is not done yet counts as the level before.</summary>
static class Strengths
{
    public static long Of(Turn turn, Player player)
    {
        var town = new Town(turn, player);
        return player.Town.OwnerNormStructs.Sum(building => (long)(town.WorkingLevel(building)?.Info.Strength ?? 0))
            + player.Belongings.UserResearchs.Sum(record => (long)(turn.RecordsOf(player).Benefits.Held(record)?.Strength ?? 0))
            + player.Belongings.UsersMonsters.Sum(zindle => (long)Of(turn, zindle));
    }

    static int Of(Turn turn, FullUserMonsterProto zindle)
    {
        // A Zindle still in pieces, of an unknown kind or of a kind without levels is worth
        // nothing.
        if (!zindle.IsComplete || turn.Content.Monsters.GetValueOrDefault(zindle.MonsterId)?.LvlInfo is not [var first, ..] levels) return 0;
        var last = levels[^1];
        // Level 5 of 9 has reached 0.5; with strengths 100 to 300 and exponent 2 that gives 100 +
        // 200 * 0.25 = 150.
        var reached = last.Lvl == 1 ? 0 : (float)(zindle.CurrentLvl - 1) / (last.Lvl - 1);
        return (int)MathF.Ceiling(first.Strength + (last.Strength - first.Strength) * (float)Math.Pow(reached, last.StrengthExponent));
    }
}
