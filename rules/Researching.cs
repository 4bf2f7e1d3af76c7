using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Doing research: one rank after another, and one at a time.</summary>
public static class Researching
{
    /// <summary>At the speed of the research house. Without one it takes its full time.</summary>
    public static int Seconds(IPlayerRecords player, ResearchProto research) =>
        Round.Nearest((float)research.DurationMin * 60 * Benefits.Reduced(player.Working<ResearchHouseProto>()?.ResearchSpeedMultiplier ?? 0));

    public static long Milliseconds(IPlayerRecords player, ResearchProto research) => Seconds(player, research) * 1000L;

    /// <summary>What is under way, or nothing.</summary>
    public static UserResearchProto? Active(IPlayerRecords player) => player.Research.FirstOrDefault(record => !record.Complete);

    /// <summary>The player's record of a line, which it keeps from rank to rank; none for a line never begun.</summary>
    public static UserResearchProto? Record(IPlayerRecords player, ResearchProto research) => player.Research.FirstOrDefault(record =>
        player.Data.Find<ResearchProto>(record.ResearchId) is { } other && other.Name == research.Name && other.ResearchDomain == research.ResearchDomain);

    /// <summary>Whether this is the rank that follows the one held, and all that it needs is there.</summary>
    public static bool IsNext(IPlayerRecords player, ResearchProto research)
    {
        var held = Record(player, research) is { } record ? player.Benefits.Held(record)?.ResearchId ?? 0 : 0;
        return research.PredId == held && Requirements.AreMet(player, GameType.Research, research.ResearchId);
    }
}
