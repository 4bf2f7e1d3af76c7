/*
 * Follows quests, achievements and the login calendar from progress to payment, and checks that
 * each reward comes once and in its order. Requests go through the small helpers such as Redeem,
 * Collect, Tell and Claim; Change and Look reach into the player on the server to set up or check
 * what no request shows. Progress comes from battles, from what the game tells, or from Start,
 * which also counts what the player already has. The tests repeat calls on purpose, since a second
 * payment is the main thing they guard against.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.ResponseStatus;
using AcceptStatus = Com.Sorvik.Proto.QuestAcceptResponseProto.Types.QuestAcceptStatus;
using ProgressStatus = Com.Sorvik.Proto.QuestProgressResponseProto.Types.QuestProgressStatus;
using RedeemStatus = Com.Sorvik.Proto.QuestRedeemResponseProto.Types.QuestRedeemStatus;

namespace Brindlecove.Tests.Server;

/// <summary>Quests, achievements and the calendar, against the shipped game data.</summary>
public class GoalTests : ServerTest
{
    /// <summary>
    /// Ids of several kinds: quests, a Zindle, achievements and buildings. OrbBreaker + 2 further
    /// down is an achievement of its own, with a different limit on what is believed.
    /// </summary>
    const int FirstQuest = 1, SecondQuest = 2, Adoption = 31, Sprig = 7, TownPlanner = 10, NextTownPlanner = 11, OrbBreaker = 50, MoneyTalks = 20, SquadHouseGoal = 1000, SquadGoal = 1001, Hall = 500, SquadHouse = 1100;

    RawGame game = null!;

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        game = await Play();
    }

    Task Change(Action<Player> change) => Server.Do(turn => change(turn.PlayerOf(game.User.UserUuid)));

    /// <summary>
    /// Runs as a turn of the server and carries the result out in a captured variable, so lists are
    /// copied inside the look before they are returned.
    /// </summary>
    async Task<T> Look<T>(Func<Player, T> look)
    {
        var seen = default(T);
        await Change(player => seen = look(player));
        return seen!;
    }

    /// <summary>
    /// Goes through all stages before the end, because a win is accepted only once each enemy was
    /// reached. The check of the last status covers the whole battle.
    /// </summary>
    async Task Win(int task)
    {
        var run = await game.Ask<BeginDungeonResponseProto>(CBeginDungeonEvent, new BeginDungeonRequestProto { Sender = game.Sender, TaskId = task });
        foreach (var stage in run.Tsp)
            await game.Ask<UpdateMonsterHealthResponseProto>(CUpdateMonsterHealthEvent, new UpdateMonsterHealthRequestProto { Sender = game.Sender, IsUpdateTaskStageForUser = true, UserTaskUuid = run.UserTaskUuid, NuTaskStageId = stage.StageId });
        Assert.Equal(Success, (await game.Ask<EndDungeonResponseProto>(CEndDungeonEvent, new EndDungeonRequestProto { Sender = game.SenderWithCaps, UserTaskUuid = run.UserTaskUuid, UserWon = true })).Status);
    }

    Task<QuestRedeemResponseProto> Redeem(int quest) => game.Ask<QuestRedeemResponseProto>(CQuestRedeemEvent, new QuestRedeemRequestProto { Sender = game.SenderWithCaps, QuestId = quest });

    async Task<AcceptStatus> Accept(int quest) => (await game.Ask<QuestAcceptResponseProto>(CQuestAcceptEvent, new QuestAcceptRequestProto { Sender = game.Sender, QuestId = quest })).Status;

    /// <summary>
    /// A gift is a quest step that names the Zindles to give away; the helper is tied to the
    /// Adoption quest.
    /// </summary>
    async Task<ProgressStatus> Donate(params string[] zindles) => (await game.Ask<QuestProgressResponseProto>(CQuestProgressEvent,
        new QuestProgressRequestProto { Sender = game.Sender, QuestId = Adoption, DeleteUserMonsterUuids = { zindles } })).Status;

    async Task<ResponseStatus> Collect(int goal) => (await game.Ask<AchievementRedeemResponseProto>(CAchievementRedeemEvent, new AchievementRedeemRequestProto { Sender = game.Sender, AchievementId = goal })).Status;

    /// <summary>
    /// Sends progress as the game does: a total for each achievement and not an increase.
    /// </summary>
    Task Tell(params UserAchievementProto[] records) => game.Ask<AchievementProgressResponseProto>(CAchievementProgressEvent, new AchievementProgressRequestProto { Sender = game.Sender, UapList = { records } });

    /// <summary>
    /// Null means that nothing was counted yet for this achievement, which differs from a record at
    /// 0.
    /// </summary>
    Task<UserAchievementProto?> Progress(int goal) => Look(player => player.Quests.UserAchievements.FirstOrDefault(progress => progress.AchievementId == goal));

    async Task<LoginBonusResponseProto> Claim() => await game.Ask<LoginBonusResponseProto>(CClaimLoginBonusEvent, new LoginBonusRequestProto { Sender = game.SenderWithCaps });

    [Fact]
    public async Task A_quest_pays_once_and_what_it_opens_is_never_lost()
    {
        // Nothing was won yet, so the first quest cannot be collected, and the second stays closed
        // until the first one is.
        Assert.NotEqual(RedeemStatus.Success, (await Redeem(FirstQuest)).Status);
        Assert.NotEqual(AcceptStatus.Success, await Accept(SecondQuest));
        await Win(2);
        // Read after the win and before the reward, so the 300 cash and 10 experience below are
        // the quest's alone.
        var (cash, experience) = await Look(player => (player.User.Cash, player.User.Experience));
        var reply = await Redeem(FirstQuest);
        Assert.Equal(RedeemStatus.Success, reply.Status);
        Assert.Contains(reply.NewlyAvailableQuests, quest => quest.QuestId == SecondQuest);
        Assert.Equal((cash + 300, experience + 10), await Look(player => (player.User.Cash, player.User.Experience)));
        Assert.NotEqual(RedeemStatus.Success, (await Redeem(FirstQuest)).Status);

        // The game is closed before it can take the next one on, and a level further on when it does.
        await Win(4);
        // The second quest was offered but not accepted before level 4 was won. Start has to bring
        // it along already fulfilled, and accepting it afterwards is refused because the player
        // has it.
        Assert.Contains((await game.Start()).UserQuests, quest => quest.QuestId == SecondQuest && quest.UserQuestJobs[0].IsComplete);
        Assert.NotEqual(AcceptStatus.Success, await Accept(SecondQuest));
    }

    [Fact]
    public async Task Every_quest_of_the_story_ends_with_its_level()
    {
        // Level n has task id 2n. The wins are counted directly through Deeds, without battles,
        // which keeps 48 levels quick.
        for (var level = 1; level <= 48; level++)
        {
            await Server.Do(turn => new Deeds(turn, turn.PlayerOf(game.User.UserUuid)).WonLevel(new()
            {
                Task = new() { TaskId = level * 2 }, Stages = { turn.Content.Own.TaskStages.Where(stage => stage.TaskId == level * 2).Select(stage => stage.Stage) },
            }));
            // The finished quests are copied first, since redeeming and accepting change the
            // player's list. Ids up to 16 are the story; others are left out.
            foreach (var done in await Look(player => player.Quests.UserQuests.Where(quest => quest.QuestId <= 16 && quest.IsComplete).ToList()))
                foreach (var opened in (await Redeem(done.QuestId)).NewlyAvailableQuests) Assert.Equal(AcceptStatus.Success, await Accept(opened.QuestId));
            // The open quest must be the first whose task lies beyond the level just won: after
            // level 1 that is a task above 2. Past the last quest both sides are null.
            var next = Content.Data.AvailableQuests.FirstOrDefault(quest => quest.QuestId <= 16 && quest.Jobs[0].StaticDataId > level * 2);
            Assert.Equal(next?.QuestId, await Look(player => player.Quests.UserQuests.FirstOrDefault(quest => quest.QuestId <= 16)?.QuestId));
        }
        Assert.Equal(16, await Look(player => player.Quests.RedeemedQuestIds.Count(quest => quest <= 16)));
        // Three quests of the story give a whole Zindle, and each must have arrived exactly once.
        Assert.Equal(3, await Look(player => player.Roster.UsersMonsters.Count(zindle => zindle is { MonsterId: 13 or 12 or 62, IsComplete: true })));
    }

    [Fact]
    public async Task Only_free_Zindles_of_the_kind_are_taken_as_a_gift()
    {
        await Server.Do(turn =>
        {
            var player = turn.PlayerOf(game.User.UserUuid);
            // The two quests before Adoption are marked as collected, so that AcceptOpen takes it
            // on for the player. Four whole Sprigs are then granted: one to lock, two to give and
            // one to keep.
            player.Quests.RedeemedQuestIds.Add([FirstQuest, SecondQuest]);
            Quests.AcceptOpen(turn, player);
            for (var i = 0; i < 4; i++) new Rewards(turn, player).GrantWhole(Sprig);
        });
        var sprigs = await Look(player => player.Roster.UsersMonsters.Where(zindle => zindle.MonsterId == Sprig).Select(zindle => zindle.UserMonsterUuid).ToArray());
        var other = await Look(player => player.Roster.UsersMonsters.First(zindle => zindle.MonsterId != Sprig).UserMonsterUuid);
        await Change(player => player.Zindle(sprigs[0]).IsRestrictd = true);
        // The wrong gifts in turn: one that is locked, one of another kind, too few, the same one
        // twice, and three instead of two.
        foreach (var wrong in new string[][] { [sprigs[0], sprigs[1]], [sprigs[1], other], [sprigs[1]], [sprigs[1], sprigs[1]], sprigs[1..] })
            Assert.NotEqual(ProgressStatus.Success, await Donate(wrong));
        Assert.Equal(ProgressStatus.Success, await Donate(sprigs[1], sprigs[2]));
        // The locked one and the fourth are left, so none of the refused gifts took a Zindle away.
        Assert.Equal([sprigs[0], sprigs[3]], await Look(player => player.Roster.UsersMonsters.Where(zindle => zindle.MonsterId == Sprig).Select(zindle => zindle.UserMonsterUuid).ToArray()));
        Assert.Equal(RedeemStatus.Success, (await Redeem(Adoption)).Status);
    }

    [Fact]
    public async Task Achievements_are_paid_once_and_in_their_order()
    {
        Assert.Equal(FailNotComplete, await Collect(TownPlanner));
        // Replaces the hall by a higher one behind the server's back, so no building step was
        // counted. The following Start has to find it in the town.
        await Change(player => player.Town.OwnerNormStructs.Single(building => building.StructId == Hall).StructId = 503);
        await game.Start(); // built before anybody counted
        // The second goal is reached as well, but it cannot be collected before the one ahead of
        // it.
        Assert.Equal(FailNotEnabled, await Collect(NextTownPlanner));
        var gems = await Look(player => player.User.Gems);
        // The calls run in this order: the repeated one is refused, and the next goal opens once
        // the first was collected. Together they pay 70 gems, so the refusal paid nothing.
        Assert.Equal([Success, FailAlreadyFulfilled, Success], [await Collect(TownPlanner), await Collect(TownPlanner), await Collect(NextTownPlanner)]);
        Assert.Equal(gems + 70, await Look(player => player.User.Gems));

        // A house that is being built is there, and so is a squad that was joined long ago.
        Assert.Equal([FailNotComplete, FailNotComplete], [await Collect(SquadHouseGoal), await Collect(SquadGoal)]);
        await Change(player =>
        {
            // The building is added without being marked complete, and the squad is just an id on
            // the user. Both must count at the next Start all the same.
            player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = "house", StructId = SquadHouse, Coordinates = new() });
            player.User.Clan = new() { ClanUuid = "squad" };
        });
        await game.Start();
        Assert.Equal([Success, Success], [await Collect(SquadHouseGoal), await Collect(SquadGoal)]);
    }

    [Fact]
    public async Task What_the_game_tells_of_a_battle_counts_once_with_its_end_and_within_reason()
    {
        // Reports outside a battle are dropped; the 900 must not show up in the 300 that is
        // checked later.
        await Tell(Of(OrbBreaker, 900)); // there is no battle
        var run = await game.Ask<BeginDungeonResponseProto>(CBeginDungeonEvent, new BeginDungeonRequestProto { Sender = game.Sender, TaskId = 2 });
        // Within a battle a report is held back, so progress stays at 0 until End.
        await Tell(Of(OrbBreaker, 200));
        Assert.Equal(0, (await Progress(OrbBreaker))?.Progress ?? 0);
        // The line broke before the end was told, and the battle went on.
        await Tell(Of(OrbBreaker, 300), Of(OrbBreaker + 2, 150_000), Of(MoneyTalks, 5000));
        await Tell(Of(MoneyTalks, 6000));
        await game.Ask<EndDungeonResponseProto>(CEndDungeonEvent, new EndDungeonRequestProto { Sender = game.SenderWithCaps, UserTaskUuid = run.UserTaskUuid });
        // The later total of 300 replaces the 200 and is not added to it. The battle was ended
        // without a win, and still counts.
        Assert.Equal(300, (await Progress(OrbBreaker))!.Progress);
        // A claim of 150,000 is cut down to what such a battle could bring, between 300 and 5000.
        Assert.InRange((await Progress(OrbBreaker + 2))!.Progress, 300, 5000);
        // This goal is not taken from the game's word at all, neither 5000 nor 6000.
        Assert.Null(await Progress(MoneyTalks));

        // Battles that are lost at once have no more time than one.
        Options.ShortestFight = TimeSpan.FromSeconds(1);
        for (var i = 0; i < 5; i++)
        {
            run = await game.Ask<BeginDungeonResponseProto>(CBeginDungeonEvent, new BeginDungeonRequestProto { Sender = game.Sender, TaskId = 2 });
            await Tell(Of(OrbBreaker + 2, 150_000));
            await game.Ask<EndDungeonResponseProto>(CEndDungeonEvent, new EndDungeonRequestProto { Sender = game.SenderWithCaps, UserTaskUuid = run.UserTaskUuid });
        }
        Assert.InRange((await Progress(OrbBreaker + 2))!.Progress, 2000, 5000);

        // One that was kept goes on after others, and all of it counts, but with its own end.
        var before = (await Progress(OrbBreaker + 2))!.Progress;
        run = await game.Ask<BeginDungeonResponseProto>(CBeginDungeonEvent, new BeginDungeonRequestProto { Sender = game.Sender, TaskId = 2 });
        // Ten minutes give the kept battle enough time for the 1500 that it really adds.
        Options.Clock.Move(TimeSpan.FromMinutes(10));
        await Tell(Of(OrbBreaker + 2, 150_000));
        // Counts the end of a battle with another start. It must leave the report of the running
        // one alone; otherwise part of the 150,000 would be in the total before the corrected
        // report arrives.
        await Server.Do(turn => Achievements.CountBattle(turn, turn.PlayerOf(game.Id), start: 0));
        await Tell(Of(OrbBreaker + 2, before + 1500));
        await game.Ask<EndDungeonResponseProto>(CEndDungeonEvent, new EndDungeonRequestProto { Sender = game.SenderWithCaps, UserTaskUuid = run.UserTaskUuid });
        // The told total stands exactly: all 1500 new steps count, once, with the battle's own
        // end.
        Assert.Equal(before + 1500, (await Progress(OrbBreaker + 2))!.Progress);

        static UserAchievementProto Of(int goal, int progress) => new() { AchievementId = goal, Progress = progress };
    }

    [Fact]
    public async Task Each_day_of_the_calendar_is_given_once()
    {
        // Full oil storage is the hard case for the second day, whose oil would otherwise have no
        // place to go.
        await Change(player => player.User.Oil = 2500); // all that fits
        var first = await Claim();
        Assert.Equal((5, 1), (first.Rewards.GachaCredits, first.DisplayProto.BonusList.Count(day => day.IsComplete)));
        // The first day's length is told in minutes, so it lies between 1 and the 1440 of a whole
        // day.
        Assert.InRange(first.DisplayProto.BonusList[0].Duration, 1, 24 * 60);
        // Claiming again on the same day gives an answer without rewards.
        Assert.Null((await Claim()).Rewards);

        // A clock that is set back brings nothing again, and the days go on from there.
        Options.Clock.Move(TimeSpan.FromDays(-3));
        await game.Start();
        Assert.Null((await Claim()).Rewards);
        // The first claim here comes at one day after the clock was set back, still two days
        // before the original one, and must count as day 2.
        for (var day = 2; day <= 28; day++)
        {
            Options.Clock.Move(TimeSpan.FromDays(1));
            var next = await Claim();
            Assert.Equal(day, next.DisplayProto.BonusList.Count(one => one.IsComplete));
            if (day == 2) Assert.Equal(42, next.Rewards.UpdatedUserItems.Single().ItemId); // oil, and it keeps
        }
        // The Zindle of the calendar has arrived whole by day 28.
        Assert.Contains(await Look(player => player.Roster.UsersMonsters.ToList()), zindle => zindle is { MonsterId: 29, IsComplete: true });
        // After the 28th day the calendar begins again: one day complete, with its reward,
        // although several days were missed.
        Options.Clock.Move(TimeSpan.FromDays(5));
        var again = await Claim();
        Assert.Equal(1, again.DisplayProto.BonusList.Count(day => day.IsComplete));
        Assert.NotNull(again.Rewards);
    }
}
