using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Who fights together.</summary>
public static class Teams
{
    const int LimitWithoutTeamCenter = 100;

    /// <summary>What the living members may cost together.</summary>
    public static int CostLimit(IPlayerRecords player) => player.Working<TeamCenterProto>()?.TeamCostLimit ?? LimitWithoutTeamCenter;
}
