using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Getting a beaten team back on its feet in the middle of a battle.</summary>
public static class Reviving
{
    /// <summary>For the cash that healing costs, and for the time that one hospital would take.</summary>
    public static int Gems(IPlayerRecords player, IReadOnlyList<(Zindle Zindle, int Health)> team)
    {
        var cash = team.Sum(member => Healing.Price(player, member.Zindle, member.Health));
        if (cash == 0) return 0;
        var (constants, seconds) = (player.Data.Constants, Seconds(player, team));
        return (int)(constants.ContinueBattleGemCostMultiplier * (GemPrices.ForResource(constants, ResourceType.Cash, cash) + GemPrices.ForSeconds(constants, seconds)));
    }

    static long Seconds(IPlayerRecords player, IReadOnlyList<(Zindle Zindle, int Health)> team)
    {
        List<Patient> queue = [.. team.Select(member =>
            new Patient("", member.Zindle.Health(player.Benefits) - member.Health, Healing.Seconds(player, member.Zindle, member.Health), since: 0))];
        HealingPlan.Run(queue, [1]);
        return queue.Max(patient => patient.End!.Value) / 1000;
    }
}
