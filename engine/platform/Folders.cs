namespace Engine;

/// <summary>Where the game keeps its files, in the place each operating system has for them.</summary>
public static class Folders
{
    static string? chosen;

    /// <summary>What must last: settings and saved data.</summary>
    public static string Persistent =>
        Make(chosen ?? Path.Combine(Special(Environment.SpecialFolder.LocalApplicationData), Application.Name));

    /// <summary>What can be fetched or made again.</summary>
    public static string Cache => Make(chosen is not null ? Path.Combine(chosen, "cache") : SystemCache());

    /// <summary>Keeps everything below another folder from now on.</summary>
    public static void MoveTo(string folder)
    {
        Preferences.Save();
        chosen = Path.GetFullPath(folder);
        Preferences.Reload();
    }

    /// <summary>
    /// Keeps a second run of the program from writing into the same folder, until disposed. Nothing when one is there already; a folder
    /// that cannot be written at all is an error.
    /// </summary>
    public static IDisposable? Claim()
    {
        try
        {
            return new FileStream(Path.Combine(Persistent, "in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when (IsTaken(error))
        {
            return null;
        }
    }

    // What Windows, Linux and macOS answer when another program holds the file.
    static bool IsTaken(IOException error) => (error.HResult & 0xffff) is 32 or 11 or 35;

    static string SystemCache()
    {
        if (OperatingSystem.IsWindows()) return Path.Combine(Special(Environment.SpecialFolder.LocalApplicationData), Application.Name, "Cache");
        var home = Special(Environment.SpecialFolder.UserProfile);
        if (OperatingSystem.IsMacOS()) return Path.Combine(home, "Library/Caches", Application.Name);
        var caches = Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { Length: > 0 } set ? set : Path.Combine(home, ".cache");
        return Path.Combine(caches, Application.Name);
    }

    // Without this option the runtime gives nothing for a folder that is not there yet, as on a fresh machine.
    static string Special(Environment.SpecialFolder folder) =>
        Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);

    // Whoever reads the id of this device can play as its player.
    static string Make(string folder)
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
        else Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        return folder;
    }
}
