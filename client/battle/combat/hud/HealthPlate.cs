using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A fighter's name, level, element and health. A tap on the fighter shows how rare it is, too. 204 x 50.</summary>
public sealed class HealthPlate : Widget
{
    const float BlinkEvery = 0.3f, RarityLasts = 3, Fades = 0.3f, LossStays = 0.8f, LossFades = 0.9f;

    static readonly TextStyle calm = Styles.White(15), alarmed = calm.In(Color.Hex(0xff8a7a));

    readonly Sprite element = new() { Left = -10, Pivot = Pivots.Left, Size = new(38, 38) }, rarity = new() { Width = 62, Alpha = 0 };
    readonly Label name = new("", Styles.White(19)) { Left = 39, Top = 2, Pivot = Pivots.Left, Width = 118 };
    readonly Label level = new("", Styles.White(17).In(Color.Hex(0xffd440))) { Right = 12, Top = 4, Pivot = Pivots.Right };
    readonly Bar bar = new() { Left = 37, Right = 12, Bottom = 6, Height = 18, Style = calm, GainColor = Styles.Cream };

    Routine? blinking, showing, losing;
    int shown = -1, full;

    /// <summary>Up to where the bar reached before a hit.</summary>
    float before;

    /// <param name="isEnemy">On the outer side is room for how rare it is.</param>
    public HealthPlate(bool isEnemy)
    {
        Size = new(204, 50);
        rarity.Place = new(isEnemy ? 70 : -70, -32);
        Children.Add(new Sprite("unitplate") { Left = 13, Right = 0, Top = 0, Bottom = 0 });
        foreach (var part in (Widget[])[name, level, bar, element, rarity]) Children.Add(part);
    }

    public void Show(PZMonster zindle)
    {
        var kind = zindle.monster;
        name.Text = kind.ShorterName.Length > 0 ? kind.ShorterName : kind.DisplayName;
        level.Text = $"L{zindle.level}";
        element.SpriteName = $"element-{NameOf(kind.MonsterElement)}";
        bar.Fill.SpriteName = BarOf(kind.MonsterElement);
        rarity.SpriteName = kind.Quality is Quality.Common or Quality.NoQuality ? "" : BattleTag.Of(kind);
        rarity.Alpha = 0;
        losing?.Stop();
        before = 0;
        Show(zindle.currHP, zindle.maxHP);
    }

    public void Show(int health, int maxHealth)
    {
        if (health == shown && maxHealth == full) return;
        (shown, full) = (health, maxHealth);
        bar.Value = maxHealth > 0 ? (float)health / maxHealth : 0;
        bar.Text = $"{health}/{maxHealth}";
        bar.Gain = Math.Max(0, before - bar.Value);
    }

    /// <summary>A hit is about to be counted: the plate feels it, and what is lost can be seen for a while.</summary>
    /// <param name="force">From 0 to 1.</param>
    public void Hurt(float force)
    {
        if (!IsRunning) return;
        before = Math.Max(before, bar.Value);
        Node.Scale = new(1 + 0.25f * force, 1 + 0.25f * force, 1);
        Node.ScaleTo(1, 0.3f).With(Ease.OutBack);
        losing?.Stop();
        losing = Run(Lose());
    }

    IEnumerator<Wait> Lose()
    {
        yield return Wait.Seconds(LossStays);
        for (; before > bar.Value; before -= Time.Delta * LossFades)
        {
            bar.Gain = before - bar.Value;
            yield return Wait.Frame;
        }
        bar.Gain = before = 0;
    }

    /// <summary>The numbers blink while there is little left.</summary>
    public bool Blinks
    {
        set
        {
            if (value == (blinking is not null)) return;
            blinking?.Stop();
            blinking = value && IsRunning ? Run(Blink()) : null;
            if (!value) bar.Style = calm;
        }
    }

    /// <summary>Shows for a while how rare it is; asked again, it stays for longer.</summary>
    public void ShowInfo()
    {
        if (rarity.SpriteName.Length == 0 || !IsRunning) return;
        showing?.Stop();
        showing = Run(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return rarity.Node.FadeTo(1, Fades);
            yield return Wait.Seconds(RarityLasts);
            rarity.Node.FadeTo(0, Fades);
        }
    }

    IEnumerator<Wait> Blink()
    {
        for (var isRed = true; ; isRed = !isRed)
        {
            bar.Style = isRed ? alarmed : calm;
            yield return Wait.Seconds(BlinkEvery);
        }
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        blinking = null;
        bar.Gain = before = 0;
    }

    public static string NameOf(Element element) => element is Element.NoElement or Element.DummyElement ? "rock" : element.ToString().ToLowerInvariant();

    public static string BarOf(Element element) => element switch
    {
        Element.Fire => "bar-fill-red",
        Element.Earth => "timersgreen",
        Element.Water => "speedupbar",
        Element.Light => "timersyellow",
        Element.Dark => "timerspurple",
        _ => "squadrewardbggrey",
    };
}
