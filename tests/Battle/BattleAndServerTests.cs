/*
 * Plays whole battles in the running game against a scripted peer and checks what the peer is told
 * of their start, course and end. The constructor fills the startup reply and registers an answer
 * for each request a fight sends; a test may replace an answer before it begins. Begin goes from
 * the town into a fight, Attack and Fall drive it without the board, and Robot lets the game run
 * until something can be seen. The tests of resuming take a recorded save from Saves, put it into
 * the startup reply, restart the game and accept the offer. So the reply is state that both the
 * game and the test change, and the order of saving, editing and restarting matters.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Brindlecove.Tests.Connection;
using Com.Sorvik.Proto;
using Engine;
using Google.Protobuf;

namespace Brindlecove.Tests;

/// <summary>What a battle tells a server that answers as the test says, and what becomes of it.</summary>
public class BattleAndServerTests : PeerTest
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so the content is static and lazy: it
    /// is loaded at the first use and shared by the tests after that.
    /// </summary>
    static readonly Lazy<Content> content = new(() => Content.Load(ServerOptions.ShippedContent));

    static PZCombatManager battle => PZCombatManager.instance!;

    /// <summary>
    /// Runs before each test. A handler that a test registers later for the same request type takes
    /// the place of the one set here, which is how AnswerEnd can be called again with a refusal.
    /// </summary>
    public BattleAndServerTests()
    {
        Chance.Seed(3);
        Robot.Patience = 60;
        (reply.StaticDataStuffProto, reply.StartupConstants) = (content.Value.Data, content.Value.Constants);
        // Enough to pay for getting up again, which several tests buy at the price that
        // GetReviveCost gives.
        reply.Sender.Gems = 5000;
        reply.UsersMonsters.Add(new FullUserMonsterProto { UserMonsterUuid = "hero", MonsterId = 14, CurrentLvl = 8, CurrentHealth = 100_000, IsComplete = true, TeamSlotNum = 1, OffensiveSkillId = 51 });
        city.OwnerNormStructs[0].StructId = 502;
        // Writes the health that the game reports back into the startup reply, so that a restart
        // finds the hero as the fight left it. Unknown ids are passed over.
        peer.On<UpdateMonsterHealthRequestProto>(request =>
        {
            foreach (var told in request.Umchp)
                if (reply.UsersMonsters.FirstOrDefault(zindle => zindle.UserMonsterUuid == told.UserMonsterUuid) is { } zindle) zindle.CurrentHealth = told.CurrentHealth;
            return new UpdateMonsterHealthResponseProto { Status = ResponseStatus.Success };
        });
        peer.On<UpdateClientTaskStateRequestProto>(_ => new UpdateClientTaskStateResponseProto { Status = ResponseStatus.Success });
        peer.On<ReviveInDungeonRequestProto>(_ => new ReviveInDungeonResponseProto { Status = ResponseStatus.Success });
        AnswerEnd(ResponseStatus.Success);
    }

    void AnswerEnd(ResponseStatus status) => peer.On<EndDungeonRequestProto>(_ => new EndDungeonResponseProto { Status = status });

    /// <summary>
    /// Enters with the given number of equal enemies, one after another. It returns only when the
    /// player can move, so a test may act at once.
    /// </summary>
    void Begin(int enemies = 1)
    {
        StartInTown();
        TQActionManager.Scene.OnPuzzle!();
        BattlePages.Enter([.. Enumerable.Repeat((21, 5), enemies)]);
        AwaitTurn();
    }

    /// <summary>
    /// Both sides must be alive as well as the board unlocked: between a fall and the next enemy
    /// the lock alone would not tell that a move can be made.
    /// </summary>
    static void AwaitTurn() => Robot.Wait(() => PZPuzzleManager.instance!.swapLock == 0 && battle.activePlayer.alive && battle.activeEnemy.alive, "the player's turn");

    /// <summary>
    /// Three moves make up one turn of the player, so the last of them sets off the attack. It
    /// returns without waiting for the blow, and callers that need its outcome wait for it
    /// themselves. The six numbers are the gems broken of each colour: 300 is meant to kill, 1 only
    /// to wound.
    /// </summary>
    static void Attack(int gems)
    {
        for (var i = 0; i < 3; i++)
        {
            AwaitTurn();
            battle.OnBreakGems([gems, gems, gems, gems, gems, gems], 1);
        }
    }

    /// <summary>
    /// Goes through the usual damage routine instead of setting health to 0, so that whatever
    /// follows a death follows here too. The damage is far above what the hero has.
    /// </summary>
    static void Fall() => battle.activePlayer.Run(battle.activePlayer.TakeDamage(100_000, canDie: true, isPlayer: true, isShield: false));

    /// <summary>
    /// Builds a new list from the recorded requests at each call, so a count taken earlier does not
    /// grow and waiting has to ask again.
    /// </summary>
    List<EndDungeonRequestProto> Ends => [.. peer.Requests.OfType<EndDungeonRequestProto>()];

    /// <summary>The one end that the server has heard of, with time for a second one.</summary>
    EndDungeonRequestProto End()
    {
        Robot.Wait(() => Ends.Count > 0, "the end");
        // Without this extra time a second request, sent a little later, would go unnoticed by the
        // Single below.
        Robot.Run(2);
        return Assert.Single(Ends);
    }

    [Fact]
    public void A_victory_is_told_once_and_leads_home()
    {
        Begin();
        Attack(300);
        Robot.Tap("Hooray!");
        Robot.Wait("Town Hall");
        var end = End();
        Assert.True(end.UserWon && end.FirstTimeUserWonTask);
    }

    [Fact]
    public void What_the_server_refuses_is_no_victory()
    {
        // Must come before the fight ends, since it replaces the success that the constructor
        // registered.
        AnswerEnd(ResponseStatus.FailOther);
        Begin();
        Attack(300);
        Robot.Wait(Trouble);
        // That something does not appear can only be told after giving it time to appear.
        Robot.Run(4);
        Assert.False(Robot.Sees("Hooray!"));
    }

    /// <summary>Whether the server has heard of it is told after the next start.</summary>
    [Fact]
    public void A_victory_on_a_line_that_breaks_is_none_yet()
    {
        // The request arrives, but the line is cut instead of an answer being sent. The game
        // therefore cannot know whether its victory counted.
        peer.On<EndDungeonRequestProto>((_, _) => peer.Cut());
        Begin();
        Attack(300);
        Robot.Wait(Trouble);
        Robot.Run(4);
        Assert.False(battle.winLosePopup!.Root.Active);
    }

    /// <summary>A server that takes its time may still refuse.</summary>
    [Fact]
    public void Nobody_has_won_before_the_server_says_so()
    {
        // Filled by the handler when the request comes in and called by the test later. Until then
        // the game waits for its answer, and the variable also shows that the request has arrived.
        Action? answer = null;
        peer.On<EndDungeonRequestProto>((request, _) => answer = () => request.Answer(new EndDungeonResponseProto { Status = ResponseStatus.Success }));
        Begin();
        Attack(300);
        Robot.Wait(() => answer is not null, "the end");
        Robot.Run(4);
        Assert.False(Robot.Sees("Hooray!"));
        answer!();
        Robot.Wait("Hooray!");
    }

    [Fact]
    public void The_server_hears_of_a_defeat_when_the_player_has_given_up()
    {
        Begin();
        Fall();
        Robot.Wait("Done");
        // The result is on the screen but nothing has been sent yet, because the player could
        // still pay to get up. Only the tap on Done settles the defeat.
        Assert.Empty(Ends);
        Robot.Tap("Done");
        Robot.Wait("Town Hall");
        Assert.False(End().UserWon);
    }

    /// <summary>Whoever closes the window before the result has lost as well.</summary>
    [Fact]
    public void The_end_of_the_program_tells_of_a_defeat()
    {
        Begin();
        Fall();
        Robot.Wait("Done");
        Game.Quit();
        // The game has quit, so this waits in real time, up to 5000 milliseconds, for the peer to
        // receive the request.
        Assert.True(SpinWait.SpinUntil(() => Ends.Count == 1, 5000));
        Assert.False(Ends[0].UserWon);
    }

    [Fact]
    public void The_end_of_the_program_keeps_the_battle_and_what_was_used_in_it()
    {
        Begin();
        BattleItemsManager.instance!.Init(SamplePlayer.Startup());
        // Uses up one unit of item 2 without a move, so that there is something to report when the
        // program ends.
        Assert.True(BattleItemsManager.instance.UpdateBattleItemQuantity(2));
        // Starting the battle has already sent a save, so only one beyond this count comes from
        // quitting.
        var before = Saves.Count;
        Game.Quit();
        Assert.True(SpinWait.SpinUntil(() => Saves.Count > before && peer.Requests.OfType<DiscardBattleItemRequestProto>().Any(), 5000));
    }

    [Fact]
    public void The_team_gets_up_again_and_goes_on()
    {
        Begin();
        Fall();
        Robot.Tap("reviveheart");
        // The button carries its price as its name, so the cost is asked of the battle at the
        // moment of the tap.
        Robot.Tap($"(g) {PZCombatManager.instance!.GetReviveCost()}");
        AwaitTurn();
        // A fall that was paid for is no defeat: the one end that the server hears of is the
        // victory below.
        Assert.Empty(Ends);
        Attack(300);
        Robot.Wait("Hooray!");
        Assert.True(End().UserWon);
    }

    /// <summary>Whoever has paid does not give up by a tap that came too late.</summary>
    [Fact]
    public void Nobody_leaves_while_the_team_gets_up()
    {
        Action? answer = null;
        peer.On<ReviveInDungeonRequestProto>((request, _) => answer = () => request.Answer(new ReviveInDungeonResponseProto { Status = ResponseStatus.Success }));
        Begin();
        Fall();
        Robot.Tap("reviveheart");
        Robot.Tap($"(g) {PZCombatManager.instance!.GetReviveCost()}");
        Robot.Wait(() => answer is not null, "the request");
        // Calls the handler of the button directly while the answer to the revival is still held
        // back, as a late tap would.
        battle.winLosePopup!.OnDoneButton();
        Robot.Run(1);
        answer!();
        AwaitTurn();
        // Still in the fight and no end sent: the late Done neither left the battle nor reported a
        // defeat.
        Assert.Equal((SceneType.PUZZLE, 0), (TQWhiteboard.currSceneType, Ends.Count));
    }

    /// <summary>Both have fallen at once: who gets up again has won, or meets the next one.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Getting_up_before_a_dead_enemy_goes_on(int enemies)
    {
        Begin(enemies);
        // The enemy falls first and the player right after, before the game has moved on to a
        // victory or to the next enemy.
        battle.activeEnemy.Run(battle.activeEnemy.TakeDamage(100_000, canDie: true, isPlayer: false, isShield: false));
        Fall();
        Robot.Tap("reviveheart");
        Robot.Tap($"(g) {PZCombatManager.instance!.GetReviveCost()}");
        if (enemies == 1) Robot.Wait("Hooray!");
        else AwaitTurn();
        // With one enemy the victory was reported before Hooray appeared, hence 1. With two the
        // fight goes on against the second, hence 0.
        Assert.Equal(enemies == 1 ? 1 : 0, Ends.Count);
        Assert.True(enemies == 1 || battle.playerSkillIndicator!.Alpha == 1);
    }

    /// <summary>What was paid for stays, even if the game is closed before the next turn. The fallen had moves and points; whoever gets up begins anew.</summary>
    [Fact]
    public void Closing_right_after_getting_up_keeps_the_team_well()
    {
        Begin();
        // Low health, skill points and one move made give the fallen something to lose. Otherwise
        // full health and the three zeros below would prove nothing.
        battle.activePlayer.health = 5;
        battle.AddPlayerSkillPoint(2);
        battle.OnBreakGems([1, 1, 1, 1, 1, 1], 1);
        AwaitTurn();
        Fall();
        Robot.Tap("reviveheart");
        Robot.Tap($"(g) {PZCombatManager.instance!.GetReviveCost()}");
        // Waits only until the hero is alive, not for the turn, because the game is to be closed
        // in just that gap.
        Robot.Wait(() => battle.activePlayer.alive, "the team to get up");
        Robot.Frames(5);
        CloseAndResume();
        Robot.Wait(() => battle.activePlayer.alive, "the team");
        Assert.Equal(battle.activePlayer.monster!.maxHP, battle.activePlayer.health);
        AwaitTurn();
        Assert.Equal((0, 0, 0), (battle.currTurn, battle.currPlayerDamage, battle.playerSkillPoints));
        CheckStrip();
    }

    /// <summary>Whoever falls gets up without the skill that ran.</summary>
    [Fact]
    public void Getting_up_begins_without_a_skill()
    {
        Begin();
        // Fills the meter, and the move without gems below lets the skill start while it breaks
        // nothing. A_skill_that_runs_goes_on_with_its_meter_shut shows that the meter is shut
        // after these same steps.
        battle.AddPlayerSkillPoint(99);
        battle.OnBreakGems([0, 0, 0, 0, 0, 0], 1);
        AwaitTurn();
        Fall();
        Robot.Tap("reviveheart");
        Robot.Tap($"(g) {PZCombatManager.instance!.GetReviveCost()}");
        AwaitTurn();
        // No skill runs, the meter takes points again and the effect on the hero is gone.
        Assert.Equal((false, true, false), (PZSkillManagerNew.Instance!.playerController!.isActive, battle.playerSkillIndicator!.addToIndicator, battle.activePlayer.roiding));
    }

    /// <summary>
    /// Saves in the order they were sent. The first comes from the start of the battle, and others
    /// follow when the next enemy arrives or the game is paused.
    /// </summary>
    List<UpdateClientTaskStateRequestProto> Saves => [.. peer.Requests.OfType<UpdateClientTaskStateRequestProto>()];

    /// <summary>Leaves the game in the middle of the battle, comes back and goes on.</summary>
    void CloseAndResume()
    {
        Leave();
        Resume(Saves[^1]);
    }

    /// <summary>
    /// Pausing makes the battle save itself. The game stays paused afterwards, and Restart relies
    /// on that to choose its way back.
    /// </summary>
    void Leave()
    {
        var before = Saves.Count;
        Game.Pause(true);
        Robot.Wait(() => Saves.Count > before, "the saved battle");
    }

    void Resume(UpdateClientTaskStateRequestProto save)
    {
        Offer(save);
        Robot.Tap("Yes");
    }

    /// <summary>
    /// Puts a save into the startup reply as a server would return it, then restarts until the
    /// question is on the screen. The question is left open, so that a test can answer it in its
    /// own way.
    /// </summary>
    void Offer(UpdateClientTaskStateRequestProto save)
    {
        // Read before the restart, which replaces the running battle. The stage is the number of
        // stages less the enemies still waiting: of two stages, one waiting gives 1 and none
        // waiting gives 2.
        var run = (TQWhiteboard.currUserTaskUuid, TQWhiteboard.currTaskStages, Stage: TQWhiteboard.currTaskStages!.Count - battle.enemies.Count);
        reply.CurTask = new() { TaskId = 6, CurTaskStageId = run.Stage, UserTaskUuid = run.currUserTaskUuid, ClientState = save.TaskState };
        // The list lives as long as the test, so stages from before would otherwise be sent along
        // with these.
        reply.CurTaskStages.Clear();
        reply.CurTaskStages.AddRange(run.currTaskStages);
        Restart(isNewProcess: true);
    }

    /// <summary>Starts the game again, which asks whether to go on.</summary>
    static void Restart(bool isNewProcess = false)
    {
        // Coming back from a pause loads the game anew by itself, and a game that is not paused
        // has to be told to. Both ways lead to the loading screen.
        if (Game.IsPaused) Game.Pause(false);
        else ZIVLoader.instance!.ReloadGame();
        Robot.Wait("LoadingScreen"); // until then it is the old game, and its battle goes on
        // This static state outlives a reload but not a process. Clearing it leaves the server's
        // copy as the only source, and doing so after the old battle is gone keeps that battle
        // from setting it again.
        if (isNewProcess) PZCombatManager.latestState = null;
        Robot.Wait("Town Hall");
        Robot.WaitUntilGone("LoadingScreen");
        Robot.Tap("Battle");
        Robot.Run(1);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void It_goes_on_where_it_was_left(int moves)
    {
        Begin(3);
        // A full turn first, so that wounds, the order of turns and the count of orbs are no
        // longer those of a fresh battle.
        Attack(1);
        AwaitTurn();
        for (var i = 0; i < moves; i++)
        {
            battle.OnBreakGems([1, 1, 1, 1, 1, 1], 1);
            AwaitTurn();
        }
        // A cake makes it faster for good.
        PZCombatScheduler.instance!.CakeReset(2);
        AwaitTurn();
        var left = State();
        CheckStrip();
        CloseAndResume();
        AwaitTurn();
        Assert.Equal(left, State());
        CheckStrip();
        // Only who has not moved yet may swap.
        Assert.Equal(moves == 0, battle.View.swap.Scale > 0);
        // The resumed battle must be playable too. With two moves already made, the first of these
        // three ends the old turn and the others belong to the next.
        Attack(300);
        Robot.Wait(() => battle.defeatedEnemies.Count == 1, "the enemy to fall");
    }

    [Fact]
    public void A_skill_that_runs_goes_on_with_its_meter_shut()
    {
        Begin();
        battle.AddPlayerSkillPoint(99);
        battle.OnBreakGems([0, 0, 0, 0, 0, 0], 1);
        AwaitTurn();
        // Checked before leaving as well, so that the shut meter after the return is known to be
        // kept and not new.
        Assert.False(battle.playerSkillIndicator!.addToIndicator);
        CloseAndResume();
        AwaitTurn();
        Assert.False(battle.playerSkillIndicator!.addToIndicator);
    }

    /// <summary>Who is silenced has a meter that waits, not one that runs.</summary>
    [Fact]
    public void A_silence_that_is_resumed_leaves_the_meter_open()
    {
        Begin();
        var skills = PZSkillManagerNew.Instance!;
        // The order counts: the skill is forced, then set up for the enemy, then its meter is
        // filled, and the move without gems lets it run.
        skills.forceEnemySkill = 271;
        skills.InitEnemySkill(battle.enemyDefSkill);
        battle.AddEnemySkillPoint(99);
        battle.OnBreakGems([0, 0, 0, 0, 0, 0], 1);
        AwaitTurn();
        CloseAndResume();
        AwaitTurn();
        Assert.Equal((false, true), (battle.b_CanUpdatePlayerSkillPoints, battle.playerSkillIndicator!.addToIndicator));
    }

    /// <summary>The strip shows the turn that runs and those that follow it.</summary>
    static void CheckStrip()
    {
        // Cards that are still fading are left out by Cards, so the strip needs time to settle
        // first.
        Robot.Run(1);
        var shown = Cards.OrderBy(card => card.Place.X).Select(card => card.owner == TurnIconOwner.ENEMY ? CombatTurn.ENEMY : CombatTurn.PLAYER).ToArray();
        // Move -1 is the one that runs and 0 the next, so four cards are compared with moves -1,
        // 0, 1 and 2. How many there should be is asserted in
        // The_strip_is_as_long_as_the_window_allows.
        Assert.Equal(Enumerable.Range(-1, shown.Length).Select(PZCombatScheduler.instance!.GetNthMove), shown);
    }

    /// <summary>Cards come and go with the room for them.</summary>
    [Fact]
    public void The_strip_is_as_long_as_the_window_allows()
    {
        Begin();
        Attack(1);
        AwaitTurn();
        // The narrow window comes first and the wide one second, so that cards have to be added to
        // the same strip while the battle runs.
        foreach (var (width, cards) in new[] { (800, 4), (1136, 6) })
        {
            Screen.Resize(width, 640);
            CheckStrip();
            Assert.Equal(cards, Cards.Count());
        }
    }

    /// <summary>
    /// Looks two levels below the display for the one row named Cards, and Single throws if there
    /// is none or more than one. The pattern at the end also drops children without a turn icon,
    /// since null does not match it.
    /// </summary>
    static IEnumerable<PZTurnIcon> Cards => PZTurnDisplay.instance!.Node.Children.SelectMany(strip => strip.Children).Single(row => row.Name == "Cards").Children
        .Select(card => card.Get<PZTurnIcon>()!).Where(card => card is { IsRunning: true, Alpha: 1 });

    /// <summary>
    /// What must be equal before and after a resume. The turns are joined into a string because the
    /// parts of a tuple are compared by their own Equals, which for an array or a list means the
    /// same object and not the same content.
    /// </summary>
    static (int, int, float, int, int, int, string, int, int) State() => (battle.activePlayer.health, battle.activeEnemy.health, battle.activeEnemy.monster!.speed, battle.currTurn, battle.currPlayerDamage,
        PZCombatScheduler.instance!.currInd, string.Concat(PZCombatScheduler.instance.turns), battle.battleStats.orbs[0], battle.enemies.Count);

    /// <summary>A turn that was used up is not given again.</summary>
    [Fact]
    public void Closing_during_the_attack_brings_no_free_turn()
    {
        Begin();
        var (before, turn) = (battle.activeEnemy.health, PZCombatScheduler.instance!.currInd);
        Attack(1);
        // Long enough for the attack to have begun, short enough for the game to be closed in the
        // middle of it.
        Robot.Run(0.3f);
        CloseAndResume();
        // The monster is checked first because the enemy may not be set up yet while the battle
        // loads.
        Robot.Wait(() => battle.activeEnemy.monster is not null && battle.activeEnemy.health < before, "the attack");
        AwaitTurn();
        Assert.True(PZCombatScheduler.instance!.currInd > turn);
    }

    /// <summary>The same happens when the game ends without a word some moves later.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Closing_while_the_next_enemy_comes_in_meets_it_anew(bool isClosed)
    {
        Begin(2);
        Attack(300);
        Robot.Wait(() => battle.enemies.Count == 0 && battle.activeEnemy.alive, "the next enemy");
        if (isClosed) CloseAndResume();
        else
        {
            // One save from the start and one from the arrival of the second enemy. The moves
            // after it are not in that save, so resuming from it has to forget them.
            Robot.Wait(() => Saves.Count == 2, "the battle to be kept");
            Attack(1);
            Resume(Saves[^1]);
        }
        AwaitTurn();
        // The second enemy has its full health again, while the first still counts as defeated.
        Assert.Equal((battle.activeEnemy.monster!.maxHP, 1), (battle.activeEnemy.health, battle.defeatedEnemies.Count));
    }

    /// <summary>The next enemy was announced, and then the line was cut: the last one that is known whole stands there again.</summary>
    [Fact]
    public void A_battle_goes_on_with_the_enemy_it_was_kept_with()
    {
        Begin(2);
        Attack(1);
        AwaitTurn();
        var health = battle.activeEnemy.health;
        // Calls the battle's own handler rather than Game.Pause, so that a save is sent while the
        // game itself runs on.
        battle.onApplicationPause(true);
        Robot.Wait(() => Saves.Count == 2, "the saved battle");
        Attack(300);
        Robot.Wait(() => battle.enemies.Count == 0 && Saves.Count == 3, "the next enemy");
        // Offer reads stage 2 from the running battle, but this save was made against the first
        // enemy. The save decides: that enemy returns with its wounds, one still waits and none is
        // defeated.
        Resume(Saves[1]);
        AwaitTurn();
        Assert.Equal((health, 1, 0), (battle.activeEnemy.health, battle.enemies.Count, battle.defeatedEnemies.Count));
    }

    /// <summary>Whoever was healed in town meanwhile has not paid for nothing.</summary>
    [Fact]
    public void Who_was_in_hospital_goes_on_well()
    {
        Begin();
        battle.activePlayer.Run(battle.activePlayer.TakeDamage(20, canDie: true, isPlayer: true, isShield: false));
        Robot.Run(1);
        // Puts the wound into the kept state. Without it the full health at the end could come
        // from an older save.
        battle.SaveWithBoardSnapshot();
        Leave();
        // Set only after leaving, because the handler in the constructor writes reported health
        // into this same entry.
        reply.UsersMonsters[0].CurrentHealth = 100_000;
        Resume(Saves[^1]);
        AwaitTurn();
        Assert.Equal(battle.activePlayer.monster!.maxHP, battle.activePlayer.health);
    }

    /// <summary>Escape is no answer: the game asks again when it starts the next time.</summary>
    [Fact]
    public void A_kept_battle_can_wait()
    {
        Begin();
        Offer(Saves[0]);
        Robot.Press(Key.Escape);
        Robot.WaitUntilGone("Yes");
        Robot.Run(1);
        // No popup is left and nothing is on offer in this run, although the server still has the
        // save.
        Assert.Equal((0, false), (TQPopupManager.instance.topLayer, TQLoadSavedTask.instance!.hasSavedTask));
        Restart();
        Robot.Tap("No");
        // The reply is unchanged, so only the No can keep the question from coming back.
        Restart();
        Assert.False(Robot.Sees("No"));
        reply.CurTask.UserTaskUuid = "another"; // what was kept belongs to the one before
        Restart();
        Assert.False(Robot.Sees("No"));
    }

    /// <summary>A Zindle that was lent fights on as it stood, even as the last one; but it is not healed for gems, and does not come back.</summary>
    [Fact]
    public void What_was_lent_belongs_to_this_fight_only()
    {
        // Does the steps of Begin by itself, because the donation has to be there after the town
        // has loaded and before the battle takes its team.
        StartInTown();
        TQActionManager.Scene.OnPuzzle!();
        TQClanManager.instance!.AddClanTeamDonations([new ClanMemberTeamDonationProto
        {
            Solicitor = TQWhiteboard.localMup, IsFulfilled = true, Donations = { new UserMonsterSnapshotProto { MonsterForUserUuid = "lent", MonsterId = 3, CurrentLvl = 15 } },
        }]);
        BattlePages.Enter([(21, 5)]);
        var lent = TQMonsterManager.instance!.clanDonatedMonster!;
        AwaitTurn();
        Fall();
        // The hero is down but the lent one still stands, so the game asks whom to send instead of
        // showing a defeat.
        Robot.Wait("PZDeployPopup");
        TQActionManager.Puzzle.OnDeploy!(lent);
        AwaitTurn();
        battle.OnBreakGems([1, 1, 1, 1, 1, 1], 1);
        AwaitTurn();
        var health = battle.activePlayer.health;
        CloseAndResume();
        AwaitTurn();
        Assert.Equal(("lent", health), (battle.activePlayer.monster!.monsterUUID, battle.activePlayer.health));
        // Now nobody is left, so getting up is offered. Only the hero comes back and only the hero
        // is named in the request.
        Fall();
        Robot.Tap("reviveheart");
        Robot.Tap($"(g) {PZCombatManager.instance!.GetReviveCost()}");
        AwaitTurn();
        Assert.Equal("hero", battle.activePlayer.monster.monsterUUID);
        Assert.Equal(["hero"], peer.Requests.OfType<ReviveInDungeonRequestProto>().Single().ReviveMe.Select(zindle => zindle.UserMonsterUuid));
        Assert.DoesNotContain(battle.backupPvPAllies, ally => ally.alive);
    }

    /// <summary>What comes back from the server may be anything.</summary>
    [Fact]
    public void What_is_no_battle_is_not_offered()
    {
        reply.CurTask = new() { TaskId = 6, UserTaskUuid = "run", CurTaskStageId = 1, ClientState = ByteString.CopyFromUtf8("gibberish") };
        reply.CurTaskStages.Add(new TaskStageProto { StageId = 1, StageMonsters = { new TaskStageMonsterProto { MonsterId = 21 } } });
        StartInTown();
        Assert.False(TQLoadSavedTask.instance!.hasSavedTask);
        // The smallest save that is accepted: one monster, two empty places and an empty skill
        // state. It is a function because each spoiling changes its object, so each needs a fresh
        // one.
        PZCombatSave Whole() => new() { serializedTeamMonsters = [new() { MonsterId = 14, CurrentLvl = 8, currHP = 5 }, null, null], skillSave = new() };
        // Shows that the whole save is accepted, so that each null below is due to the one thing
        // spoiled.
        Assert.NotNull(PZCombatSave.Unpack(Whole().Pack()));
        foreach (var spoil in new Action<PZCombatSave>[]
        {
            save => save.turns = null!, save => save.battleStats = default, save => save.serializedTeamMonsters[0]!.MonsterId = -3, save => save.serializedTeamMonsters[0] = null,
            save => save.skillSave = null, save => save.skillSave!.activeEnemyState = null!, save => save.skillSave!.controllerStrings = [null!], save => save.skillSave!.stunnedPlayers = [new("hero", 1, 2, "x")],
        })
        {
            var save = Whole();
            spoil(save);
            // A bad save has to come back as null and not as an exception. Empty places are
            // allowed, but a team whose only monster is taken away is not.
            Assert.Null(PZCombatSave.Unpack(save.Pack()));
        }
    }
}
