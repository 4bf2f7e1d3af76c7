using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>What experience makes of a Zindle.</summary>
public static class Experience
{
    /// <summary>What a level takes.</summary>
    public static int For(MonsterProto kind, int level)
    {
        if (kind.LvlInfo is not [.., var last] || last.ExpLvlDivisor <= 1) return 0;
        return (int)MathF.Ceiling(Zindle.Pow((level - 1) / (last.ExpLvlDivisor - 1), last.ExpLvlExponent) * last.CurLvlRequiredExp);
    }

    /// <summary>The level that so much makes, with the way to the next one as its fraction.</summary>
    public static float Level(MonsterProto kind, float experience)
    {
        if (kind.LvlInfo is not [.., { CurLvlRequiredExp: > 0 } last]) return Math.Min(kind.MaxLevel, 1);
        var share = Zindle.Pow(experience / last.CurLvlRequiredExp, 1 / last.ExpLvlExponent);
        var level = (int)(share * (last.ExpLvlDivisor - 1) + 1);
        var start = For(kind, level);
        var length = For(kind, level + 1) - start;
        var progress = length == 0 ? 0 : (experience - start) / length;
        return Math.Min(progress + level, kind.MaxLevel);
    }
}
