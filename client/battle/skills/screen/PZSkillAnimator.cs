using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The banner that slides in on the side of the Zindle whose skill acts: the Zindle, the skill's name, what it does, and how often it is stacked.
/// 400 x 104; its place is where it rests. What comes while it is out takes its place.
/// </summary>
public sealed class PZSkillAnimator : Widget
{
    const float Wide = 400, High = 104, ZindleRoom = 124, InTime = 0.22f, OutTime = 0.25f;

    readonly Sprite BG = new() { Inset = 0 }, character = new();
    readonly Label skillHeaderLabel = new("", Styles.White(22)), skillLabel = new("", Styles.White(30).In(Color.Hex(0xffd440))), stacksLabel = new("", Styles.White(44));
    readonly TQShakeObject shakeItOff = new() { shakeAmount = 4, shakeTime = 0.2f };
    readonly Widget banner, text;
    Routine? running;

    public PZSkillAnimator()
    {
        Size = new(Wide, High);
        text = new Widget { Size = new(236, 80), Children = { skillHeaderLabel, skillLabel } };
        banner = new Widget { Size = Size, Alpha = 0, Components = { shakeItOff }, Children = { BG, character, text, stacksLabel } };
        Children.Add(banner);
    }

    /// <summary>It is the enemy's.</summary>
    public bool enemy { get; init; }

    /// <summary>How long it can be read before it leaves.</summary>
    public float pauseTime { get; set; } = 0.8f;

    /// <summary>The place in the world from where an emblem leaves it readable.</summary>
    public Vector3 Below => Node.ToWorld(new(0, -High / 2 - 48, 0));

    // The Zindle looks to the middle of the screen.
    float Side => enemy ? 1 : -1;

    protected override void OnCreate()
    {
        base.OnCreate();
        BG.SpriteName = enemy ? "skillbannerenemy" : "skillbanneryour";
        skillHeaderLabel.Place = new(0, 20);
        skillLabel.Place = new(0, -14);
        stacksLabel.Place = new(-Side * 158, 2);
        stacksLabel.Angle = 5;
    }

    /// <summary>Shows it. Who waits for it goes on when it leaves.</summary>
    /// <param name="stacks">Shown as "2X" from 1 on.</param>
    public Routine Animate(MonsterProto monster, SkillProto? skill, string skillText, string skillHeader, int stacks = 0)
    {
        Node.Active = true;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.skill_activated);
        running?.Stop();
        SetZindle(TQUtil.StripExtensions(monster.ImagePrefix).Replace(" ", ""));
        var hasStacks = stacks > 0;
        stacksLabel.Text = hasStacks ? $"{stacks}X" : "";
        text.Place = new(-Side * (hasStacks ? 26 : 48), 0);
        skillHeaderLabel.Width = skillLabel.Width = hasStacks ? 196 : 240;
        skillHeaderLabel.Text = skillHeader;
        // What it says first and what it says later stand in one text.
        skillLabel.Text = skillText.Replace('/', ' ');
        return running = Run(DoAnimation());
    }

    IEnumerator<Wait> DoAnimation()
    {
        var outside = new Vector2(Side * 70, 0);
        var zindlePlace = character.Place;
        text.Alpha = 0;
        banner.Place = outside;
        character.Place = zindlePlace + outside;
        character.Alpha = 0;
        banner.Node.FadeTo(1, InTime);
        yield return banner.Node.MoveTo(Vector2.Zero, InTime).With(Ease.OutBack);
        character.Node.FadeTo(1, 0.1f);
        yield return character.Node.MoveTo(zindlePlace, 0.18f).With(Ease.OutBack);
        text.Alpha = 1;
        text.Node.Scale = new(1.7f, 1.7f, 1);
        yield return text.Node.ScaleTo(1, 0.14f).With(Ease.InQuad);
        yield return shakeItOff.RunShake();
        yield return Wait.Seconds(pauseTime);
        banner.Node.FadeTo(0, OutTime);
        banner.Node.MoveTo(outside, OutTime).With(Ease.InQuad);
    }

    void SetZindle(string name)
    {
        character.SpriteName = $"{name}Character";
        if (character.Art is not { } art) return;
        var scale = Math.Min(112 / art.Size.Y, ZindleRoom / art.Size.X);
        character.Size = art.Size * scale;
        character.Pivot = new(art.Anchor.X / art.Size.X, 0);
        character.Place = new(Side * 144, -44);
    }
}
