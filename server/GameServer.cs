using System.Collections.Concurrent;
using System.Net.WebSockets;
using Google.Protobuf;

namespace Brindlecove.Server;

/// <summary>The game's server. It runs inside the program that starts it, for all players who can reach it.</summary>
public sealed class GameServer : IAsyncDisposable
{
    const int VisitedAtOnce = 40;

    readonly CancellationTokenSource stop = new();
    readonly ConcurrentDictionary<Connection, Task> connections = [];
    readonly Task<World> opening;
    readonly Web web;
    World world = null!;
    Task beating = Task.CompletedTask;

    GameServer(ServerOptions options)
    {
        opening = Task.Run(() => Open(options));
        web = new(options, Welcome);
    }

    /// <summary>Where games connect to.</summary>
    public Uri Address { get; private set; } = null!;

    /// <summary>Where asset bundles are fetched: by bundle and file name below this address.</summary>
    public Uri BundleAddress { get; private set; } = null!;

    /// <summary>Trouble on demand, for tests.</summary>
    public Faults Faults { get; } = new();

    /// <summary>Starts a server. It is ready when this is done.</summary>
    public static async Task<GameServer> Start(ServerOptions options)
    {
        var server = await Task.Run(() => new GameServer(options));
        try
        {
            var address = await server.web.Start();
            server.Address = new UriBuilder(address) { Scheme = "ws", Path = Web.ConnectionPath }.Uri;
            server.BundleAddress = new(address, Web.BundlePath);
            server.world = await server.opening;
            server.beating = server.BeatOn(options);
            return server;
        }
        catch
        {
            await server.DisposeAsync();
            throw;
        }
    }

    /// <summary>Looks at or changes what is kept, between two requests. Players are told of changes as usual.</summary>
    public Task Do(Action<Turn> act) => world.Do(turn =>
    {
        act(turn);
        turn.Keep();
    });

    /// <summary>Tells everybody who plays something unasked.</summary>
    public Task Push(IMessage message) => world.Do(turn => turn.Push(world.Online.Keys, message));

    /// <summary>Lets neighbours do what is due around those who play, some at a time. It happens by itself every few seconds.</summary>
    public async Task Beat()
    {
        List<string> players = [];
        await world.Do(_ => players = world.NextOnline(VisitedAtOnce));
        await Task.WhenAll(players.ConvertAll(id => Do(turn => Neighbourhood.Visit(turn, turn.PlayerOf(id)))));
    }

    /// <summary>Breaks every connection, as a network does.</summary>
    public void Disconnect()
    {
        foreach (var connection in connections.Keys) connection.Break();
    }

    /// <summary>Stops. Whatever was answered lasts.</summary>
    public async ValueTask DisposeAsync()
    {
        await stop.CancelAsync();
        await beating;
        await Task.WhenAll(connections.Values);
        await web.DisposeAsync();
        await opening.ContinueWith(opening => opening.IsCompletedSuccessfully ? opening.Result.DisposeAsync().AsTask() : Task.CompletedTask).Unwrap();
        stop.Dispose();
    }

    async Task BeatOn(ServerOptions options)
    {
        using var timer = new PeriodicTimer(options.Beat);
        try
        {
            while (await timer.WaitForNextTickAsync(stop.Token))
            {
                try { await Beat(); }
                catch (Exception error) when (error is not OperationCanceledException) { options.Log($"The neighbours stumble: {error}"); }
            }
        }
        catch (OperationCanceledException) { } // the server stops
    }

    static World Open(ServerOptions options)
    {
        // What players write to one another, and the ids that they are known by, are nobody else's business.
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(options.DataFolder);
        else Directory.CreateDirectory(options.DataFolder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        var content = Task.Run(() => Content.Load(options.ContentFolder, Path.Combine(options.DataFolder, "content.cache")));
        var store = Store.Open(options.DataFolder, options.Log);
        try
        {
            return new(store, content.GetAwaiter().GetResult(), options);
        }
        catch
        {
            store.Dispose();
            throw;
        }
    }

    async Task Welcome(WebSocket socket, string address)
    {
        var connection = new Connection(socket, await opening, Faults) { Address = address };
        var running = connection.Run(stop.Token);
        connections.TryAdd(connection, running);
        await running;
        connections.TryRemove(connection, out _);
    }
}
