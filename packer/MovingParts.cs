using System.Numerics;
using System.Xml.Linq;
using Engine;
using SkiaSharp;
using Svg.Skia;

/// <summary>
/// Takes a drawing apart whose groups say how they move (data-moves="sways"). Beside the whole picture the pack then holds the still rest, NAME.still, and each
/// of the groups, with all their names under NAME.parts.
/// </summary>
sealed class MovingParts
{
    const string Mark = "data-moves";

    /// <summary>Only seen for a moment: not in the whole picture.</summary>
    const string Blink = "blinks";

    readonly string name;
    readonly ArtMarks marks;
    readonly XDocument drawing;

    MovingParts(string name, in ArtMarks marks, XDocument drawing) => (this.name, this.marks, this.drawing) = (name, marks, drawing);

    /// <summary>None for a drawing of which nothing moves.</summary>
    public static MovingParts? Of(string file, string name, in ArtMarks marks)
    {
        var text = File.ReadAllText(file);
        return text.Contains(Mark, StringComparison.Ordinal) ? new(name, marks, XDocument.Parse(text)) : null;
    }

    public SKPicture Whole() => Draw(group => Motion(group) == Blink);

    public IEnumerable<(string, ArtMarks, byte[])> Pictures()
    {
        using var still = Draw(group => Motion(group) is not null);
        yield return ($"{name}.still", marks, Bytes(still));
        for (var i = 0; i < Count; i++) yield return Part(i);
    }

    /// <summary>The rest first, then the parts from below to above. Their names end with the way they move.</summary>
    public ArtMotion Layers => new([], [$"{name}.still", .. Enumerable.Range(0, Count).Select(PartName)], 12, true);

    int Count => Groups(drawing).Count();

    string PartName(int index) => $"{name}.{index}.{Motion(Groups(drawing).ElementAt(index))}";

    (string, ArtMarks, byte[]) Part(int index)
    {
        var copy = new XDocument(drawing);
        var part = Groups(copy).ElementAt(index);
        var pivot = Pivot(part);
        foreach (var above in part.AncestorsAndSelf().Where(element => element.Parent is not null)) above.ElementsBeforeSelf().Concat(above.ElementsAfterSelf()).ToList().ForEach(static other => other.Remove());
        using var alone = Load(copy);
        var box = Seen(alone);
        using var cut = Record(box, canvas => canvas.DrawPicture(alone, -box.Left, -box.Top));
        var corner = new Vector2(box.Left, box.Top);
        return (PartName(index), new ArtMarks(new(box.Width, box.Height), marks.Anchor - corner, default, default, default, default, pivot - corner), Bytes(cut));
    }

    SKPicture Draw(Func<XElement, bool> isLeftOut)
    {
        var copy = new XDocument(drawing);
        foreach (var group in Groups(copy).Where(isLeftOut).ToList()) group.Remove();
        return Load(copy);
    }

    static IEnumerable<XElement> Groups(XDocument from) => from.Descendants().Where(element => Motion(element) is not null);

    static string? Motion(XElement element) => (string?)element.Attribute(Mark);

    /// <summary>The origin of the group, or the point that it names, counted from the picture's upper left corner.</summary>
    static Vector2 Pivot(XElement part)
    {
        var point = Numbers((string?)part.Attribute("data-pivot")) is [var x, var y] ? new Vector2(x, y) : Vector2.Zero;
        foreach (var element in part.AncestorsAndSelf())
            if ((string?)element.Attribute("transform") is { } transform) point = Vector2.Transform(point, Place(transform));
        return point - (Numbers((string?)part.Document!.Root!.Attribute("viewBox")) is [var left, var top, ..] ? new Vector2(left, top) : Vector2.Zero);
    }

    static Matrix3x2 Place(string transform)
    {
        var open = transform.IndexOf('(');
        return (transform[..open], Numbers(transform[(open + 1)..transform.IndexOf(')')])) switch
        {
            ("matrix", [var a, var b, var c, var d, var e, var f]) => new(a, b, c, d, e, f),
            ("translate", [var x]) => Matrix3x2.CreateTranslation(x, 0),
            ("translate", [var x, var y]) => Matrix3x2.CreateTranslation(x, y),
            _ => throw new InvalidDataException($"What moves stands in a group with a matrix or translate, not {transform}"),
        };
    }

    static float[] Numbers(string? list) =>
        [.. (list ?? "").Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(number => float.Parse(number, System.Globalization.CultureInfo.InvariantCulture))];

    /// <summary>Where the picture shows anything, in whole units with a little room around it.</summary>
    static SKRectI Seen(SKPicture picture)
    {
        var (width, height) = ((int)MathF.Ceiling(picture.CullRect.Width), (int)MathF.Ceiling(picture.CullRect.Height));
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.DrawPicture(picture);
        canvas.Flush();
        var pixels = bitmap.GetPixelSpan();
        var box = new SKRectI(width, height, 0, 0);
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                if (pixels[y * bitmap.RowBytes + x] > 0) box = new(Math.Min(box.Left, x), Math.Min(box.Top, y), Math.Max(box.Right, x + 1), Math.Max(box.Bottom, y + 1));
        return new(box.Left - 1, box.Top - 1, box.Right + 1, box.Bottom + 1);
    }

    static SKPicture Record(SKRectI box, Action<SKCanvas> draw)
    {
        using var recorder = new SKPictureRecorder();
        draw(recorder.BeginRecording(SKRect.Create(box.Width, box.Height)));
        return recorder.EndRecording();
    }

    // What is loaded lives as long as its picture does.
    static SKPicture Load(XDocument drawing) => new SKSvg().FromSvg(drawing.ToString(SaveOptions.DisableFormatting)) ?? throw new InvalidDataException("A part that moves shows nothing");

    static byte[] Bytes(SKPicture picture)
    {
        using var data = picture.Serialize();
        return data.ToArray();
    }
}
