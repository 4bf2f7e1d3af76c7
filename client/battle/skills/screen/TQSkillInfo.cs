using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// One skill of a Zindle's information: icon and name. Of the two lines of a Zindle one is selected, and tells below what its skill does. 60 high, with a mark below the selected one.
/// </summary>
public sealed class TQSkillInfo : Widget
{
    public enum SKILL_TYPE { OFFENSIVE, DEFENSIVE }

    const float High = 60;
    const int Border = 24;

    static readonly Color activeTextColor = Styles.Ink, inactiveTextColor = Styles.Grey;

    readonly Sprite skillIcon = new(), iconBg = new("inactiveskill") { Left = 0, Size = new(High, High) }, selectedArrowSprite = new("skilldropmarker") { Left = 18, Bottom = -22, Size = new(24, 24), Enabled = false };
    readonly Label skillName = new("", Styles.Dark(21)) { Left = High + 8, Right = 0, Pivot = Pivots.Left };

    SkillProto? skill;

    public TQSkillInfo()
    {
        Size = new(230, High);
        iconBg.Children.Add(selectedArrowSprite);
        iconBg.Children.Add(skillIcon);
        Children.Add(iconBg);
        Children.Add(skillName);
        Solid = true;
        Node.Add(new Listener { Click = OnClick });
    }

    public SKILL_TYPE skillType { get; init; }

    /// <summary>Where the selected line tells what its skill does.</summary>
    public Label? description;
    public TQSkillInfo? otherSkill;

    /// <param name="skillId">0 for none.</param>
    public void Init(int skillId, bool active)
    {
        skill = skillId < 1 ? null : TQDataManager.instance.Get<SkillProto>(skillId);
        skillName.Text = TQLocalizationManager.Get(skill?.Name ?? "No Skill");
        skillIcon.Art = null;
        if (skill is not null) TQSpriteUtil.instance?.SetSprite("SkillIcon", $"{skill.ImgNamePrefix}icon", skillIcon, after: ResizeIcon);
        if (active && skill is not null) Activate();
        else Deactivate();
    }

    public void OnClick()
    {
        if (skill is null) return;
        Activate();
        otherSkill?.Deactivate();
    }

    public void Activate()
    {
        Look(activeTextColor, "activeskill", isSelected: true);
        if (skill is not null) description?.Text = SkillTexts.Readable(skill, skillType == SKILL_TYPE.DEFENSIVE ? skill.DefDesc : skill.OffDesc);
    }

    public void Deactivate() => Look(inactiveTextColor, skill is null ? "noskillcircle" : "inactiveskill", isSelected: false);

    void Look(Color text, string background, bool isSelected)
    {
        skillName.Color = text;
        iconBg.SpriteName = background;
        selectedArrowSprite.Enabled = isSelected;
        skillIcon.Silhouette = isSelected ? null : Styles.Ink;
    }

    void ResizeIcon() => TQSpriteUtil.FitIn(skillIcon, iconBg, Border);
}
