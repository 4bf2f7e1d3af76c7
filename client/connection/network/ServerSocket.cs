using System.Buffers;
using System.Net.WebSockets;
using System.Threading.Channels;

namespace Brindlecove;

/// <summary>
/// One connection to the server, from its first attempt to its end. It works on threads of its own and tells there what happens, one
/// thing after the other.
/// </summary>
sealed class ServerSocket(Task<Uri> address)
{
    static readonly TimeSpan connectTime = TimeSpan.FromSeconds(15), silence = TimeSpan.FromSeconds(15), closeTime = TimeSpan.FromSeconds(2);

    readonly ClientWebSocket socket = new();
    readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    readonly CancellationTokenSource end = new();
    readonly ArrayBufferWriter<byte> incoming = new();
    Task life = Task.CompletedTask;
    long heard = Environment.TickCount64;

    public delegate void Receiver(ServerSocket from, ReadOnlySpan<byte> message);

    public required Action<ServerSocket> OnOpen { get; init; }

    /// <summary>A whole message; its bytes are good until the call returns.</summary>
    public required Receiver OnMessage { get; init; }

    /// <summary>The connection is over, or never came about. Tells why.</summary>
    public required Action<ServerSocket, string> OnClose { get; init; }

    /// <summary>The connection before, which may still be telling what the player did last: whoever logs in again sooner would find their game as it was.</summary>
    public Task Before { get; init; } = Task.CompletedTask;

    public Task Ended => life;

    /// <summary>How long ago the server was last heard.</summary>
    public TimeSpan Silence => TimeSpan.FromMilliseconds(Environment.TickCount64 - Interlocked.Read(ref heard));

    public bool IsOpen => socket.State == WebSocketState.Open;

    public void Connect() => life = Task.Run(Live);

    /// <summary>Sends a message after those before it.</summary>
    public void Send(byte[] message) => outgoing.Writer.TryWrite(message);

    /// <summary>Says goodbye once everything is sent.</summary>
    public void Close()
    {
        outgoing.Writer.TryComplete();
        end.CancelAfter(closeTime);
    }

    /// <summary>Waits until everything has been said; for the end of the program.</summary>
    public void Finish() => life.Wait(closeTime);

    async Task Live()
    {
        var reason = "";
        try
        {
            await Open();
            OnOpen(this);
            var sending = SendAll();
            await ReceiveAll();
            reason = socket.CloseStatusDescription ?? "";
            outgoing.Writer.TryComplete();
            await sending;
        }
        catch (Exception error)
        {
            reason = error.Message;
            // A socket that the sending side has given up answers that it is disposed.
            if (error is not (WebSocketException or OperationCanceledException or IOException or ObjectDisposedException)) Engine.Log.Error("The connection failed", error);
        }
        finally
        {
            outgoing.Writer.TryComplete();
            socket.Dispose();
            OnClose(this, reason);
        }
    }

    async Task Open()
    {
        await Task.WhenAny(Before, Task.Delay(closeTime));
        // A server that is gone without a word is noticed by its silence.
        socket.Options.KeepAliveInterval = socket.Options.KeepAliveTimeout = silence;
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(end.Token);
        limit.CancelAfter(connectTime);
        await socket.ConnectAsync(await address.WaitAsync(limit.Token), limit.Token);
    }

    async Task SendAll()
    {
        try
        {
            await foreach (var message in outgoing.Reader.ReadAllAsync(end.Token))
                await socket.SendAsync(message, WebSocketMessageType.Binary, endOfMessage: true, end.Token);
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, end.Token);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or IOException)
        {
            // The receiving side notices as well, and tells.
            socket.Abort();
        }
    }

    async Task ReceiveAll()
    {
        while (true)
        {
            var part = await socket.ReceiveAsync(incoming.GetMemory(16 * 1024), end.Token);
            if (part.MessageType == WebSocketMessageType.Close) return;
            incoming.Advance(part.Count);
            Interlocked.Exchange(ref heard, Environment.TickCount64);
            if (!part.EndOfMessage) continue;
            OnMessage(this, incoming.WrittenSpan);
            incoming.ResetWrittenCount();
        }
    }
}
