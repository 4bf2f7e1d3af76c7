namespace Brindlecove;

/// <summary>An effect that still lasts some turns, as the cards of those turns show it.</summary>
/// <param name="uuid">The player's Zindle that it concerns.</param>
public sealed class PZSkillIconData(TurnIconOwner iconsOn, int turns, string iconName, string uuid)
{
    public int turns = turns;
    public readonly TurnIconOwner iconsOn = iconsOn;
    public readonly string iconName = iconName, uuid = uuid;

    public void UpdateTurns() => turns--;
}
