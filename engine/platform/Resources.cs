using System.Text;

namespace Engine;

/// <summary>What ships with the game, by its path below <c>assets/</c>; the file's ending may be left out.</summary>
public static class Resources
{
    /// <summary>The folder that holds all of it.</summary>
    public static string Folder { get; set; } = Find(AppContext.BaseDirectory) ?? Find(Directory.GetCurrentDirectory()) ?? "assets";

    public static string? Text(string path) => Bytes(path) is { } bytes ? Encoding.UTF8.GetString(bytes.AsSpan(StartsWithMark(bytes) ? 3 : 0)) : null;

    /// <summary>The content, or none when there is none; a file that cannot be read is reported, and the game goes on without it.</summary>
    public static byte[]? Bytes(string path)
    {
        if (PathOf(path) is not { } file) return null;
        try { return File.ReadAllBytes(file); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The resource {path} cannot be read", error);
            return null;
        }
    }

    /// <summary>The file behind a path, or none. Only what lies below the folder can be asked for.</summary>
    public static string? PathOf(string path)
    {
        var file = Path.GetFullPath(Path.Combine(Folder, path));
        if (!file.StartsWith(Path.GetFullPath(Folder) + Path.DirectorySeparatorChar, StringComparison.Ordinal)) return null;
        if (File.Exists(file)) return file;
        var folder = Path.GetDirectoryName(file)!;
        return Directory.Exists(folder) ? Directory.EnumerateFiles(folder, Path.GetFileName(file) + ".*").Order().FirstOrDefault() : null;
    }

    static bool StartsWithMark(byte[] bytes) => bytes is [0xEF, 0xBB, 0xBF, ..];

    // While the game is being built the folder lies beside the projects, further up than the program.
    static string? Find(string start)
    {
        for (var folder = new DirectoryInfo(start); folder is not null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "assets", "index.json"))) return Path.Combine(folder.FullName, "assets");
        return null;
    }
}
