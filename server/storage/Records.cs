using System.Buffers;
using Google.Protobuf;

namespace Brindlecove.Server;

/// <summary>
/// What the server keeps about somebody: messages of the protocol, one of each type, and lists of them. A request changes them as it
/// likes; what became of them is kept when it succeeds and forgotten when it is refused.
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
            records.Add(type, record = new(owner, type, 0, stored.GetValueOrDefault(type.Name, [])));
        }
        return Use(record);
    }

    /// <param name="kept">How many of the list are kept with it.</param>
    public void Add(IMessage entry, int kept)
    {
        var type = entry.GetType();
        var last = store.Newest(owner, type.Name, 1) is [var newest] ? newest.Number : 0;
        Use(new(owner, type, last + 1 + inUse.Count(record => record.Is(owner, type) && record.Number > last), entry, kept));
    }

    public IEnumerable<IMessage> Newest(Type type, int most)
    {
        var kept = store.Newest(owner, type.Name, most);
        var added = inUse.FindAll(record => record.Is(owner, type) && record.Number > (kept is [var last, ..] ? last.Number : 0)).OrderByDescending(record => record.Number);
        return added.Concat(kept.Select(entry =>
            inUse.Find(record => record.Is(owner, type) && record.Number == entry.Number) ?? new(owner, type, entry.Number, entry.Bytes))).Take(most).ToList().ConvertAll(Use);
    }

    IMessage Use(Record record)
    {
        if (!record.IsInUse) inUse.Add(record);
        record.IsInUse = true;
        return record.Message;
    }
}

/// <summary>One message, and its bytes as they were last kept.</summary>
/// <param name="number">Its place in a list; 0 for what there is one of.</param>
sealed class Record(string owner, Type type, long number, byte[] saved)
{
    readonly int kept = int.MaxValue;
    IMessage? message;

    /// <summary>A new entry of a list.</summary>
    public Record(string owner, Type type, long number, IMessage entry, int kept) : this(owner, type, number, []) => (message, this.kept) = (entry, kept);

    public long Number => number;

    public IMessage Message => message ??= Read();

    public bool IsInUse { get; set; }

    public bool Is(string whose, Type kind) => owner == whose && type == kind;

    public void Keep(Store store)
    {
        IsInUse = false;
        var size = Message.CalculateSize();
        var scratch = ArrayPool<byte>.Shared.Rent(size);
        var bytes = scratch.AsSpan(0, size);
        Message.WriteTo(bytes);
        if (!bytes.SequenceEqual(saved))
        {
            if (saved.Length == 0 && number > kept) store.Trim(owner, type.Name, number - kept);
            store.Save(owner, type.Name, number, saved = bytes.ToArray());
        }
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
