using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Half of a rocket: it flies from its cell over the edge of the board, with a white trail behind it.</summary>
sealed class PZRocket : Sprite
{
    const float Cell = PZPuzzleManager.SPACE_SIZE, TrailHeight = 22, TrailTime = 0.12f;

    readonly ColorBox trail = new(Color.White.WithAlpha(0.45f)) { Radius = TrailHeight / 2, Pivot = new(1, 0.5f), Height = TrailHeight, Touchable = false };
    Vector2 from, way;
    float age, seconds;

    public PZRocket() : base("rocketflight")
    {
        Size = new(125, 65);
        Alpha = 0;
        Touchable = false;
        Children.Add(trail);
    }

    public bool IsFlying { get; private set; }

    /// <param name="cells">The way to the edge; its trail goes out after it.</param>
    public void Fire(Vector2 from, Vector2 way, int cells)
    {
        (this.from, this.way, age, seconds) = (from, way, 0, (cells + 2) / PZGemAnimationUtil.RocketSpeed);
        Angle = way.X < 0 ? 180 : 90 * way.Y;
        // The light falls on it from above either way.
        Node.Scale = new(1, way.X < 0 ? -1 : 1, 1);
        (IsFlying, Alpha) = (true, 1);
        Animate(0, null);
    }

    public void Animate(float seconds, Particles? over)
    {
        if (!IsFlying) return;
        age += seconds;
        var flown = age * PZGemAnimationUtil.RocketSpeed * Cell;
        Place = from + way * flown;
        trail.Width = Math.Max(flown, 1);
        if (age < this.seconds - TrailTime) over?.Burst(BoardEffects.Smoke, Place - way * 50, 1);
        Alpha = Math.Clamp((this.seconds - age) / TrailTime, 0, 1);
        if (age >= this.seconds) Stop();
    }

    public void Stop() => (IsFlying, Alpha) = (false, 0);
}
