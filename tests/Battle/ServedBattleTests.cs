/*
 * Plays battles in the running game against its own server and compares what both sides hold
 * afterwards, such as money, health, completed tasks and league. Tests arrange the player through
 * Server.Do and reach a battle by Enter, by a search for an opponent or by loading a saved task.
 * Fight then plays on until the text it is given appears. Look reads the server's side, and the
 * game's side comes from its static managers.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

/// <summary>Battles of the running game against its own server: both must agree on what they bring.</summary>
public class ServedBattleTests : TownGame
{
    static PZCombatManager Battle => PZCombatManager.instance!;

    /// <summary>
    /// Runs look within a turn of the server and hands out its result. A message that may change
    /// later should be cloned inside look, as the league is below.
    /// </summary>
    async Task<T> Look<T>(Func<Player, T> look)
    {
        var (me, seen) = (TQWhiteboard.localUser!.UserUuid, default(T));
        await Server.Do(turn => seen = look(turn.PlayerOf(me)));
        return seen!;
    }

    static T Ask<T>(Google.Protobuf.IMessage request, EventProtocolRequest code) where T : class, Google.Protobuf.IMessage
    {
        // The answer is filed under the tag of its request, and frames must run until it is there.
        var tag = UWSNetworkManager.Instance.SendRequest(request, code);
        Robot.Wait(() => UWSNetworkManager.responseDict.Has(tag), $"the answer to {code}");
        return UWSNetworkManager.Instance.GetResponse<T>(tag)!;
    }

    public ServedBattleTests()
    {
        Chance.Seed(7);
        // A whole battle takes longer than the usual patience of 10. The value is static, so
        // Dispose has to put it back for the tests that follow.
        Robot.Patience = 60;
    }

    public override void Dispose()
    {
        Robot.Patience = 10;
        base.Dispose();
    }

    // A team that nobody beats: these tests are about what a victory brings.
    async Task GrowUp()
    {
        var me = TQWhiteboard.localUser!.UserUuid;
        await Server.Do(turn =>
        {
            // The health is that of the last level entry, so that everyone starts at full
            // strength. Only the server is changed here; the restart below brings it to the game.
            foreach (var zindle in turn.PlayerOf(me).Roster.UsersMonsters) (zindle.CurrentLvl, zindle.CurrentHealth) = (15, turn.Content.Monsters[zindle.MonsterId].LvlInfo[^1].Hp);
        });
        Restart();
    }

    static void Enter(int task)
    {
        // The server must begin the task first, because its answer is the dungeon that the battle
        // is set up from.
        TQWhiteboard.loadedDungeon = Ask<BeginDungeonResponseProto>(new BeginDungeonRequestProto { Sender = TQWhiteboard.localMup, TaskId = task }, EventProtocolRequest.CBeginDungeonEvent);
        TQWhiteboard.currSceneType = SceneType.PUZZLE;
        TQActionManager.Scene.OnPuzzle?.Invoke();
        PZPuzzleManager.instance!.setUpBoard = false;
        // The board is laid for the task before the battle is prepared and begun.
        PZPuzzleManager.instance.InitBoard(TQDataManager.instance.Get<FullTaskProto>(task)!);
        Battle.PreInitTask();
        Battle.InitTask();
    }

    /// <summary>One of those who wait was hurt in another fight before the closed one went on, and may lie in hospital.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Both_sides_know_how_a_team_is_that_fights_on(bool isInHospital)
    {
        await GrowUp();
        var me = TQWhiteboard.localUser!.UserUuid;
        await Server.Do(turn => turn.PlayerOf(me).Campaign.CompletedTasks.Add(new UserTaskCompletedProto { TaskId = 4 }));
        Enter(6);
        Robot.Wait(() => PZPuzzleManager.instance!.swapLock == 0 && Battle.activeEnemy.alive, "the player's turn");
        Reopen();
        // Changed on the server between closing and restarting, so the game learns of it only as
        // it loads. The odd health of 7 is also the mark by which the zindle is found below.
        await Server.Do(turn => turn.PlayerOf(me).Roster.UsersMonsters.Single(zindle => zindle.TeamSlotNum == 2).CurrentHealth = 7);
        Restart();
        var hurt = TQMonsterManager.instance!.userMonsters.First(zindle => zindle.currHP == 7);
        if (isInHospital)
        {
            Assert.True(TQNewHospitalManager.instance!.addMonster(hurt.monsterUUID, TQNewHospitalManager.instance.hospitalQueues[0].userHospitalStuctUuid, hurt.healCost, 0));
            AwaitAnswers();
            TQResourceManager.instance!.CollectFromBuilding(ResourceType.Cash, 1, TQBuildingManager.collectors[0].structUUID, 100); // in the same moment
        }
        TQLoadSavedTask.instance!.LoadSavedTask();
        // Going on with the saved battle must take the hurt one out of the hospital, as he is part
        // of the team that fights.
        Assert.False(hurt.isHealing);
        Fight("Hooray!");
        Robot.Run(2);
        Assert.Equal(await Look(player => player.User.Cash), Cash);
        // Sorted on both sides, since the order of the two lists is not what is compared.
        Assert.Equal(await Look(player => player.Roster.UsersMonsters.Select(zindle => (zindle.MonsterId, zindle.CurrentHealth)).Order()),
            TQMonsterManager.instance!.userMonsters.Select(zindle => (zindle.monster.MonsterId, zindle.currHP)).Order());
    }

    /// <summary>The server has heard only how the enemy was met, and not of the victory.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_line_that_breaks_takes_no_blow_back(bool isWon)
    {
        var me = TQWhiteboard.localUser!.UserUuid;
        await Server.Do(turn => turn.PlayerOf(me).Campaign.CompletedTasks.Add(new UserTaskCompletedProto { TaskId = 4 }));
        Enter(6);
        Robot.Wait(IsMyTurn, "the player's turn");
        Battle.activeEnemy.health = Battle.activeEnemy.monster!.maxHP / 2;
        // Saved with the enemy at half health; this is the state that must come back after the
        // line has broken.
        Battle.SaveWithBoardSnapshot();
        var (enemy, health) = (Battle.activeEnemy.monster.monster.MonsterId, Battle.activeEnemy.health);
        // Sent without waiting for an answer, and the line is cut right after it. Even then the
        // enemy must stand again with the health that was saved.
        if (isWon) _ = Battle.SendEndResult(userWon: true);
        Server.Disconnect();
        Robot.Tap("Reconnect");
        WaitForTown();
        TQLoadSavedTask.instance!.LoadSavedTask();
        Robot.Wait(IsMyTurn, "the player's turn again");
        Assert.Equal((enemy, health), (Battle.activeEnemy.monster!.monster.MonsterId, Battle.activeEnemy.health));

        // An open board and a living enemy are not enough: the scheduler must also have given the
        // move to the player.
        static bool IsMyTurn() => PZPuzzleManager.instance!.swapLock == 0 && Battle.activeEnemy.alive && PZCombatScheduler.instance!.GetCurrentMove() == CombatTurn.PLAYER;
    }

    [Fact]
    public async Task A_won_task_is_worth_the_same_on_both_sides()
    {
        await GrowUp();
        Enter(2);
        Fight("Hooray!");
        Robot.Run(2);

        Assert.Equal([2], await Look(player => player.Campaign.CompletedTasks.Select(task => task.TaskId)));
        Assert.Equal(await Look(player => (player.User.Cash, player.User.Oil, player.User.Experience)), (Cash, Oil, TQWhiteboard.localUser!.Experience));
        Assert.Equal(await Look(player => player.Roster.UsersMonsters.Select(zindle => (zindle.MonsterId, zindle.CurrentHealth)).Order()),
            TQMonsterManager.instance!.userMonsters.Select(zindle => (zindle.monster.MonsterId, zindle.currHP)).Order());
        // The game may not believe that any other task was completed.
        Assert.DoesNotContain(TQWhiteboard.UserTasksCompletedList, task => task.TaskId != 2);
    }

    /// <summary>The storages have room for 5 cash and for no oil.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task What_finds_no_room_is_told_beside_what_was_found(bool isAttack)
    {
        await GrowUp();
        var (me, most) = (TQWhiteboard.localUser!.UserUuid, (Cash: TQResourceManager.maxes[ResourceType.Cash], Oil: TQResourceManager.maxes[ResourceType.Oil]));
        if (!isAttack) Enter(2);
        else
        {
            // The search comes first because it costs cash; the amounts set below would otherwise
            // be changed by it.
            FindMatch();
            Robot.Wait("Attack!");
        }
        await Server.Do(turn =>
        {
            (turn.PlayerOf(me).User.Cash, turn.PlayerOf(me).User.Oil) = (most.Cash - 5, most.Oil);
            // Tells the running game of the new amounts. A restart would do so too, but would end
            // the battle just entered.
            turn.Tell(turn.PlayerOf(me));
        });
        Robot.Wait(() => Cash == most.Cash - 5, "the money");
        if (isAttack) Robot.Tap("Attack!");
        Fight("Hooray!");
        Robot.Wait("5 FIT");
        Robot.Wait("NO ROOM");
        // Both are filled exactly to the limit: 5 cash go in and no oil.
        Assert.Equal(most, (Cash, Oil));
        // Only a task keeps what found no room for later; after an attack no such promise is
        // expected.
        if (!isAttack) Robot.Wait("What found no room waits here for your next victory.");
    }

    /// <summary>Searches, and looks for another opponent than the first one, who is returned.</summary>
    static string PassOverFirst()
    {
        FindMatch();
        Robot.Wait("Attack!");
        Robot.Run(1);
        var first = Battle.defender!.Defender.UserUuid;
        Robot.Tap("NextMatch");
        // Both are needed: the button alone could still belong to the first opponent, and a new
        // defender may be known before he can be attacked.
        Robot.Wait(() => Battle.defender!.Defender.UserUuid != first && Robot.Sees("Attack!"), "another opponent");
        Robot.Run(1);
        return first;
    }

    [Fact]
    public async Task A_won_attack_is_worth_the_same_on_both_sides()
    {
        await GrowUp();
        var before = Cash;
        PassOverFirst();
        // Two searches were paid for, the first opponent's and the next one's.
        Assert.Equal(before - 2 * Battle.pvpMatchCost, Cash);
        Robot.Tap("Attack!");
        Fight("Hooray!");
        Robot.Run(2);

        var league = await Look(player => player.User.PvpLeagueInfo.Clone());
        // Exactly one victory is counted, and the two leagues are compared by content, as messages
        // are.
        Assert.Equal((1, league), (league.BattlesWon, TQWhiteboard.localUser!.PvpLeagueInfo));
        Assert.Equal(await Look(player => (player.User.Cash, player.User.Oil)), (Cash, Oil));
        Assert.Equal(await Look(player => player.Roster.UsersMonsters.Count), TQMonsterManager.instance!.userMonsters.Count);
    }

    /// <summary>He is on his way already, and must not be paid for any more.</summary>
    [Fact]
    public async Task Who_leaves_before_the_opponent_stands_has_paid_nothing_on_either_side()
    {
        var before = Cash;
        FindMatch();
        // Waits for the opponent to be known but not for the attack button, so the search is left
        // while he is still on his way.
        Robot.Wait(() => Battle.defender is not null, "an opponent");
        LeaveSearch();
        Assert.Equal((before, before), (Cash, await Look(player => player.User.Cash)));
    }

    /// <summary>Until the server has sent the right one, nobody can be attacked; and whoever goes home without a fight may come back for it.</summary>
    [Fact]
    public async Task Revenge_is_for_one_opponent_alone()
    {
        var first = PassOverFirst();
        LeaveSearch();
        // A lost defence a second ago against the opponent who was just passed over. The server
        // has to remember it as well before revenge is asked for.
        var attack = new PvpHistoryProto { Attacker = new() { UserUuid = first }, Defender = TQWhiteboard.localUser, AttackerWon = true, BattleEndTime = TQUtil.timeNowMillis - 1000 };
        var me = TQWhiteboard.localUser!.UserUuid;
        await Server.Do(turn => turn.PlayerOf(me).Remember(attack));
        Server.Faults.Delay = TimeSpan.FromSeconds(0.4);
        attack.RevengeClicked();
        Robot.Run(0.6f);
        // With the answers held back there must be no button yet; one that showed now would lead
        // to an attack on somebody else.
        Assert.False(Robot.Sees("Attack!"));
        Server.Faults.Delay = default;
        Robot.Wait("Attack!");
        Assert.Equal(first, Battle.defender!.Defender.UserUuid);
        Robot.Run(1);
        LeaveSearch();
        // Leaving without a fight does not use up the revenge.
        Assert.False(attack.ExactedRevenge);
    }

    static void LeaveSearch()
    {
        Robot.Tap("PZQuitPvPButton");
        Robot.Tap("Leave");
        Robot.Wait("Town Hall");
        Robot.Run(2);
        // Both sides are compared after this, so no request may still be on its way.
        AwaitAnswers();
    }

    [Fact]
    public async Task A_refused_victory_over_a_player_is_none()
    {
        await GrowUp();
        FindMatch();
        Robot.Wait("Attack!");
        Robot.Run(1);
        Robot.Tap("Attack!");
        // Set only after the attack has begun, so it is the result of the battle that is refused.
        Server.Faults.Refuse(EventProtocolRequest.CEndPvpBattleEvent);
        // The fight is played until the game asks to reconnect, not until it cheers.
        Fight("Reconnect");
        Robot.Run(4);
        // The extra seconds gave a late popup time to appear; a victory that the server refused
        // must not be shown.
        Assert.False(Battle.winLosePopup!.Root.Active);
    }
}
