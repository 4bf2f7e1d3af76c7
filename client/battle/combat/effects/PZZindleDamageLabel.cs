using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// The number over a fighter that is hit. One that something has changed shows the plain hit first, and counts from there to what it has become.
/// </summary>
public sealed class PZZindleDamageLabel : Widget
{
    const float Stays = 0.6f, Rises = 44, BurstRoom = 74, BurstHigh = 1.15f;

    /// <summary>Over all fighters, whoever stands in front.</summary>
    const int Over = 10;

    /// <summary>Frames in which the number can be read before it counts.</summary>
    const int Holds = 10;

    static readonly TextStyle
        normalDamageFont = Styles.Word(42, Color.White, Styles.Lilac),
        increasedFont = Styles.Word(48, Color.Hex(0xfff27a), Color.Hex(0xff9a2e)),
        gainFont = Styles.Word(46, Color.Hex(0xe2ff8a), Color.Hex(0x4fc23c)),
        decreasedFont = Styles.Word(36, Color.Hex(0xdfe6f2), Color.Hex(0x8fa0c4));

    /// <summary>The value last written.</summary>
    public static float current;

    readonly Sprite burst = new("damageburst") { Depth = Over };
    readonly Label damageLabel = new("", normalDamageFont) { Place = new(0, 2), Depth = Over };
    Vector2 home;
    Routine? running, leaving;

    /// <summary>How hard the hit is, from 0 to 1: the number is as large.</summary>
    public float Force { get; set; } = 0.5f;

    float Full => 0.85f + 0.65f * Force;

    /// <summary>The damage last given.</summary>
    public long target { get; private set; }

    /// <summary>Where it stands. A window that changes in the middle of a hit moves it, too.</summary>
    public Vector2 StandsAt { set => Place = home = value; }

    public PZZindleDamageLabel()
    {
        Alpha = 0;
        Children.Add(burst);
        Children.Add(damageLabel);
    }

    /// <param name="opponentMultiplier">By how much the striker's skills have changed the hit.</param>
    /// <param name="minHealth">What is left to one who cannot be beaten by it.</param>
    /// <param name="damageShield">The share of the hit that a shield has taken.</param>
    public void RunDamageLabel(int damage, float opponentMultiplier = 1, int minHealth = 0, float damageShield = 0)
    {
        target = damage;
        if (damage == 0) DoRunLabel(0, 0, fontChange: true);
        else if (opponentMultiplier == 1 && minHealth == 0 && damageShield == 0) Start(ShowPlain(damage));
        else DoRunLabel(PlainHit(damage, opponentMultiplier, minHealth, damageShield), damage, fontChange: true);
    }

    /// <summary>Health that has come back.</summary>
    public void RunGainLabel(int gain)
    {
        if (gain > 0) Start(ShowGain(gain));
    }

    /// <summary>What the hit was before it was changed.</summary>
    public static int PlainHit(int damage, float opponentMultiplier, int minHealth, float damageShield) => (int)(
        opponentMultiplier > 1 ? MathF.Round(damage / opponentMultiplier)
        : opponentMultiplier < 1 ? MathF.Round(opponentMultiplier * damage)
        : minHealth >= 1 ? damage - minHealth
        : MathF.Round(damageShield * damage + damage));

    /// <summary>Counts from one number to the other; for those who wait for it.</summary>
    public Routine DoRunLabel(int from, int to, bool fontChange) => Start(Count(from, to, fontChange));

    Routine Start(IEnumerator<Wait> steps)
    {
        running?.Stop();
        return running = Run(steps);
    }

    IEnumerator<Wait> ShowPlain(int damage)
    {
        Begin(damage);
        yield return Node.ScaleTo(Full, 0.18f).With(Ease.OutBack);
        yield return Wait.Seconds(Stays);
        Leave();
    }

    // What brings it is on its way first.
    IEnumerator<Wait> ShowGain(int gain)
    {
        yield return Wait.Seconds(Flight.Seconds);
        Begin(gain);
        (burst.Active, damageLabel.Style, damageLabel.Text, Angle) = (false, gainFont, $"+{gain:#,##0}", 0);
        yield return Node.ScaleTo(1, 0.18f).With(Ease.OutBack);
        yield return Wait.Seconds(Stays);
        Leave();
    }

    IEnumerator<Wait> Count(int from, int to, bool changeFont)
    {
        Begin(from);
        Node.ScaleTo(Full, 0.18f).With(Ease.OutBack);
        for (var i = 0; i < Holds; i++) yield return Wait.Frame;
        if (changeFont) damageLabel.Style = from < to ? increasedFont : decreasedFont;
        for (var share = 0f; from != to && share < 1;)
        {
            share = Math.Min(1, share + Time.Delta);
            SetAmount(float.Lerp(from, to, share));
            yield return Wait.Frame;
        }
        Scale = 1.25f * Full;
        Node.ScaleTo(Full, 0.2f);
        leaving = After(Stays / 2, Leave);
    }

    public void SetAmount(float amount)
    {
        current = amount;
        damageLabel.Text = $"{(int)amount:#,##0}";
        var wide = Math.Max(0.9f, 0.9f * damageLabel.Width / BurstRoom);
        burst.Node.Scale = new(wide, Math.Min(wide, BurstHigh), 1);
    }

    void Begin(int amount)
    {
        // A hit that follows at once takes the place of the one before, which may be rising already.
        Node.StopTweens();
        leaving?.Stop();
        Place = home;
        (burst.Active, damageLabel.Style) = (true, normalDamageFont);
        SetAmount(amount);
        (Alpha, Scale, Angle) = (1, 0.3f, Chance.Range(-7f, 7f));
    }

    void Leave()
    {
        Node.MoveTo(home + new Vector2(0, Rises), 0.25f).With(Ease.InQuad);
        Node.FadeTo(0, 0.25f).Then(() => Place = home);
    }
}
