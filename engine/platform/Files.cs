namespace Engine;

/// <summary>Writes files so that a crash or a full disk never leaves half of one: aside first, then in one move to their place.</summary>
public static class Files
{
    public static void Write(string path, string text) => Write(path, System.Text.Encoding.UTF8.GetBytes(text));

    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var aside = $"{path}.{Guid.NewGuid():N}.new";
        try
        {
            using (var file = new FileStream(aside, FileMode.CreateNew, FileAccess.Write, FileShare.None, 0))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }
            File.Move(aside, path, overwrite: true);
        }
        catch
        {
            File.Delete(aside);
            throw;
        }
    }

    /// <summary>Renames a file that cannot be understood, so that nothing overwrites what might still be saved from it.</summary>
    public static void SetAside(string path, Exception cause)
    {
        var aside = $"{path}.{DateTime.Now:yyyyMMdd-HHmmss-fff}.broken";
        try
        {
            File.Move(path, aside);
            Log.Warn($"{path} cannot be read ({cause.Message}); it is kept as {aside}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} cannot be read, nor set aside", error);
        }
    }
}
