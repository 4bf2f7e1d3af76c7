/*
 * Lets players look at the current war, join it, read its ranking and collect its reward, and adds
 * the points they earn. War supplies the war of the moment or one found by id, and keeps for each
 * squad who has joined and the points of each player. Spoils.TournamentId records the war whose
 * reward a player was last given; Claim writes it on request and BringMissed at start-up. Looking
 * and checking answer with an empty list when there is no war, while joining and claiming are
 * refused.
 */
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.ResponseStatus;
using CheckStatus = Com.Sorvik.Proto.CheckTournamentRewardResponseProto.Types.CheckTournamentRewardStatus;
using ClaimStatus = Com.Sorvik.Proto.ClaimTournamentRewardResponseProto.Types.ClaimTournamentRewardStatus;
using FetchStatus = Com.Sorvik.Proto.FetchTournamentResponseProto.Types.FetchTournamentStatus;
using JoinStatus = Com.Sorvik.Proto.JoinTournamentResponseProto.Types.JoinTournamentStatus;
using RankingStatus = Com.Sorvik.Proto.FetchTournamentLeaderboardResponseProto.Types.FetchTournamentLeaderboardStatus;

namespace Brindlecove.Server;

/// <summary>Wars between the squads, one each week. Points count for whoever is in a squad, whether or not the game has entered them.</summary>
static class SquadWars
{
    const int LongestPage = 100;

    public static FetchTournamentResponseProto Fetch(Turn turn, FetchTournamentRequestProto request)
    {
        var reply = new FetchTournamentResponseProto { Status = FetchStatus.Success };
        if (War.Now(turn) is { } war) reply.Records.Add(war.Record(turn.Player));
        return reply;
    }

    public static JoinTournamentResponseProto Join(Turn turn, JoinTournamentRequestProto request)
    {
        var squad = Squad.Of(turn, turn.Player) ?? throw new Refusal(FailNotInClan);
        var war = War.Now(turn);
        // No war at all fails the pattern too, so the id is compared only when a war exists, and
        // the code below can rely on it.
        Refusal.If(war is not { IsFought: true } || war.Id != request.TournamentId, FailExpired);
        var joined = war!.Of(squad).Joined;
        // Joining twice leaves a single entry and still answers with success.
        if (!joined.Contains(turn.Player.Id)) joined.Add(turn.Player.Id);
        return new() { Status = JoinStatus.Joined, Record = war.Record(turn.Player) };
    }

    public static FetchTournamentLeaderboardResponseProto Rank(Turn turn, FetchTournamentLeaderboardRequestProto request)
    {
        var war = War.Find(turn, request.TournamentId) ?? throw new Refusal(FailDoesntExist);
        var own = Squad.Of(turn, turn.Player);
        var all = war.Ranking(own);
        // A size of -5 gives no lines and 250 gives 100. The own line is searched for in the whole
        // ranking, so a squad beyond the page still sees its place.
        return new()
        {
            Status = RankingStatus.Success, Rankings = { all.Take(Math.Clamp(request.MaxSize, 0, LongestPage)) }, OwnRanking = own is null ? null : all.Find(line => line.ClanInfo.ClanUuid == own.Id),
        };
    }

    /// <summary>Nothing to claim is an answer, too: a game that is refused asks again every minute.</summary>
    public static CheckTournamentRewardResponseProto Check(Turn turn, CheckTournamentRewardRequestProto request)
    {
        var reply = new CheckTournamentRewardResponseProto { Status = CheckStatus.Success };
        if (War.Now(turn)?.RewardFor(turn.Player) is { } waiting) reply.Pending.Add(waiting);
        return reply;
    }

    public static ClaimTournamentRewardResponseProto Claim(Turn turn, ClaimTournamentRewardRequestProto request)
    {
        var (player, war) = (turn.Player, War.Now(turn));
        // Only the current war can be claimed here; any other id leaves this null and is refused.
        // The reward is read before the mark below is set.
        var waiting = war?.Id == request.TournamentId ? war.RewardFor(player) : null;
        Refusal.If(waiting is null, FailDoesntExist);
        player.Get<Spoils>().TournamentId = war!.Id;
        return new() { Status = ClaimStatus.Success, Rewards = new Rewards(turn).Grant([.. waiting!.Reward]).Granted };
    }

    /// <summary>Whoever was away while the rewards of a war could be claimed finds them at home, however long that was.</summary>
    public static void BringMissed(Turn turn, Player player)
    {
        foreach (var war in War.Missed(turn, player))
        {
            // A war without a reward for this player is skipped and leaves the mark as it was.
            if (war.RewardFor(player) is not { } missed) continue;
            player.Get<Spoils>().TournamentId = war.Id;
            // The player is passed along explicitly because start-up calls this before it logs
            // them in.
            new Rewards(turn, player).Grant([.. missed.Reward]);
            Returning.Leave(player, $"{war.Title} is over. Your squad came in at number {missed.FinalRank}, and you have won {string.Join(", ", missed.Reward.Select(Name))}.");
        }

        // Wording for the message only: items read like "3x" and their name, a monster goes by its
        // name without an amount, and anything else is the amount and the type in lower case.
        string Name(RewardProto reward) => reward.Typ switch
        {
            RewardProto.Types.RewardType.Item => $"{reward.Amt}x {turn.Content.Find<ItemProto>(reward.StaticDataId)?.Name}",
            RewardProto.Types.RewardType.Monster => turn.Content.Monsters[reward.StaticDataId].DisplayName,
            var kind => $"{reward.Amt} {kind}".ToLowerInvariant(),
        };
    }

    /// <summary>A player has earned points in an event.</summary>
    public static void Earned(Turn turn, Player player, int points)
    {
        // Points earned while no war is being fought, or outside a squad, are dropped and not made
        // up for later.
        if (War.Now(turn) is not { IsFought: true } war || Squad.Of(turn, player) is not { } squad) return;
        var all = war.Of(squad).Points;
        // A first entry starts from zero: 30 points and then 20 leave 50. They stay with the squad
        // the player was in when earning them.
        all[player.Id] = all.GetValueOrDefault(player.Id) + points;
    }
}
