using System.Collections.Frozen;
using System.Net;

namespace Brindlecove.Server;

/// <summary>How a server runs. What may change while it runs can be set at any time.</summary>
public sealed class ServerOptions
{
    /// <summary>Where it keeps the players. One server at a time can use a folder.</summary>
    public required string DataFolder { get; init; }

    public string ContentFolder { get; init; } = ShippedContent;

    /// <summary>The game data that comes with the server.</summary>
    public static string ShippedContent => Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Holds a folder for each asset bundle; without one there are none to fetch.</summary>
    public string? BundleFolder { get; init; }

    /// <summary>Who can reach it: only this machine, unless told otherwise.</summary>
    public IPAddress Host { get; init; } = IPAddress.Loopback;

    /// <summary>0 takes any free port.</summary>
    public int Port { get; init; }

    public ServerClock Clock { get; init; } = new();

    /// <summary>Draws all lots. Seeded, it draws the same ones again.</summary>
    public Random Chance { get; set; } = new();

    /// <summary>Where troubles are told.</summary>
    public Action<string> Log { get; init; } = Console.Error.WriteLine;

    /// <summary>Whether new players go through the first-run tutorial. Without it they start with a name and a finished town.</summary>
    public bool HasTutorial { get; set; }

    /// <summary>A battle that is won sooner than this for each enemy was not fought. Who plays alone cheats nobody.</summary>
    public TimeSpan ShortestFight { get; set; }

    /// <summary>Whether nobody can have won against so many in that time. A clock that was put back tells nothing.</summary>
    public bool IsTooSoon(long milliseconds, int enemies) => milliseconds >= 0 && milliseconds < ShortestFight.TotalMilliseconds * enemies;

    /// <summary>How often neighbours do something around those who play; never, if it is infinite.</summary>
    public TimeSpan Beat { get; init; } = TimeSpan.FromSeconds(5);

    public bool IsInMaintenance { get; set; }

    /// <summary>Players, by their id or that of their device, who may not play.</summary>
    public IReadOnlySet<string> Banned { get; set; } = FrozenSet<string>.Empty;

    /// <summary>Older games are told to update.</summary>
    public Version OldestGame { get; set; } = new();

    /// <summary>Older games may update.</summary>
    public Version NewestGame { get; set; } = new();

    /// <summary>Where updates come from.</summary>
    public string StoreUrl { get; set; } = "";
}
