using System.Collections.Concurrent;
using System.Numerics;
using SkiaSharp;

namespace Engine;

// The pictures that ship with the game, by name.
public sealed partial class Art
{
    static readonly ConcurrentDictionary<string, Lazy<Art?>> known = new();
    static readonly ConcurrentDictionary<string, Lazy<Art>> marks = new();
    static readonly Lazy<ArtPack?> pack = new(OpenPack);

    /// <summary>Puts together what is in no file: the game may bring pictures of its own making. Called from any thread, once for each name.</summary>
    public static Func<string, Art?>? Maker { get; set; }

    /// <summary>An empty picture, for places where there may be one.</summary>
    public static Art Nothing { get; } = new() { Name = "nothing", Size = Vector2.Zero, Picture = Record(Vector2.Zero, _ => { }) };

    /// <summary>The picture of this name, from any thread. One that there is not is reported, once, and seen as a small mark.</summary>
    public static Art Find(string name) => Known(name) ?? marks.GetOrAdd(name, static name => new(() => Missing(name))).Value;

    /// <summary>Whether there is a picture of this name.</summary>
    public static bool Has(string name) => Known(name) is not null;

    /// <summary>The frames or layers behind a name; none for a picture that does not move.</summary>
    public static ArtMotion? Motion(string name)
    {
        while (pack.Value?.Alias(name) is { } other) name = other;
        return pack.Value?.Motion(name) ?? (IsController(name, out var still) ? Motion(still) : null);
    }

    /// <summary>Records a picture; what it draws counts from its top left corner.</summary>
    public static SKPicture Record(Vector2 size, Action<SKCanvas> draw)
    {
        using var recorder = new SKPictureRecorder();
        draw(recorder.BeginRecording(SKRect.Create(size.X, size.Y)));
        return recorder.EndRecording();
    }

    // Each is looked for by one thread, while others may look for others: putting a creature together takes its time.
    static Art? Known(string name) => known.GetOrAdd(name, static name => new(() => Look(name))).Value;

    static Art? Look(string name)
    {
        if (name is "" or "nothing") return Nothing;
        if (pack.Value is not { } all) return null;
        if (all.TryFind(name, out var marks)) return new Art(name, marks, () => Load(all, name));
        if (all.Alias(name) is { } other) return Known(other);
        // A moving picture shown as a still is its first frame, or all its layers.
        if (all.Motion(name) is { } motion) return motion.Layers.Length > 0 ? Lay(name, motion.Layers) : Known(motion.Frames[0]);
        return Maker?.Invoke(name) ?? (IsController(name, out var still) ? Known(still) : null);
    }

    // "dustController" is the moving version of "dust".
    static bool IsController(string name, out string still)
    {
        const string ending = "Controller";
        var isOne = name.EndsWith(ending, StringComparison.Ordinal);
        still = isOne ? name[..^ending.Length] : name;
        return isOne;
    }

    static Art Lay(string name, string[] layers)
    {
        var pieces = layers.Select(Find).ToList();
        var anchor = pieces.Aggregate(Vector2.Zero, (most, piece) => Vector2.Max(most, piece.Anchor));
        var size = pieces.Aggregate(Vector2.Zero, (most, piece) => Vector2.Max(most, anchor - piece.Anchor + piece.Size));
        return new Art
        {
            Name = name, Size = size, Anchor = anchor,
            Picture = Record(size, canvas =>
            {
                foreach (var piece in pieces) canvas.DrawPicture(piece.Picture, anchor.X - piece.Anchor.X, anchor.Y - piece.Anchor.Y);
            }),
        };
    }

    static SKPicture Load(ArtPack all, string name)
    {
        try { return all.Load(name); }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error($"The picture {name} cannot be read", error);
            return missing;
        }
    }

    static ArtPack? OpenPack()
    {
        var path = Path.Combine(AppContext.BaseDirectory, "art.pack");
        try { return new ArtPack(path); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Error("The pictures cannot be read", error);
            return null;
        }
    }

    static readonly Vector2 missingSize = new(24, 24);
    static readonly SKPicture missing = Record(missingSize, canvas =>
    {
        using var paint = PaintBox.New(smooth: true);
        paint.Color = new SKColor(0xfff24ab8);
        canvas.DrawRoundRect(2, 2, 20, 20, 5, 5, paint);
        (paint.Color, paint.StrokeWidth, paint.StrokeCap) = (SKColors.White, 3, SKStrokeCap.Round);
        canvas.DrawLine(8, 8, 16, 16, paint);
        canvas.DrawLine(16, 8, 8, 16, paint);
    });

    static Art Missing(string name)
    {
        Log.Error($"There is no picture called \"{name}\"");
        return new Art { Name = name, Size = missingSize, Anchor = missingSize / 2, Picture = missing };
    }
}
