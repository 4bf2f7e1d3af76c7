/*
 * Plays the way from the town through map, search and events into a fight, against a real server
 * in the same process. Tests change the server's records inside Server.Do, then log in again or
 * restart so that the client reads them, and go on by tapping what is on the screen. Time is moved
 * with Pass. Where both sides must agree, the result is read from the client and from the server,
 * and what the server learns later is asked for in a loop.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;
using DayOfWeek = System.DayOfWeek;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove.Tests.Campaign;

/// <summary>From the town into a fight and back, with the real server.</summary>
public class CampaignTests : TownGame
{
    /// <summary>
    /// Read from the popup on each use, since the list grows while the tests wait.
    /// </summary>
    static string[] Rows => [.. TQPopupManager.instance.popups.leaderboardPopup!.Get<TQLeaderboardPopup>()!.Listed];

    [Fact]
    public void The_battle_button_leads_to_the_next_level_and_into_its_fight()
    {
        Robot.Tap("Battle");
        Robot.Wait("LEVEL 1");
        Robot.Run(1);
        Robot.Tap("Fight!");
        Robot.Wait(() => TQSceneManager.instance is { loadingState: false } && PZCombatManager.instance is { combatActive: true }, "the fight");
        // LEVEL 1 on the map is task 2.
        Assert.Equal(2, TQWhiteboard.currTaskId);
    }

    [Fact]
    public void The_map_chooses_the_next_level_only_for_those_who_choose_nothing()
    {
        Robot.Tap("Battle");
        Robot.Wait(static () => TQTaskMap.instance is { IsRunning: true }, "the map");
        var beside = TQTaskMap.instance!.switcher;
        Assert.Equal(TQMapTaskPopupSwitcher.Popup.NONE, beside.GetActivePopup());
        // Called while the map is still getting ready; the map's own choice, which comes later,
        // must not replace the events.
        beside.ShowEvents();
        Robot.Run(1);
        Assert.Equal(TQMapTaskPopupSwitcher.Popup.EVO, beside.GetActivePopup());
    }

    // The calendar may come before it.
    static void AwaitAlert()
    {
        WaitForTown();
        for (var i = 0; i < 6 && !Robot.Sees("While you were away ..."); i++)
        {
            if (Robot.Sees("Daily")) Robot.Press(Key.Escape);
            Robot.Run(1);
        }
        // Fails if six rounds of closing the calendar have not brought the alert.
        Robot.Wait("While you were away ...");
    }

    [Fact]
    public async Task Who_came_meanwhile_is_told_and_can_be_visited_back_once()
    {
        var (me, left) = (TQWhiteboard.localUser!.UserUuid, 0L);
        // The logout time is set to 0, so that the loop below can tell when the real logout has
        // reached the server.
        await Server.Do(turn => (turn.PlayerOf(me).User.Level, turn.PlayerOf(me).User.Cash, turn.PlayerOf(me).User.LastLogoutTime) = (10, 1000, 0));
        ZIVLoader.instance!.LogoutAndReload();
        while (left == 0) await Server.Do(turn => left = turn.PlayerOf(me).User.LastLogoutTime);
        // Time for others to attack while the player is away.
        Pass(TimeSpan.FromDays(20));
        TQHudNotificationManager.Instance.SoftResumeNotifications();
        AwaitAlert();
        var attack = TQChatManager.instance!.AllUnreadDefenseHistorySinceLastLogin[0];
        Robot.Run(1);
        Robot.Tap($"TQAttackAlertCell/{attack.Attacker.Name}");
        Robot.Wait($"Chat/{attack.Attacker.Name}");
        Robot.Wait(attack.Message);
        // Having been read in the chat, the attack no longer counts as news.
        Assert.DoesNotContain(TQChatManager.instance.AllUnreadDefenseHistorySinceLastLogin, other => other.Attacker.UserUuid == attack.Attacker.UserUuid);

        Robot.Press(Key.Escape);
        Robot.WaitUntilGone("Chat");
        TQHudNotificationManager.Instance.PauseNotifications(); // the calendar would be next
        // Forgets what is kept about this chat, so that the attack can turn up in the alert a
        // second time.
        Preferences.Delete($"PrivateChat{attack.Attacker.UserUuid}");
        // A search that was broken off is in nobody's way, and costs nothing.
        var before = Cash;
        FindMatch();
        Robot.Tap("PZQuitPvPButton");
        Robot.Tap("Leave");
        Robot.Wait("Town Hall");
        Robot.Run(1);
        Assert.Equal(before, Cash);
        TQHudNotificationManager.Instance.SoftResumeNotifications();
        TQUIManager.instance!.ShowAppLaunchPopups();
        AwaitAlert();
        Robot.Run(1);
        Robot.Tap("Revenge");
        Robot.Wait("Attack!");
        Robot.Run(1);
        Assert.Equal(attack.Attacker.UserUuid, PZCombatManager.instance!.defender!.Defender.UserUuid);
        Robot.Tap("Attack!");
        // The server marks the revenge some time after the tap, so it is asked until it has. The
        // end time finds the battle again, and Single throws if it isn't there exactly once.
        for (var avenged = false; !avenged; await Server.Do(turn => avenged = turn.PlayerOf(me).History.Single(battle => battle.BattleEndTime == attack.BattleEndTime).ExactedRevenge)) Robot.Run(0.1f);
    }

    [Fact]
    public async Task A_search_that_cash_does_not_pay_takes_the_gems_it_names()
    {
        var me = TQWhiteboard.localUser!.UserUuid;
        await Server.Do(turn => turn.PlayerOf(me).User.Cash = 10);
        Restart();
        Robot.Tap("Battle");
        Robot.Wait("LEVEL 1");
        Robot.Run(1);
        Robot.Tap("Players");
        Robot.Tap("Message");
        Robot.Type("Please knock.");
        Robot.Tap("Find a Match");
        Robot.Run(1);
        Robot.Tap("(g) 1");
        Robot.Wait("Attack!");
        Robot.Run(1);
        // The 10 cash are used up and one gem covers the rest, which leaves 99.
        Assert.Equal((0, 99), (Cash, Gems));
        await Server.Do(turn => Assert.Equal((0, 99, "Please knock."), (turn.PlayerOf(me).User.Cash, turn.PlayerOf(me).User.Gems, turn.PlayerOf(me).User.PvpDefendingMessage)));
    }

    [Fact]
    public void Whoever_turns_back_on_the_way_can_search_again()
    {
        FindMatch();
        // Long enough for the search to be under way, but it is broken off before a match is
        // awaited.
        Robot.Run(0.3f);
        Robot.Press(Key.Escape);
        Robot.Tap("GenericPopup/Leave");
        Robot.Run(3);
        FindMatch();
        Robot.Wait("Attack!");
    }

    [Fact]
    public void An_attack_that_the_server_refuses_is_not_fought()
    {
        FindMatch();
        Robot.Wait("Attack!");
        Robot.Run(1);
        // Set before the tap, so that the request to begin the battle is the one refused.
        Server.Faults.Refuse(EventProtocolRequest.CBeginPvpBattleEvent);
        Robot.Tap("Attack!");
        Robot.Wait("Reconnect");
        // The message has to stay: the fight must not start behind it after a while.
        Robot.Run(4);
        Assert.True(Robot.Sees("Reconnect"));
        Assert.False(PZPuzzleManager.instance!.CanMoveGems);
    }

    [Fact]
    public async Task An_event_is_entered_once_and_rests_then_unless_gems_are_paid()
    {
        var me = TQWhiteboard.localUser!.UserUuid;
        var lab = TQDataManager.instance.GetAll<TQFullBuildingProto>().Values.First(building => building.structInfo is { StructType: StructType.Lab, Level: TQEventManager.REQ_LVL });
        // Events open with a laboratory of REQ_LVL, so the player's own one is replaced by it on
        // the server.
        await Server.Do(turn => turn.PlayerOf(me).Town.OwnerNormStructs.First(building => turn.Content.Building(building.StructId)!.Info.StructType == StructType.Lab).StructId = lab.structInfo.StructId);
        // Moves on to the next Saturday: from a Wednesday (6 - 3 + 7) % 7 = 3 days, from a
        // Saturday none.
        Pass(TimeSpan.FromDays((DayOfWeek.Saturday - TQUtil.currentDateTime.DayOfWeek + 7) % 7)); // its task is also that of another day
        Restart();
        // rest stays null during the first Enter, which therefore expects task 1; it is set once
        // the event has been entered, and later calls expect its TaskId.
        var (before, rest) = (Gems, default(PersistentEventProto));
        Enter("Enter");
        Assert.Equal(before, Gems);
        Restart();
        rest = TQEventManager.instance!.GetActiveEvents()[0];
        // The remaining time is in milliseconds, the event's own in minutes, hence the factor of
        // 60,000.
        Assert.InRange(TQEventManager.instance.GetRemainingCoolDown(rest), 1, rest.CooldownMinutes * 60_000L);
        var price = TQEventManager.instance.PriceToEnter(rest);
        Enter($"{price}", $"(g){price}");
        Assert.Equal(before - price, Gems);
        Restart();
        Open();
        Robot.Run(0.6f);
        Robot.Tap($"{price}");
        // The day changes while the question about the gems is open, so the answer comes too late
        // for this event.
        Pass(TimeSpan.FromDays(1));
        Robot.Wait("Triple Dark Chocolate"); // the next day's
        Robot.Tap($"(g){price}");
        Robot.Wait("This event has just ended.");
        Assert.Equal(0, TQEventManager.instance!.GetRemainingCoolDown(rest));
        var (here, upgraded) = (TQBuildingManager.enhanceLabs[0], TQBuildingManager.enhanceLabs[0].userStructProto!);
        Robot.Wait(() => here.bubbleIcon is { SpriteName: "darkcakeeventlive", Node.Active: true }, "the sign over the laboratory");
        // A laboratory that is being upgraded closes the events.
        upgraded.IsComplete = false;
        Assert.False(TQEventManager.IsUnlocked);

        // After a restart the fight entered before may still be saved. It has to be declined
        // first, or the battle button doesn't lead to the map.
        static void Open()
        {
            if (TQLoadSavedTask.instance!.hasSavedTask)
            {
                Robot.Tap("Battle");
                Robot.Tap("No"); // the fight from before does not go on
                Robot.Run(1);
            }
            Robot.Tap("Battle");
            Robot.Wait("LEVEL 1");
            Robot.Run(1);
            Robot.Tap("Events");
        }

        // Waits for the server's answer on the spot, because the condition given to Robot.Wait
        // can't be asynchronous.
        bool IsSaved()
        {
            var isSaved = false;
            Server.Do(turn => isSaved = turn.PlayerOf(me).Get<Run>().Task is { ClientState.Length: > 0 }).Wait();
            return isSaved;
        }

        // Opens the events, taps the given buttons one after the other, and returns only when the
        // fight runs and the server has it. The pause before each tap lets the popup arrive.
        void Enter(params string[] taps)
        {
            Open();
            foreach (var tap in taps)
            {
                Robot.Run(0.6f);
                Robot.Tap(tap);
            }
            Robot.Wait(() => PZCombatManager.instance is { combatActive: true } && !TQWhiteboard.isLoadingTask, "the fight");
            Assert.Equal(rest?.TaskId ?? 1, TQWhiteboard.currTaskId);
            // A fight that the server never heard of would be given back.
            Robot.Wait(() => IsSaved(), "the fight to be saved");
        }
    }

    [Fact]
    public async Task The_ranking_goes_on_while_it_is_scrolled_and_shows_whom_one_taps()
    {
        // Starts at 1 for the player, who is in the ranking beside the rivals.
        var all = 1;
        await Server.Do(turn => all += turn.Content.Own.Rivals.Players.Count);
        Game.Root.GetBelow<TQStaticBuilding>(alsoInactive: false)!.OnClick();
        Robot.Tap("buildingleaderboard");
        Robot.Wait(() => Rows.Length == 25, "the first page");
        Robot.Tap("Quill Quinn [ZZZ]");
        Robot.Wait("Quill Quinn");
        Robot.Tap("Team");
        Robot.Wait("Paparazzebra");
        // Each turn of the wheel may fetch another page; the limit of 100 ends the loop if the
        // list stops growing.
        for (var i = 0; i < 100 && Rows.Length < all; i++) Robot.Wheel(new(300, 500), -3);
        Robot.Wait(() => Rows.Length == all, "all players");
        // The right number alone could hide a page that was loaded twice.
        Assert.Equal(all, Rows.Distinct().Count());
    }
}
