using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>What a go at a claw machine costs.</summary>
public static class Grabs
{
    /// <summary>Whoever has it may grab many at once.</summary>
    public const int HighRollerMode = 50_000;

    const long Day = 86_400_000;

    /// <summary>One a day costs nothing, at whichever machine.</summary>
    public static bool IsFree(long lastFree, long now) => now - lastFree > Day;

    /// <summary>In tokens.</summary>
    public static int Price(IGameData data, BoosterPackProto machine, bool inBulk) =>
        machine.GachaCreditsPrice * (inBulk ? data.Constants.BoosterPackConstantProto.PurchaseAmountRequired : 1);

    public static bool HasHighRollerMode(IPlayerRecords player)
    {
        foreach (var item in player.Items)
            if (item.ItemId == HighRollerMode) return true;
        return false;
    }
}
