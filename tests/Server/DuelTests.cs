/*
 * Plays battles from the search for an opponent to the settled result, along with revenge,
 * rankings and defensive boards. The usual path is Search, Pay, Begin and End; revenge and battles
 * for squad mates replace the first two with Fetch, and the latter also need Avenge. Each test
 * uses one connected player, game, while Change, Look and Server.Do reach into the server's state
 * to set up a situation or read the outcome. Time passes only as tests move Options.Clock, so the
 * order of moves and requests is part of each case.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Tests.Server;

/// <summary>Battles against players, against the shipped game data. A search costs 50 cash at the first town hall.</summary>
public class DuelTests : ServerTest
{
    const int Price = 50;

    /// <summary>
    /// Set by InitializeAsync before each test; one test replaces it with a new connection.
    /// </summary>
    RawGame game = null!;

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        // Replaced before Play, so that making the player already runs under it.
        Options.Chance = new(1);
        game = await Play();
    }

    Task Change(Action<Player> change) => Server.Do(turn => change(turn.PlayerOf(game.User.UserUuid)));

    /// <summary>
    /// Runs the reader inside a server turn and carries its result out. Return plain values from
    /// it: a live object would be read outside the turn.
    /// </summary>
    async Task<T> Look<T>(string id, Func<Player, T> look)
    {
        var seen = default(T);
        await Server.Do(turn => seen = look(turn.PlayerOf(id)));
        return seen!;
    }

    /// <summary>
    /// Takes none, one or a whole sequence of ids that the client says it has seen already.
    /// </summary>
    Task<QueueUpResponseProto> Search(params IEnumerable<string> seen) =>
        game.Ask<QueueUpResponseProto>(CQueueUpEvent, new QueueUpRequestProto { Attacker = game.Sender, SeenUserUuids = { seen } });

    /// <summary>
    /// The price of a search is paid as an ordinary currency update with the reason "pvp",
    /// separately from the search itself.
    /// </summary>
    async Task<ResponseStatus> Pay() => (await game.Ask<UpdateUserCurrencyResponseProto>(CUpdateUserCurrencyEvent,
        new UpdateUserCurrencyRequestProto { Sender = game.Sender, CashSpent = Price, Reason = "pvp" })).Status;

    /// <summary>
    /// For revenge, the end time of the earlier battle tells which one is being answered; 0 makes
    /// it an ordinary attack.
    /// </summary>
    async Task<ResponseStatus> Begin(PvpProto enemy, long revengeFor = 0) => (await game.Ask<BeginPvpBattleResponseProto>(CBeginPvpBattleEvent,
        new BeginPvpBattleRequestProto { Sender = game.Sender, Enemy = enemy, ExactingRevenge = revengeFor > 0, PreviousBattleEndTime = revengeFor })).Status;

    /// <summary>
    /// Claims a million from storage every time, far more than was offered, so any test that checks
    /// cash also checks that the claim does not decide the payout.
    /// </summary>
    Task<EndPvpBattleResponseProto> End(PvpProto enemy, bool won, int fromGenerators = 0) => game.Ask<EndPvpBattleResponseProto>(CEndPvpBattleEvent, new EndPvpBattleRequestProto
    {
        Sender = game.SenderWithCaps, DefenderUuid = enemy.Defender.UserUuid, UserAttacked = true, UserWon = won, CashStolenFromGenerator = fromGenerators, CashStolenFromStorage = 1_000_000,
    });

    /// <summary>
    /// More than a query: a revenge or a battle for a mate can begin only after the opponent's team
    /// was fetched for it.
    /// </summary>
    Task<RetrieveUserMonsterTeamResponseProto> Fetch(string id) =>
        game.Ask<RetrieveUserMonsterTeamResponseProto>(CRetrieveUserMonsterTeamEvent, new RetrieveUserMonsterTeamRequestProto { Sender = game.Sender, UserUuids = { id } });

    [Fact]
    public async Task A_search_always_finds_three_who_can_be_fought()
    {
        var (seen, all) = (new HashSet<string>(), Content.Own.Rivals.Players.Count);
        // Enough for all the payments in the loop below.
        await Change(player => player.User.Cash = 100_000);
        // Nobody can be singled out.
        Assert.Equal((await Search(Content.Own.Rivals.Players.SkipLast(1).Select(rival => rival.UserUuid))).DefenderInfoList, (await Search()).DefenderInfoList);
        // Rounds of three until fewer than three unseen rivals may be left, and two more. With 100
        // rivals, 33 rounds would bring 99 new ones; the last two must bring the missing one and
        // fill up with known ones.
        for (var i = 0; i < all / 3 + 2; i++)
        {
            var found = (await Search(seen)).DefenderInfoList;
            Assert.Equal(3, found.Select(enemy => enemy.Defender.UserUuid).Distinct().Count());
            // Only these rounds are sure to have three unseen rivals left.
            if (i < all / 3) Assert.DoesNotContain(found, enemy => seen.Contains(enemy.Defender.UserUuid));
            seen.UnionWith(found.Select(enemy => enemy.Defender.UserUuid));
            // Opponents are shown with league, rank and team, but their cash is blanked.
            Assert.All(found, enemy => Assert.True(enemy is { PvpLeagueStats.LeagueId: >= 1 and <= 6, PvpLeagueStats.Rank: >= 1 and <= 100, DefenderMonsters.Count: > 0, Defender: { Cash: 0, Udid: "" } }));
            Assert.All(found, enemy => Assert.True(enemy.UserStructure.Count > 4 && enemy.ProspectiveCashStolenFromStorage > 0));
            if (i == 0) Assert.Equal(found, (await Search(seen)).DefenderInfoList); // those who were not paid for come again
            // One payment for each opponent found; after that the next search moves on to others.
            foreach (var _ in found) await Pay();
        }
        Assert.Equal(all, seen.Count);

        // What was paid for is good until the next battle.
        var enemy = (await Search(seen)).DefenderInfoList[0];
        Assert.Equal([Success, Success], [await Pay(), await Begin(enemy)]);
        // With the battle begun, naming all rivals but one as seen again makes no difference: both
        // searches bring the same three.
        Assert.Equal((await Search(Content.Own.Rivals.Players.SkipLast(1).Select(rival => rival.UserUuid))).DefenderInfoList, (await Search()).DefenderInfoList);
    }

    [Fact]
    public async Task Among_newcomers_who_have_peace_there_are_still_neighbours()
    {
        await Server.Do(turn =>
        {
            // These fresh accounts crowd the field, and the search must still fill all three
            // places.
            for (var i = 0; i < 130; i++) Accounts.Create(turn, $"{i}", "", isReady: true);
        });
        Assert.Equal(3, (await Search()).DefenderInfoList.Count);
    }

    [Fact]
    public async Task A_won_attack_pays_what_was_shown()
    {
        Options.Clock.Move(TimeSpan.FromDays(3)); // the generators are full
        await Change(player => player.League.Elo = 1000);
        var enemy = (await Search()).DefenderInfoList[0];
        Assert.Equal(FailNotEnabled, await Begin(enemy)); // not paid
        // 50 remain after paying, which is the 50 in the sum checked after the battle.
        await Change(player => player.User.Cash = 100);
        Assert.Equal([Success, Success], [await Pay(), await Begin(enemy)]);
        var shown = 0;
        // Has to be worked out before the generators are emptied below, since it includes what
        // they hold at this moment.
        await Server.Do(turn => shown = Loot.Total(turn.RecordsOf(turn.PlayerOf(game.User.UserUuid)), enemy, ResourceType.Cash, turn.Now));
        Assert.True(shown > enemy.ProspectiveCashStolenFromStorage);

        // The attacker must still get what was shown, even though the owner empties the generators
        // during the battle.
        await Server.Do(turn =>
        {
            foreach (var building in turn.PlayerOf(enemy.Defender.UserUuid).Town.OwnerNormStructs) building.LastRetrieved = turn.Now; // collected meanwhile
        });
        // Read after the collecting and before the result, so that the difference is due to the
        // battle alone.
        var before = await Look(enemy.Defender.UserUuid, player => (player.User.Cash, player.League.Elo));
        // No clock time has passed since Begin, so an hour's minimum refuses the result. The
        // refusal leaves the battle open: the same report is accepted once the minimum is lifted.
        Options.ShortestFight = TimeSpan.FromHours(1);
        Assert.Equal(FailNotComplete, (await End(enemy, won: true)).Status);
        Options.ShortestFight = default;
        var end = await End(enemy, won: true, fromGenerators: 1_000_000);
        Assert.Equal((Success, true), (end.Status, end.BattleThatJustEnded.AttackerWon));
        Assert.Equal(50 + shown, await Look(game.User.UserUuid, player => player.User.Cash));
        Assert.True(end.StatsAfter.Elo > end.StatsBefore.Elo && end.StatsAfter.Rank < end.StatsBefore.Rank);
        // An id of 0 means that nothing is dropped, and a species dropped twice is expected once:
        // drops of 5, 0 and 5 would give a single 5.
        Assert.Equal(enemy.DefenderMonsters.Select(zindle => zindle.MonsterIdDropped).Where(id => id > 0).Distinct(), end.UpdatedOrNew.Select(zindle => zindle.MonsterId));
        // Repeating the report brings the same reply, though this time it claims nothing from
        // generators. The defender's cash is read after this, so a second deduction would show
        // there.
        Assert.Equal(end, await End(enemy, won: true)); // the answer was lost
        await game.Take<UpdateClientUserResponseProto>();

        var after = await Look(enemy.Defender.UserUuid, player => (player.User.Cash, player.League.Elo));
        // Only the storage share leaves the defender's cash; the generators' share had never been
        // part of it.
        Assert.Equal(before.Cash - enemy.ProspectiveCashStolenFromStorage, after.Cash);
        Assert.True(after.Elo < before.Elo);
        // Equal ratings make this rival the closest match, so its absence below is due to the
        // shield and not to distance.
        await Change(player => player.League.Elo = after.Elo); // nobody is nearer
        Assert.DoesNotContain((await Search()).DefenderInfoList, other => other.Defender.UserUuid == enemy.Defender.UserUuid); // shielded
        Assert.Equal(FailNotEnabled, await Begin((await Search()).DefenderInfoList[0])); // the next one costs again
        Options.Clock.Move(TimeSpan.FromDays(5));
        // Called for its effect, the result is dropped: afterwards the rival must have regained
        // some cash, but no more than it had before the raid.
        await Server.Do(turn => turn.Offer(turn.PlayerOf(enemy.Defender.UserUuid), turn.PlayerOf(game.User.UserUuid)));
        Assert.InRange(await Look(enemy.Defender.UserUuid, player => player.User.Cash), after.Cash + 1, before.Cash);
    }

    [Fact]
    public async Task Who_was_robbed_has_peace_from_all_who_looked_before()
    {
        await Server.Do(turn =>
        {
            var (attacker, defender) = (turn.PlayerOf(game.User.UserUuid), turn.PlayerOf(Content.Own.Rivals.Players[0].UserUuid));
            // Both offers are made before either is settled, as if two attackers had looked at the
            // same time.
            var looks = new[] { turn.Offer(defender, attacker), turn.Offer(defender, attacker) };
            // ToList settles them here and in order: the first takes the storage share, the second
            // finds nothing to take.
            var lost = looks.Select(look => turn.Settle(attacker, look, won: true, turn.Now, default).DefenderCashChange).ToList();
            Assert.Equal([-looks[0].ProspectiveCashStolenFromStorage, 0], lost);
        });
    }

    [Fact]
    public async Task A_battle_that_is_left_is_lost_once()
    {
        await Change(player => player.League.Elo = 1000);
        var enemy = (await Search()).DefenderInfoList[0];
        Assert.Equal([Success, Success], [await Pay(), await Begin(enemy)]);
        // Starting anew while the battle is open gives it up, and it is entered as a defeat.
        var told = await game.Start();
        Assert.False(Assert.Single(told.RecentNBattles).AttackerWon);
        Assert.True(told.Sender.PvpLeagueInfo.Elo < 1000);
        // A further start must not enter the defeat a second time.
        Assert.Single((await game.Start()).RecentNBattles);
        // A victory reported too late is answered with the defeat already recorded, and the rating
        // stays as it was told.
        Assert.False((await End(enemy, won: true)).AttackerWon);
        Assert.Equal(told.Sender.PvpLeagueInfo.Elo, await Look(game.User.UserUuid, player => player.League.Elo));
        // The payment is accepted, but the opponent's offer was used up by the first attack.
        Assert.Equal([Success, FailNotEnabled], [await Pay(), await Begin(enemy)]); // an offer is good for one attack
    }

    [Fact]
    public async Task Neighbours_come_while_the_player_is_away_and_can_be_visited_back()
    {
        await Change(player => (player.User.Level, player.User.Cash) = (10, 2000));
        // The connection has to end before the clock moves, or the twenty days would not count as
        // absence.
        await game.DisposeAsync();
        Options.Clock.Move(TimeSpan.FromDays(20));
        game = await Connect(game.Device);
        var told = await game.Start();
        Assert.InRange(told.RecentNBattles.Count, 1, 3);
        // Visits are dated within the absence, between the last logout and now.
        Assert.All(told.RecentNBattles, battle => Assert.InRange(battle.BattleEndTime, told.Sender.LastLogoutTime, told.ServerTimeMillis));
        Assert.Equal(told.RecentNBattles, (await game.Start()).RecentNBattles); // they do not come again
        var lost = told.RecentNBattles.Sum(battle => battle.CashStolenFromStorage);
        // All visits together may take at most 600 of the 2000, which is 30 percent, and the cash
        // told must match the sum of the listed battles.
        Assert.InRange(lost, 0, 600);
        Assert.Equal(2000 - lost, told.Sender.Cash);

        var attack = told.RecentNBattles[0];
        // Someone who has not attacked the player cannot be fetched for revenge.
        Assert.Equal(FailDoesntExist, (await Fetch(Content.Own.Rivals.Players[^1].UserUuid)).Status);
        var team = (await Fetch(attack.Attacker.UserUuid)).UserMonsterTeam.Single();
        // Revenge needs no payment, but each battle can be answered just once.
        Assert.Equal([Success, FailNotEnabled], [await Begin(team, attack.BattleEndTime), await Begin(team, attack.BattleEndTime)]);

        // By the next time they may have less to give.
        var next = 0L;
        // Stages another attack by the same rival directly on the server; its end time identifies
        // the new battle to avenge.
        await Server.Do(turn =>
        {
            var (attacker, player) = (turn.PlayerOf(attack.Attacker.UserUuid), turn.PlayerOf(game.User.UserUuid));
            next = turn.Settle(attacker, turn.Offer(player, attacker), won: false, turn.Now, default).BattleEndTime;
        });
        // The team was fetched for the earlier battle and does not cover this one; fetching again
        // opens the new revenge, while the old one stays spent.
        Assert.Equal(FailNotEnabled, await Begin(team, next));
        await Fetch(attack.Attacker.UserUuid);
        Assert.Equal([FailNotEnabled, Success], [await Begin(team, attack.BattleEndTime), await Begin(team, next)]);
    }

    [Fact]
    public async Task A_squad_mate_is_avenged_once_and_in_time()
    {
        var (attacker, victim) = (Content.Own.Rivals.Players[0].UserUuid, Content.Own.Rivals.Players[1].UserUuid);
        Assert.Equal(FailDoesntExist, (await Fetch(attacker)).Status); // no squad
        await Server.Do(turn =>
        {
            // Builds the squad on the server with three open requests against the same attacker:
            // two for the victim and one for the player's own sake. They are dated now, so the
            // clock moves below decide their age.
            var squad = Squad.Found(turn, new() { ClanUuid = "nappers" });
            squad.Enter(turn.PlayerOf(game.User.UserUuid), UserClanStatus.Leader);
            squad.Data.ClanAvengings.Add([Ask("first", victim), Ask("late", victim), Ask("own", game.User.UserUuid)]);

            PvpClanAvengeProto Ask(string id, string of) => new() { ClanAvengeUuid = id, DefenderClanUuid = "nappers", Attacker = new() { UserUuid = attacker }, Defender = new() { UserUuid = of }, AvengeRequestTime = turn.Now };
        });
        Assert.Equal(FailDoesntExist, await Avenge("first")); // nobody fetched
        var team = (await Fetch(attacker)).UserMonsterTeam.Single();
        // Fetching alone is not enough; the request has to be taken up with Avenge before the
        // battle may begin.
        Assert.Equal(FailNotEnabled, await Begin(team));
        Options.Clock.Move(TimeSpan.FromDays(2)); // it was open when the opponent came
        // A player's own request is not for them to take up as a mate, and "first" can be taken up
        // once only.
        Assert.Equal([FailDoesntExist, Success, FailDoesntExist], [await Avenge("own"), await Avenge("first"), await Avenge("first")]);
        Assert.Equal([Success, FailNotEnabled], [await Begin(team), await Begin(team)]);
        // After two days the remaining requests have run out, so there is no reason left to fetch
        // the attacker.
        Assert.Equal(FailDoesntExist, (await Fetch(attacker)).Status);
        Options.Clock.Move(TimeSpan.FromDays(-2)); // as long as it is open others are asked, but not whoever has done it
        await Server.Do(turn => Assert.Equal("late", Assert.Single(turn.AskedOf(turn.PlayerOf(game.User.UserUuid))).ClanAvengeUuid));

        // A battle for a mate that never began keeps nobody from their own.
        await Fetch(attacker);
        // Taken up but deliberately not begun, to show that an ordinary paid battle is still
        // possible.
        Assert.Equal(Success, await Avenge("late"));
        var found = (await Search(attacker)).DefenderInfoList[0];
        Assert.Equal([Success, Success], [await Pay(), await Begin(found)]);

        async Task<ResponseStatus> Avenge(string id) => (await game.Ask<AvengeClanMateResponseProto>(CAvengeClanMateEvent,
            new AvengeClanMateRequestProto { Sender = game.Sender, ClanAvenge = new() { ClanAvengeUuid = id } })).Status;
    }

    [Fact]
    public async Task Players_see_one_another_but_not_their_wallets()
    {
        var stranger = await Play();
        // Far stronger than a new player or a rival, so the stranger is sure to lead the ranking.
        await Server.Do(turn => turn.PlayerOf(stranger.User.UserUuid).User.TotalStrength = 1_000_000);
        async Task<RetrieveStrengthLeaderBoardResponseProto> Page(int first, int last) => await game.Ask<RetrieveStrengthLeaderBoardResponseProto>(CRetrieveStrengthLeaderBoardEvent,
            new RetrieveStrengthLeaderBoardRequestProto { Sender = game.Sender, MinRank = first, MaxRank = last });
        // Two adjoining pages, both bounds included; a row lost or doubled at the seam would break
        // the unbroken run of ranks checked next.
        var rows = (await Page(1, 25)).LeaderBoardInfo.Concat((await Page(26, 100)).LeaderBoardInfo).ToList();
        // All rivals and the two players of this test; the guide is not counted.
        Assert.Equal(Enumerable.Range(1, Content.Own.Rivals.Players.Count + 2), rows.Select(row => row.Rank));
        Assert.Equal((stranger.User.Name, 1_000_000), (rows[0].Mup.Name, rows[0].Strength));
        Assert.Equal(rows.Find(row => row.Mup.UserUuid == game.User.UserUuid), (await Page(1, 25)).SenderLeaderBoardInfo);

        // The unknown id is left out of the reply and does not spoil the request for the other.
        var profile = await game.Ask<RetrieveUsersForUserIdsResponseProto>(CRetrieveUsersForUserIdsEvent,
            new RetrieveUsersForUserIdsRequestProto { Sender = game.Sender, IncludeCurMonsterTeam = true, RequestedUserUuids = { stranger.User.UserUuid, "nobody" } });
        Assert.Equal((stranger.User.Name, 0, 0), (profile.RequestedUsers.Single().Name, profile.RequestedUsers[0].Cash, profile.RequestedUsers[0].Gems));
        Assert.Equal(2, profile.CurTeam.Single().CurrentTeam.Count);
    }

    [Fact]
    public async Task A_defensive_board_holds_to_its_limit()
    {
        // Sends all obstacles in one request and gets one status for them together.
        async Task<ResponseStatus> Put(params (int Id, int Kind, int X, int Y)[] obstacles) => (await game.Ask<CustomizePvpBoardObstacleResponseProto>(CCustomizePvpBoardObstacleEvent,
            new CustomizePvpBoardObstacleRequestProto { Sender = game.Sender, NuOrUpdatedObstacles = { obstacles.Select(one => new UserPvpBoardObstacleProto { UserPvpBoardObstacleId = one.Id, ObstacleId = one.Kind, PosX = one.X, PosY = one.Y }) } })).Status;

        // Without the building added next, no obstacle may be placed at all.
        Assert.Equal(FailNotEnabled, await Put((1, 1, 0, 0)));
        await Change(player => player.Town.OwnerNormStructs.Add(new FullUserStructureProto { StructId = 1200, IsComplete = true, Coordinates = new() })); // 6 points
        Assert.Equal(Success, await Put((1, 1, 0, 0), (2, 1, 1, 0)));
        // In turn: a square already taken, a column beyond the board, whose highest accepted one
        // below is 8, and a kind that is not available.
        Assert.Equal([FailOther, FailOther, FailNotEnabled], [await Put((3, 1, 0, 0)), await Put((3, 1, 9, 0)), await Put((3, 3, 3, 3))]);
        Assert.Equal(Success, await Put((3, 1, 2, 0))); // 3, and 1 for the row
        // A fourth in the same row goes over the limit, while another kind elsewhere still fits.
        Assert.Equal([FailOther, Success], [await Put((4, 1, 3, 0)), await Put((4, 2, 3, 4))]);
        // Id 4 is in use already, so this replaces that obstacle; hence four are counted at the
        // end and not five.
        Assert.Equal(Success, await Put((4, 1, 8, 8)));
        Assert.Equal(4, await Look(game.User.UserUuid, player => player.Pvp.UserPvpBoardObstacles.Count));
    }
}
