/*
 * Loads the drawings in parallel, splits those with moving groups into further pictures, and
 * writes all of them with the aliases and animations of index.json into the pack. Read fills the
 * layers as a side effect, so they are complete only after the parallel loop. Names are checked
 * before anything is written, and a failed check ends with exit code 1.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Text.Json;
using Engine;
using Svg.Skia;

// Packs the vector pictures of the asset folder into one file: packer ASSETS PACK
var (assets, pack) = (args[0], args[1]);
using var index = JsonDocument.Parse(File.ReadAllText(Path.Combine(assets, "index.json")));
var marks = index.RootElement.GetProperty("pictures");

// Ordinal order keeps the pack independent of the order in which the file system lists.
var files = Directory.GetFiles(assets, "*.svg", SearchOption.AllDirectories)
    .Where(file => !file.StartsWith(Path.Combine(assets, "creatures"), StringComparison.Ordinal))
    .Order(StringComparer.Ordinal).ToArray();
// Folders do not count in a name: a/tree.svg and b/tree.svg collide.
var twice = files.GroupBy(Name).FirstOrDefault(same => same.Count() > 1);
if (twice is not null) return Fail($"{string.Join(" and ", twice)} have the same name");

// One slot per file lets the workers write without a lock and keeps the order of the files.
var read = new (string, ArtMarks, byte[])[files.Length][];
var layers = new ConcurrentDictionary<string, ArtMotion>();
// Read is lazy; the spread runs it to its end here, inside the worker.
Parallel.For(0, files.Length, i => read[i] = [.. Read(files[i])]);
var pictures = read.SelectMany(static some => some).ToArray();

var aliases = index.RootElement.GetProperty("aliases").EnumerateObject().ToDictionary(alias => alias.Name, alias => alias.Value.GetString()!);
var motions = index.RootElement.GetProperty("animations").EnumerateObject().ToDictionary(motion => motion.Name, motion => Motion(motion.Value));
// The layers of moving parts are not merged yet, so they do not count as known names here.
foreach (var name in aliases.Values.Concat(motions.Values.SelectMany(motion => motion.Frames.Concat(motion.Layers))))
    if (name != "nothing" && !aliases.ContainsKey(name) && !motions.ContainsKey(name) && !files.Any(file => Name(file) == name) && !IsCreature(name))
        return Fail($"index.json speaks of {name}, which is not there");

// Sorted, as a concurrent dictionary promises no order; Add throws if an animation has the name
// already.
foreach (var (name, parts) in layers.OrderBy(parts => parts.Key, StringComparer.Ordinal)) motions.Add(name, parts);

// Written beside the old pack and moved only once closed, so a failed write leaves the old one in
// place.
using (var file = File.Create(pack + ".new")) ArtPack.Write(file, pictures, aliases, motions);
File.Move(pack + ".new", pack, overwrite: true);
return 0;

static string Name(string file) => Path.GetFileNameWithoutExtension(file);

static int Fail(string why)
{
    Console.Error.WriteLine($"error: {why}");
    return 1;
}

bool IsCreature(string name) => File.Exists(Path.Combine(assets, "creatures", "recipes", name + ".json"));

// The picture, and what moves of it.
IEnumerable<(string, ArtMarks, byte[])> Read(string file)
{
    using var svg = new SKSvg();
    var picture = svg.Load(file) ?? throw new InvalidDataException($"{file} is no picture");
    var known = Marks(Name(file), new Vector2(picture.CullRect.Width, picture.CullRect.Height));
    var parts = MovingParts.Of(file, Name(file), known);
    // With moving parts, the whole picture is drawn anew without the groups that blink.
    using var data = (parts?.Whole() ?? picture).Serialize();
    yield return (Name(file), known, data.ToArray());
    if (parts is null) yield break;
    layers[$"{Name(file)}.parts"] = parts.Layers;
    foreach (var part in parts.Pictures()) yield return part;
}

ArtMarks Marks(string name, Vector2 size)
{
    // A picture without an entry leaves an undefined element, for which Numbers gives empty lists:
    // 64 by 32 is then anchored at (32, 16).
    marks.TryGetProperty(name, out var own);
    return new ArtMarks(
        size, Numbers(own, "anchor") is [var x, var y] ? new(x, y) : size / 2,
        Numbers(own, "slice") is [var left, var top, var right, var bottom] ? new(left, top, right, bottom) : default,
        Numbers(own, "at") is [var cellX, var cellY] ? new(cellX, cellY) : default,
        Numbers(own, "sign") is [var signX, var signY] ? new(signX, signY) : default,
        Numbers(own, "text") is [var textX, var textY, var width, var height] ? new(textX, textY, width, height) : default, default);
}

static float[] Numbers(JsonElement own, string name) =>
    own.ValueKind == JsonValueKind.Object && own.TryGetProperty(name, out var list) ? [.. list.EnumerateArray().Select(number => number.GetSingle())] : [];

static ArtMotion Motion(JsonElement motion) => new(
    Names(motion, "frames"), Names(motion, "layers"),
    motion.TryGetProperty("fps", out var rate) ? rate.GetSingle() : 12,
    motion.TryGetProperty("loop", out var loop) && loop.GetBoolean());

static string[] Names(JsonElement motion, string name) =>
    motion.TryGetProperty(name, out var list) ? [.. list.EnumerateArray().Select(item => item.GetString()!)] : [];
