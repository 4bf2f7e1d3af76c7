using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Server;

/// <summary>A player's records.</summary>
public sealed class Player
{
    readonly Records records;

    internal Player(Records records) => this.records = records;

    public string Id => records.Owner;

    public FullUserProto User => Get<FullUserProto>();

    /// <summary>Buildings and obstacles.</summary>
    public LoadPlayerCityResponseProto Town => Get<LoadPlayerCityResponseProto>();

    /// <summary>All else that a player has, as the start-up tells it.</summary>
    public StartupResponseProto Belongings => Get<StartupResponseProto>();

    /// <summary>Anything else worth keeping: one message of each type.</summary>
    public T Get<T>() where T : class, IMessage<T>, new() => records.Get<T>();
}
