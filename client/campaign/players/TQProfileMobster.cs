/*
 * Shows one Zindle in large, with its picture, quality, element and three figures worked out for
 * its current level. All parts hang on one inner widget, so Init can hide them together when it is
 * given null.
 */
using Engine;

namespace Brindlecove;

/// <summary>A Zindle of another player's team at large.</summary>
public sealed class TQProfileMobster : Widget
{
    readonly Label nameLabel = new("", Styles.Dark(24)) { Top = 0, Width = 246 }, levelLabel = new("", Styles.Dark(18).In(Styles.Blue)) { Top = 32 };
    readonly Sprite mobster = new() { Place = new(0, 52) }, qualitySprite = new() { Top = 190, Height = 30 }, elementSprite = new() { Right = 4, Top = 58, Size = new(42, 42) };
    readonly Fact hp = Line("icon-heart", "Health", 80), attack = Line("icon-sword", "Attack", 40), speed = Line("icon-clock", "Speed", 0);
    readonly Widget hasMonsterElements = new() { Inset = 0 };

    public TQProfileMobster()
    {
        foreach (var part in (Widget[])[nameLabel, levelLabel, mobster, qualitySprite, elementSprite, hp, attack, speed]) hasMonsterElements.Children.Add(part);
        Children.Add(hasMonsterElements);
    }

    public void Init(PZMonster? zindle)
    {
        hasMonsterElements.Active = zindle is not null;
        // The old texts stay in the hidden parts; the next Zindle overwrites them before they can
        // be seen.
        if (zindle is null) return;
        var (kind, level) = (zindle.monster, zindle.level);
        nameLabel.Text = kind.DisplayName;
        levelLabel.Text = $"LEVEL {level}";
        hp.Value.Text = $"{zindle.MaxHPAtLevel(level)}";
        // The cast cuts off the fraction, so 57.9 would be shown as 57.
        attack.Value.Text = $"{(int)zindle.TotalAttackAtLevel(level)}";
        speed.Value.Text = $"{zindle.SpeedAtLevel(level)}";
        qualitySprite.SpriteName = BattleTag.Of(kind);
        // The sprite names are in lower case: an element printed as Fire would give fireorb.
        elementSprite.SpriteName = $"{kind.MonsterElement}orb".ToLowerInvariant();
        // The fitting waits for the callback, because it needs the picture to be set already.
        TQSpriteUtil.instance?.SetSprite(kind.ImagePrefix, $"{kind.ImagePrefix}Character", mobster, after: () => mobster.Within(160, 124));
    }

    static Fact Line(string icon, string name, float bottom) => new(icon, name, "") { Left = 16, Right = 8, Bottom = bottom };
}
