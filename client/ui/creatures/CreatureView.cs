using System.Numerics;
using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>How a creature looks out of its eyes right now.</summary>
public enum EyeLook { Open, Closed, Hurt, Happy }

/// <summary>A group of parts that turns around its own origin.</summary>
/// <param name="Parent">The limb it hangs on; -1 for the body.</param>
/// <param name="Rest">From this limb to its parent while nothing moves.</param>
readonly record struct Limb(string Name, int Parent, Matrix3x2 Rest);

/// <summary>A picture that moves with one limb. Its anchor is the limb's origin.</summary>
/// <param name="Look">Eyes are drawn only while the creature looks this way.</param>
readonly record struct Piece(int Limb, Art Art, EyeLook? Look);

/// <summary>How a creature is built, as far as its moves go by that.</summary>
/// <param name="Front">How much of its width lies before the middle.</param>
/// <param name="Hips">How high over the ground its body hangs.</param>
/// <param name="Back">How far trunk and head reach behind the middle.</param>
/// <param name="IsLong">Whether these are longer than high, as with most on four legs.</param>
readonly record struct Build(float Height, float Width, float Front, float Hips, float Back, bool IsLong);

/// <summary>One view of a creature, near or far: pieces in painting order. The ground is y = 0, the middle x = 0.</summary>
sealed class CreatureView
{
    public List<Limb> Limbs { get; } = [];
    public List<Piece> Pieces { get; } = [];

    /// <summary>Measured when all of it is there.</summary>
    public Build Build { get; set; }

    public Vector2 Eyes { get; set; }

    /// <summary>From a limb to the creature while nothing moves.</summary>
    public Matrix3x2 Standing(int limb)
    {
        var place = Limbs[limb].Rest;
        for (var above = Limbs[limb].Parent; above >= 0; above = Limbs[above].Parent) place *= Limbs[above].Rest;
        return place;
    }

    /// <summary>The whole creature, standing still, as one picture.</summary>
    public void Draw(SKCanvas canvas)
    {
        foreach (var piece in Pieces)
        {
            if (piece.Look is not (null or EyeLook.Open)) continue;
            canvas.Save();
            canvas.Concat(ToSkia(Standing(piece.Limb)));
            canvas.Translate(-piece.Art.Anchor.X, -piece.Art.Anchor.Y);
            canvas.DrawPicture(piece.Art.Picture);
            canvas.Restore();
        }
    }

    /// <summary>The box that holds all of it, or of some limbs, while it stands still.</summary>
    public SKRect Bounds(params ReadOnlySpan<string> limbs)
    {
        var all = SKRect.Empty;
        foreach (var piece in Pieces)
        {
            if (limbs.Length > 0 && !limbs.Contains(Limbs[piece.Limb].Name)) continue;
            var box = SKRect.Create(-piece.Art.Anchor.X, -piece.Art.Anchor.Y, piece.Art.Size.X, piece.Art.Size.Y);
            box = ToSkia(Standing(piece.Limb)).MapRect(box);
            all = all.IsEmpty ? box : SKRect.Union(all, box);
        }
        return all;
    }

    public static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}

/// <summary>Gathers the paths of one piece and finds out how much room they take.</summary>
sealed class PieceRecorder(int limb)
{
    readonly SKPictureRecorder recorder = new();
    SKCanvas? canvas;
    SKRect bounds = SKRect.Empty;

    public int Limb => limb;
    public SKCanvas Canvas => canvas ??= recorder.BeginRecording(SKRect.Create(-4096, -4096, 8192, 8192));

    public SKCanvas Enter(in Matrix3x2 place, SKPath path, float stroke)
    {
        var box = path.TightBounds;
        box.Inflate(stroke / 2, stroke / 2);
        box = CreatureView.ToSkia(place).MapRect(box);
        bounds = bounds.IsEmpty ? box : SKRect.Union(bounds, box);
        Canvas.Save();
        Canvas.Concat(CreatureView.ToSkia(place));
        return Canvas;
    }

    public Piece Finish(string name, EyeLook? look)
    {
        using var drawn = recorder.EndRecording();
        recorder.Dispose();
        // A little room keeps the soft edge of the outline.
        bounds = SKRect.Create(MathF.Floor(bounds.Left) - 1, MathF.Floor(bounds.Top) - 1, MathF.Ceiling(bounds.Width) + 3, MathF.Ceiling(bounds.Height) + 3);
        var size = new Vector2(bounds.Width, bounds.Height);
        return new Piece(limb, new Art
        {
            Name = name, Size = size, Anchor = new(-bounds.Left, -bounds.Top), Picture = Art.Record(size, page => page.DrawPicture(drawn, -bounds.Left, -bounds.Top)),
        }, look);
    }
}
