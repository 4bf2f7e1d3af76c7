/*
 * Prepares a town and a set of squads for tests that run against a scripted peer instead of the
 * real server. The constructor fills the startup reply with shipped content, money and five
 * buildings, and registers Find as the answer to questions about squads. JoinBefore changes the
 * same reply so that the player starts as a member. Tests may change the squad, the members or the
 * peer's handlers, as these belong to the instance and xUnit makes a new one for each test.
 */
using Brindlecove.Server;
using Brindlecove.Tests.Connection;
using Com.Sorvik.Proto;
using GrabType = Com.Sorvik.Proto.RetrieveClanInfoRequestProto.Types.ClanInfoGrabType;

namespace Brindlecove.Tests.Social;

/// <summary>A town with a Squad H.Q., and a scripted server that knows some squads.</summary>
public abstract class SquadGame : PeerTest
{
    /// <summary>
    /// Loaded on first use and then shared by the tests, as it is static. Treat it as read-only,
    /// since a change would show up in the tests that follow.
    /// </summary>
    static readonly Lazy<Content> content = new(() => Content.Load(ServerOptions.ShippedContent));

    /// <summary>The player, and what is in the squad that is looked at.</summary>
    protected readonly MinimumUserProto me = new() { UserUuid = "mayor", Name = "Bramble", AvatarMonsterId = 3 };

    protected readonly FullClanProtoWithClanSize squad = Squad("socks", "Odd Socks", 14, isClosed: false);
    /// <summary>
    /// A mix of ranks, with one who is still Requesting and so not counted as a member, and one
    /// name with brackets in it.
    /// </summary>
    protected readonly List<MinimumUserProtoForClans> members =
    [
        Member("maple", "Maple Mo", 5, UserClanStatus.JuniorLeader, 27_530, 980), Member("otis", "Otis Oats", 9, UserClanStatus.Captain, 9_105, 612),
        Member("bram", "[ff0000]Bramblina (g)", 12, UserClanStatus.Member, 4_290, 455), Member("toffee", "Toffeepaws", 14, UserClanStatus.Requesting, 1_378, 0),
        Member("naps", "Sir Naps", 18, UserClanStatus.Member, 3_826, 120), Member("rob", "Rhubarb Rob", 21, UserClanStatus.Member, 890, 0),
    ];

    protected SquadGame()
    {
        (reply.StaticDataStuffProto, reply.StartupConstants) = (content.Value.Data, content.Value.Constants);
        (reply.Sender.Cash, reply.Sender.Gems, reply.Sender.AvatarMonsterId) = (5000, 100, 3);
        // The buildings that came with the reply are dropped, so the town holds just these five at
        // known places.
        city.OwnerNormStructs.Clear();
        foreach (var (id, x, y) in (ReadOnlySpan<(int, int, int)>)[(505, 9, 9), (1102, 14, 11), (705, 16, 9), (205, 11, 14), (305, 14, 14)])
            city.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = $"building {id}", StructId = id, IsComplete = true, Coordinates = new() { X = x, Y = y }, LastRetrieved = reply.ServerTimeMillis });
        // Five of the six in the list are members. The one added makes 6, which the list reaches
        // when JoinBefore puts the player in.
        squad.ClanSize = members.Count(static member => member.ClanStatus != UserClanStatus.Requesting) + 1;
        // The default answer. A test that needs other timing registers its own handler for the
        // same request.
        peer.On<RetrieveClanInfoRequestProto>(Find);
    }

    /// <summary>The player has been in the squad all along.</summary>
    protected void JoinBefore(UserClanStatus rank, params ClanHelpProto[] helps)
    {
        // Call this before the game starts, because it changes the startup reply. Membership is
        // written in three places that must agree: the list of the player's squads, the sender's
        // squad and the members.
        reply.UserClanInfo.Add(new FullUserClanProto { UserUuid = me.UserUuid, ClanUuid = squad.Clan.ClanUuid, Status = rank });
        reply.Sender.Clan = me.Clan = Short(squad.Clan);
        reply.ClanData = new() { ClanHelpings = { helps } };
        members.Insert(0, new() { Sender = me, ClanStatus = rank, TournamentScore = 1240 });
    }

    protected Google.Protobuf.IMessage Find(RetrieveClanInfoRequestProto request)
    {
        var found = new RetrieveClanInfoResponseProto { Status = ResponseStatus.Success, ClanUuid = request.ClanUuid };
        // Details are given for the one known squad only. A question about another id gets a
        // success without squad or members.
        if (request.GrabType == GrabType.All && request.ClanUuid == squad.Clan.ClanUuid)
        {
            found.ClanInfo.Add(squad);
            found.Members.Add(members);
        }
        else if (request.GrabType == GrabType.ClanInfo)
        {
            // The list holds nine squads, the known one first, with open and closed ones mixed.
            // The id asked for plays no part here.
            found.ClanInfo.Add(squad);
            found.ClanInfo.Add(
            [
                Squad("nap", "Captain Nap", 17, true, 21), Squad("night", "The Night Shift", 3, false, 30), Squad("soup", "Soup Group", 7, false, 12), Squad("peril", "Mild Peril", 11, true, 18),
                Squad("toast", "Toast Patrol", 12, false, 9), Squad("bath", "Bath Time", 6, false, 27), Squad("cactus", "Hug a Cactus", 10, true, 4), Squad("potato", "Potato Salad", 18, false, 15),
            ]);
        }
        return found;
    }

    protected static MinimumClanProto Short(FullClanProto clan) => new()
    {
        ClanUuid = clan.ClanUuid, Name = clan.Name, Tag = clan.Tag, Description = clan.Description, ClanIconId = clan.ClanIconId, RequestToJoinRequired = clan.RequestToJoinRequired,
    };

    /// <summary>
    /// The tag is made of the first three letters, so Odd Socks gets ODD. A name needs at least
    /// three characters, or the range throws.
    /// </summary>
    protected static FullClanProtoWithClanSize Squad(string uuid, string name, int icon, bool isClosed, int size = 1) => new()
    {
        Clan = new() { ClanUuid = uuid, Name = name, Tag = name[..3].ToUpperInvariant(), Description = "No pairs allowed.", ClanIconId = icon, RequestToJoinRequired = isClosed }, ClanSize = size,
    };

    static MinimumUserProtoForClans Member(string uuid, string name, int avatar, UserClanStatus rank, long strength, long score) => new()
    {
        Sender = new() { UserUuid = uuid, Name = name, AvatarMonsterId = avatar, Strength = strength }, ClanStatus = rank, TournamentScore = score,
    };
}
