namespace Brindlecove;

/// <summary>A skill that lasts some turns and is seen on its victim. An enemy's clings to the Zindle that it was used on.</summary>
public abstract class PZAfflictingSkill : PZBlanlkSkill
{
    protected override bool ClingsToVictim => true;

    protected override PZCombatUnit? Target => Opponent;

    protected override PZCombatUnit? Wearer => Opponent;
}
