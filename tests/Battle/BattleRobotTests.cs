/*
 * Plays seeded random battles through the game's own windows against a server, and checks that
 * both sides end with the same player. For each battle, Play has GrowUp rewrite the player on the
 * server and restart the game, then Count listens for the result and Trouble may plant a fault.
 * Enter or Attack opens the battle, Fight repeats Step until it is decided, and Agree compares the
 * two sides. A prompt to reconnect ends a battle early, so the steps look out for it. The story
 * explains a failure; results counts the reported ends.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

/// <summary>
/// A robot that fights whatever comes, to the end: levels of the campaign, weekly events and other players, with any team. Each battle has one
/// result, and what it brings is the same for the game and for its server.
/// </summary>
public class BattleRobotTests : TownGame
{
    /// <summary>
    /// BATTLES is divided by this in whole numbers: 1000 makes 200 players, 12 makes 2, and less
    /// than 5 makes none.
    /// </summary>
    const int BattlesOfAPlayer = 5;

    /// <summary>So long in the game's own time; nothing in a battle takes longer.</summary>
    const float Longest = 60;

    static readonly EventProtocolRequest[] asked =
    [
        EventProtocolRequest.CBeginDungeonEvent, EventProtocolRequest.CUpdateMonsterHealthEvent, EventProtocolRequest.CUpdateClientTaskStateEvent, EventProtocolRequest.CReviveInDungeonEvent,
        EventProtocolRequest.CEndDungeonEvent, EventProtocolRequest.CQueueUpEvent, EventProtocolRequest.CUpdateUserCurrencyEvent, EventProtocolRequest.CBeginPvpBattleEvent, EventProtocolRequest.CEndPvpBattleEvent,
    ];

    /// <summary>One player each time. In the environment, BATTLES=1000 plays that many battles, PLAYER=31 begins with that player: alone if there are no BATTLES.</summary>
    public static TheoryData<int> Players => [.. Enumerable.Range(Number("PLAYER") ?? 1, (Number("BATTLES") ?? BattlesOfAPlayer) / BattlesOfAPlayer)];

    /// <summary>
    /// Looked up at each use instead of being kept, so that after Reopen the robot works with the
    /// instance that is current then.
    /// </summary>
    static PZCombatManager Battle => PZCombatManager.instance!;

    readonly List<string> story = [];
    int results;

    /// <summary>
    /// Patience is static and outlives this object, so Dispose sets it to 10 again, or the tests
    /// that follow would wait with 30.
    /// </summary>
    public BattleRobotTests() => Robot.Patience = 30;

    public override void Dispose()
    {
        Robot.Patience = 10;
        base.Dispose();
    }

    /// <summary>
    /// A variable that is missing or is no whole number gives null, and the caller's ?? puts in the
    /// default.
    /// </summary>
    static int? Number(string name) => int.TryParse(Environment.GetEnvironmentVariable(name), out var number) ? number : null;

    [Theory]
    [MemberData(nameof(Players))]
    public Task Every_battle_has_one_end_on_which_both_sides_agree(int seed) => Play(seed, hasTrouble: false);

    /// <summary>A request is refused or lost, or its answer is.</summary>
    [Theory]
    [MemberData(nameof(Players))]
    public Task Trouble_in_a_battle_leads_home_and_loses_nothing(int seed) => Play(seed, hasTrouble: true);

    async Task Play(int seed, bool hasTrouble)
    {
        // The robot's own choices are drawn from Chance, so the seed repeats them. To repeat
        // battle 4, the three before it must be played as well, since they use up draws.
        Chance.Seed(seed);
        for (var i = 0; i < BattlesOfAPlayer; i++)
        {
            story.Clear();
            try
            {
                var task = await GrowUp();
                Count();
                // The fault is planted after GrowUp, so it cannot hit the restart there. Trouble
                // draws from Chance too, and from here on the same seed plays differently in the
                // two tests.
                if (hasTrouble) Trouble();
                if (Chance.Next() < 0.2f) Attack();
                else Enter(task);
                // If the way in already ended at the prompt, the robot is back in town and there
                // is nothing to fight. Three times in ten the game is closed in a round from 0 to
                // 149; -1 means never, because the count only goes down from there.
                if (!Reconnects()) Fight(closing: Chance.Next() < 0.3f ? Chance.Range(0, 150) : -1);
                await Agree();
            }
            catch (Exception error) when (error is not Xunit.Sdk.XunitException)
            {
                // Failed assertions pass through as they are; any other error becomes a failure
                // that names the seed and the battle, which are needed to play it again.
                Assert.Fail($"Player {seed}, battle {i + 1}: {string.Join(", ", story)}\n{error}");
            }
        }
    }

    /// <summary>Any team, about as strong as who waits at any one level, which may have been won before; the vaults may be full.</summary>
    async Task<int> GrowUp()
    {
        var (me, task) = (TQWhiteboard.localUser!.UserUuid, 0);
        await Server.Do(turn =>
        {
            var (player, content) = (turn.PlayerOf(me), turn.Content);
            // Tasks of weekly events are no part of the campaign. The order by number matters,
            // because the levels won are taken from the front of this list.
            var levels = content.Data.AllTasks.Where(level => content.Data.PersistentEvents.All(weekly => weekly.TaskId != level.TaskId)).OrderBy(level => level.TaskId).ToList();
            var chosen = Chance.Range(0, levels.Count);
            task = levels[chosen].TaskId;
            player.Campaign.CompletedTasks.Clear();
            // With chosen = 4, the levels at 0 to 3 are won, and in the other half of the cases
            // the one at 4 as well, so that a level is also played a second time.
            player.Campaign.CompletedTasks.Add(levels.Take(chosen + Chance.Range(0, 2)).Select(level => new UserTaskCompletedProto { TaskId = level.TaskId, UserId = me }));
            player.Campaign.UserEvents.Clear();
            player.Get<Run>().Task = null;
            // The highest level among the first monsters of the stages is what the team is
            // measured against.
            var enemies = content.Own.TaskStages.Where(stage => stage.TaskId == task).Select(stage => stage.Stage.StageMonsters[0].Level).Max();
            player.Roster.UsersMonsters.Clear();
            // The limit is drawn anew at each check and is 1, 2 or 3. Slot 1 is therefore filled
            // for certain, slot 2 in two of three cases, slot 3 in a third of those, and there is
            // no slot 4.
            for (var slot = 1; slot <= Chance.Range(1, 4); slot++)
            {
                var kind = content.Data.AllMonsters[Chance.Range(0, content.Data.AllMonsters.Count)];
                // Against an enemy of level 10 this gives levels 8 to 17, cut to what lies between
                // 1 and the highest level of the kind.
                var zindle = new FullUserMonsterProto
                {
                    UserMonsterUuid = $"{Guid.NewGuid()}", UserUuid = me, MonsterId = kind.MonsterId, CurrentLvl = Math.Clamp(enemies + Chance.Range(-2, 8), 1, kind.MaxLevel), IsComplete = true, NumPieces = kind.NumPuzzlePieces, TeamSlotNum = slot,
                    OffensiveSkillId = kind.BaseOffensiveSkillId, DefensiveSkillId = kind.BaseDefensiveSkillId,
                };
                // Health is reckoned from the record, so level and skills must be filled in first.
                // Dividing by 1 or 2 sends the fighter in with full or half health.
                zindle.CurrentHealth = turn.Skills(zindle).Health(turn.RecordsOf(player).Benefits) / Chance.Range(1, 3);
                player.Roster.UsersMonsters.Add(zindle);
            }
            player.BattleItems.BattleItem.Clear();
            foreach (var item in content.Data.BattleItem) player.BattleItems.BattleItem.Add(new UserBattleItemProto { UserUuid = me, BattleItemId = item.BattleItemId, Quantity = Chance.Range(0, 3) });
            (player.User.Gems, player.User.Cash, player.User.Oil) = (500, Chance.Range(300, 2000), Chance.Range(0, 2000));
        });
        // The record was changed on the server behind the game's back; only a new start makes the
        // game load it.
        Restart();
        return task;
    }

    void Count()
    {
        results = 0;
        // Taking the handler off first, which does nothing if it is not there, keeps it from being
        // attached twice and counting one end as two.
        TQActionManager.Quest.OnBattleFinish -= Note;
        TQActionManager.Quest.OnBattleFinish += Note;
    }

    void Note(BattleStats stats, bool isPvp) => results++;

    void Enter(int taskId)
    {
        var live = TQEventManager.instance!.GetActiveEvents();
        // A weekly event takes the place of the chosen level, though the team was made for that
        // level, so the two may be far apart in strength.
        var isEvent = live.Count > 0 && Chance.Next() < 0.15f;
        if (isEvent) taskId = live[0].TaskId;
        story.Add($"{(isEvent ? "event" : "level")} {taskId}");
        new TQTaskable { task = TQDataManager.instance.Get<FullTaskProto>(taskId), isEvent = isEvent }.EngageTask();
        Await(() => Battle.combatActive && !TQWhiteboard.isLoadingTask, "the fight");
    }

    void Attack()
    {
        story.Add("a player");
        Robot.Tap("Battle");
        Robot.Tap("Players");
        Robot.Tap("Find a Match");
        Await(() => Robot.Sees("Attack!"), "an opponent");
        Robot.Run(1);
        if (!Robot.Sees("Reconnect")) Robot.Tap("Attack!");
        Robot.Run(1);
    }

    /// <summary>
    /// Coming back from here does not mean that the condition holds: the prompt ends the wait as
    /// well, so callers ask Reconnects before they go on.
    /// </summary>
    static void Await(Func<bool> condition, string what) => Robot.Wait(() => condition() || Robot.Sees("Reconnect"), what);

    void Trouble()
    {
        var code = asked[Chance.Range(0, asked.Length)];
        // In the third case the request arrives and only its answer is missing, so the server may
        // know more than the game until they connect again.
        var kind = Chance.Range(0, 3);
        story.Add($"{code} {kind switch { 0 => "refused", 1 => "lost", _ => "without an answer" }}");
        if (kind == 0) Server.Faults.Refuse(code);
        else Server.Faults.Disconnect(code, isLost: kind == 1);
    }

    /// <summary>Does what the game asks for when the connection fails it.</summary>
    bool Reconnects()
    {
        // True means that the robot stands in town and the battle is over for it, so Fight stops
        // there.
        if (!Robot.Sees("Reconnect")) return false;
        story.Add("reconnected");
        Robot.Tap("Reconnect");
        WaitForTown();
        return true;
    }

    void Fight(int closing)
    {
        var (quiet, before) = (0f, default((int, int, int, int, int)));
        // A popup that has no Root yet counts as not shown, so the loop also runs while the battle
        // is still being set up.
        while (Battle.winLosePopup!.Root is not { Active: true })
        {
            if (Reconnects()) return;
            // The count falls by one in each round: with 2, two rounds are played and the third
            // closes the game.
            if (closing-- == 0)
            {
                if (!CloseAndResume()) return;
            }
            else Step();
            Robot.Frames(6);
            // If none of these five values changes, a round of six frames adds a tenth of a second
            // to quiet. About 600 such rounds in a row pass Longest and end a battle that hangs.
            var now = (Battle.currTurn, PZCombatScheduler.instance!.currInd, Battle.activeEnemy.health, Battle.activePlayer.health, Battle.defeatedEnemies.Count);
            quiet = now == before ? quiet + 0.1f : 0;
            before = now;
            if (quiet > Longest) throw new InvalidOperationException("Nothing happens any more");
        }
        Robot.Run(2);
        if (Battle.winLosePopup.CanRevive && Chance.Next() < 0.3f)
        {
            story.Add("revived");
            Robot.Tap("reviveheart");
            Robot.Tap($"(g) {PZCombatManager.instance!.GetReviveCost()}");
            Await(() => Battle.winLosePopup.Root is not { Active: true }, "the team to get up");
            // The fight after a revival is not closed any more. The inner call checks the count,
            // which must still be 1, so a defeat that was bought off may not have been reported as
            // an end.
            if (!Reconnects()) Fight(-1);
            return;
        }
        Battle.winLosePopup.OnDoneButton();
        Robot.Run(1);
        Assert.Equal(1, results);
    }

    /// <summary>Closes the game and starts it again; tells whether the battle can go on.</summary>
    bool CloseAndResume()
    {
        story.Add("closed");
        Reopen();
        Count();
        // Without a saved battle there is nothing to fight or count, and Play goes straight on to
        // compare both sides.
        if (TQLoadSavedTask.instance is not { hasSavedTask: true } saved) return false;
        story.Add("resumed");
        saved.LoadSavedTask();
        return true;
    }

    /// <summary>
    /// The schedule alone does not tell, for it can still name the player while a fallen fighter
    /// waits to be replaced or the board is locked.
    /// </summary>
    static bool IsPlayersTurn => PZPuzzleManager.instance!.swapLock == 0 && Battle.activePlayer.alive && Battle.activeEnemy.alive && PZCombatScheduler.instance!.GetCurrentMove() == CombatTurn.PLAYER;

    void Step()
    {
        // Popups come before moves, and a call does one thing at most. An offer to buy is turned
        // down three times in ten, otherwise its first button is pressed.
        if (TQPopupManager.instance.top?.Node.Get<TQGenericPopup>() is { } question && question.title.Text.StartsWith("Purchase"))
        {
            if (Chance.Next() < 0.3f) Robot.Press(Key.Escape);
            else question.buttons[0].OnClick();
        }
        else if (Robot.Sees("PZDeployPopup"))
        {
            if (Battle.playerGoonies.Find(zindle => zindle.currHP > 0) is { } next) TQActionManager.Puzzle.OnDeploy?.Invoke(next);
        }
        else if (IsPlayersTurn)
        {
            // Fighters are changed only before the first move of a turn, and only for another one
            // with health left. If that does not come about, an item or a move follows in the same
            // call.
            if (Battle.currTurn == 0 && Chance.Next() < 0.05f && Battle.playerGoonies.Find(zindle => zindle.currHP > 0 && zindle != Battle.activePlayer.monster) is { } other) TQActionManager.Puzzle.OnDeploy?.Invoke(other);
            else if (Chance.Next() < 0.15f) UseItem();
            else BoardRobot.Move(isGood: Chance.Next() < 0.5f);
        }
    }

    /// <summary>Whatever is there, or can be bought; tools are used on some gem, which may be the wrong one.</summary>
    void UseItem()
    {
        var (items, board) = (BattleItemsManager.instance!, PZPuzzleManager.instance!);
        if (!board.CanMoveGems) return;
        // A tool takes two calls: one chooses it further down, and a later one finds it selected
        // here and tries it on a gem.
        if (items.currentlySelectedBattleItem is not null)
        {
            // Locks and vines may keep a cell empty.
            if (board.board[Chance.Range(0, board.boardWidth), Chance.Range(0, board.boardHeight)] is not { } gem) return;
            gem.OnPress(true);
            gem.OnDrag(new(Chance.Next() < 0.5f ? 200 : -200, 0));
            gem.OnPress(false);
            return;
        }
        var item = TQDataManager.instance.GetList<BattleItemProto>()[Chance.Range(0, 9)];
        // An item that the player lacks gets an empty record. Using it may bring up the offer to
        // buy, which Step answers.
        var owned = items.userBattleItems.Find(owned => owned.battleItemId == item.BattleItemId) ?? new UserBattleItem { battleItemId = item.BattleItemId };
        // The && binds first: having none rules an item out only against another player, while a
        // reason from WhyNot rules it out anywhere.
        if (owned.quantity < 1 && Battle.pvpMode || BattleItemsManager.WhyNot(item) is not null) return;
        story.Add($"{item.Name} x{owned.quantity}");
        TQActionManager.BattleItems.OnBattleItemUse?.Invoke(owned);
    }

    /// <summary>What is on the way may take a moment.</summary>
    async Task Agree()
    {
        var (me, theirs) = (TQWhiteboard.localUser!.UserUuid, "");
        for (var tries = 0; ; tries++)
        {
            // The connection may fail only after the popup is closed, when the last requests are
            // under way, so the prompt is looked for here too.
            Reconnects();
            await Server.Do(turn => theirs = Told(turn.PlayerOf(me)));
            if (theirs == Known()) return;
            // The sides are compared up to 21 times. In between, the game gets half a second of
            // its own time and the server 20 milliseconds of real time.
            if (tries == 20) Assert.Fail($"{string.Join(", ", story)}\nThe server: {theirs}\nThe game:   {Known()}");
            Robot.Run(0.5f);
            await Task.Delay(20);
        }
    }

    /// <summary>
    /// Told and Known feed the same Line, so a new value has to be added to both, or it is not
    /// compared.
    /// </summary>
    static string Told(Player player) => Line(player.User.PvpLeagueInfo, player.User.Cash, player.User.Oil, player.User.Gems, player.User.Level, player.User.Experience,
        player.Roster.UsersMonsters.Select(zindle => (zindle, zindle.CurrentHealth)), player.Items.UserItems, player.BattleItems.BattleItem, player.Campaign.CompletedTasks);

    static string Known() => Line(TQWhiteboard.localUser!.PvpLeagueInfo, Cash, Oil, Gems, TQResourceManager.instance!.level, TQResourceManager.instance.exp, TQMonsterManager.instance!.userMonsters.Select(zindle => (zindle.userMonster!, zindle.currHP)),
        TQItemManager.instance!.currUserItems.Values, BattleItemsManager.instance!.userBattleItems.Select(item => new UserBattleItemProto { BattleItemId = item.battleItemId, Quantity = item.quantity }), TQWhiteboard.UserTasksCompletedList);

    /// <summary>
    /// The two sides may keep their lists in different orders, and one may hold an empty record
    /// where the other has none, so all is sorted and quantities of 0 are left out. A level with
    /// 120 cash to collect reads "7 (120, 0)", one with nothing left just "7".
    /// </summary>
    static string Line(UserPvpLeagueProto league, int cash, int oil, int gems, int level, int experience, IEnumerable<(FullUserMonsterProto Record, int Health)> zindles, IEnumerable<UserItemProto> items, IEnumerable<UserBattleItemProto> battleItems, IEnumerable<UserTaskCompletedProto> tasks) =>
        $"{cash} cash, {oil} oil, {gems} gems, level {level} with {experience}, league {league}"
        + $"\n  {string.Join("; ", zindles.OrderBy(zindle => zindle.Record.UserMonsterUuid, StringComparer.Ordinal).Select(zindle => $"{zindle.Record.MonsterId} L{zindle.Record.CurrentLvl} {zindle.Record.NumPieces} pieces, health {zindle.Health}"))}"
        + $"\n  items {string.Join(", ", items.Where(item => item.Quantity > 0).OrderBy(item => item.ItemId).Select(item => $"{item.ItemId} x{item.Quantity}"))}; in battle {string.Join(", ", battleItems.Where(item => item.Quantity > 0).OrderBy(item => item.BattleItemId).Select(item => $"{item.BattleItemId} x{item.Quantity}"))}"
        + $"\n  won {string.Join(", ", tasks.OrderBy(task => task.TaskId).Select(task => $"{task.TaskId}{(task.UnclaimedCash + task.UnclaimedOil > 0 ? $" ({task.UnclaimedCash}, {task.UnclaimedOil})" : "")}"))}";
}
