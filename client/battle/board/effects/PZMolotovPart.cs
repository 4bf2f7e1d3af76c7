using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>One flame of a molotov on its way to a gem.</summary>
sealed class PZMolotovPart : Sprite
{
    /// <summary>Seconds between two that are heard; two molotovs throw more of them than that.</summary>
    const float Apart = 0.08f;

    static double lastHeard;

    Vector2 from, to;
    float age, delay, seconds;

    public PZMolotovPart() : base("molotovflame")
    {
        (Alpha, Touchable) = (0, false);
    }

    public bool IsFlying { get; private set; }

    public void Fly(Vector2 from, Vector2 to, float delay, float seconds)
    {
        (this.from, this.to, this.delay, this.seconds, age, IsFlying) = (from, to, delay, Math.Max(seconds, 0.01f), 0, true);
        Place = from;
    }

    public void Animate(float seconds, Particles over)
    {
        if (!IsFlying) return;
        age += seconds;
        if (age < delay) return;
        if (Alpha == 0) SetOff();
        var share = Math.Min((age - delay) / this.seconds, 1);
        // A little bow makes many of them a fountain.
        var side = new Vector2(from.Y - to.Y, to.X - from.X) * 0.18f * 4 * share * (1 - share);
        Place = Vector2.Lerp(from, to, share) + side;
        Scale = 0.8f + 0.5f * MathF.Sin(share * MathF.PI);
        over.Burst(BoardEffects.Cinders, Place, 1);
        if (share >= 1) Stop();
    }

    void SetOff()
    {
        Alpha = 1;
        if (Math.Abs(Time.Now - lastHeard) < Apart) return;
        lastHeard = Time.Now;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.rainbowParticleFire);
    }

    public void Stop() => (IsFlying, Alpha) = (false, 0);
}
