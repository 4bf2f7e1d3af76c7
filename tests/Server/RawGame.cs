/*
 * Speaks the game's protocol over a web socket, so tests can send any request and look at every
 * reply. A request is one envelope behind a four-byte big-endian length; a reply may hold several
 * envelopes, each behind a little-endian length. Send gives every request a new tag, and Take
 * searches the received messages for a type and tag, calling Receive until one fits. Start has to
 * run before Sender is of use, since User is empty until then. The list has no lock, so a game is
 * meant for one caller at a time.
 */
using System.Buffers.Binary;
using System.Net.WebSockets;
using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Tests.Server;

/// <summary>A game reduced to its connection: it sends what it is told and keeps all that comes.</summary>
sealed class RawGame : IAsyncDisposable
{
    /// <summary>
    /// Limits the wait for each single message, so a silent server fails the test instead of
    /// hanging it.
    /// </summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    readonly ClientWebSocket socket = new();
    /// <summary>
    /// Kept in order of arrival; a message leaves only when Take returns it.
    /// </summary>
    readonly List<(EventProtocolResponse Code, string Tag, IMessage Message)> received = [];

    /// <summary>
    /// Connecting again with the same value brings back the same player.
    /// </summary>
    public string Device { get; init; } = $"{Guid.NewGuid()}";
    public FullUserProto User { get; private set; } = new();
    public string Id => User.UserUuid;
    public MinimumUserProto Sender => new() { UserUuid = User.UserUuid, Name = User.Name };
    public MinimumUserProtoWithMaxResources SenderWithCaps => new() { MinUserProto = Sender };
    public WebSocketCloseStatus? Closed => socket.CloseStatus;

    /// <summary>The town as the start-up told it.</summary>
    public LoadPlayerCityResponseProto Town { get; private set; } = new();

    public static async Task<RawGame> Connect(Uri address, string? device = null)
    {
        var game = new RawGame { Device = device ?? $"{Guid.NewGuid()}" };
        await game.socket.ConnectAsync(address, default);
        return game;
    }

    /// <summary>A game whose player is in town.</summary>
    public static async Task<RawGame> Play(Uri address, string? device = null)
    {
        var game = await Connect(address, device);
        await game.Start();
        return game;
    }

    public async Task<StartupResponseProto> Start(StartupRequestProto? request = null)
    {
        request ??= new();
        // Filled in only when empty, so a test can start under another device; this changes the
        // request that was passed in.
        if (request.Udid.Length == 0) request.Udid = Device;
        var tag = await Send(EventProtocolRequest.CStartupEvent, request);
        var reply = await Take<StartupResponseProto>(tag);
        if (reply.Sender is not null) User = reply.Sender;
        // The town follows as a second message under the same tag, but only for a known player.
        // Waiting for it in other cases would run into the time limit.
        if (reply.StartupStatus == StartupResponseProto.Types.StartupStatus.UserInDb && User.UserUuid.Length > 0) Town = await Take<LoadPlayerCityResponseProto>(tag);
        return reply;
    }

    public async Task<T> Ask<T>(EventProtocolRequest code, IMessage request) where T : class, IMessage => await Take<T>(await Send(code, request));

    /// <summary>Asks in the player's name, and tells whether it was agreed to, whatever the answer's kind.</summary>
    public async Task<ResponseStatus> StatusOf(EventProtocolRequest code, IMessage request)
    {
        // The request types have no common interface for their sender, so it is set by field name,
        // in whichever of the two forms the field takes. A request without such a field fails
        // here.
        var sender = request.Descriptor.FindFieldByName("sender");
        sender.Accessor.SetValue(request, sender.MessageType == MinimumUserProto.Descriptor ? Sender : SenderWithCaps);
        // Asking for any message works because the tag alone picks the answer.
        var answer = await Ask<IMessage>(code, request);
        return (ResponseStatus)answer.Descriptor.FindFieldByName("status").Accessor.GetValue(answer);
    }

    public async Task<string> Send(EventProtocolRequest code, IMessage request)
    {
        var tag = $"{Guid.NewGuid()}";
        var envelope = new EventProto { EventType = (int)code, EventUuid = tag, EventBytes = request.ToByteString() }.ToByteArray();
        // An envelope of 5 bytes becomes a frame of 9: 00 00 00 05 and then the envelope.
        var frame = new byte[envelope.Length + 4];
        BinaryPrimitives.WriteInt32BigEndian(frame, envelope.Length);
        envelope.CopyTo(frame, 4);
        await Send(frame);
        return tag;
    }

    /// <summary>
    /// Sends the bytes as they are, which also lets tests send broken frames.
    /// </summary>
    public Task Send(byte[] message) => socket.SendAsync(message, WebSocketMessageType.Binary, true, default);

    /// <summary>The next message of a type, under a tag when one is given; it waits for it.</summary>
    public async Task<T> Take<T>(string? tag = null) where T : class, IMessage
    {
        while (true)
        {
            var found = received.FindIndex(item => item.Message is T && (tag is null || item.Tag == tag));
            if (found >= 0)
            {
                var message = (T)received[found].Message;
                received.RemoveAt(found);
                // User changes only when the update is taken; until then Sender keeps the old
                // name.
                if (message is UpdateClientUserResponseProto update) User = update.Sender;
                return message;
            }
            if (!await Receive()) throw new WebSocketException($"Closed while waiting for {typeof(T).Name}");
        }
    }

    /// <summary>Reads to the end of the connection.</summary>
    public async Task<WebSocketCloseStatus?> End()
    {
        // A connection that breaks off counts as ended too, but one that stays open and silent
        // throws when the patience runs out.
        try { while (await Receive()) { } }
        catch (WebSocketException) { }
        return Closed;
    }

    public async ValueTask DisposeAsync()
    {
        // The server may already be dead when a test cleans up, so a failed or slow goodbye is
        // ignored and the socket is released anyway.
        try { if (socket.State == WebSocketState.Open) await socket.CloseAsync(WebSocketCloseStatus.NormalClosure, "", default).WaitAsync(Patience); }
        catch (Exception error) when (error is WebSocketException or TimeoutException) { }
        socket.Dispose();
    }

    async Task<bool> Receive()
    {
        using var patience = new CancellationTokenSource(Patience);
        using var message = new MemoryStream();
        var part = new byte[64 * 1024];
        ValueWebSocketReceiveResult result;
        // A message can arrive in several parts; parsing has to wait until the last one is in.
        do
        {
            result = await socket.ReceiveAsync(part.AsMemory(), patience.Token);
            message.Write(part, 0, result.Count);
        }
        while (!result.EndOfMessage);
        if (result.MessageType == WebSocketMessageType.Close) return false;
        var rest = message.ToArray().AsSpan();
        // With envelopes of 10 and 6 bytes the message has 24: the first step moves on by 4 + 10 =
        // 14, the second by 4 + 6 = 10, and nothing is left.
        while (rest.Length > 0)
        {
            var size = BinaryPrimitives.ReadInt32LittleEndian(rest);
            var envelope = SafeParser.Parse<EventProto>(rest.Slice(4, size));
            received.Add(((EventProtocolResponse)envelope.EventType, envelope.EventUuid, MessageCodes.ParseReply(envelope.EventType, envelope.EventBytes)!));
            rest = rest[(4 + size)..];
        }
        return true;
    }
}
