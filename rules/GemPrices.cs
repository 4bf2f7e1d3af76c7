using Com.Sorvik.Proto;
using StartupConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants;

namespace Brindlecove.Rules;

/// <summary>What time and resources cost in gems. The game shows these prices and the server takes them, so both ask here.</summary>
public static class GemPrices
{
    /// <summary>Gems to finish something now that takes so many milliseconds more; 0 where the last minutes are free.</summary>
    public static int ForTime(StartupConstants constants, long milliseconds, bool canBeFree) =>
        canBeFree && milliseconds <= constants.MaxMinutesForFreeSpeedUp * 60_000L ? 0 : ForSeconds(constants, (long)(milliseconds * 0.001f));

    /// <summary>
    /// Between two points of the price curve the price rises evenly, elsewhere each whole minute has its price. A point that
    /// is hit exactly is neither below nor above.
    /// </summary>
    public static int ForSeconds(StartupConstants constants, long seconds)
    {
        StartupConstants.Types.SpeedUpConstantProto? below = null, above = null;
        // Asked in every frame, like the prices below, so they go by index.
        for (var i = 0; i < constants.Sucp.Count; i++)
        {
            var point = constants.Sucp[i];
            if (point.Seconds < seconds && (below is null || point.Seconds > below.Seconds)) below = point;
            if (point.Seconds > seconds && (above is null || point.Seconds < above.Seconds)) above = point;
        }
        var gems = below is null || above is null
            ? seconds / 60 * constants.MinutesPerGem
            : Between(seconds, below.Seconds, above.Seconds, below.NumGems, above.NumGems);
        return Math.Max(1, (int)MathF.Ceiling(gems));
    }

    /// <summary>Gems for so much of a resource.</summary>
    public static int ForResource(StartupConstants constants, ResourceType type, int amount)
    {
        StartupConstants.Types.ResourceConversionConstantProto? lower = null, upper = null;
        for (var i = 0; i < constants.Rccp.Count; i++)
        {
            var point = constants.Rccp[i];
            if (point.ResourceType != type) continue;
            if (point.ResourceAmt <= amount)
            {
                if (lower is null || point.ResourceAmt > lower.ResourceAmt) lower = point;
            }
            else if (upper is null || point.ResourceAmt < upper.ResourceAmt) upper = point;
        }
        var gems = lower is null || upper is null
            ? constants.GemsPerResource * amount
            : Between(amount, lower.ResourceAmt, upper.ResourceAmt, lower.NumGems, upper.NumGems);
        return Math.Max(1, (int)MathF.Round(gems));
    }

    /// <summary>The same at the plain rate: what is missing of the price of a building, an obstacle or a search for an opponent.</summary>
    public static int AtPlainRate(StartupConstants constants, int amount) => (int)MathF.Ceiling(constants.GemsPerResource * amount);

    static float Between(long at, int lower, int upper, int lowerGems, int upperGems) =>
        (float)(at - lower) / (upper - lower) * (upperGems - lowerGems) + lowerGems;
}
