/*
 * Gives a test its own server in a temporary folder and closes it, with its clients, afterwards.
 * xUnit awaits InitializeAsync before the test and DisposeAsync after it; an override must await
 * the base first, because Server is null until then. What the server logs gathers in Troubles and
 * fails the test at the end, unless it ends in " ms".
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;

namespace Brindlecove.Tests.Server;

/// <summary>Runs a server of its own, with a clock that can be moved.</summary>
public abstract class ServerTest : IAsyncLifetime
{
    readonly string folder = Directory.CreateTempSubdirectory("brindlecove-server-").FullName;
    readonly List<RawGame> games = [];

    protected ServerOptions Options { get; private set; } = null!;
    protected GameServer Server { get; private set; } = null!;
    protected static Content Content { get; } = Content.Load(ServerOptions.ShippedContent);
    protected List<string> Troubles { get; } = [];

    public virtual async Task InitializeAsync()
    {
        Options = new() { DataFolder = folder, BundleFolder = folder, Beat = Timeout.InfiniteTimeSpan, Log = Troubles.Add };
        Server = await GameServer.Start(Options);
    }

    public async Task DisposeAsync()
    {
        // Clients close before the server, and the folder goes once the server has stopped. The
        // check comes last, so a trouble does not prevent the cleaning up.
        foreach (var game in games) await game.DisposeAsync();
        await Server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
        Assert.DoesNotContain(Troubles, trouble => !trouble.EndsWith(" ms")); // a busy machine is slow
    }

    protected async Task Restart(Action? meanwhile = null)
    {
        // The new server takes the same Options and so the same folder and clock; meanwhile runs
        // while no server is up.
        await Server.DisposeAsync();
        meanwhile?.Invoke();
        Server = await GameServer.Start(Options);
    }

    private protected async Task<RawGame> Connect(string? device = null) => Kept(await RawGame.Connect(Server.Address, device));

    private protected async Task<RawGame> Play(string? device = null) => Kept(await RawGame.Play(Server.Address, device));

    RawGame Kept(RawGame game)
    {
        games.Add(game);
        return game;
    }
}
