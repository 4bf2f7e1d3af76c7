using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Server;

/// <summary>Members ask their squad to shorten what takes its time, and each mate can help once with it.</summary>
static class SquadHelp
{
    // Helping brings points, which two friends would make out of nothing. Whoever fights for twelve hours with a squad that helps at once asks a thousand times.
    const int MostADay = 2000;

    /// <summary>Asked again, it is the same request.</summary>
    public static SolicitClanHelpResponseProto Ask(Turn turn, SolicitClanHelpRequestProto request)
    {
        var (player, squad) = (turn.Player, Squad.Of(turn, turn.Player) ?? throw new Refusal(FailNotInClan));
        var house = SquadHouse.Of(turn.Records) ?? throw new Refusal(FailNotEnabled);
        Refusal.If(request.Notice.Any(notice => !turn.Content.Constants.ClanHelpConstants.Any(help => help.HelpType == notice.HelpType)), FailOther);
        Refusal.If(request.Notice.Any(notice => !Running.Is(player, notice.HelpType, notice.UserDataUuid)), FailDoesntExist);
        var reply = new SolicitClanHelpResponseProto { Status = Success, Sender = player.Short };
        foreach (var notice in request.Notice.DistinctBy(static notice => (notice.HelpType, notice.UserDataUuid)))
        {
            if (squad.Helping(player, notice.HelpType, notice.UserDataUuid) is not { } help)
            {
                Refusal.If(!player.MayStill(turn, "help", MostADay, Limits.Day), FailOther);
                // It stays open until its job has ended, also with all places taken: games pass over what is closed.
                squad.Data.ClanHelpings.Add(help = new ClanHelpProto
                {
                    ClanHelpUuid = $"{Guid.NewGuid()}", ClanUuid = squad.Id, Mup = player.Short, HelpType = notice.HelpType, UserDataUuid = notice.UserDataUuid, StaticDataId = notice.StaticDataId,
                    TimeRequested = turn.Now, MaxHelpers = house.MaxHelpersPerSolicitation, Open = true,
                });
                new Deeds(turn).AskedForHelp();
            }
            reply.HelpProto.Add(help.Clone());
        }
        squad.Tell(reply, player.Id);
        return reply;
    }

    /// <summary>Takes what can still be helped. Of many asked for at once some have always just ended.</summary>
    public static GiveClanHelpResponseProto Give(Turn turn, GiveClanHelpRequestProto request)
    {
        var (player, squad) = (turn.Player, Squad.Of(turn, turn.Player) ?? throw new Refusal(FailNotInClan));
        var reply = new GiveClanHelpResponseProto { Status = Success, Sender = player.Short };
        foreach (var help in squad.Data.ClanHelpings.Where(help => request.ClanHelpUuids.Contains(help.ClanHelpUuid) && help.CanBeHelpedBy(player)))
        {
            squad.Note(help);
            help.HelperUuids.Add(player.Id);
            reply.ClanHelps.Add(help.Clone());
        }
        if (reply.ClanHelps.Count == 0) return reply;
        new Deeds(turn).Helped(reply.ClanHelps.Count);
        squad.Tell(reply, player.Id);
        SmallTalk.Thank(turn, squad, player, reply.ClanHelps);
        return reply;
    }

    /// <summary>Names also those that are gone already, so that nobody keeps them.</summary>
    public static EndClanHelpResponseProto End(Turn turn, EndClanHelpRequestProto request)
    {
        var player = turn.Player;
        var reply = new EndClanHelpResponseProto { Status = Success, Sender = player.Short, ClanHelpUuids = { request.ClanHelpUuids } };
        if (Squad.Of(turn, player) is not { } squad) return reply;
        squad.End(player, help => request.ClanHelpUuids.Contains(help.ClanHelpUuid));
        return reply;
    }

    extension(ClanHelpProto help)
    {
        public bool CanBeHelpedBy(Player player) => help.Mup.UserUuid != player.Id && help.HelperUuids.Count < help.MaxHelpers && !help.HelperUuids.Contains(player.Id);
    }
}
