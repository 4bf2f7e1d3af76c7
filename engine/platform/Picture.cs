using SkiaSharp;

namespace Engine;

/// <summary>One picture of the running game: the world, and the interface over it.</summary>
public static class Picture
{
    static readonly Painter painter = new();

    public static void Draw(SKSurface surface)
    {
        painter.Begin(surface);
        try
        {
            if (!Ui.IsCovered) World.Draw(painter);
            Ui.Draw(painter);
        }
        catch (Exception error)
        {
            Log.Error("A picture could not be finished", error);
        }
        painter.End();
    }
}
