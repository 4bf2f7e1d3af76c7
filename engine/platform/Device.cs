using System.Net.NetworkInformation;

namespace Engine;

/// <summary>The machine the game runs on.</summary>
public static class Device
{
    static readonly Lock gate = new();

    /// <summary>Tells this installation from all others; made once and kept with the persistent files.</summary>
    public static string Id
    {
        get
        {
            var file = Path.Combine(Folders.Persistent, "device-id");
            lock (gate)
            {
                if (File.Exists(file) && File.ReadAllText(file).Trim() is { Length: > 0 } known) return known;
                var id = Guid.NewGuid().ToString("N");
                Files.Write(file, id);
                return id;
            }
        }
    }

    /// <summary>Set when the server runs on this machine: then the game is never offline.</summary>
    public static bool PlaysLocally { get; set; }

    /// <summary>Whether there is any network at all; it does not tell whether the server answers.</summary>
    public static bool IsOnline => PlaysLocally || NetworkInterface.GetIsNetworkAvailable();

    /// <summary>How pages are opened; the window puts the system's browser here.</summary>
    public static Action<Uri> Opener { get; set; } = page => Log.Info($"opened {page}");

    /// <summary>Shows a page outside the game. Only web and mail addresses are opened: the text may come from a server.</summary>
    public static bool Open(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var page) && page.Scheme is ("https" or "http" or "mailto"))
        {
            Opener(page);
            return true;
        }
        Log.Warn($"This address is not opened: {address}");
        return false;
    }
}
