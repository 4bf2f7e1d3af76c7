using System.Buffers;
using Google.Protobuf;

namespace Brindlecove.Server;

/// <summary>
/// What the server keeps about somebody: messages of the protocol, one of each type. A request changes them as it likes; what
/// became of them is kept when it succeeds and forgotten when it is refused.
/// </summary>
sealed class Records(string owner, Store store, List<Record> inUse)
{
    readonly Dictionary<Type, Record> records = [];
    Dictionary<string, byte[]>? stored;

    public string Owner => owner;

    public IMessage Get(Type type)
    {
        if (!records.TryGetValue(type, out var record))
        {
            stored ??= store.Load(owner);
            records.Add(type, record = new(owner, type, stored.GetValueOrDefault(type.Name, [])));
        }
        if (!record.IsInUse) inUse.Add(record);
        record.IsInUse = true;
        return record.Message;
    }
}

/// <summary>One message, and its bytes as they were last kept.</summary>
sealed class Record(string owner, Type type, byte[] saved)
{
    IMessage? message;

    public IMessage Message => message ??= Read();

    public bool IsInUse { get; set; }

    public void Keep(Store store)
    {
        IsInUse = false;
        var size = Message.CalculateSize();
        var scratch = ArrayPool<byte>.Shared.Rent(size);
        var bytes = scratch.AsSpan(0, size);
        Message.WriteTo(bytes);
        if (!bytes.SequenceEqual(saved)) store.Save(owner, type.Name, saved = bytes.ToArray());
        ArrayPool<byte>.Shared.Return(scratch);
    }

    public void Forget()
    {
        IsInUse = false;
        message = null;
    }

    IMessage Read()
    {
        var message = (IMessage)Activator.CreateInstance(type)!;
        message.MergeFrom(saved);
        return message;
    }
}
