/*
 * Gives typed access to the messages kept for one player. Each property asks Owner.Get, which
 * loads the record when first needed and marks it as in use, so callers change the returned
 * message in place and need no call to save it. Belongings joins the parts into one new message.
 */
using Com.Sorvik.Proto;
using Google.Protobuf;
using Owned = Brindlecove.Server.Belongings.Types;

namespace Brindlecove.Server;

/// <summary>A player's records.</summary>
public sealed class Player : Owner
{
    internal Player(Records records) : base(records) { }

    public FullUserProto User => Get<FullUserProto>();

    /// <summary>Buildings and obstacles.</summary>
    public LoadPlayerCityResponseProto Town => Get<LoadPlayerCityResponseProto>();

    public Owned.Roster Roster => Get<Owned.Roster>();

    /// <summary>Healing, enhancing, evolving.</summary>
    public Owned.Care Care => Get<Owned.Care>();

    public Owned.Items Items => Get<Owned.Items>();
    public Owned.BattleItems BattleItems => Get<Owned.BattleItems>();
    public Owned.Research Research => Get<Owned.Research>();
    public Owned.MiniJobs MiniJobs => Get<Owned.MiniJobs>();
    public Owned.Campaign Campaign => Get<Owned.Campaign>();
    public Owned.Pvp Pvp => Get<Owned.Pvp>();
    public Owned.Presents Presents => Get<Owned.Presents>();
    public Owned.Quests Quests => Get<Owned.Quests>();

    /// <summary>All of these together, as the start-up tells them.</summary>
    public StartupResponseProto Belongings()
    {
        var all = new StartupResponseProto();
        // Merging goes by field number, so each share must number its fields as
        // StartupResponseProto does. User and Town are not nested there and stay out.
        foreach (var share in Server.Belongings.Descriptor.NestedTypes) all.MergeFrom(Get(share.ClrType).ToByteString());
        return all;
    }
}
