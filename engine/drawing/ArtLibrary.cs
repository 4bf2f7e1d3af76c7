using System.Numerics;
using System.Text.Json;

namespace Engine;

// The pictures of the asset folder, by name.
public sealed partial class Art
{
    static readonly Dictionary<string, Art?> known = [];
    static Dictionary<string, string>? files;
    static JsonElement index;

    /// <summary>The picture of this name; none when there is none.</summary>
    public static Art? Find(string name)
    {
        lock (known)
        {
            if (known.TryGetValue(name, out var art)) return art;
            if (files is null) ReadIndex();
            return known[name] = files!.TryGetValue(name, out var file) ? Load(name, file)
                : index.GetProperty("aliases").TryGetProperty(name, out var other) ? Find(other.GetString()!) : CreatureArt.Find(name);
        }
    }

    static void ReadIndex()
    {
        index = JsonDocument.Parse(Resources.Bytes("index.json") ?? "{}"u8.ToArray()).RootElement;
        files = Directory.EnumerateFiles(Resources.Folder, "*.svg", SearchOption.AllDirectories)
            .Where(file => !file.StartsWith(Path.Combine(Resources.Folder, "creatures"), StringComparison.Ordinal))
            .ToDictionary(file => Path.GetFileNameWithoutExtension(file));
    }

    static Art Load(string name, string file)
    {
        var picture = KeptPictures.Read(file);
        var size = new Vector2(picture.CullRect.Width, picture.CullRect.Height);
        var marks = index.GetProperty("pictures").TryGetProperty(name, out var found) ? found : default;
        return new Art
        {
            Name = name, Size = size, Picture = picture,
            Anchor = Numbers("anchor") is [var x, var y] ? new Vector2(x, y) : size / 2,
            Slice = Numbers("slice") is [var left, var top, var right, var bottom] ? new Vector4(left, top, right, bottom) : default,
        };

        float[] Numbers(string mark) =>
            marks.ValueKind == JsonValueKind.Object && marks.TryGetProperty(mark, out var list) ? [.. list.EnumerateArray().Select(number => number.GetSingle())] : [];
    }
}
