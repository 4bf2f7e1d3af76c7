/*
 * Draws a frame from back to front, leaving out the world when the interface covers it and going
 * through one shared backdrop while the world is still.
 */
using SkiaSharp;

namespace Engine;

/// <summary>One picture of the running game: the world, and the interface over it.</summary>
public static class Picture
{
    static readonly Painter painter = new();
    static readonly Backdrop still = new(DrawWorld);

    public static void Draw(SKSurface surface)
    {
        painter.Begin(surface);
        try
        {
            if (!Ui.IsCovered) DrawBehind();
            Ui.Draw(painter);
        }
        catch (Exception error)
        {
            Log.Error("A picture could not be finished", error);
        }
        painter.End();
    }

    static void DrawBehind()
    {
        if (World.IsStill)
        {
            painter.Draw(still);
            return;
        }
        // The same object is drawn again once the world is still, so Dispose must leave it usable.
        still.Dispose();
        DrawWorld(painter);
    }

    static void DrawWorld(Painter painter)
    {
        World.Draw(painter);
        Ui.DrawInWorld(painter);
    }
}
