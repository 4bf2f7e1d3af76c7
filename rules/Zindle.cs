using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>A Zindle of a kind at a level, whoever owns it. What it can do runs along a curve from the first to the last row of its kind.</summary>
public readonly partial record struct Zindle(MonsterProto Kind, int Level)
{
    static readonly MonsterLevelInfoProto noRow = new();

    public MonsterLevelInfoProto First => Kind.LvlInfo.Count == 0 ? noRow : Kind.LvlInfo[0];
    public MonsterLevelInfoProto Last => Kind.LvlInfo.Count == 0 ? noRow : Kind.LvlInfo[^1];

    /// <summary>How far it is on the way to the highest level, from 0 to 1; 0 where there is only one level.</summary>
    public float Reached => ReachedOf(Last.Lvl);

    public int BaseHealth => Round.Nearest(Curve(First.Hp, Last.Hp, Last.HpExponentBase));

    public int Health(Benefits research) => Round.Nearest((research.Share(ResearchType.HpIncrease, Kind) + 1) * BaseHealth);

    /// <summary>That of an enemy in the campaign.</summary>
    public int EnemyHealth => Kind.LvlInfo.Count == 0 ? 1 : (int)MathF.Ceiling(Pow(ReachedOf(Kind.MaxLevel), Last.HpExponentBase) * (Last.Hp - First.Hp) + First.Hp);

    public int BaseSpeed => Round.Nearest(Line(First.Speed, Last.Speed));

    public int Speed(Benefits research) => BaseSpeed + research.Amount(ResearchType.SpeedIncrease, Kind.MonsterElement, Kind.EvolutionLevel);

    /// <summary>What it takes of the limit of a team.</summary>
    public int TeamCost => Kind.LvlInfo.Count == 0 ? 1 : (int)MathF.Floor(Line(First.TeamCost, Last.TeamCost, Math.Clamp(ReachedOf(Kind.MaxLevel), 0, 1)));

    /// <summary>What it gives when it is fed to another.</summary>
    public int FeederExperience => Round.Nearest(Line(First.FeederExp, Last.FeederExp, ReachedOf(Kind.MaxLevel)));

    /// <summary>As the Zindle shows it.</summary>
    public int Strength => Round.Nearest(Curve(First.Strength, Last.Strength, Last.StrengthExponent));

    /// <summary>As it counts in the player's: rounded up.</summary>
    public int StrengthForPlayer => (int)MathF.Ceiling(Curve(First.Strength, Last.Strength, Last.StrengthExponent));

    /// <summary>Between a value of the first row and one of the last.</summary>
    public float Line(float first, float last) => Line(first, last, Reached);

    public float Curve(float first, float last, float exponent) => first + (last - first) * Pow(Reached, exponent);

    static float Line(float first, float last, float reached) => first + reached * (last - first);

    float ReachedOf(int highest) => Way(Level, highest);

    /// <summary>How far a level is on the way from 1 to the highest; 0 where there is only one level.</summary>
    public static float Way(int level, int highest) => highest == 1 ? 0 : (float)(level - 1) / (highest - 1);

    /// <summary>Worked out with double precision, so that every processor rounds to the same single.</summary>
    public static float Pow(float value, float exponent) => (float)Math.Pow(value, exponent);
}
