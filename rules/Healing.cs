using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>What it takes to get a Zindle back to full health. One that misses nothing costs nothing and takes no time.</summary>
public static class Healing
{
    /// <summary>Cash.</summary>
    public static int Price(IPlayerRecords player, Zindle zindle, int health)
    {
        var missing = Missing(player, zindle, health);
        if (missing == 0) return 0;
        var full = zindle.Curve(zindle.First.CostToFullyHeal, zindle.Last.CostToFullyHeal, zindle.Last.CostToFullyHealExponent);
        return Round.Nearest(Math.Max(full * missing * player.Benefits.Reduced(ResearchType.HealingCost, zindle.Kind), 1));
    }

    /// <summary>In a hospital that is no faster than others.</summary>
    public static long Seconds(IPlayerRecords player, Zindle zindle, int health)
    {
        var missing = Missing(player, zindle, health);
        if (missing == 0) return 0;
        var full = zindle.Curve(zindle.First.SecsToFullyHeal, zindle.Last.SecsToFullyHeal, zindle.Last.SecsToFullyHealExponent);
        return (long)Math.Max(full * missing * player.Benefits.Reduced(ResearchType.HealingSpeed, zindle.Kind), 1);
    }

    /// <summary>How many a hospital takes at a time.</summary>
    public static int Places(IPlayerRecords player, HospitalProto hospital) => hospital.QueueSize + player.Benefits.Amount(ResearchType.IncreaseHospitalQueue);

    static float Missing(IPlayerRecords player, Zindle zindle, int health)
    {
        var full = zindle.Health(player.Benefits);
        return full > health ? (float)(full - health) / full : 0;
    }
}
