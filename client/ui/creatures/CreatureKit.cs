using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Text.Json;
using System.Xml;
using Engine;
using SkiaSharp;

namespace Brindlecove;

enum StrokeKind { Form, In, Inline, Line }

/// <summary>One path of a part, still without its colours.</summary>
sealed record KitPath(StrokeKind Kind, string Color, string? View, float Depth, float StrokeWidth, SKPath Path)
{
    public bool Shows(bool far) => View is null || View == "far" == far;
}

/// <summary>A body, an arm, a hat: its paths in painting order and the points by which other parts hang on it.</summary>
sealed class KitPart
{
    public required List<KitPath> Paths { get; init; }
    public required Dictionary<string, Vector2> Points { get; init; }

    /// <summary>The point for this view, when the part has it.</summary>
    public bool TryPoint(string name, bool far, out Vector2 point) =>
        (far && Points.TryGetValue(name + "-far", out point)) || Points.TryGetValue(name, out point);
}

/// <summary>The parts, colours and layers that all creatures are made of. Each part is read once, on whichever thread asks first.</summary>
static class CreatureKit
{
    static readonly ConcurrentDictionary<string, Lazy<KitPart?>> parts = new();
    static readonly Lazy<Dictionary<string, SKColor[]>> palette = new(ReadPalette);
    static readonly Lazy<Dictionary<string, Dictionary<string, int?>>> layers = new(ReadLayers);

    public static KitPart? Part(string name) => parts.GetOrAdd(name, static name => new(() => Read(name))).Value;

    /// <summary>Light, base and shade.</summary>
    public static SKColor[] Ramp(string name) => palette.Value.TryGetValue(name, out var ramp) ? ramp : palette.Value["ink"];

    /// <summary>Where a part belongs in the order of painting; none when this view does not show it.</summary>
    public static int? Layer(string at, bool far) => layers.Value[far ? "far" : "near"].TryGetValue(at, out var layer) ? layer : 0;

    // The parts use paths and circles only, and reading just these is many times faster than a whole SVG reader.
    static KitPart? Read(string name)
    {
        if (Resources.Text($"creatures/kit/{name}.svg") is not { } text)
        {
            Log.Error($"There is no creature part {name}");
            return null;
        }
        var part = new KitPart { Paths = [], Points = [] };
        using var xml = XmlReader.Create(new StringReader(text));
        while (xml.Read())
        {
            if (xml.NodeType != XmlNodeType.Element) continue;
            if (xml.Name == "circle" && xml["id"] is { } id) part.Points[id] = new Vector2(Number(xml["cx"]), Number(xml["cy"]));
            if (xml.Name != "path" || xml["data-k"] is not { } kind) continue;
            part.Paths.Add(new KitPath(
                kind switch { "form" => StrokeKind.Form, "in" => StrokeKind.In, "inline" => StrokeKind.Inline, _ => StrokeKind.Line },
                xml["data-c"] ?? "main", xml["data-view"], xml["data-depth"] is { } depth ? Number(depth) : 9,
                Number(xml["stroke-width"]), SKPath.ParseSvgPathData(xml["d"] ?? "") ?? new SKPath()));
        }
        return part;
    }

    static float Number(string? text) => text is null ? 0 : float.Parse(text, CultureInfo.InvariantCulture);

    static Dictionary<string, SKColor[]> ReadPalette() =>
        JsonSerializer.Deserialize<Dictionary<string, string[]>>(Resources.Text("creatures/kit/palette.json") ?? "{}")!
            .ToDictionary(ramp => ramp.Key, ramp => Array.ConvertAll(ramp.Value, SKColor.Parse));

    static Dictionary<string, Dictionary<string, int?>> ReadLayers() =>
        JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, int?>>>(Resources.Text("creatures/kit/layers.json") ?? "{}")!;
}
