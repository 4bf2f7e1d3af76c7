/*
 * Runs up to 96 explosions at once in an array made once, of which the first count entries are
 * live. Add appends one, Animate ages them all and drops those that are over, and Paint draws the
 * rest by age alone. Nothing moves on unless Animate is called with the time passed.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Explosions of any size, from the first spark to the last smoke.</summary>
sealed class Explosions : Visual
{
    struct Explosion
    {
        public Vector2 Place;
        public float Age, Size;
    }

    const float Seconds = 0.36f;

    static readonly Art[] frames = [.. Enumerable.Range(1, 5).Select(number => Art.Find($"explosion{number}"))];

    readonly Explosion[] all = new Explosion[96];
    int count;

    public Explosions() => Snaps = false;

    /// <param name="size">In cells.</param>
    public void Add(Vector2 place, float size)
    {
        if (count < all.Length) all[count++] = new() { Place = place, Size = size * PZPuzzleManager.SPACE_SIZE / 175 };
    }

    public void Clear() => count = 0;

    public void Animate(float seconds)
    {
        if (count == 0) return;
        for (var i = count - 1; i >= 0; i--)
        {
            all[i].Age += seconds;
            // The last live entry fills the gap. Going backwards, it has already been aged in this
            // pass, so none is skipped or aged twice.
            if (all[i].Age >= Seconds) all[i] = all[--count];
        }
        Changed();
    }

    protected override float Reach => 2000;

    protected override void Paint(Painter painter, Color tint)
    {
        var outer = painter.Matrix;
        foreach (ref readonly var explosion in all.AsSpan(0, count))
        {
            var share = explosion.Age / Seconds;
            // Halfway, 0.5 * 5 gives index 2, the third picture.
            var art = frames[Math.Min((int)(share * frames.Length), frames.Length - 1)];
            painter.Matrix = Matrix3x2.CreateScale(explosion.Size * (0.85f + 0.3f * share)) * Matrix3x2.CreateTranslation(explosion.Place.X, -explosion.Place.Y) * outer;
            // Full until three quarters of its time, then it fades: at a share of 0.9 the factor
            // is 0.4.
            painter.Draw(art, Box.Around(Vector2.Zero, art.Size), tint.WithAlpha(tint.A * Math.Min(1, 4 - 4 * share)));
        }
        painter.Matrix = outer;
    }
}
