/*
 * Fills a panel of fixed size with the figures one monster has at its highest level. Show is the
 * way in: it sets sign and name, gives each Value row a number together with the best among all
 * monsters, and gives each Skill row a skill id. Best keeps those maxima in a static field that
 * the sheets share. A tap on a Skill row goes to the TQSetSkillInformation passed to the
 * constructor.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What a Zindle of the claw machines can do when it is fully grown: health, attack, speed, and its skills. 346 x 319.</summary>
public sealed class ZindleSheet : Widget
{
    readonly Sprite elementSprite = new() { Height = 44 };
    readonly Label mobsterName = new("", Styles.White(32));
    readonly Value maxHp = new("icon-heart", "timersgreen", "Health") { Top = 56 }, maxAttack = new("icon-sword", "bar-fill-red", "Attack") { Top = 95 }, maxSpeed = new("icon-clock", "speedupbar", "Speed") { Top = 134 };
    readonly Skill offensiveSkill, defensiveSkill;

    /// <param name="skillInfo">What tells more of a skill that is tapped.</param>
    public ZindleSheet(TQSetSkillInformation skillInfo)
    {
        Size = new(346, 319);
        // A skill row is 64 high, so this one ends at 245 and leaves a gap of 6 before the next at
        // 251, which ends at 315 of 319.
        offensiveSkill = new(skillInfo, isDefensive: false) { Top = 181 };
        defensiveSkill = new(skillInfo, isDefensive: true) { Top = 251 };
        Children.Add(new Stack { Left = 2, Top = 4, MaxWidth = 340, Pivot = Pivots.TopLeft, Children = { elementSprite, mobsterName } });
        // The cast gives the list its type, as foreach cannot infer one from a bare collection
        // expression.
        foreach (var part in (Widget[])[maxHp, maxAttack, maxSpeed, offensiveSkill, defensiveSkill]) Children.Add(part);
    }

    public TextStyle NameStyle { set => mobsterName.Style = value; }

    public void Show(MonsterProto kind, string name)
    {
        elementSprite.SpriteName = GoonCardArt.SignOf(kind.MonsterElement);
        mobsterName.Text = name;
        var best = Best.OfAll;
        maxHp.Show(TQMath.MaxHPAtLevel(kind, kind.MaxLevel), best.Health);
        maxAttack.Show(TQMath.AttackAtLevel(kind, kind.MaxLevel), best.Attack);
        maxSpeed.Show(TQMath.SpeedAtLevel(kind, kind.MaxLevel), best.Speed);
        offensiveSkill.Show(kind, kind.BaseOffensiveSkillId);
        defensiveSkill.Show(kind, kind.BaseDefensiveSkillId);
    }

    /// <summary>What a full bar stands for.</summary>
    readonly record struct Best(int Health, int Attack, int Speed)
    {
        /// <summary>
        /// Of is the collection from which the maxima were taken. It serves as the key that tells
        /// whether they still hold.
        /// </summary>
        static (object? Of, Best Values) known;

        public static Best OfAll
        {
            get
            {
                var all = TQDataManager.instance.GetAll<MonsterProto>();
                // Of is an object, so this compares references: the maxima are worked out anew
                // when the data manager hands out another collection, not when the same one
                // changes inside. Max throws on an empty sequence, so there must be at least one
                // monster.
                if (known.Of != all)
                    known = (all, new(all.Values.Max(static kind => TQMath.MaxHPAtLevel(kind, kind.MaxLevel)), all.Values.Max(static kind => TQMath.AttackAtLevel(kind, kind.MaxLevel)), all.Values.Max(static kind => TQMath.SpeedAtLevel(kind, kind.MaxLevel))));
                return known.Values;
            }
        }
    }

    sealed class Value : Widget
    {
        readonly Bar bar;
        readonly Label amount = new("", Styles.Dark(22).In(Styles.Plum)) { Right = 4, Pivot = Pivots.Right };

        public Value(string icon, string fill, string name)
        {
            (Left, Right, Height) = (0, 0, 36);
            bar = new Bar(fill) { Left = 46, Width = 196, Height = 28 };
            bar.Children.Add(new Label(name, Styles.White(18)) { Left = 12, Pivot = Pivots.Left });
            Children.Add(new Sprite(icon) { Left = 4, Height = 36 });
            Children.Add(bar);
            Children.Add(amount);
        }

        public void Show(int value, int best)
        {
            amount.Text = TQUtil.CommafyNumber(value);
            // The cast comes before the division, as whole numbers would give 0 for each value
            // below the best. With 150 of 600 the bar stands at 0.25. A best of 0 is raised to 1,
            // so nothing is divided by zero.
            bar.Value = (float)value / Math.Max(1, best);
        }
    }

    /// <summary>A tap tells more of it.</summary>
    sealed class Skill : Button
    {
        readonly Sprite icon = new() { Place = new(-146, 0) };
        readonly Label title = new("", Styles.White(19).In(Color.Hex(0xffd440))) { Left = 56, Top = 5, Right = 10, Pivot = Pivots.TopLeft };
        readonly Label text = new("", Styles.Text(14).In(Color.White)) { Left = 56, Right = 10, Top = 25, Height = 34, Wraps = true, Align = TextAlign.Left, Pivot = Pivots.TopLeft };
        readonly TQSetSkillInformation info;
        readonly bool isDefensive;

        public Skill(TQSetSkillInformation info, bool isDefensive) : base("panel-dark")
        {
            (this.info, this.isDefensive, Left, Right, Height) = (info, isDefensive, 0, 0, 64);
            foreach (var part in (Widget[])[icon, title, text]) Children.Add(part);
        }

        public void Show(MonsterProto kind, int skillId)
        {
            // Ids start at 1 here: a monster with 0 or less for this skill has the row hidden.
            Active = skillId > 0;
            if (skillId <= 0 || TQDataManager.instance.Get<SkillProto>(skillId) is not { } skill) return;
            title.Text = TQLocalizationManager.Get(skill.Name);
            // A skill has one text for attack and one for defence; the flag fixed in the
            // constructor picks between them.
            text.Text = SkillTexts.Readable(skill, isDefensive ? skill.DefDesc : skill.OffDesc);
            TQSpriteUtil.instance?.SetSprite("SkillIcon", $"{skill.ImgNamePrefix}icon", icon, after: () => icon.Within(42, 42));
            // Assigned, not added, so a sheet shown for another monster drops the earlier handler
            // and its captured skill.
            OnClick = () => info.Init(skill, kind, isDefensive);
        }
    }
}
