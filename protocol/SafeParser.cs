using Google.Protobuf;

namespace Com.Sorvik.Proto;

/// <summary>
/// Reads messages from bytes that came from outside: the network, a file. What this version of the protocol does not know is dropped,
/// so that it reaches no copy and is never sent on.
/// </summary>
public static class SafeParser
{
    /// <summary>Far above the largest message there is, a start with all static data.</summary>
    public const int MaxBytes = 16 << 20;

    /// <exception cref="UnreadableMessageException">The bytes are cut off, nested too deeply, too many, or no such message.</exception>
    public static T Parse<T>(ReadOnlySpan<byte> bytes) where T : class, IMessage<T>, new()
    {
        if (bytes.Length > MaxBytes) throw new UnreadableMessageException(typeof(T), $"{bytes.Length} bytes are too many");
        try
        {
            return Of<T>.Parser.ParseFrom(bytes);
        }
        catch (InvalidProtocolBufferException error)
        {
            throw new UnreadableMessageException(typeof(T), error.Message, error);
        }
    }

    static class Of<T> where T : class, IMessage<T>, new()
    {
        public static readonly MessageParser<T> Parser = new MessageParser<T>(() => new T()).WithDiscardUnknownFields(true);
    }
}

public sealed class UnreadableMessageException(Type message, string why, Exception? cause = null) : IOException($"{message.Name}: {why}", cause);
