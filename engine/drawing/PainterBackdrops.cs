using SkiaSharp;

namespace Engine;

// What is painted beside the frame, to be used again.
public sealed partial class Painter
{
    /// <summary>The part of the canvas that is painted now.</summary>
    SKRectI sight;

    SKRectI Everything => new(0, 0, size.Width, size.Height);

    /// <summary>What fills the picture, seen with the present matrix.</summary>
    public void Draw(Backdrop backdrop) => backdrop.Draw(this, Pixels, card, size);

    /// <summary>Paints a part of another canvas, and tells whether all of it was there in the size in which it is seen.</summary>
    internal bool PaintOn(SKCanvas other, SKRectI part, Action<Painter> paint)
    {
        var (frame, late, wasUnsettled) = (canvas, Atlas.Late, Atlas.IsUnsettled);
        (canvas, sight, countsPixels, Atlas.IsUnsettled) = (other, part, false, false);
        other.Save();
        other.ClipRect(part);
        other.Clear(SKColors.Black);
        paint(this);
        other.Restore();
        var isSharp = !Atlas.IsUnsettled && Atlas.Late == late;
        (canvas, sight, countsPixels, Atlas.IsUnsettled) = (frame, Everything, false, wasUnsettled || !isSharp);
        return isSharp;
    }
}
