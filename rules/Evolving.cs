using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Two of a kind and a professor become one of the next form.</summary>
public static class Evolving
{
    /// <summary>Oil.</summary>
    public static int Price(MonsterProto kind) => kind.EvolutionCost;

    public static long Milliseconds(MonsterProto kind) => kind.MinutesToEvolve * 60_000L;

    /// <summary>The next form; none for kinds that do not evolve.</summary>
    public static MonsterProto? Next(IGameData data, MonsterProto kind) => data.Find<MonsterProto>(kind.EvolutionMonsterId);

    /// <summary>The first of the two has to be at its top; the other's level does not matter.</summary>
    public static bool HasLevel(Zindle first) => first.Level >= first.Kind.MaxLevel;

    /// <summary>Whether these three belong together: two of one kind, and the professor that it asks for.</summary>
    public static bool Fit(FullUserMonsterProto first, FullUserMonsterProto partner, FullUserMonsterProto professor, MonsterProto kind) =>
        first.MonsterId == kind.MonsterId && partner.MonsterId == kind.MonsterId && professor.MonsterId == kind.EvolutionCatalystMonsterId
        && first.UserMonsterUuid != partner.UserMonsterUuid && professor.UserMonsterUuid != first.UserMonsterUuid && professor.UserMonsterUuid != partner.UserMonsterUuid;

    /// <summary>Whether the player has as many professors as the kind asks for. One of them is used up.</summary>
    public static bool HasProfessors(IPlayerRecords player, MonsterProto kind) =>
        player.Zindles.Count(zindle => zindle.IsComplete && zindle.MonsterId == kind.EvolutionCatalystMonsterId) >= kind.NumCatalystMonstersRequired;

    /// <summary>The level of the evolution chamber that opens the next form; beyond the highest one when none does.</summary>
    public static int ChamberLevel(IGameData data, MonsterProto kind)
    {
        var (next, highest) = (Next(data, kind), 0);
        foreach (var level in data.Buildings)
        {
            if (level.Kind is not EvoChamberProto chamber) continue;
            if (next is not null && chamber.QualityUnlocked == next.Quality && chamber.EvoTierUnlocked == next.EvolutionLevel) return level.Info.Level;
            highest = Math.Max(highest, level.Info.Level);
        }
        return highest + 1;
    }

    public static bool HasChamber(IPlayerRecords player, MonsterProto kind) =>
        player.Working<EvoChamberProto>() is { } chamber && chamber.StructInfo.Level >= ChamberLevel(player.Data, kind);
}
