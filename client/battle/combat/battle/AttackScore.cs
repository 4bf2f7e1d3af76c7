namespace Brindlecove;

/// <summary>How strong an attack is, measured by the Zindle that strikes.</summary>
public static class AttackScore
{
    /// <summary>Above each of these the attack gets a word of its own; above the last one bombs rain as well.</summary>
    public const float Ballin = 2.3f, CantTouchThis = 3, HammerTime = 4.2f, MakeItRain = 6;

    const int MaxShots = 5;

    public static float Of(int damage, PZMonster striker) => damage / Math.Max(1, striker.totalDamage);

    /// <summary>Who fights at arm's length strikes once.</summary>
    public static int Shots(float score, bool isMelee) => isMelee ? 1 : Math.Max(1, (int)MathF.Round(Math.Min(1, score / MakeItRain) * MaxShots));
}
