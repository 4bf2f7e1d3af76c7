using System.Buffers.Binary;
using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove;

/// <summary>One request on its way to the server.</summary>
public sealed class FullEvent
{
    /// <summary>Before each message on the wire stands its length.</summary>
    public const int HEADER_SIZE = 4;

    public required ByteString request { get; init; }
    public required int requestType { get; init; }

    /// <summary>The request's tag: its reply comes back with the same.</summary>
    public string eventUuid { get; } = Guid.NewGuid().ToString();

    public static FullEvent createFullEvent(IMessage request, EventProtocolRequest requestType) =>
        new() { request = request.ToByteString(), requestType = (int)requestType };

    /// <summary>What is sent: the length, its highest byte first, and the message in its envelope.</summary>
    public byte[] ToFrame()
    {
        var envelope = new EventProto { EventType = requestType, EventUuid = eventUuid, EventBytes = request };
        var length = envelope.CalculateSize();
        var frame = new byte[HEADER_SIZE + length];
        BinaryPrimitives.WriteInt32BigEndian(frame, length);
        envelope.WriteTo(frame.AsSpan(HEADER_SIZE));
        return frame;
    }
}
