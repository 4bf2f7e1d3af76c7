/*
 * Gives tests on the real server a town with a squad house, further players and the usual ways
 * into a squad. BuildHouse and Other change the server's data directly, while FoundOwn and Search
 * work through the game's window. Found and Join send raw requests for another player. InSquadWith
 * puts these together in the order they need: house, own squad, then the mate.
 */
using Brindlecove.App;
using Brindlecove.Tests.Server;
using Com.Sorvik.Proto;
using Engine;
using static Com.Sorvik.Proto.EventProtocolRequest;

namespace Brindlecove.Tests.Social;

/// <summary>A town with a Squad H.Q., and other players on the same server.</summary>
public abstract class SquadTown : TownGame
{
    protected const int SquadHouse = 1100;

    /// <summary>
    /// Read from the running game at each use, so it needs a player who is logged in.
    /// </summary>
    protected static string Me => TQWhiteboard.localUser!.UserUuid;

    protected static TQClanManager Squad => TQClanManager.instance!;

    protected async Task BuildHouse(int structId = SquadHouse, int cash = 3000)
    {
        // Read before the turn starts, so the work on the server does not reach into the game's
        // state.
        var me = Me;
        await Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            player.User.Cash = cash;
            player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserUuid = me, UserStructUuid = "club", StructId = structId, IsComplete = true, Coordinates = new() { X = 19, Y = 4 }, LastRetrieved = turn.Now });
        });
        // The game knows nothing of the new house and cash until it loads the town again.
        Restart();
    }

    private protected async Task<RawGame> Other(string? name = null)
    {
        var game = await RawGame.Play(Server.Address);
        await Server.Do(turn =>
        {
            var player = turn.PlayerOf(game.Id);
            // Exactly the price of a squad, so this player can found one with Found and has
            // nothing left over.
            player.User.Cash = 2000;
            if (name is not null) player.User.Name = name;
            player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = $"{game.Id}-house", StructId = SquadHouse, IsComplete = true, Coordinates = new() });
        });
        return game;
    }

    /// <summary>
    /// The tag is the first four letters, as with Knit for Knitters, so a name must have at least
    /// four. The id of the new squad is returned.
    /// </summary>
    private protected static async Task<string> Found(RawGame game, string name, bool byRequest = false) => (await game.Ask<CreateClanResponseProto>(CCreateClanEvent, new CreateClanRequestProto
    {
        Sender = game.Sender, Name = name, Tag = name[..4], Description = "We knit.", ClanIconId = 4, RequestToJoinClanRequired = byRequest,
    })).ClanInfo.ClanUuid;

    /// <summary>
    /// The target is the squad the player is in at the moment of the call, so the player's own
    /// squad must exist first.
    /// </summary>
    private protected static Task<RequestJoinClanResponseProto> Join(RawGame game) =>
        game.Ask<RequestJoinClanResponseProto>(CRequestJoinClanEvent, new RequestJoinClanRequestProto { Sender = game.Sender, ClanUuid = TQClanManager.userClanUuid });

    /// <summary>The player founds a squad, and is asked to pay for it.</summary>
    protected static void FoundOwn(string name = "Knitters")
    {
        // Ends with the tap on the price and does not wait for the outcome. Success, refusal or a
        // question about missing cash is for the caller to wait for.
        Robot.Tap("Squad");
        Robot.Tap("CREATE SQUAD");
        Robot.Tap("Squad Name");
        Robot.Type(name);
        Robot.Press(Key.Tab);
        Robot.Type(name[..4]);
        Robot.Press(Key.Tab);
        Robot.Type("We knit.");
        Robot.Tap("2,000");
    }

    /// <summary>The player leads a squad with one mate, and is back in town.</summary>
    private protected async Task<RawGame> InSquadWith(string name, int house = SquadHouse, int cash = 3000)
    {
        await BuildHouse(house, cash);
        FoundOwn();
        // Edit appears once the squad exists and the player leads it. Before that Join would have
        // no squad id to send.
        Robot.Wait("TQClanDetailScreen/Edit");
        var mate = await Other(name);
        await Join(mate);
        Robot.Wait(name);
        Robot.Press(Key.Escape);
        // Waits for the window to close, so the caller's first tap goes to the town.
        Robot.WaitUntilGone("MY SQUAD");
        return mate;
    }

    /// <summary>Searches by name in the open window.</summary>
    protected static void Search(string name)
    {
        Robot.Tap("SearchField");
        // Selects what an earlier search left in the field, so that typing replaces it.
        Robot.Press(Key.A, withControl: true);
        Robot.Type(name);
        Robot.Tap("Search");
        Robot.Wait(name);
    }
}
