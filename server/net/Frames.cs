using System.Buffers.Binary;
using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Server;

/// <summary>
/// How envelopes lie in a message: each after its length in four bytes. From the players the length comes with its highest byte
/// first, to them with its lowest.
/// </summary>
static class Frames
{
    const int Header = 4;

    /// <summary>The one envelope that a player sends at a time; none when the message is anything else.</summary>
    public static EventProto? Read(ReadOnlySpan<byte> message)
    {
        if (message.Length < Header || BinaryPrimitives.ReadInt32BigEndian(message) != message.Length - Header) return null;
        try { return SafeParser.Parse<EventProto>(message[Header..]); }
        catch (UnreadableMessageException) { return null; }
    }

    public static byte[] Write(IEnumerable<(string Tag, IMessage Message, ByteString Bytes)> messages)
    {
        var envelopes = messages.Select(message => new EventProto
        {
            EventType = MessageCodes.CodeOf(message.Message),
            EventUuid = message.Tag,
            EventBytes = message.Bytes,
        }).ToList();
        var frames = new byte[envelopes.Sum(envelope => Header + envelope.CalculateSize())];
        var rest = frames.AsSpan();
        foreach (var envelope in envelopes)
        {
            var size = envelope.CalculateSize();
            BinaryPrimitives.WriteInt32LittleEndian(rest, size);
            envelope.WriteTo(rest.Slice(Header, size));
            rest = rest[(Header + size)..];
        }
        return frames;
    }
}
