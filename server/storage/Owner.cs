using Google.Protobuf;

namespace Brindlecove.Server;

/// <summary>Whoever something is kept for: a player, a squad, an event. Messages can be changed as one likes, and are kept with the turn.</summary>
public class Owner
{
    readonly Records records;

    internal Owner(Records records) => this.records = records;

    public string Id => records.Owner;

    /// <summary>Anything worth keeping: one message of each type.</summary>
    public T Get<T>() where T : IMessage, new() => (T)Get(typeof(T));

    /// <summary>Appends to a list that grows, such as a chat. Only its newest entries are kept.</summary>
    public void Add<T>(T entry, int kept = 200) where T : IMessage, new() => records.Add(entry, kept);

    /// <summary>The newest entries of such a list, the last one first.</summary>
    public IReadOnlyList<T> Newest<T>(int most) where T : IMessage, new() => [.. records.Newest(typeof(T), most).Cast<T>()];

    private protected IMessage Get(Type type) => records.Get(type);
}
