/*
 * Decides who a starting game belongs to and sends back that player's state. Answer leaves early
 * for maintenance, bans and questions about a social account, then finds the player or creates
 * one, brings them up to date through CatchUp, and only then collects their belongings into the
 * reply. LogIn comes after that, and the parts about squad, chat and offers are filled in last.
 * Without a player the reply holds only status, version, constants and content.
 */
using System.Net;
using Com.Sorvik.Proto;
using StartupStatus = Com.Sorvik.Proto.StartupResponseProto.Types.StartupStatus;
using UpdateStatus = Com.Sorvik.Proto.StartupResponseProto.Types.UpdateStatus;

namespace Brindlecove.Server;

/// <summary>The first request of every game: who plays, and everything they have.</summary>
static class Startup
{
    public static StartupResponseProto Answer(Turn turn, StartupRequestProto request)
    {
        var options = turn.Options;
        turn.IsStartup = true;
        if (options.IsInMaintenance) return Only(StartupStatus.ServerInMaintenance);
        if (options.Banned.Contains(request.Udid)) return Only(StartupStatus.BannedFromGame);

        // Null if no player has this social account. A client that is already playing and names an
        // account other than its own learns at most the name of its owner and gets no belongings.
        var linked = turn.Find(Accounts.Facebook, request.FbId);
        // Who plays already only asks whose social account that is.
        if (turn.Client!.PlayerId is { } playing && request.FbId.Length > 0 && linked?.Id != playing)
            return linked is null ? Only(StartupStatus.UserNotInDb) : new(Only(StartupStatus.UserInDb)) { Sender = new() { Name = linked.User.Name } };

        // Nothing proves whose a social account is. On the player's own machine nobody else can claim it.
        var player = (IPAddress.IsLoopback(options.Host) ? linked : null) ?? turn.Find(Accounts.Device, request.Udid);
        // With a tutorial, an unknown device stays without a player and is told UserNotInDb;
        // without one, an account is made on the spot.
        if (player is null && !options.HasTutorial)
        {
            if (!Accounts.MayCome(turn, turn.Client!.Address)) return Only(StartupStatus.ServerInMaintenance);
            player = Accounts.Create(turn, request.Udid, request.FbId, isReady: true);
        }
        // The check above knows only the device; this one catches a banned player who comes from
        // another.
        if (player is not null && options.Banned.Contains(player.Id)) return Only(StartupStatus.BannedFromGame);

        if (player is not null) Returning.SetRight(turn, player);
        // Runs before Belongings is read, so that the reply already contains what catching up has
        // changed. Players without a name are still in the tutorial and have nothing to catch up
        // on.
        if (player is { HasName: true }) CatchUp(turn, player);
        var reply = player?.Belongings() ?? new();
        // Merging adds the time and the status to the belongings without clearing them.
        reply.MergeFrom(Only(player is null ? StartupStatus.UserNotInDb : player.HasName ? StartupStatus.UserInDb : StartupStatus.TutorialNotFinished));
        reply.UpdateStatus = Update(options, request.VersionNumberProto);
        reply.AppStoreURL = options.StoreUrl;
        reply.StartupConstants = turn.Content.Constants;
        if (player is not { HasName: true }) reply.TutorialConstants = turn.Content.Own.TutorialConstants;
        // The content is left out when the game's hash shows that it already has the same.
        if (request.StaticDataHash != turn.Content.DataHash) reply.StaticDataStuffProto = turn.Content.Data;
        // Nobody is logged in for an unknown device, so all that follows can count on a player.
        if (player is null) return reply;

        turn.LogIn(player, request.Udid);
        reply.Sender = player.User;
        reply.SalesPackages.Add(Offers.For(turn, player));
        Dungeons.Tell(player, reply);
        reply.RecentNBattles.Add(player.History);
        reply.UserClanInfo.Add(player.ClanInfo(turn));
        reply.ClanData = Squad.Of(turn, player)?.Told;
        reply.UserMiniEvent = MiniEvents.Of(turn, player);
        Chat.Tell(turn, player, reply);
        turn.Answer(player.Town);
        Returning.Tell(turn, player);
        return reply;

        StartupResponseProto Only(StartupStatus status) => new() { ServerTimeMillis = turn.Now, StartupStatus = status };
    }

    // What has happened since the player was last seen.
    static void CatchUp(Turn turn, Player player)
    {
        // None of these can count on a login, which comes later in Answer, so the player is handed
        // to each.
        Duels.Abandon(turn, player);
        Dungeons.GiveBack(turn, player);
        Absence.WorkOut(turn, player);
        Neighbourhood.Visit(turn, player);
        Presents.Renew(turn, player);
        SquadWars.BringMissed(turn, player);
        Quests.AcceptOpen(turn, player);
        Quests.CatchUp(turn, player);
        Achievements.CatchUp(turn, player);
    }

    static UpdateStatus Update(ServerOptions options, StartupRequestProto.Types.VersionNumberProto? number)
    {
        // Version throws on negative parts, so these are raised to 0, and a missing number becomes
        // 0.0.0. With 1.2.0 as the oldest and 1.4.0 as the newest, 1.1.9 gives MajorUpdate, 1.3.5
        // MinorUpdate and 1.4.0 NoUpdate.
        var game = new Version(Math.Max(0, number?.SuperNum ?? 0), Math.Max(0, number?.MajorNum ?? 0), Math.Max(0, number?.MinorNum ?? 0));
        return game < options.OldestGame ? UpdateStatus.MajorUpdate
            : game < options.NewestGame ? UpdateStatus.MinorUpdate
            : UpdateStatus.NoUpdate;
    }
}
