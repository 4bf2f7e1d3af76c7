/*
 * Shows a monster's figures and skills. The constructor builds the rows and links the two skill
 * widgets, which share one description label; Show then fills everything for a given monster. Each
 * row receives a total and the monster's own part of it, and Text turns the pair into one string.
 * The figures come from the monster itself or from TQWhiteboard.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What a Zindle can do: health, attack, speed, damage by element, and its two skills, of which one is explained.</summary>
public sealed class GoonStats : Widget
{
    readonly Value healthLabel = new("icon-heart", "Health") { Top = 22 }, attackLabel = new("icon-sword", "Attack") { Top = 68 }, speed = new("icon-clock", "Speed") { Top = 114 };
    /// <summary>
    /// An element without a sign gets no row, and as Show walks this list, its damage is not
    /// calculated either.
    /// </summary>
    readonly List<Damage> damageLabels = [.. from element in Enum.GetValues<Element>() where GoonCardArt.SignOf(element).Length > 0 select new Damage(element)];
    readonly Label description = new("", Styles.Small) { Left = 16, Right = 16, Wraps = true, Align = TextAlign.Left };
    readonly TQSkillInfo offensiveSkill, defensiveSkill;
    readonly Widget hasSkills = new() { Left = 22, Right = 22, Bottom = 24, Height = 140 };
    readonly Label noSkills = new("No Skills", Styles.Heading.In(Styles.Grey)) { Bottom = 76 };

    public GoonStats()
    {
        Inset = 0;
        var elements = new Grid { Place = new(0, 7), Pivot = Pivots.Center, CellWidth = 158, CellHeight = 41, MaxPerLine = 3 };
        foreach (var damage in damageLabels) elements.Children.Add(damage);
        offensiveSkill = new() { skillType = TQSkillInfo.SKILL_TYPE.OFFENSIVE, description = description, Left = 0, Top = 0 };
        defensiveSkill = new() { skillType = TQSkillInfo.SKILL_TYPE.DEFENSIVE, description = description, otherSkill = offensiveSkill, Right = 0, Top = 0 };
        // The two refer to each other, so this half of the link has to wait until defensiveSkill
        // exists.
        offensiveSkill.otherSkill = defensiveSkill;
        foreach (var part in (Widget[])[offensiveSkill, defensiveSkill, new Sprite("panel-inset") { Left = 0, Right = 0, Bottom = 0, Height = 60, Children = { description } }]) hasSkills.Children.Add(part);
        foreach (var part in (Widget[])[healthLabel, attackLabel, speed, hasSkills, noSkills]) Children.Add(part);
        Children.Add(elements);
    }

    /// <summary>
    /// Needs TQResearchManager.Instance even for campaign enemies, because every row passes through
    /// Text.
    /// </summary>
    public void Show(PZMonster zindle)
    {
        // Enemies of the campaign have no research behind them.
        var hasResearch = zindle.taskMonster is null;
        // maxHP is the total either way; only the own part differs. A total of 120 with a base of
        // 100 leaves 20 to research, while 120 and 120 leaves nothing.
        healthLabel.Show(zindle.maxHP, hasResearch ? TQWhiteboard.calculateBaseMaxHealthForMonster(zindle) : zindle.maxHP);
        var attack = TQWhiteboard.calculateBaseTotalDamageForMonster(zindle);
        // Here the own part is the same either way, and it is the total that falls back on it.
        attackLabel.Show(hasResearch ? TQWhiteboard.calculateTotalDamageForMonster(zindle) : attack, attack);
        // Without research the monster's speed serves as both values, and the cast drops any
        // fraction it has.
        speed.Show(hasResearch ? TQWhiteboard.calculateSpeedForMonster(zindle) : (int)zindle.speed, hasResearch ? TQWhiteboard.calculateBaseSpeedForMonster(zindle) : (int)zindle.speed);
        foreach (var damage in damageLabels)
        {
            // The total is calculated for campaign enemies too; repeating it as the own part
            // leaves no share for research.
            var all = TQWhiteboard.calculateElementalDamageForMonster(zindle, damage.Element);
            damage.Show(all, hasResearch ? TQWhiteboard.calculateBaseElementalDamageForMonster(zindle, damage.Element) : all);
        }
        var (attacks, defends) = (zindle.offensiveSkill, zindle.defensiveSkill);
        hasSkills.Active = attacks is not null || defends is not null;
        noSkills.Active = !hasSkills.Active;
        // The skill widgets keep what they showed before, but hasSkills hides them.
        if (noSkills.Active) return;
        offensiveSkill.Init(attacks?.SkillId ?? 0, active: attacks is not null);
        // One of the two is active from here on: the offensive skill if there is one, otherwise
        // the defensive. A missing skill is passed as id 0 and inactive.
        defensiveSkill.Init(defends?.SkillId ?? 0, active: attacks is null);
    }

    /// <summary>A value, and in brackets what of it is the Zindle's own and what research adds.</summary>
    static string Text(int all, int own) => TQResearchManager.Instance!.AttributedStringWithResearchChange(all, own);

    sealed class Value : Sprite
    {
        readonly Label amount = new("", Styles.Dark(22)) { Right = 14, Pivot = Pivots.Right };

        public Value(string icon, string name) : base("listrow")
        {
            (Left, Right, Height) = (22, 22, 42);
            Children.Add(new Sprite(icon) { Left = 10, Height = 32 });
            Children.Add(new Label(name, Styles.Body) { Left = 54, Pivot = Pivots.Left });
            Children.Add(amount);
        }

        public void Show(int all, int own) => amount.Text = Text(all, own);
    }

    sealed class Damage : Sprite
    {
        readonly Label amount = new("", Styles.Dark(20)) { Left = 40, Width = 106, Pivot = Pivots.Left };

        public Damage(Element element) : base("listrow")
        {
            Element = element;
            Size = new(150, 36);
            Children.Add(new Sprite(GoonCardArt.SignOf(element)) { Left = 2, Size = new(32, 32) });
            Children.Add(amount);
        }

        public Element Element { get; }

        public void Show(int all, int own) => amount.Text = Text(all, own);
    }
}
