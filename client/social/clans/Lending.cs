namespace Brindlecove;

/// <summary>Which Zindles can be lent to a squad mate.</summary>
public static class Lending
{
    /// <summary>What the player is told about one that cannot; none for one that can.</summary>
    public static string? WhyNot(PZMonster zindle, int powerLimit) =>
        !zindle.isAvailable ? "This Hero is currently unavailable. Please use a different Zindle."
        : zindle.restricted ? $"{zindle.monster.DisplayName} is locked. Unlock it before donating."
        : zindle.teamCost > powerLimit ? $"You can only donate Zindles with a Power cost of {powerLimit} or less."
        : zindle.currHP < zindle.maxHP ? $"You can only donate full health Heroes. Heal {zindle.monster.DisplayName} before donating."
        : null;
}
