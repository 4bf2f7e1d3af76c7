/*
 * Plays a short announcement for a boss or mini boss, and nothing for other enemies. Init fills in
 * the pictures and words from the enemy and decides whether there is anything to announce, so it
 * has to come before PlayAnimation. Steps then brings in the two halves, stamps the title on them,
 * waits, and fades all of it out.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using MonsterType = Com.Sorvik.Proto.TaskStageMonsterProto.Types.MonsterType;

namespace Brindlecove;

/// <summary>Announces a boss, large, over the board.</summary>
public sealed class PZMonsterIntro : Widget
{
    const float ComesIn = 0.35f, Stays = 1.6f, Leaves = 0.3f, Stamps = 0.16f, FromAbove = 3;

    readonly Sprite square = new() { Size = new(200, 200) }, thumbNail = new() { Size = new(184, 184) };
    readonly Sprite elementSprite = new() { Size = new(34, 34) }, rarityTag = new();
    readonly Label topLabel = new("", Styles.White(76) with { Color = Color.Hex(0xffd440), Outline = 11 }) { Place = new(18, 4), Width = 330 };
    readonly Label bottomLabel = new("", Styles.White(30)), level = new("", Styles.White(24).In(Color.Hex(0xffd440)));
    readonly Widget word = new() { Place = new(0, -58) };
    readonly Sprite rays = new("lightrays") { Size = new(760, 760), Place = new(0, 60) };
    readonly Widget top = new() { Name = "Top" }, bottom = new() { Name = "Bottom" };
    /// <summary>
    /// Set by Init from the title; while false, PlayAnimation does nothing.
    /// </summary>
    bool isShown;

    public PZMonsterIntro()
    {
        thumbNail.Children.Add(new Sprite("portraitframe") { Size = new(230, 230) });
        square.Children.Add(thumbNail);
        square.Place = new(0, 94);
        top.Children.Add(square);
        top.Children.Add(new Sprite("bossbanner") { Scale = 1.36f, Place = new(0, -60) });
        word.Children.Add(topLabel);
        top.Children.Add(word);
        bottom.Children.Add(new Sprite("unitplate")
        {
            Place = new(0, -152), Size = new(392, 58),
            Children = { new Stack { Gap = 10, MaxWidth = 350, Place = new(0, 1), Children = { elementSprite, bottomLabel, level, rarityTag } } },
        });
        rays.Components.Add(new TweenRotation { To = new(0, 0, 360), Duration = 24, Repeat = Repeat.Loop, Enabled = true });
        Children.Add(rays);
        Children.Add(top);
        Children.Add(bottom);
        Active = false;
    }

    public void Init(PZMonster zindle, int index, int total)
    {
        var kind = zindle.monster;
        var element = HealthPlate.NameOf(kind.MonsterElement);
        elementSprite.SpriteName = $"{element}orb";
        square.SpriteName = $"{element}square";
        thumbNail.SpriteName = $"{TQUtil.StripExtensions(kind.ImagePrefix)}Card";
        // A missing short name may come as the word NULL in the data, not only as an empty text;
        // the full name is used for both.
        bottomLabel.Text = kind.ShorterName is "" or "NULL" ? kind.DisplayName : kind.ShorterName;
        level.Text = $"L{zindle.level}";
        rarityTag.SpriteName = BattleTag.Of(kind);
        topLabel.Text = zindle.taskMonster?.MonsterType switch
        {
            MonsterType.Boss => "BOSS",
            MonsterType.MiniBoss => "Mini Boss",
            _ => "",
        };
        // An enemy without a task monster, or of another type, has got an empty title above and is
        // therefore not announced.
        isShown = topLabel.Text.Length > 0;
        Active = false;
    }

    /// <summary>Only bosses are worth it.</summary>
    public void PlayAnimation()
    {
        if (!isShown) return;
        Active = true;
        Run(Steps());
    }

    /// <summary>
    /// Begins by putting each part back to its start, since the last showing left them faded out
    /// and in place. Waits add up to about 2.4 seconds: 0.35 in, 0.16 for the stamp, 1.6 standing,
    /// 0.3 out.
    /// </summary>
    IEnumerator<Wait> Steps()
    {
        (top.Alpha, bottom.Alpha, rays.Alpha, word.Alpha, word.Scale) = (0, 0, 0, 0, FromAbove);
        top.Place = new(0, 90);
        bottom.Place = new(0, -90);
        top.Node.FadeTo(1, ComesIn);
        bottom.Node.FadeTo(1, ComesIn);
        top.Node.MoveTo(Vector2.Zero, ComesIn).With(Ease.OutBack);
        // Only the last of the tweens that start together is waited for; the others last just as
        // long.
        yield return bottom.Node.MoveTo(Vector2.Zero, ComesIn).With(Ease.OutBack);
        word.Node.FadeTo(1, Stamps / 2);
        rays.Node.FadeTo(0.5f, ComesIn);
        // The word shrinks from three times its size to its own, and sound and shake wait for the
        // end of that, so that they fall on the impact.
        yield return word.Node.ScaleTo(1, Stamps).With(Ease.InQuad);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.gemExplode, 0.7f);
        PZCombatManager.instance?.View.Shake(0.7f, 1);
        yield return Wait.Seconds(Stays);
        rays.Node.FadeTo(0, Leaves);
        top.Node.FadeTo(0, Leaves);
        yield return bottom.Node.FadeTo(0, Leaves);
        Active = false;
    }
}
