/*
 * Tests timed events, which pay for marks reached by points, and the squad wars that the same
 * points feed. InitializeAsync moves the clock just past the end of the running war, so days in a
 * test count from the start of the next one. The usual order is CollectSquadGoals, which opens
 * events, then Event, which lets one begin, and then Earn, which needs a running event to know
 * what to count. Join and Leave change the squad directly on the server, while fetching, ranking
 * and claiming go through requests as the game sends them.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.ResponseStatus;
using Goal = Com.Sorvik.Proto.MiniEventGoalProto.Types.MiniEventGoalType;
using RewardTier = Com.Sorvik.Proto.RedeemMiniEventRewardRequestProto.Types.RewardTier;

namespace Brindlecove.Tests.Server;

/// <summary>Events and squad wars, against the shipped game data.</summary>
public class EventTests : ServerTest
{
    RawGame game = null!;

    /// <summary>
    /// The war's remaining time plus 1000 ms carries the clock one second into the next war.
    /// Without this, moves of six or seven days would end at a different point of a war depending
    /// on when the tests run.
    /// </summary>
    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        game = await Play();
        // A fight has just begun.
        await Server.Do(turn => Options.Clock.Move(TimeSpan.FromMilliseconds(War.Now(turn)!.Record(turn.PlayerOf(game.Id)).EndTime - turn.Now + 1000)));
    }

    /// <summary>
    /// Hands on the turn as well as the player, because squads, wars and events are looked up
    /// through it.
    /// </summary>
    Task Change(Action<Turn, Player> change) => Server.Do(turn => change(turn, turn.PlayerOf(game.Id)));

    async Task<T> Look<T>(Func<Turn, Player, T> look)
    {
        var seen = default(T);
        await Change((turn, player) => seen = look(turn, player));
        return seen!;
    }

    /// <summary>
    /// Marks the goals that the game data lists for squads as complete and collected. No event is
    /// given to a player before that, as the first event test shows.
    /// </summary>
    Task CollectSquadGoals() => Change((turn, player) => player.Quests.UserAchievements.Add(
        turn.Content.Constants.ClanConstants.AchievementIdsForClanRewards.Select(id => new UserAchievementProto { AchievementId = id, IsComplete = true, IsRedeemed = true })));

    /// <summary>
    /// The number is a position in the list of rival squads and not an id. The player enters as a
    /// member without asking; whoever is in another squad has to call Leave first.
    /// </summary>
    Task Join(int clan) => Change((turn, player) => Squad.Find(turn, turn.Content.Own.Rivals.Clans[clan].ClanUuid)!.Enter(player, UserClanStatus.Member));

    Task Leave() => Change((turn, player) => Squad.Of(turn, player)!.Leave(player));

    /// <summary>So many points by the first thing that the running event asks for.</summary>
    Task Earn(int points) => Change((turn, player) =>
    {
        // Rounds up to whole steps of the goal. At 20 points a step, 310 points become (310 + 19)
        // / 20 = 16 steps, which are 320 points, so a test may get slightly more than it asks for
        // but not less.
        var goal = player.Get<UserMiniEventProto>().MiniEvent.Goals[0];
        MiniEvents.Count(turn, player, goal.GoalType, (points + goal.PointsGained - 1) / goal.PointsGained * goal.GoalAmt);
    });

    /// <summary>
    /// Asking is more than reading: this is also where the next event takes the place of one that
    /// is over and has nothing left to collect. It returns null while events are closed to the
    /// player.
    /// </summary>
    async Task<UserMiniEventProto?> Event() => (await game.Ask<RetrieveMiniEventResponseProto>(CRetrieveMiniEventEvent, new RetrieveMiniEventRequestProto { Sender = game.Sender })).UserMiniEvent;

    /// <summary>
    /// The mark is sent together with the id of the level bracket from the event that the player
    /// was told, so the caller passes that event along.
    /// </summary>
    Task<ResponseStatus> Redeem(UserMiniEventProto told, int tier) => game.StatusOf(CRedeemMiniEventRewardEvent, new RedeemMiniEventRewardRequestProto { TierRedeemed = (RewardTier)tier, MefplId = told.MiniEvent.LvlEntered.MefplId });

    /// <summary>
    /// Single fails the test unless exactly one war is told.
    /// </summary>
    async Task<TournamentRecordProto> Fetch() => (await game.Ask<FetchTournamentResponseProto>(CFetchTournamentsEvent, new FetchTournamentRequestProto { Sender = game.Sender })).Records.Single();

    async Task<FetchTournamentLeaderboardResponseProto> Ranking(int war) =>
        await game.Ask<FetchTournamentLeaderboardResponseProto>(CFetchTournamentLeaderboardEvent, new FetchTournamentLeaderboardRequestProto { Sender = game.Sender, TournamentId = war, MaxSize = 25 });

    /// <summary>
    /// Wars that have ended and whose reward this player can still claim.
    /// </summary>
    async Task<IList<TournamentAvailableRewardProto>> Pending() => (await game.Ask<CheckTournamentRewardResponseProto>(CCheckTournamentRewardsEvent, new CheckTournamentRewardRequestProto { Sender = game.Sender })).Pending;

    Task<ResponseStatus> Claim(int war) => game.StatusOf(CClaimTournamentRewardsEvent, new ClaimTournamentRewardRequestProto { TournamentId = war });

    [Fact]
    public async Task An_event_pays_each_mark_once_also_after_its_end_and_the_next_one_follows()
    {
        Assert.Null(await Event());
        await CollectSquadGoals();
        var told = (await Event())!;
        Assert.Equal(told, (await game.Start()).UserMiniEvent);
        Assert.Equal(1, told.MiniEvent.LvlEntered.PlayerLvlMin);
        await Earn(310); // over two marks at once
        // The third mark is not reached, the first pays, and the same one a second time is
        // refused. The second is left open on purpose for the part after the end.
        Assert.Equal([FailNotComplete, Success, FailAlreadyFulfilled], [await Redeem(told, 3), await Redeem(told, 1), await Redeem(told, 1)]);

        // Far beyond the event's end. Since mark two is still waiting, the old event stays, and
        // mark three remains incomplete although 1000 points more were reported.
        Options.Clock.Move(TimeSpan.FromDays(10));
        await Earn(1000); // too late
        Assert.Equal(told.MiniEventTimetableId, (await Event())!.MiniEventTimetableId);
        var gems = await Look((_, player) => player.User.Gems);
        Assert.Equal([Success, FailNotComplete], [await Redeem(told, 2), await Redeem(told, 3)]);
        // The second mark gives 10 gems, also after the end.
        Assert.Equal(gems + 10, await Look((_, player) => player.User.Gems));

        // With nothing left to collect, a new event begins at zero points, and it ends within
        // three days from now.
        var next = (await Event())!;
        Assert.NotEqual(told.MiniEventTimetableId, next.MiniEventTimetableId);
        Assert.Equal(0, EventPoints.Of(next));
        Assert.InRange(next.MiniEvent.MiniEventEndTime, Options.Clock.Now, Options.Clock.Now + 3 * 86_400_000L);

        // One that a clock was set back from is over, whatever it says itself.
        await Earn(100);
        Options.Clock.Move(TimeSpan.FromDays(-5));
        Assert.InRange((await Event())!.MiniEvent.MiniEventEndTime, 0, Options.Clock.Now);
    }

    [Fact]
    public async Task Items_count_where_a_player_is_fought_also_those_that_were_bought_there()
    {
        await CollectSquadGoals();
        await Event();
        // A goal of one use and one point, so that its progress is simply the number of items
        // counted.
        await Change((turn, player) => player.Get<UserMiniEventProto>().MiniEvent.Goals.Add(new MiniEventGoalProto { MiniEventGoalId = 1, GoalType = Goal.UseHealthPotionInPvp, GoalAmt = 1, PointsGained = 1 }));
        var soup = Content.Find<BattleItemProto>(2)!;
        // The round without a fight has to come first, since progress is not reset between the
        // two. In the fight both the item used from the bag and the one bought for gems count,
        // which makes 2.
        foreach (var (isFight, expected) in new[] { (false, 0), (true, 2) })
        {
            await Change((turn, player) =>
            {
                // An enemy in the Duel is what tells the server that the player is fighting
                // another player. The bag is then filled with exactly one item for the discard
                // below.
                player.Get<Duel>().Enemy = isFight ? new() : null;
                player.BattleItems.BattleItem.Clear();
                player.BattleItems.BattleItem.Add(new UserBattleItemProto { UserUuid = player.Id, BattleItemId = soup.BattleItemId, Quantity = 1 });
            });
            await game.StatusOf(CDiscardBattleItemEvent, new DiscardBattleItemRequestProto { DiscardedBattleItemIds = { soup.BattleItemId } });
            // A purchase in battle arrives as spent gems, with the item recognisable by the reason
            // alone.
            await game.StatusOf(CUpdateUserCurrencyEvent, new UpdateUserCurrencyRequestProto { GemsSpent = soup.InBattleGemCost, Reason = BattleItemMaking.BoughtInBattle(soup) });
            // As long as nothing was counted there may be no record for the goal, which reads as
            // 0.
            Assert.Equal(expected, await Look((_, player) => player.Get<UserMiniEventProto>().Goals.FirstOrDefault(goal => goal.MiniEventGoalId == 1)?.Progress ?? 0));
        }
    }

    [Fact]
    public async Task A_war_counts_what_its_squad_earns_and_pays_those_who_took_part_once()
    {
        var war = await Fetch();
        // Without a squad there is no way into a war, and the ranking has no line of one's own.
        Assert.NotEqual(Success, await game.StatusOf(CJoinTournamentEvent, new JoinTournamentRequestProto { TournamentId = war.TournamentId }));
        Assert.Null((await Ranking(war.TournamentId)).OwnRanking);
        await CollectSquadGoals();
        await Event();
        await Earn(50); // for nobody
        await Join(3);
        await Earn(50); // for those who are left then
        await Leave();
        await Join(2);
        Assert.Equal(Success, await game.StatusOf(CJoinTournamentEvent, new JoinTournamentRequestProto { TournamentId = war.TournamentId }));
        Assert.True((await Fetch()).HasJoined);
        // The squad's other members may have scored already, so only the difference is checked.
        // The ten points of room cover Earn's rounding up.
        var before = (await Ranking(war.TournamentId)).OwnRanking.LatestScore;
        await Earn(500);
        var ranking = await Ranking(war.TournamentId);
        Assert.InRange(ranking.OwnRanking.LatestScore, before + 500, before + 510);
        // The five rival squads fill ranks 1 to 5 without gaps, best score first.
        Assert.Equal(Enumerable.Range(1, 5), ranking.Rankings.Select(line => line.Rank));
        Assert.Equal(ranking.Rankings.OrderByDescending(line => line.LatestScore), ranking.Rankings);
        // The squad's own rows tell the same.
        var rows = (await game.Ask<RetrieveClanInfoResponseProto>(CRetrieveClanInfoEvent, new RetrieveClanInfoRequestProto { Sender = game.Sender, ClanUuid = ranking.OwnRanking.ClanInfo.ClanUuid, GrabType = RetrieveClanInfoRequestProto.Types.ClanInfoGrabType.All })).Members;
        Assert.Equal(ranking.OwnRanking.LatestScore, rows.Sum(row => (long)row.TournamentScore));

        Assert.Empty(await Pending());
        // Six days after its start the war is over and its reward waits; its rank is the one that
        // the ranking shows. A second claim is refused.
        Options.Clock.Move(TimeSpan.FromDays(6));
        var waiting = Assert.Single(await Pending());
        Assert.Equal((war.TournamentId, (await Ranking(war.TournamentId)).OwnRanking.Rank), (waiting.TournamentId, waiting.FinalRank));
        Assert.Equal([Success, FailOther], [await Claim(war.TournamentId), await Claim(war.TournamentId)]);
        Assert.Empty(await Pending());
        // The player also scored for squad 3 earlier in this war, so changing back to it must not
        // bring a second reward.
        await Leave();
        await Join(3);
        Assert.Empty(await Pending()); // not once more for the squad before
        await Leave();
        await Join(2);

        Options.Clock.Move(TimeSpan.FromDays(1));
        // On the seventh day the next war is on, with the following id, while the old ranking can
        // still be asked for.
        Assert.Equal(war.TournamentId + 1, (await Fetch()).TournamentId);
        Assert.Equal(waiting.FinalRank, (await Ranking(war.TournamentId)).OwnRanking.Rank);
        Options.Clock.Move(TimeSpan.FromDays(6));
        // The player is in a squad but earned nothing in the second war, so it leaves no reward.
        Assert.Empty(await Pending()); // done nothing
    }

    /// <summary>
    /// One week is the next war's start; a hundred days leave many wars in between. Either way the
    /// reward has to be there at login.
    /// </summary>
    [Theory]
    [InlineData(7)]
    [InlineData(100)]
    public async Task Whoever_was_away_when_a_war_ended_finds_its_rewards_at_home_once(int days)
    {
        await CollectSquadGoals();
        await Event();
        await Join(2);
        await Earn(500);
        var gems = game.User.Gems;
        // The game is closed before time moves, and the same device brings back the same player.
        // The later Start must not pay again.
        await game.DisposeAsync();
        Options.Clock.Move(TimeSpan.FromDays(days));
        game = await Play(game.Device);
        Assert.True(game.User.Gems > gems);
        gems = game.User.Gems;
        await game.Start();
        Assert.Equal(gems, game.User.Gems);
    }

    [Fact]
    public async Task Neighbours_who_only_want_to_join_have_no_part_in_a_war()
    {
        await Change((turn, player) =>
        {
            // Squads that require a request keep the neighbour as an applicant. An applicant's row
            // shows a score of 0 and adds nothing to the squad's, which therefore comes sixth,
            // behind the five rivals.
            var squad = Squad.Found(turn, new FullClanProto { ClanUuid = "knitters", Name = "Knitters", Tag = "KNIT", RequestToJoinRequired = true });
            squad.Enter(player, UserClanStatus.Leader);
            var neighbour = turn.PlayerOf(turn.Content.Rivals.Keys.First());
            neighbour.Apply(turn, squad);
            Assert.Equal(0, squad.Row(squad.Find(neighbour.Id)!).TournamentScore);
            Assert.Equal(0, War.Now(turn)!.Score(squad));
        });
        Assert.Equal(6, (await Ranking((await Fetch()).TournamentId)).OwnRanking.Rank);
    }

    [Fact]
    public async Task Who_plays_daily_ends_among_the_first_three_and_no_squad_ever_falls_back()
    {
        await CollectSquadGoals();
        // Ten weeks lead the player through each of the five squads twice. In the first week there
        // is no squad to leave, hence the conditional call.
        for (var week = 0; week < 10; week++)
        {
            await Change((turn, player) => Squad.Of(turn, player)?.Leave(player));
            await Join(week % 5);
            var (war, scores) = ((await Fetch()).TournamentId, new Dictionary<string, long>());
            for (var day = 0; day < 6; day++)
            {
                await Event();
                await Earn(60);
                foreach (var line in (await Ranking(war)).Rankings)
                {
                    // The lower bound is the squad's score of the day before, or 0 on the first
                    // day, so a score that falls fails the test. The map is new for each war,
                    // because scores start over.
                    Assert.InRange(line.LatestScore, scores.GetValueOrDefault(line.ClanInfo.ClanUuid), 5000);
                    scores[line.ClanInfo.ClanUuid] = line.LatestScore;
                }
                // Whatever was reached is collected, so that the next event can begin.
                foreach (var tier in await Look((_, player) => EventPoints.Waiting(player.Get<UserMiniEventProto>()).ToList())) await Redeem(await Look((_, player) => player.Get<UserMiniEventProto>()), tier);
                Options.Clock.Move(TimeSpan.FromDays(1));
            }
            // Sixty points a day for six days, at least 360, must be enough for a place among the
            // first three. The day added after this completes the week, so each round starts with
            // a new war.
            Assert.InRange(Assert.Single(await Pending()).FinalRank, 1, 3);
            Options.Clock.Move(TimeSpan.FromDays(1));
        }
    }
}
