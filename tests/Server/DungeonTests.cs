/*
 * Plays battles through the server's requests and checks what they pay and drop, and what remains
 * when they are lost, repeated, revived or left open. InitializeAsync gives each test a player
 * with empty storages; a battle then goes through Begin, Reach and End, and the answer of Begin
 * carries the battle's id and stages to the other two. Look and Change bypass the requests and
 * work on the player inside a server turn, to arrange a state or to check one. Time is moved
 * through Options.Clock instead of being waited for.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Google.Protobuf;
using static Com.Sorvik.Proto.EventProtocolRequest;
using static Com.Sorvik.Proto.ResponseStatus;

namespace Brindlecove.Tests.Server;

/// <summary>Battles of tasks, against the shipped game data. The first level has two enemies; each pays 90 cash and 72 oil, the first win 450 and 360.</summary>
public class DungeonTests : ServerTest
{
    /// <summary>
    /// Ids in the game data. Levels are two apart, so BossLevel - 2 is the one that opens the boss.
    /// CakeEvent and CakeTask are ids of different kinds that happen to be equal, and Begin needs
    /// both for a weekly battle.
    /// </summary>
    const int FirstLevel = 2, SecondLevel = 4, BossLevel = 12, CakeEvent = 1, CakeTask = 1, Sprig = 7, Ticket = 22;

    /// <summary>
    /// Half an hour before midnight UTC, so that a move of 31 minutes is enough to leave the
    /// event's day.
    /// </summary>
    static readonly DateTime Monday = new(2030, 1, 7, 23, 30, 0, DateTimeKind.Utc);

    RawGame game = null!;

    /// <summary>
    /// The base has to set up the server before Play can log in. Cash and oil are emptied so that
    /// Purse later shows exactly what the battles paid, with the storages' whole room free.
    /// </summary>
    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        game = await Play();
        await Change(player => (player.User.Cash, player.User.Oil) = (0, 0));
    }

    Task Change(Action<Player> change) => Server.Do(turn => change(turn.PlayerOf(game.User.UserUuid)));

    /// <summary>
    /// The value leaves the turn through the captured variable. A list that belongs to the player
    /// should be copied inside the look, as the callers do with ToList, or it is read after the
    /// turn is over.
    /// </summary>
    async Task<T> Look<T>(Func<Player, T> look)
    {
        var seen = default(T);
        await Change(player => seen = look(player));
        return seen!;
    }

    /// <summary>
    /// A weekly id above zero is what makes this an event battle; with the default 0 the request
    /// asks for an ordinary level. Gems are an offer by the game, which the server checks against
    /// its own price.
    /// </summary>
    Task<BeginDungeonResponseProto> Begin(int task, int weekly = 0, int gems = 0) => game.Ask<BeginDungeonResponseProto>(CBeginDungeonEvent,
        new BeginDungeonRequestProto { Sender = game.Sender, TaskId = task, IsEvent = weekly > 0, PersistentEventId = weekly, GemsSpent = gems });

    /// <summary>
    /// Moves the battle on to the stage at this index of run.Tsp, and tells in the same request how
    /// much health the named Zindles have left. Without Zindles it reports the stage alone.
    /// </summary>
    async Task<ResponseStatus> Reach(BeginDungeonResponseProto run, int stage, params (string Uuid, int Health)[] zindles) => (await game.Ask<UpdateMonsterHealthResponseProto>(CUpdateMonsterHealthEvent,
        new UpdateMonsterHealthRequestProto
        {
            Sender = game.Sender, IsUpdateTaskStageForUser = true, UserTaskUuid = run.UserTaskUuid, NuTaskStageId = run.Tsp[stage].StageId,
            Umchp = { zindles.Select(zindle => new UserMonsterCurrentHealthProto { UserMonsterUuid = zindle.Uuid, CurrentHealth = zindle.Health }) },
        })).Status;

    /// <summary>
    /// The dropless ids name enemies, by their TsfuUuid, whose loot the game says was lost. Which
    /// of these the server accepts is tested at the end of this class.
    /// </summary>
    Task<EndDungeonResponseProto> End(BeginDungeonResponseProto run, bool won = true, params string[] dropless) => game.Ask<EndDungeonResponseProto>(CEndDungeonEvent,
        new EndDungeonRequestProto { Sender = game.SenderWithCaps, UserTaskUuid = run.UserTaskUuid, UserWon = won, DroplessTsfuUuids = { dropless } });

    /// <summary>
    /// Steps through the stages in order, since a win is refused while an enemy has not been
    /// reached.
    /// </summary>
    async Task<EndDungeonResponseProto> Win(int task, int weekly = 0)
    {
        var run = await Begin(task, weekly);
        for (var stage = 0; stage < run.Tsp.Count; stage++) Assert.Equal(Success, await Reach(run, stage));
        return await End(run);
    }

    Task<(int, int, int)> Purse() => Look(player => (player.User.Cash, player.User.Oil, player.User.Experience));

    /// <summary>
    /// Expected sums: the first win gives 450 cash and 360 oil, and the second adds 2 x 90 = 180
    /// and 2 x 72 = 144, which makes 630 and 504. Experience is 12 each time.
    /// </summary>
    [Fact]
    public async Task The_first_win_pays_what_the_map_says_and_later_ones_what_the_enemies_carry()
    {
        Assert.Equal(FailNotEnabled, (await Begin(SecondLevel)).Status);
        var run = await Begin(FirstLevel);
        Assert.Equal((Success, 2), (run.Status, run.Tsp.Count));
        Assert.True(run.Tsp[1].StageMonsters[0].PuzzlePieceDropped);
        Assert.Equal(FailNotComplete, (await End(run)).Status); // the second enemy has not come yet
        // The first answer is for a battle without an id. The last call goes back to stage 0 after
        // stage 1 was reached, and the end below must still be accepted, so a late or repeated
        // report does not undo progress.
        Assert.Equal([FailDoesntExist, Success, Success], [await Reach(new() { Tsp = { run.Tsp } }, 1), await Reach(run, 1), await Reach(run, 0)]);

        Options.Clock.Move(TimeSpan.FromHours(-1)); // it was wrong when the battle began
        var end = await End(run);
        Assert.Equal((Success, FirstLevel), (end.Status, end.Utcp.TaskId));
        Assert.Contains(end.UpdatedOrNew, zindle => zindle is { MonsterId: Sprig, IsComplete: true, CurrentHealth: > 0 });
        Assert.Equal((450, 360, 12), await Purse());
        // The same end sent twice must give an equal answer and leave the purse alone, because a
        // game that lost the connection will ask again.
        Assert.Equal(end, await End(run)); // the answer was lost
        Assert.Equal((450, 360, 12), await Purse());

        await Win(FirstLevel);
        Assert.Equal((630, 504, 24), await Purse());
        Assert.Equal(Success, (await Begin(SecondLevel)).Status);
    }

    [Fact]
    public async Task What_the_storages_cannot_hold_is_paid_with_the_next_win()
    {
        // Leaves room for 100, so of the 450 for the first win 350 stay unclaimed. Oil is empty
        // and takes its 360 whole.
        await Change(player => player.User.Cash = 2400); // of 2500
        var end = await Win(FirstLevel);
        Assert.Equal((350, 0), (end.Utcp.UnclaimedCash, end.Utcp.UnclaimedOil));
        await Change(player => player.User.Cash = 0);
        Assert.Equal(0, (await Win(FirstLevel)).Utcp.UnclaimedCash);
        // The 350 that waited and the 2 x 90 of a repeated win.
        Assert.Equal(350 + 180, await Look(player => player.User.Cash));
    }

    [Fact]
    public async Task A_run_leaves_one_item_and_a_certain_one_first()
    {
        // Opens the boss level without playing the ones before it.
        await Change(player => player.Campaign.CompletedTasks.Add(new UserTaskCompletedProto { TaskId = BossLevel - 2 }));
        for (var i = 0; i < 20; i++)
        {
            var run = await Begin(BossLevel);
            // Exactly one stage may carry an item, and before the first win it has to be the
            // ticket. Stages without an item have id 0 and are filtered out.
            Assert.Equal([Ticket], run.Tsp.Select(stage => stage.StageMonsters[0].ItemId).Where(item => item > 0));
            // In another crate than the Zindle that is certain.
            Assert.All(run.Tsp, stage => Assert.False(stage.StageMonsters[0] is { ItemId: > 0, PuzzlePieceDropped: true }));
            Assert.True(run.Tsp[^1].StageMonsters[0].PuzzlePieceDropped);
        }
        var end = await Win(BossLevel);
        Assert.Equal((Ticket, "Brindle Meadow"), (end.UserItem.ItemId, end.TaskMapSectionName));
        Assert.Equal(end.UserItem.Quantity, await Look(player => player.Items.UserItems.Single(item => item.ItemId == Ticket).Quantity));

        // After the win the ticket is no longer certain, and the items are a matter of chance.
        // Each round has another experience, and within a round two begins must show the same
        // items, so that beginning again cannot be used to draw better ones.
        var found = new List<int>();
        for (var i = 0; i < 60; i++)
        {
            await Change(player => (player.User.CreateTime, player.User.Experience) = (1, i)); // as if something was won
            var run = await Begin(BossLevel);
            Assert.Equal(Items(run), Items(await Begin(BossLevel)));
            found.AddRange(Items(run));
        }

        static List<int> Items(BeginDungeonResponseProto run) => [.. run.Tsp.Select(stage => stage.StageMonsters[0].ItemId).Where(item => item > 0)];

        Assert.DoesNotContain(Ticket, found);
        // The expected count is 60 x 0.35 = 21, and the bounds leave 11 on either side for chance.
        Assert.InRange(found.Count, 10, 32); // 35 % of 60
    }

    [Fact]
    public async Task A_saved_battle_waits_until_it_ends()
    {
        // The request names no battle, so the server has to find the player's running one itself;
        // without one it answers FailDoesntExist.
        async Task<ResponseStatus> Save() => (await game.Ask<UpdateClientTaskStateResponseProto>(CUpdateClientTaskStateEvent,
            new UpdateClientTaskStateRequestProto { Sender = game.Sender, TaskState = ByteString.CopyFromUtf8("half way") })).Status;

        Assert.Equal(FailDoesntExist, await Save());
        var run = await Begin(FirstLevel);
        // A battle that was begun but not saved is not offered again at the next start. After Save
        // it is, with the stage reached last and the same stages that Begin told, so the drops are
        // not drawn anew.
        Assert.Null((await game.Start()).CurTask);
        await Reach(run, 1);
        Assert.Equal(Success, await Save());
        var told = await game.Start();
        Assert.Equal((run.UserTaskUuid, run.Tsp[1].StageId, "half way"), (told.CurTask.UserTaskUuid, told.CurTask.CurTaskStageId, told.CurTask.ClientState.ToStringUtf8()));
        Assert.Equal(run.Tsp, told.CurTaskStages);

        // A lost battle is over too: nothing is left to save or resume, and the level does not
        // count as completed.
        await End(run, won: false);
        Assert.Equal(FailDoesntExist, await Save());
        told = await game.Start();
        Assert.Equal((null, 0), (told.CurTask, told.CompletedTasks.Count));
    }

    [Fact]
    public async Task A_beaten_team_gets_up_for_the_price_that_the_game_shows()
    {
        // Ids and health before the battle, copied to compare with after the revival.
        var team = await Look(player => player.Roster.UsersMonsters.Select(zindle => (zindle.UserMonsterUuid, zindle.CurrentHealth)).ToList());
        var run = await Begin(FirstLevel);
        // Health below zero counts as beaten. The id "lent" is not in the player's roster: it must
        // not make the report fail, nor count as somebody who could still fight.
        Assert.Equal(Success, await Reach(run, 0, [.. team.Select(zindle => (zindle.UserMonsterUuid, -5)), ("lent", 10)]));
        Assert.Equal(FailOther, (await Begin(FirstLevel)).Status); // nobody is left

        async Task<ResponseStatus> Revive(int gems) => (await game.Ask<ReviveInDungeonResponseProto>(CReviveInDungeonEvent, new ReviveInDungeonRequestProto
        {
            Sender = game.Sender, UserTaskUuid = run.UserTaskUuid, GemsSpent = gems,
            ReviveMe = { team.Select(zindle => new UserMonsterCurrentHealthProto { UserMonsterUuid = zindle.UserMonsterUuid }), new UserMonsterCurrentHealthProto { UserMonsterUuid = "lent" } },
        })).Status;
        // The price is worked out by the server's own Reviving.Gems, with each Zindle at health 0,
        // so the test follows the game data when that changes.
        var price = 0;
        await Server.Do(turn =>
        {
            var player = turn.PlayerOf(game.User.UserUuid);
            price = Reviving.Gems(turn.RecordsOf(player), [.. player.Roster.UsersMonsters.Select(zindle => (turn.Skills(zindle), 0))]);
        });
        // A battle that was closed goes on with those who began it, whoever is in the team by now.
        await Change(player => player.Roster.UsersMonsters[0].TeamSlotNum = 0);
        // The calls run from left to right. One gem too few is refused, and as the same battle can
        // be revived right after, the refusal changed nothing.
        Assert.Equal([FailInsufficientGems, Success], [await Revive(price - 1), await Revive(price)]);
        // A new player has 100 gems, and the price is taken once.
        Assert.Equal(100 - price, await Look(player => player.User.Gems));
        Assert.Equal(team, await Look(player => player.Roster.UsersMonsters.Select(zindle => (zindle.UserMonsterUuid, zindle.CurrentHealth)).ToList()));
    }

    [Fact]
    public async Task A_weekly_event_has_its_day_and_then_a_rest()
    {
        // The clock moves by a span, so this is the distance from its present time, in Unix
        // milliseconds, to Monday.
        Options.Clock.Move(Monday - DateTimeOffset.FromUnixTimeMilliseconds(Options.Clock.Now).UtcDateTime);
        // An ordinary level cannot be begun under the event, nor the event's task without naming
        // the event.
        Assert.Equal([FailNotEnabled, FailOther], [(await Begin(FirstLevel, CakeEvent)).Status, (await Begin(CakeTask)).Status]);
        Assert.Equal(Success, (await Win(CakeTask, CakeEvent)).Status);
        await Change(player => player.User.Gems = 1000);
        // Having 1000 gems is not enough: the request has to offer them, and this one offers 0
        // during the rest.
        Assert.Equal(FailInsufficientGems, (await Begin(CakeTask, CakeEvent)).Status);
        // The rest is priced at three hours less ten seconds, 10,790,000 ms. The server may take
        // less than was offered, but at least one gem, hence the range below.
        var price = GemPrices.ForTime(Content.Constants, 3 * 3_600_000 - 10_000, canBeFree: true);
        Assert.Equal(Success, (await Begin(CakeTask, CakeEvent, price)).Status);
        Assert.InRange(await Look(player => player.User.Gems), 1000 - price, 999);
        // The game never saw the fight that was paid for, so the next one is free, with the same luck whatever was won meanwhile. One that it has saved goes on.
        var luck = new HashSet<string>();
        // Ten begins with changing experience must all give the same row of drops, so the set ends
        // with one entry. The rest stays unstarted (0) as long as the game has saved nothing.
        for (var i = 0; i < 10; i++)
        {
            Assert.Equal((CakeEvent, 0), await Entry());
            await Change(player => player.User.Experience++);
            luck.Add(string.Concat((await Begin(CakeTask, CakeEvent)).Tsp.Select(stage => stage.StageMonsters[0].PuzzlePieceDropped)));
        }
        Assert.Single(luck);
        Assert.Equal((CakeEvent, 0), await Entry());
        var run = await Begin(CakeTask, CakeEvent);
        await game.Ask<UpdateClientTaskStateResponseProto>(CUpdateClientTaskStateEvent, new UpdateClientTaskStateRequestProto { Sender = game.Sender, TaskState = ByteString.CopyFromUtf8("seen") });
        // Saving shows that the game has seen the fight, and that starts the rest. The clock runs
        // on between the two readings, so a difference below one minute is allowed.
        Assert.Equal((CakeEvent, Options.Clock.Now), await Entry(), (one, other) => one.Item1 == other.Item1 && Math.Abs(one.Item2 - other.Item2) < 60_000);
        Assert.Equal(Success, (await End(run, won: false)).Status);

        // The var pattern merely gives the entry a name within the expression. Single also checks
        // that the player has one event entry and not several.
        async Task<(int, long)> Entry() => (await game.Start()).UserEvents.Single() is var entry ? (entry.EventId, entry.CoolDownStartTime) : default;

        Options.Clock.Move(TimeSpan.FromMinutes(31)); // Tuesday
        // On another day no price helps, not even 1000 gems. Six days later it is Monday again,
        // one minute past midnight, and the rest is long over.
        Assert.Equal(FailExpired, (await Begin(CakeTask, CakeEvent, 1000)).Status);
        Options.Clock.Move(TimeSpan.FromDays(6));
        Assert.Equal(Success, (await Begin(CakeTask, CakeEvent)).Status);
    }

    [Fact]
    public async Task Only_a_cake_that_bursts_takes_its_loot_along()
    {
        var run = await Begin(FirstLevel);
        await Reach(run, 1);
        // This enemy is no cake, so naming it as dropless changes nothing and the full 12
        // experience are paid.
        await End(run, won: true, run.Tsp[0].StageMonsters[0].TsfuUuid);
        Assert.Equal(12, await Look(player => player.User.Experience));

        // The level is looked up by its enemy's CakeDrop skill, so the test does not depend on a
        // fixed id. Its prerequisite is then marked as completed to open it.
        var cake = Content.Own.TaskStages.First(stage => Content.Find<SkillProto>(stage.Stage.StageMonsters[0].DefensiveSkillId)?.Type == SkillType.CakeDrop).TaskId;
        await Change(player => player.Campaign.CompletedTasks.Add(new UserTaskCompletedProto { TaskId = Content.Find<FullTaskProto>(cake)!.PrerequisiteTaskId }));
        var weekly = Content.Data.PersistentEvents.FirstOrDefault(weekly => weekly.TaskId == cake);
        // DayOfWeek 2 falls on Monday itself and 1 on the Sunday before. A cake outside the weekly
        // events needs no particular day and is begun with event 0.
        if (weekly is not null) Options.Clock.Move(Monday.AddDays((int)weekly.DayOfWeek - 2) - DateTimeOffset.FromUnixTimeMilliseconds(Options.Clock.Now).UtcDateTime);
        run = await Begin(cake, weekly?.EventId ?? 0);
        // Begin already stands at the first stage, so the steps start with the second.
        for (var stage = 1; stage < run.Tsp.Count; stage++) await Reach(run, stage);
        var enemies = run.Tsp.Select(stage => stage.StageMonsters[0]).ToList();
        var burst = enemies.First(enemy => Content.Find<SkillProto>(enemy.DefensiveSkillId)?.Type == SkillType.CakeDrop);
        await End(run, won: true, burst.TsfuUuid);
        // The 12 from the first battle stay in the sum; of the second all enemies count but the
        // one that burst.
        Assert.Equal(12 + enemies.Sum(enemy => enemy.ExpReward) - burst.ExpReward, await Look(player => player.User.Experience));
    }
}
