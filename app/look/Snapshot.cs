using Engine;
using SkiaSharp;

namespace Brindlecove.App;

/// <summary>Pictures of the running game as PNG files.</summary>
static class Snapshot
{
    public static byte[] Png()
    {
        using var image = Robot.Stage.Capture();
        return Encode(image);
    }

    /// <summary>Twelve pictures of the next seconds in rows of four, each a quarter of the width.</summary>
    public static byte[] Film(float seconds)
    {
        const int across = 4, count = 12;
        using var sheet = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height * (count / across) / across));
        sheet.Canvas.Scale(1f / across);
        for (var i = 0; i < count; i++)
        {
            using (var image = Robot.Stage.Capture())
                sheet.Canvas.DrawImage(image, i % across * Screen.Width, i / across * Screen.Height, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            Robot.Run(seconds / (count - 1));
        }
        using var film = sheet.Snapshot();
        return Encode(film);
    }

    static byte[] Encode(SKImage image)
    {
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        return data.ToArray();
    }
}
