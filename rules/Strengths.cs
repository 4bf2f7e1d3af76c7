using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>What a player's buildings, research and Zindles are worth. What is not done yet counts as the level before.</summary>
public static class Strengths
{
    public static long Of(IPlayerRecords player) => (long)OfBuildings(player) + OfResearch(player) + OfZindles(player);

    public static int OfBuildings(IPlayerRecords player) => player.Buildings.Sum(building => player.WorkingLevel(building)?.Info.Strength ?? 0);

    public static int OfResearch(IPlayerRecords player)
    {
        var research = player.Benefits;
        return player.Research.Sum(record => research.Held(record)?.Strength ?? 0);
    }

    /// <summary>What a level adds to the one before.</summary>
    public static int Gained(IGameData data, StructureInfoProto level) => level.Strength - (data.Building(level.PredecessorStructId)?.Info.Strength ?? 0);

    /// <summary>What a rank adds to the one before.</summary>
    public static int Gained(IGameData data, ResearchProto rank) => rank.Strength - (data.Find<ResearchProto>(rank.PredId)?.Strength ?? 0);

    public static int OfZindles(IPlayerRecords player) => player.Zindles.Sum(owned =>
        owned.IsComplete && player.Data.Find<MonsterProto>(owned.MonsterId) is { } kind ? new Zindle(kind, owned.CurrentLvl).StrengthForPlayer : 0);
}
