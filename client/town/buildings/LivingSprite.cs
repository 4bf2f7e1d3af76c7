using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>A picture in the town of which something moves while it lives: flags wave, a heart beats, eyes blink. What moves, and how, its drawing tells.</summary>
public sealed class LivingSprite : WorldSprite, IUpdate
{
    readonly record struct Part(Art Art, Vector2 Pivot, Func<float, Matrix3x2?> Move);

    // So many of a kind that stand side by side must not move in step.
    readonly float ahead = Chance.Next() * 60;

    Art? known, still;
    Part[] parts = [];

    public LivingSprite() { }

    public LivingSprite(string name) : base(name) { }

    /// <summary>While it does not live, it is seen as it was drawn.</summary>
    public bool Lives
    {
        get;
        set { if (field != value) { field = value; Changed(); } }
    }

    /// <summary>A picture with all that moves in it, for those who prepare them.</summary>
    public static IEnumerable<string> PicturesOf(string name) => LayersOf(name).Prepend(name);

    // The rest first, then what moves.
    static string[] LayersOf(string name) => Art.Motion($"{name}.parts")?.Layers ?? [];

    void IUpdate.Update()
    {
        if (Art != known) TakeApart();
        if (Lives && parts.Length > 0) Changed();
    }

    void TakeApart()
    {
        known = Art;
        var layers = known is null ? [] : LayersOf(known.Name);
        still = layers.Length > 0 ? Engine.Art.Find(layers[0]) : null;
        parts = [.. layers.Skip(1).Select(name => Take(Engine.Art.Find(name)))];
    }

    static Part Take(Art art) => new(art, art.Pivot - art.Anchor, Motions.Named(art.Name[(art.Name.LastIndexOf('.') + 1)..]));

    protected override void Paint(Painter painter, Color tint)
    {
        if (!Lives || still is null || known != Art)
        {
            base.Paint(painter, tint);
            return;
        }
        painter.Draw(still, Vector2.Zero, tint);
        var (outer, snaps) = (painter.Matrix, painter.Snaps);
        var time = (float)(Time.Now % 3600) + ahead;
        foreach (ref readonly var part in parts.AsSpan())
        {
            if (part.Move(time) is not { } move) continue;
            // What rests lies on whole pixels, and costs less.
            painter.Snaps = snaps && move.IsIdentity;
            painter.Matrix = Matrix3x2.CreateTranslation(-part.Pivot) * move * Matrix3x2.CreateTranslation(part.Pivot) * outer;
            painter.Draw(part.Art, Vector2.Zero, tint);
        }
        (painter.Matrix, painter.Snaps) = (outer, snaps);
    }
}
