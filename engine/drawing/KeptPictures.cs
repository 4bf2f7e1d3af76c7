using SkiaSharp;
using Svg.Skia;

namespace Engine;

/// <summary>
/// Reads vector pictures, and keeps them beside the program in Skia's own form. The first SVG of a run takes a quarter of a second,
/// a kept picture a millisecond: it decides how soon the first picture is there.
/// </summary>
static class KeptPictures
{
    public static SKPicture Read(string file)
    {
        var kept = Path.Combine(AppContext.BaseDirectory, "pictures", Path.GetFileNameWithoutExtension(file) + ".skp");
        if (File.GetLastWriteTimeUtc(kept) > File.GetLastWriteTimeUtc(file) && Restore(kept) is { } known) return known;
        var picture = new SKSvg().Load(file) ?? throw new InvalidDataException($"{file} is no picture");
        Task.Run(() => Keep(picture, kept));
        return picture;
    }

    static SKPicture? Restore(string kept)
    {
        using var data = SKData.Create(kept);
        return data is null ? null : SKPicture.Deserialize(data);
    }

    static void Keep(SKPicture picture, string kept)
    {
        try
        {
            using var data = picture.Serialize();
            Files.Write(kept, data.AsSpan());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // An installed program may not write beside itself; it reads the originals each time.
        }
    }
}
