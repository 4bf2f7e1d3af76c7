using Com.Sorvik.Proto;

namespace Brindlecove;

// Prices of time, and what a kind of Zindle is like at some level before anyone owns one.
public static partial class TQMath
{
    /// <summary>Gems to finish something now that takes so many milliseconds more; 0 where the last minutes are free.</summary>
    public static int GemsForTime(long milliseconds, bool canBeFree) => GemPrices.ForTime(TQWhiteboard.constants!, milliseconds, canBeFree);

    /// <summary>Gems for so much of a resource, on a smooth line through the prices; 0 where there are none.</summary>
    public static int GemsForResourceCurve(ResourceType type, int amount) =>
        TQResourceManager.instance?.gemsForResourcesCurves.GetValueOrDefault(type) is { } prices ? (int)MathF.Ceiling(prices.At(amount)) : 0;

    public static int TimeToBuildOrUpgradeStruct(int baseMinutes, int level) =>
        level == 0 ? baseMinutes * 60_000 : Math.Max(1, baseMinutes * (level + 1) * 60_000);

    public static int DamageAtLevel(int baseDamage, int finalDamage, int level, int maxLevel, float exponent) =>
        (int)(Zindle.Pow(Zindle.Way(level, maxLevel), exponent) * (finalDamage - baseDamage) + baseDamage);

    public static int AttackAtLevel(MonsterProto monster, int level)
    {
        if (monster.LvlInfo is not [var first, ..]) return 1;
        var last = monster.LvlInfo[^1];
        return At(first.FireDmg, last.FireDmg) + At(first.GrassDmg, last.GrassDmg) + At(first.WaterDmg, last.WaterDmg)
            + At(first.LightningDmg, last.LightningDmg) + At(first.DarknessDmg, last.DarknessDmg) + At(first.RockDmg, last.RockDmg);

        int At(int low, int high) => DamageAtLevel(low, high, level, monster.MaxLevel, last.DmgExponentBase);
    }

    public static int MaxHPAtLevel(MonsterProto monster, int level)
    {
        if (monster.LvlInfo is not [var first, ..]) return 1;
        var last = monster.LvlInfo[^1];
        return DamageAtLevel(first.Hp, last.Hp, level, monster.MaxLevel, last.HpExponentBase);
    }

    /// <summary>A step, not a slope: the first row's speed until the highest level is reached.</summary>
    public static int SpeedAtLevel(MonsterProto monster, int level)
    {
        if (monster.LvlInfo is not [var first, ..]) return 1;
        var steps = monster.MaxLevel == 1 ? 0 : (level - 1) / (monster.MaxLevel - 1);
        return first.Speed + (monster.LvlInfo[^1].Speed - first.Speed) * steps;
    }

    /// <summary>What a Zindle adds to its player's strength: rounded up, where its own strength goes to the nearest.</summary>
    public static int CalculateMonsterStrength(PZMonster zindle) => zindle.isComplete ? zindle.growth.StrengthForPlayer : 0;

    public static long TimeToEnhanceMonster(PZMonster zindle, PZMonster? feeder) =>
        TQWhiteboard.calculateSecondsForEnhancement(zindle, feeder) * 1000L;

    public static float AttackSpeedMod(int attackSpeed) => 100f / attackSpeed;

    public static float ResistanceMod(int resistance) => (100 - (resistance - 100)) / 100f;
}
