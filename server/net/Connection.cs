using System.Collections;
using System.Diagnostics;
using System.Net.WebSockets;
using System.Threading.Channels;
using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Server;

/// <summary>One player's game, as the server hears it. Whatever it sends, it can only harm itself.</summary>
sealed class Connection(WebSocket socket, World world, Faults faults)
{
    const int LongestRequest = 1 << 17, LongestList = 1000, MostWaitingRequests = 16, BytesToAPlace = 4096, MostWaitingBytes = 16 << 20, FewWaitingBytes = 1 << 20, MostInAll = 256 << 20;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(1), LongestTurn = TimeSpan.FromMilliseconds(50);

    readonly Channel<byte[]> outbox = Channel.CreateUnbounded<byte[]>();
    readonly SemaphoreSlim room = new(MostWaitingRequests);
    byte[] buffer = new byte[4096];
    long waiting;

    static long count, waitingInAll;

    /// <summary>Later connections have higher numbers.</summary>
    public long Number { get; } = Interlocked.Increment(ref count);

    /// <summary>Who plays here, once they have logged in. Only turns look at it.</summary>
    public string? PlayerId { get; set; }

    public string Device { get; set; } = "";

    /// <summary>Where it comes from.</summary>
    public string Address { get; init; } = "";

    /// <summary>Sends what is ready. A game that takes nothing any more is given up, and sooner when there are many of them.</summary>
    public void Send(byte[] frames)
    {
        var most = AddWaiting(frames.Length) > MostInAll ? FewWaitingBytes : MostWaitingBytes;
        if (Interlocked.Read(ref waiting) <= most && outbox.Writer.TryWrite(frames)) return;
        AddWaiting(-frames.Length);
        Break();
    }

    public void Break() => socket.Abort();

    public async Task Run(CancellationToken stop)
    {
        var sending = SendAll();
        var (status, reason) = (WebSocketCloseStatus.NormalClosure, "");
        try
        {
            (status, reason) = await ReceiveAll(stop);
        }
        catch (OperationCanceledException)
        {
            (status, reason) = (WebSocketCloseStatus.EndpointUnavailable, "The server stops");
        }
        catch (WebSocketException) { } // the game is gone
        // The last turn comes after all answers.
        if (!world.Do(this, "", Leave)) outbox.Writer.TryComplete();
        if (await Task.WhenAny(sending, Task.Delay(Patience)) != sending) Break(); // nobody takes the last answers
        await sending;
        await foreach (var lost in outbox.Reader.ReadAllAsync()) AddWaiting(-lost.Length);
        await Close(status, reason);
    }

    void Leave(Turn turn)
    {
        outbox.Writer.TryComplete();
        turn.LogOut();
        turn.Keep();
    }

    // A game that sends faster than it is answered has to wait.
    async Task<(WebSocketCloseStatus, string)> ReceiveAll(CancellationToken stop)
    {
        while (true)
        {
            var length = 0;
            ValueWebSocketReceiveResult part;
            do
            {
                if (length == buffer.Length)
                {
                    if (length >= LongestRequest) return (WebSocketCloseStatus.MessageTooBig, "The request is too long");
                    Array.Resize(ref buffer, Math.Min(length * 4, LongestRequest));
                }
                part = await socket.ReceiveAsync(buffer.AsMemory(length), stop);
                length += part.Count;
            }
            while (!part.EndOfMessage);
            if (part.MessageType == WebSocketMessageType.Close) return (WebSocketCloseStatus.NormalClosure, "");
            // What is read may take thirty times the space of its bytes, so a long one waits alone.
            var places = Math.Clamp(length / BytesToAPlace, 1, MostWaitingRequests);
            for (var i = 0; i < places; i++) await room.WaitAsync(stop);
            if (part.MessageType != WebSocketMessageType.Binary || Frames.Read(buffer.AsSpan(0, length)) is not { } envelope || Request(envelope) is not { } request)
                return (WebSocketCloseStatus.InvalidPayloadData, "This is no request");
            await Ask(envelope, request, places, stop);
        }
    }

    static IMessage? Request(EventProto envelope)
    {
        try { return MessageCodes.ParseRequest(envelope.EventType, envelope.EventBytes) is { } request && IsHonest(request) ? request : null; }
        catch (UnreadableMessageException) { return null; }
    }

    // Much can be asked for in few bytes, but no game has so much to say at once.
    static bool IsHonest(IMessage request) =>
        request.Descriptor.Fields.InDeclarationOrder().All(field => !field.IsRepeated || ((IList)field.Accessor.GetValue(request)).Count <= LongestList);

    async Task Ask(EventProto envelope, IMessage request, int places, CancellationToken stop)
    {
        if (faults.Delay > TimeSpan.Zero) await Task.Delay(faults.Delay, stop);
        var fault = faults.Take(envelope.EventType);
        if (fault is { Breaks: true }) outbox.Writer.TryComplete();
        if (fault is { IsLost: true }) room.Release(places);
        else world.Do(this, envelope.EventUuid, turn =>
        {
            room.Release(places);
            var start = Stopwatch.GetTimestamp();
            Requests.Answer(turn, envelope.EventType, request, fault?.Status);
            // Everybody else waits meanwhile. The first of a kind waits for the compiler as well.
            var time = Stopwatch.GetElapsedTime(start);
            if (!world.Answered.Add(envelope.EventType) && time > LongestTurn) world.Options.Log($"{request.Descriptor.Name} took {time.TotalMilliseconds:0} ms");
        });
        if (fault is { Breaks: true }) throw new WebSocketException("It was to break");
    }

    async Task SendAll()
    {
        try
        {
            await foreach (var frames in outbox.Reader.ReadAllAsync())
            {
                try { await socket.SendAsync(frames.AsMemory(), WebSocketMessageType.Binary, true, default); }
                finally { AddWaiting(-frames.Length); }
            }
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException) { } // the game is gone
    }

    /// <returns>What waits for all games together.</returns>
    long AddWaiting(int bytes)
    {
        Interlocked.Add(ref waiting, bytes);
        return Interlocked.Add(ref waitingInAll, bytes);
    }

    async Task Close(WebSocketCloseStatus status, string reason)
    {
        using var patience = new CancellationTokenSource(Patience);
        try { await socket.CloseAsync(status, reason, patience.Token); }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException) { } // the game is gone
    }
}
