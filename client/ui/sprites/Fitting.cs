using System.Numerics;
using Engine;

namespace Brindlecove;

public static class Fitting
{
    /// <summary>Makes a picture smaller as a whole until it fits into a room; never larger. Written behind it in a tree.</summary>
    public static T Within<T>(this T widget, float width, float height) where T : Widget
    {
        widget.MakePixelPerfect();
        var share = Math.Min(1, Math.Min(width / Math.Max(1, widget.Width), height / Math.Max(1, widget.Height)));
        if (share < 1) widget.Size = new Vector2(widget.Width, widget.Height) * share;
        return widget;
    }
}
