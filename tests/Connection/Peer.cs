/*
 * Plays the server over a real WebSocket on localhost. Accept takes connections in a loop and
 * starts a Read for each, which puts messages together and passes them to Handle; that records the
 * request and runs the answer registered for its type. Answers run on the reading task while tests
 * call in from their own thread, hence the concurrent collections, the volatile socket and the
 * lock around sending.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Tests.Connection;

/// <summary>The other end of the connection: it answers as the test says, and can misbehave in every way.</summary>
sealed class Peer : IDisposable
{
    readonly HttpListener listener = new();
    readonly ConcurrentDictionary<Type, Action<Request>> answers = [];
    volatile WebSocket? socket;
    HttpListenerContext? line;

    public Peer()
    {
        // HttpListener needs a definite port in its prefix, so a TcpListener on port 0 lets the
        // system pick a free one. It must be closed again before the HttpListener can take that
        // port.
        using (var free = new TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            Port = ((IPEndPoint)free.LocalEndpoint).Port;
        }
        listener.Prefixes.Add($"http://localhost:{Port}/");
        listener.Start();
        _ = Accept();
    }

    int Port { get; }

    public Uri Address => new($"ws://localhost:{Port}/client/connection");

    /// <summary>All requests that came in, in order.</summary>
    public ConcurrentQueue<IMessage> Requests { get; } = [];

    /// <summary>Frames as they came in.</summary>
    public ConcurrentQueue<byte[]> Frames { get; } = [];

    public int Connections { get; private set; }

    public sealed record Request(Peer Other, EventProto Envelope, IMessage Message)
    {
        /// <summary>
        /// Reuses the event code and the tag of the request, so the game can match the reply to
        /// what it asked.
        /// </summary>
        public byte[] Frame(IMessage reply) => Frame(Envelope.EventType, reply);

        public byte[] Frame(int code, IMessage message) => Peer.Frame(code, Envelope.EventUuid, message);

        public void Answer(IMessage reply) => Send(Frame(reply));

        public void Send(params byte[][] frames) => Other.Send(frames);
    }

    /// <summary>Says what to do with requests of one kind.</summary>
    public Peer On<T>(Action<Request, T> answer) where T : IMessage
    {
        // One answer is held per request type, and a later call replaces the earlier one, even
        // while the connection is open.
        answers[typeof(T)] = request => answer(request, (T)request.Message);
        return this;
    }

    public Peer On<T>(Func<T, IMessage> answer) where T : IMessage => On<T>((request, message) => request.Answer(answer(message)));

    /// <summary>
    /// The fresh tag ties the push to no request.
    /// </summary>
    public void Push(int code, IMessage message) => Send(Frame(code, Guid.NewGuid().ToString(), message));

    public static byte[] Frame(int code, string tag, IMessage message)
    {
        var envelope = new EventProto { EventType = code, EventUuid = tag, EventBytes = message.ToByteString() }.ToByteArray();
        var frame = new byte[4 + envelope.Length];
        // Frames to the game carry their length little-endian, unlike the big-endian length in
        // front of the game's requests. It counts the envelope without these four bytes.
        BinaryPrimitives.WriteInt32LittleEndian(frame, envelope.Length);
        envelope.CopyTo(frame, 4);
        return frame;
    }

    public void Send(params byte[][] frames)
    {
        // The game may know that it is connected before this end does.
        SpinWait.SpinUntil(() => socket is not null, TimeSpan.FromSeconds(5));
        // A WebSocket allows one send at a time, and both the test and an answer may send. The
        // frames are joined into one message, so the game receives them together.
        lock (listener) socket!.SendAsync(frames.SelectMany(f => f).ToArray(), WebSocketMessageType.Binary, true, default).Wait();
    }

    /// <summary>Cuts the line without a word.</summary>
    public void Cut()
    {
        socket?.Abort();
        line?.Response.Abort();
    }

    public void Dispose()
    {
        Cut();
        listener.Close();
    }

    async Task Accept()
    {
        try
        {
            while (true)
            {
                var context = await listener.GetContextAsync();
                var accepted = (await context.AcceptWebSocketAsync(null)).WebSocket;
                // Counted before socket is set, so whoever can send already sees the connection in
                // the count.
                Connections++;
                line = context;
                socket = accepted;
                _ = Read(accepted);
            }
        }
        catch (Exception error) when (error is HttpListenerException or ObjectDisposedException) { }
    }

    async Task Read(WebSocket from)
    {
        // A whole message has to fit into this 1 MiB buffer, since its parts are gathered here
        // until EndOfMessage.
        var buffer = new byte[1 << 20];
        try
        {
            while (true)
            {
                var length = 0;
                ValueWebSocketReceiveResult part;
                do
                {
                    part = await from.ReceiveAsync(buffer.AsMemory(length), default);
                    length += part.Count;
                }
                while (!part.EndOfMessage);
                if (part.MessageType == WebSocketMessageType.Close)
                {
                    await from.CloseAsync(WebSocketCloseStatus.NormalClosure, null, default);
                    return;
                }
                // The range makes a copy of the array, so the frame kept in Frames is not
                // overwritten by the next message.
                Handle(buffer[..length]);
            }
        }
        catch (Exception error) when (error is WebSocketException or ObjectDisposedException or OperationCanceledException) { }
    }

    void Handle(byte[] frame)
    {
        Frames.Enqueue(frame);
        // Skips the four length bytes; each message is taken to hold exactly one envelope.
        var envelope = SafeParser.Parse<EventProto>(frame.AsSpan(4));
        var message = MessageCodes.ParseRequest(envelope.EventType, envelope.EventBytes)!;
        // Queued before the answer runs, so a test that has seen the effect of an answer also
        // finds its request.
        Requests.Enqueue(message);
        if (answers.TryGetValue(message.GetType(), out var answer)) answer(new Request(this, envelope, message));
    }
}
