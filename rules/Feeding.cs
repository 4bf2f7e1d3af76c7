using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Zindles that make another one stronger. Price and time are for each that is fed, whichever it is.</summary>
public static class Feeding
{
    const float SameElementBonus = 1.5f;

    /// <summary>Oil for each feeder.</summary>
    public static int Price(IPlayerRecords player, Zindle fed)
    {
        var price = fed.Curve(fed.First.EnhanceCostPerFeeder, fed.Last.EnhanceCostPerFeeder, fed.Last.EnhanceCostExponent);
        return Math.Max(Round.Nearest(price * player.Benefits.Reduced(ResearchType.EnhanceCost, fed.Kind)), 1);
    }

    /// <summary>For each feeder.</summary>
    public static int Seconds(IPlayerRecords player, Zindle fed)
    {
        var seconds = fed.Curve(fed.First.SecsToEnhancePerFeeder, fed.Last.SecsToEnhancePerFeeder, fed.Last.SecsToEnhancePerFeederExponent);
        return Math.Max(Round.Nearest(Math.Max(1, seconds) * player.Benefits.Reduced(ResearchType.DecreaseEnhanceTime, fed.Kind)), 1);
    }

    /// <summary>What a feeder gives.</summary>
    public static int Experience(IPlayerRecords player, Zindle fed, Zindle feeder) =>
        Experience(fed, feeder, player.Working<LabProto>(), player.Benefits.Share(ResearchType.XpBonus, fed.Kind));

    /// <summary>What it is with so much more experience. Of its health it keeps the same share.</summary>
    public static (int Level, int Health) After(IPlayerRecords player, Zindle fed, int health, int experience)
    {
        var grown = fed with { Level = (int)Rules.Experience.Level(fed.Kind, experience) };
        return (grown.Level, (int)((float)health / fed.Health(player.Benefits) * grown.Health(player.Benefits)));
    }

    /// <summary>How many a laboratory takes at a time.</summary>
    public static int Places(IPlayerRecords player) => player.Working<LabProto>()?.QueueSize ?? 0;

    public static int Experience(Zindle fed, Zindle feeder, LabProto? lab, float bonus)
    {
        var points = lab is null or { PointsMultiplier: 0 } ? 1 : lab.PointsMultiplier;
        var same = feeder.Kind.MonsterElement == fed.Kind.MonsterElement ? SameElementBonus : 1;
        return Math.Max(Round.Nearest((bonus + 1) * (same * (points * feeder.FeederExperience))), 1);
    }
}
