using Com.Sorvik.Proto;
using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>A living Zindle on the ground, before the rays of its element, in a frame with round corners.</summary>
public sealed class Podium : Widget
{
    const float Radius = 18, Margin = 16, Ground = 44;

    static readonly SKPaint edge = new() { IsAntialias = true, IsStroke = true, StrokeWidth = 4, Color = new(Styles.Ink.ToArgb()) };

    readonly Creature creature;

    Art? land;

    public Podium(float width, float height)
    {
        Size = new(width, height);
        Children.Add(creature = new Creature(width - 2 * Margin, height - Ground - 2 * Margin) { Bottom = Ground });
    }

    public void Show(MonsterProto kind)
    {
        var element = kind.MonsterElement is >= Element.Fire and <= Element.Rock ? kind.MonsterElement : Element.Earth;
        land = Art.Find($"{element}grbackground".ToLowerInvariant());
        creature.Show(kind);
    }

    /// <summary>Only its shape, for one that is not there.</summary>
    public bool Dark { set => creature.Figure.Color = value ? Styles.Ink : Color.White; }

    /// <summary>Its shape glows so far, for one that is about to be.</summary>
    public float Dawn { set => creature.Figure.Color = Color.Mix(Styles.Ink, Styles.Lilac, value); }

    protected override void OnResize() => creature.Size = new(Width - 2 * Margin, Height - Ground - 2 * Margin);

    protected override void Paint(Painter painter, in Engine.Box box, Color tint)
    {
        if (land is null) return;
        var fades = tint.A < 1;
        if (fades) painter.PushFade(box, tint.A);
        var canvas = painter.Canvas;
        using var frame = new SKRoundRect(SKRect.Create(box.X + 2, box.Y + 2, box.Width - 4, box.Height - 4), Radius);
        canvas.Save();
        canvas.ClipRoundRect(frame, SKClipOperation.Intersect, true);
        // The land's horizon lies a little above the feet.
        var scale = Math.Max(Math.Max(box.Width / land.Size.X, box.Height / land.Size.Y), Ground / (0.11f * land.Size.Y));
        canvas.Translate(box.Center.X - land.Size.X / 2 * scale, box.Top - Ground - 0.88f * land.Size.Y * scale);
        canvas.Scale(scale);
        canvas.DrawPicture(land.Picture);
        canvas.Restore();
        canvas.DrawRoundRect(frame, edge);
        if (fades) painter.PopFade();
    }
}
