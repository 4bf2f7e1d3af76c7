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

    public T Get<T>() where T : class, IMessage<T>, new()
    {
        if (!records.TryGetValue(typeof(T), out var record))
        {
            stored ??= store.Load(owner);
            records.Add(typeof(T), record = new(owner, typeof(T).Name, stored.GetValueOrDefault(typeof(T).Name, [])));
        }
        if (record.Message is null)
        {
            var message = new T();
            message.MergeFrom(record.Saved);
            record.Message = message;
        }
        if (!record.IsInUse) inUse.Add(record);
        record.IsInUse = true;
        return (T)record.Message;
    }
}

/// <summary>One message, and its bytes as they were last kept.</summary>
sealed class Record(string owner, string type, byte[] saved)
{
    public byte[] Saved { get; private set; } = saved;
    public IMessage? Message { get; set; }
    public bool IsInUse { get; set; }

    public void Keep(Store store)
    {
        IsInUse = false;
        var size = Message!.CalculateSize();
        var scratch = ArrayPool<byte>.Shared.Rent(size);
        var bytes = scratch.AsSpan(0, size);
        Message.WriteTo(bytes);
        if (!bytes.SequenceEqual(Saved)) store.Save(owner, type, Saved = bytes.ToArray());
        ArrayPool<byte>.Shared.Return(scratch);
    }

    public void Forget()
    {
        IsInUse = false;
        Message = null;
    }
}
