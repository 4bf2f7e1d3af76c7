/*
 * Answers with what is public about players: Show looks up profiles by id, and Rank gives a
 * stretch of the strength ranking with the asker's own row. LongestPage bounds both.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What players can see of one another: profiles and the ranking.</summary>
static class Profiles
{
    const int LongestPage = 100;

    public static RetrieveUsersForUserIdsResponseProto Show(Turn turn, RetrieveUsersForUserIdsRequestProto request)
    {
        var reply = new RetrieveUsersForUserIdsResponseProto();
        // Ids beyond the first 100 are ignored, and those that find no player are left out, so the
        // reply can be shorter than the request.
        foreach (var player in request.RequestedUserUuids.Take(LongestPage).Select(turn.FindPlayer).OfType<Player>())
        {
            reply.RequestedUsers.Add(player.Public);
            if (request.IncludeCurMonsterTeam) reply.CurTeam.Add(new UserCurrentMonsterTeamProto { UserUuid = player.Id, CurrentTeam = { player.Team } });
        }
        return reply;
    }

    /// <summary>The strongest, and the place of whoever asks.</summary>
    public static RetrieveStrengthLeaderBoardResponseProto Rank(Turn turn, RetrieveStrengthLeaderBoardRequestProto request)
    {
        var (first, me) = (Math.Max(1, request.MinRank), turn.Player);
        // Ranks count from 1, but the offset from 0: ranks 11 to 20 skip 10 and take 10, numbered
        // from 11 again below. A reversed range gives an empty page.
        var page = turn.Rankings.Best(Standing.ByStrength, first - 1, Math.Clamp(request.MaxRank - first + 1, 0, LongestPage));
        return new()
        {
            Status = ResponseStatus.Success,
            SenderLeaderBoardInfo = Row(me, turn.Rankings.Place(Standing.ByStrength, me.Id, me.User.TotalStrength)),
            LeaderBoardInfo = { page.Select((ranked, place) => Row(turn.PlayerOf(ranked.Id), first + place)) },
        };
    }

    static StrengthLeaderBoardProto Row(Player player, int place) =>
        new() { Rank = place, Mup = player.Short, Strength = player.User.TotalStrength, MonsterId = player.User.AvatarMonsterId };
}
