/*
 * Runs Kestrel with itself as the application: for a request Kestrel calls CreateContext, then
 * ProcessRequestAsync, then DisposeContext. ProcessRequestAsync hands the context to the WebSocket
 * middleware, which adds the means to accept a socket and goes on to Answer. There the request
 * becomes a player's connection for the welcome callback, a file from the bundle folder, or a 404.
 * Nothing is served before Start, and DisposeAsync ends it.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.AspNetCore.WebSockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Brindlecove.Server;

/// <summary>The web server alone, without the frame around it that takes longer to start: players' connections and asset bundles.</summary>
sealed class Web : IHttpApplication<HttpContext>, IAsyncDisposable
{
    public const string ConnectionPath = "/client/connection", BundlePath = "/bundles/";

    /// <summary>
    /// Heartbeat counts twice, as the pause between pings and as the wait for a reply, so a dead
    /// line is noticed after about 30 seconds. Patience limits only the stop in DisposeAsync.
    /// </summary>
    static readonly TimeSpan Heartbeat = TimeSpan.FromSeconds(15), Patience = TimeSpan.FromSeconds(2);

    readonly ServerOptions options;
    /// <summary>
    /// Gets the open socket and the remote address. Its task has to last as long as the connection,
    /// because Answer disposes the socket when it ends.
    /// </summary>
    readonly Func<System.Net.WebSockets.WebSocket, string, Task> welcome;
    readonly WebSocketMiddleware requests;
    readonly KestrelServer kestrel;

    public Web(ServerOptions options, Func<System.Net.WebSockets.WebSocket, string, Task> welcome)
    {
        (this.options, this.welcome) = (options, welcome);
        // Games that no longer answer a heartbeat are gone. Web pages, which name their origin, have no business here.
        var sockets = new WebSocketOptions { KeepAliveInterval = Heartbeat, KeepAliveTimeout = Heartbeat, AllowedOrigins = { "none" } };
        // The middleware itself answers 403 to a WebSocket request whose Origin header is not in
        // the list. One without that header goes on to Answer, and so do plain requests.
        requests = new(Answer, Options.Create(sockets), NullLoggerFactory.Instance);
        var settings = new KestrelServerOptions { AddServerHeader = false };
        settings.Listen(options.Host, options.Port);
        kestrel = new(Options.Create(settings), new SocketTransportFactory(Options.Create(new SocketTransportOptions()), NullLoggerFactory.Instance), NullLoggerFactory.Instance);
    }

    /// <summary>Starts listening and tells where.</summary>
    public async Task<Uri> Start()
    {
        await kestrel.StartAsync(this, default);
        // Read only after StartAsync, which fills in the addresses. With port 0 they then hold the
        // port that was really taken.
        return new(kestrel.Features.Get<IServerAddressesFeature>()!.Addresses.First());
    }

    public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

    public Task ProcessRequestAsync(HttpContext context) => requests.Invoke(context);

    public void DisposeContext(HttpContext context, Exception? error) { }

    public async ValueTask DisposeAsync()
    {
        using var patience = new CancellationTokenSource(Patience);
        // Connections last as long as a game does, so a stop could wait for hours. When the token
        // runs out, Kestrel aborts those still open.
        await kestrel.StopAsync(patience.Token);
        kestrel.Dispose();
    }

    async Task Answer(HttpContext context)
    {
        var path = context.Request.Path.Value ?? "";
        if (path == ConnectionPath && context.WebSockets.IsWebSocketRequest)
        {
            using var socket = await context.WebSockets.AcceptWebSocketAsync();
            await welcome(socket, $"{context.Connection.RemoteIpAddress}");
        }
        else if (HttpMethods.IsGet(context.Request.Method) && BundleFile(path) is { } file)
        {
            context.Response.ContentLength = file.Length;
            await context.Response.SendFileAsync(file.FullName);
        }
        else context.Response.StatusCode = StatusCodes.Status404NotFound;
    }

    FileInfo? BundleFile(string path)
    {
        if (options.BundleFolder is not { } folder || !path.StartsWith(BundlePath)) return null;
        // Exactly two parts are taken: "/bundles/a1/hero.bin" leaves "a1" and "hero.bin", while
        // "/bundles/a1" or "/bundles/a1/x/y" gives null and so a 404. IsName refuses a leading
        // dot, so ".." cannot lead out of the folder.
        if (path[BundlePath.Length..].Split('/') is not [var bundle, var name] || !IsName(bundle) || !IsName(name)) return null;
        var file = new FileInfo(Path.Combine(folder, bundle, name));
        return file.Exists ? file : null;
    }

    // Nothing that a path could make more of than a name.
    static bool IsName(string text) => text.Length > 0 && text[0] != '.' && text.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '.' or '-' or '_' or ' ');
}
