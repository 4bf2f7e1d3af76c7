using Engine;

namespace Brindlecove;

/// <summary>One skill of a Zindle's information: icon and name. Of the two lines of a Zindle one is selected and described.</summary>
[Pending("its looks")]
public sealed class TQSkillInfo : Widget
{
    public enum SKILL_TYPE { OFFENSIVE, DEFENSIVE }

    public SKILL_TYPE skillType { get; init; }

    /// <summary>Where the selected line tells what its skill does.</summary>
    public Label? description;
    public TQSkillInfo? otherSkill;

    /// <param name="skillId">0 for none.</param>
    public void Init(int skillId, bool active) { }
}
