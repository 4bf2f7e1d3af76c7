using System.Numerics;
using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;
using SkiaSharp;

namespace Engine;

/// <summary>What is known of a picture besides its lines, in units of the interface, counted from its top left corner.</summary>
/// <param name="Slice">Nine-slice margins: left, top, right, bottom.</param>
/// <param name="Cell">Where it stands in a town, in cells.</param>
/// <param name="Sign">The middle of the sign on a piece of the map.</param>
/// <param name="Lettering">The room for letters on a sign.</param>
/// <param name="Pivot">For a part of a picture that moves: the point around which it does.</param>
public readonly record struct ArtMarks(Vector2 Size, Vector2 Anchor, Vector4 Slice, Vector2 Cell, Vector2 Sign, Box Lettering, Vector2 Pivot);

/// <summary>A moving picture: frames shown one after the other, or layers that lie over each other.</summary>
public sealed record ArtMotion(string[] Frames, string[] Layers, float FramesPerSecond, bool Loops);

/// <summary>
/// All vector pictures in one file, in the form that Skia reads fastest. The table at the start is read when the pack is opened,
/// each picture when it is wanted.
/// </summary>
public sealed class ArtPack
{
    const int Format = 0x32545241;

    readonly SafeFileHandle file;
    readonly Dictionary<string, (ArtMarks Marks, long Start, int Length)> pictures = new(2048);
    readonly Dictionary<string, string> aliases = [];
    readonly Dictionary<string, ArtMotion> motions = [];

    public ArtPack(string path)
    {
        file = File.OpenHandle(path);
        var head = MemoryMarshal.Cast<byte, int>(Read(0, 8));
        if (head[0] != Format) throw new InvalidDataException($"{path} holds no pictures that this version can read");
        using var table = new BinaryReader(new MemoryStream(Read(8, head[1])));
        var start = 8L + head[1];
        for (var left = table.ReadInt32(); left > 0; left--)
        {
            var (name, marks, length) = (table.ReadString(), ReadMarks(table), table.ReadInt32());
            pictures.Add(name, (marks, start, length));
            start += length;
        }
        for (var left = table.ReadInt32(); left > 0; left--) aliases.Add(table.ReadString(), table.ReadString());
        for (var left = table.ReadInt32(); left > 0; left--)
            motions.Add(table.ReadString(), new ArtMotion(ReadNames(table), ReadNames(table), table.ReadSingle(), table.ReadBoolean()));
    }

    public IReadOnlyCollection<string> Names => pictures.Keys;

    public bool TryFind(string name, out ArtMarks marks)
    {
        var known = pictures.TryGetValue(name, out var found);
        marks = found.Marks;
        return known;
    }

    /// <summary>The other name of the same picture.</summary>
    public string? Alias(string name) => aliases.GetValueOrDefault(name);

    public ArtMotion? Motion(string name) => motions.GetValueOrDefault(name);

    /// <summary>The lines of a picture that is in the pack. Any thread may ask.</summary>
    public SKPicture Load(string name)
    {
        var (_, start, length) = pictures[name];
        using var data = SKData.CreateCopy(Read(start, length));
        return SKPicture.Deserialize(data) ?? throw new InvalidDataException($"The picture {name} cannot be read");
    }

    /// <summary>Writes a pack.</summary>
    public static void Write(Stream file, IReadOnlyCollection<(string Name, ArtMarks Marks, byte[] Picture)> pictures,
        IReadOnlyDictionary<string, string> aliases, IReadOnlyDictionary<string, ArtMotion> motions)
    {
        var bytes = new MemoryStream();
        using var table = new BinaryWriter(bytes);
        table.Write(pictures.Count);
        foreach (var (name, marks, picture) in pictures)
        {
            table.Write(name);
            table.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<ArtMarks>(in marks)));
            table.Write(picture.Length);
        }
        table.Write(aliases.Count);
        foreach (var (name, other) in aliases)
        {
            table.Write(name);
            table.Write(other);
        }
        table.Write(motions.Count);
        foreach (var (name, motion) in motions)
        {
            table.Write(name);
            WriteNames(table, motion.Frames);
            WriteNames(table, motion.Layers);
            table.Write(motion.FramesPerSecond);
            table.Write(motion.Loops);
        }
        file.Write(MemoryMarshal.AsBytes<int>([Format, (int)bytes.Length]));
        bytes.WriteTo(file);
        foreach (var (_, _, picture) in pictures) file.Write(picture);
    }

    byte[] Read(long start, int length)
    {
        var bytes = new byte[length];
        for (var read = 0; read < length;)
        {
            var more = RandomAccess.Read(file, bytes.AsSpan(read), start + read);
            if (more == 0) throw new EndOfStreamException("The pack of pictures ends too soon");
            read += more;
        }
        return bytes;
    }

    static unsafe ArtMarks ReadMarks(BinaryReader table) => MemoryMarshal.Read<ArtMarks>(table.ReadBytes(sizeof(ArtMarks)));

    static string[] ReadNames(BinaryReader table)
    {
        var names = new string[table.ReadInt32()];
        for (var i = 0; i < names.Length; i++) names[i] = table.ReadString();
        return names;
    }

    static void WriteNames(BinaryWriter table, string[] names)
    {
        table.Write(names.Length);
        foreach (var name in names) table.Write(name);
    }
}
