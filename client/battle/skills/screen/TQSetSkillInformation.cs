/*
 * Fills a panel with a skill's name, text and cost, and grows it from nothing with a single tween.
 * Init both writes the contents and starts the opening; a later tap anywhere plays the same tween
 * backwards. There is no flag for open or closed: the tween's progress is the state.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Explains a skill of a Zindle that is on offer: it opens when asked, and closes at the next tap. 360 x 190.</summary>
public sealed class TQSetSkillInformation : Widget
{
    const string BG_POSTFIX = "skilldescription", ORB_POSTFIX = "orb";
    const float OpenTime = 0.25f;

    readonly Sprite background = new() { Inset = 0 }, orbSprite = new() { Left = 22, Bottom = 20, Size = new(36, 36) };
    readonly Label skillName = new("", Styles.White(26)) { Left = 22, Right = 22, Top = 16, Pivot = Pivots.Left };
    readonly Label description = new("", Styles.Body) { Left = 22, Right = 22, Top = 52, Height = 84, Pivot = Pivots.TopLeft, Wraps = true };
    readonly Label orbCost = new("", Styles.White(18)) { Left = 62, Right = 18, Bottom = 20, Pivot = Pivots.Left };
    readonly TweenScale tweenDescription = new() { From = new(0, 0, 1), Duration = OpenTime, Curve = Ease.OutBack };

    public TQSetSkillInformation()
    {
        Size = new(360, 190);
        foreach (var part in (Widget[])[background, skillName, description, orbSprite, orbCost]) Children.Add(part);
        Node.Add(tweenDescription);
        // Puts the panel at the tween's start, scale 0, so that nothing is seen before Init.
        tweenDescription.Sample(0);
    }

    /// <summary>
    /// True from the first moment of opening until the closing has run out entirely.
    /// </summary>
    public bool IsOpen => tweenDescription.Progress > 0;

    protected override void Listen() => Hear(ref TQActionManager.Controls.OnAnyTap[0], HideSkillDescription);

    public void Init(SkillProto skillProto, MonsterProto monsterProto, bool isDefensive)
    {
        var element = monsterProto.MonsterElement.ToString().ToLowerInvariant();
        // Backgrounds say "night" where the element is dark; the orb below keeps the element's own
        // name and becomes "darkorb".
        background.SpriteName = element.Replace("dark", "night") + BG_POSTFIX;
        skillName.Text = skillProto.Name;
        description.Text = SkillTexts.Readable(skillProto, isDefensive ? skillProto.DefDesc : skillProto.OffDesc);
        var isPassive = skillProto.ActivationType == SkillActivationType.Passive;
        orbSprite.SpriteName = isPassive ? "" : element + ORB_POSTFIX;
        // A passive skill has no orb, so its line moves from 62 to 22, flush with the description.
        orbCost.Left = isPassive ? description.Left : 62;
        orbCost.Text = isPassive ? "PASSIVE" : $"break {skillProto.OrbCost} {monsterProto.MonsterElement} orbs to activate";
        tweenDescription.PlayForward();
    }

    // The tap that opens it does not close it.
    void HideSkillDescription(TCKTouchData touch)
    {
        // Taps count only once the panel is over 95 percent open, so one made during the opening
        // is ignored.
        if (tweenDescription.Progress > 0.95f) tweenDescription.PlayReverse();
    }
}
