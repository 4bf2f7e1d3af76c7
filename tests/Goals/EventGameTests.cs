/*
 * Plays events and squad wars through the windows of the running game and compares the game's
 * managers with the server's records. A test usually calls Begin, which prepares the player on the
 * server and restarts the game so that it loads those records. After that, Earn adds points on
 * both sides, Pass moves the time on, and Server.Faults delays or refuses answers. Robot taps and
 * waits for what the screen shows, so the order of the steps is the order in which a player would
 * meet the windows.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Key = Engine.Key;
using Goal = Com.Sorvik.Proto.MiniEventGoalProto.Types.MiniEventGoalType;

namespace Brindlecove.Tests;

/// <summary>Events and squad wars in the running game with its server.</summary>
public class EventGameTests : TownGame
{
    const int Cake = 201, Soup = 2;

    static TQMiniEventManager Events => TQMiniEventManager.instance!;

    /// <summary>
    /// Runs the change inside a server turn and waits for it, so the next line of the test finds it
    /// done. The running game is not told of it; where it has to know, Restart must follow.
    /// </summary>
    void Change(Action<Turn, Player> change)
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn => change(turn, turn.PlayerOf(me))).Wait();
    }

    /// <summary>A player for whom events and wars have begun, on the first day of a war.</summary>
    void Begin(Action<Turn, Player>? change = null)
    {
        Change((turn, player) =>
        {
            // Marks the squad goals as done and collected, which is what events and wars wait for.
            player.Quests.UserAchievements.Add(turn.Content.Constants.ClanConstants.AchievementIdsForClanRewards.Select(id => new UserAchievementProto { AchievementId = id, IsComplete = true, IsRedeemed = true }));
            Squad.Find(turn, turn.Content.Own.Rivals.Clans[2].ClanUuid)!.Enter(player, UserClanStatus.Member);
            // Goes one second past the end of the war now running, so that the player stands at
            // the start of the next one. With 5,000 ms left, 6,000 ms pass.
            Pass(TimeSpan.FromMilliseconds(War.Now(turn)!.Record(player).EndTime - turn.Now + 1000));
            change?.Invoke(turn, player);
        });
        // The game reads the prepared records only when it starts, so this has to come after the
        // change.
        Restart();
        Robot.Wait("MiniEvent");
    }

    /// <summary>The player earns so many points with the first thing that the event asks for, on both sides.</summary>
    void Earn(int points)
    {
        var goal = Events.miniEventProto!.MiniEvent.Goals[0];
        // Rounds up to whole goals, so at least the wanted points are earned. If a goal paid 100
        // points, 310 would need (310 + 99) / 100 = 4 goals, each worth GoalAmt.
        var amount = (points + goal.PointsGained - 1) / goal.PointsGained * goal.GoalAmt;
        Change((turn, player) => MiniEvents.Count(turn, player, goal.GoalType, amount));
        // The game gets the same amount as the server; with only one of the two calls their points
        // would drift apart.
        Events.HandleUserProgressOnMiniEventGoal((int)goal.GoalType, amount);
    }

    [Fact]
    public void Event_and_war_come_when_the_last_squad_goal_is_collected()
    {
        Change((turn, player) =>
        {
            player.Town.OwnerNormStructs.First(building => building.StructId == 500).StructId = 501;
            // The first two goals are already collected and the rest are complete but uncollected,
            // so that collecting is the only step left to the player.
            player.Quests.UserAchievements.Add(turn.Content.Constants.ClanConstants.AchievementIdsForClanRewards.Select((id, place) => new UserAchievementProto { AchievementId = id, Progress = 1, IsComplete = true, IsRedeemed = place < 2 }));
        });
        Restart();
        // Completed goals alone must not be enough: before the tap there is neither an event nor a
        // war.
        Assert.False(Robot.Sees("MiniEvent"));
        Assert.Null(TQClanEventManager.Instance!.currentTournament);
        Robot.Tap("SquadGoals");
        Robot.Tap("COLLECT");
        Robot.Wait("ALL DONE!");
        Robot.Press(Key.Escape);
        Robot.WaitUntilGone("SquadGoals");
        Robot.Run(12);
        Robot.Wait("MiniEvent");
        Assert.NotNull(TQClanEventManager.Instance!.currentTournament);
    }

    [Fact]
    public void Two_marks_passed_at_once_are_collected_one_after_the_other_also_when_the_event_ends_meanwhile()
    {
        Begin();
        Robot.Tap("MiniEvent");
        // 310 points pass two marks in one step, so two rewards wait together.
        Earn(310);
        Assert.Equal(2, Events.CompletedTiersWithUnredeemedRewards);
        Server.Faults.Refuse(EventProtocolRequest.CRedeemMiniEventRewardEvent);
        Robot.Tap("Your Tier 1 Reward is Ready!");
        Robot.Tap("COLLECT");
        Robot.Wait("That did not work. Try again!");
        // A refused request must leave the reward waiting. The refusal holds for one request, so
        // the next tap on COLLECT succeeds.
        Assert.Equal(2, Events.CompletedTiersWithUnredeemedRewards);
        Robot.Tap("COLLECT");
        Robot.Wait("Your Tier 2 Reward is Ready!");
        Assert.Equal(100, Gems);
        // Compares the items as sets, without a restart in between: the game must have added the
        // first reward by itself. The records are compared by their contents.
        Change((_, player) => Assert.Equal(player.Items.UserItems.ToHashSet(), TQItemManager.instance!.currUserItems.Values.ToHashSet())); // in hand at once

        // The event runs out while the second reward is still uncollected in the open window.
        Pass(TimeSpan.FromDays(3));
        Robot.Run(2);
        Assert.True(Events.HasEventEnded);
        Robot.Tap("COLLECT");
        // The ended event is kept until its last reward is taken. The gems rise from 100 to 110,
        // and only then does the event go.
        Robot.Wait(() => Gems == 110 && !Events.HasMiniEvent, "the second reward, and the end of the event");
        // The next one comes into the open window.
        Robot.Wait(() => Events is { HasEventEnded: false, pointsEarned: 0 }, "the next event");
        Robot.WaitUntilGone("ENDED");
        Robot.Press(Key.Escape);
        Robot.WaitUntilGone("EARN POINTS");
    }

    [Fact]
    public void A_reward_that_is_asked_for_again_before_the_answer_can_still_be_collected()
    {
        Begin();
        Earn(120);
        // The delay leaves time to close the window, open it again and tap COLLECT a second time
        // while the first request is still on its way.
        Server.Faults.Delay = TimeSpan.FromSeconds(0.3);
        Server.Faults.Refuse(EventProtocolRequest.CRedeemMiniEventRewardEvent);
        Robot.Tap("MiniEvent");
        Robot.Tap("COLLECT");
        Robot.Press(Key.Escape);
        Robot.WaitUntilGone("EARN POINTS");
        Robot.Tap("MiniEvent");
        Robot.Tap("COLLECT");
        Robot.Wait("That did not work. Try again!");
        // The refusal must free the button again, or this third tap would have no effect and the
        // reward would be stuck.
        Robot.Tap("COLLECT");
        Robot.WaitUntilGone("Your Tier 1 Reward is Ready!");
        Assert.Equal(0, Events.CompletedTiersWithUnredeemedRewards);
    }

    [Fact]
    public void A_war_ends_while_its_ranking_is_open_and_its_reward_is_claimed_there()
    {
        Begin();
        Earn(500);
        Robot.Tap("SquadWar");
        Robot.Wait("Your Ranking");
        // Six days take the war past its end while the ranking stays open, so the window has to
        // change by itself.
        Pass(TimeSpan.FromDays(6));
        Robot.Wait("Your Rewards are Ready");
        // Read before the tap, so that the gain can be measured whatever the player had until
        // then.
        var gems = Gems;
        Robot.Tap("COLLECT");
        Robot.Wait(() => Gems > gems, "the reward");
        Robot.Wait("next in:");
        // The rank decides the reward, so a range is checked and not one number.
        Assert.InRange(Gems, gems + 75, gems + 150);
        Robot.Press(Key.Escape);
        Robot.WaitUntilGone("Leaderboard");
        Robot.WaitUntilGone("SquadWar");
    }

    [Fact]
    public void Where_no_event_runs_there_are_no_points_to_earn_and_a_way_back()
    {
        Begin();
        Robot.Tap("SquadWar");
        Robot.Wait("Your Ranking");
        // After 3.2 days the event is over but the war still offers its button for earning points.
        Pass(TimeSpan.FromDays(3.2));
        Robot.Tap("Earn Points");
        Robot.Wait("No Event!");
        Robot.Tap("Okay");
        Robot.WaitUntilGone("No Event!");
        // A tap that reaches the town's own button shows that no window is left in the way.
        Robot.Tap("Goals");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(6)] // event and war end meanwhile
    public void The_first_war_is_explained_to_the_end(int days)
    {
        Begin();
        // Lessons are switched on only after Begin has restarted the game. Raising OnCity by hand
        // then gives the lesson its occasion to start.
        TutorialKit.HasLessons = true;
        TQActionManager.Scene.OnCity!();
        Pupil.Follow("Ready to beat other Squads with your friends? Let's get a Squad War started!");
        // The time passes between two sentences of the lesson. With six days its subject is gone,
        // and it must still reach its last sentence and let go of the screen.
        Pass(TimeSpan.FromDays(days));
        Pupil.Follow("At the end of the Squad War, Squads will be ranked based on the points they earned. The #1 Squad will get an Epic Hero! That's insane!");
        Pupil.Follow(static () => !TQTutorialManager.IsOn, "the end of the lesson");
        Robot.Press(Key.Escape);
        Robot.WaitUntilGone("Leaderboard");
        Robot.Tap("Goals");
    }

    [Fact]
    public void Their_windows_fit_every_screen()
    {
        Begin();
        Robot.Tap("MiniEvent");
        Robot.Run(1);
        LayoutCheck.FitsEveryScreen(TQMiniEventPopup.instance!.Node);
        // The same window is measured again with a reward to collect, and then with its list of
        // goals, since each state has its own contents.
        Earn(120);
        LayoutCheck.FitsEveryScreen(TQMiniEventPopup.instance.Node);
        Robot.Tap("EARN POINTS");
        LayoutCheck.FitsEveryScreen(TQMiniEventPopup.instance.Node);
        Robot.Press(Key.Escape);
        Robot.Tap("SquadWar");
        Robot.Wait("Mild Peril");
        Robot.Run(1);
        LayoutCheck.FitsEveryScreen(TQPopupManager.instance.popups.clanLeaderboardPopup!);
        Robot.Tap("View Rewards");
        Robot.Run(1);
        LayoutCheck.FitsEveryScreen(Robot.Wait("SquadWarRewards"));
    }

    [Fact]
    public void Whoever_leaves_the_squad_is_no_more_in_the_ranking()
    {
        Begin();
        Robot.Tap("SquadWar");
        Robot.Wait("Your Ranking");
        // Leaves through the manager while the ranking is open. The player's own rank must go, but
        // the ranking itself stays.
        TQClanManager.instance!.LeaveClan(null);
        Robot.WaitUntilGone("Your Ranking");
        Robot.Wait("Mild Peril");
    }

    [Fact]
    public void Game_and_server_count_the_same()
    {
        Begin((turn, player) =>
        {
            player.User.Cash = 1000;
            // Strong and healthy fighters, so that the fight later on can be won.
            foreach (var zindle in player.Roster.UsersMonsters) (zindle.CurrentLvl, zindle.CurrentHealth) = (15, 100_000);
            foreach (var (name, kind, level) in ((string, int, int)[])[("fed", 1, 6), ("cake", Cake, 1)])
                player.Roster.UsersMonsters.Add(new FullUserMonsterProto { UserMonsterUuid = name, UserUuid = player.Id, MonsterId = kind, CurrentLvl = level, CurrentExp = Experience.For(turn.Content.Monsters[kind], level), CurrentHealth = 10, IsComplete = true, NumPieces = 1 });
            player.Town.OwnerNormStructs.First(building => building.StructId == 825).StructId = 826;
            // Leaves one soup as the only battle item, the one that Eat looks for.
            player.BattleItems.BattleItem.Clear();
            player.BattleItems.BattleItem.Add(new UserBattleItemProto { UserUuid = player.Id, BattleItemId = Soup, Quantity = 1 });
        });
        // An event that asks for everything there is.
        Change((_, player) =>
        {
            var goals = player.Get<UserMiniEventProto>().MiniEvent.Goals;
            goals.Clear();
            // Each kind of goal gets its own number as its id, which Counted turns back into the
            // kind. With an amount and a gain of 1, no kind is left out for lack of a goal.
            foreach (var goal in Enum.GetValues<Goal>()) goals.Add(new MiniEventGoalProto { MiniEventGoalId = (int)goal, GoalType = goal, GoalAmt = 1, PointsGained = 1 });
        });
        Restart();
        Go(Goal.GainBuildingStrength);
        Robot.Tap("600");
        var hall = Find("Town Hall");
        // The time may pass only once the upgrade has begun; before that there would be nothing to
        // finish.
        Robot.Wait(() => !hall.upgrade.isComplete, "the builders to begin");
        Pass(TimeSpan.FromMinutes(1));
        Robot.Wait(() => hall.upgrade.isComplete && !hall.upgrade.progressBar.upgrading, "the builders");
        Feed();
        Go(Goal.ClanDonate);
        // The way to donating leads to the squad's requests for help, so this step counts as
        // ClanHelp.
        Robot.Tap("Help All");
        Robot.Run(1);
        Go(Goal.SpinBasicGrab);
        Robot.Tap("DAILY SPIN!");
        Robot.Wait(() => Events.miniEventProto!.Goals.Any(goal => goal.MiniEventGoalId == (int)Goal.SpinBasicGrab), "the wheel to stand still");
        Robot.Run(5);
        Go(Goal.StealCash);
        Robot.Wait("Attack!");
        Robot.Run(1);
        Robot.Tap("Attack!");
        Eat();
        Fight("Hooray!");
        // The last deeds may still be on their way to the server, and comparing earlier could find
        // it behind the game.
        AwaitAnswers();

        Change((_, player) => Assert.Equal(Counted(player.Get<UserMiniEventProto>()), Counted(Events.miniEventProto!)));
        // Equal lists would also pass if both sides had counted nothing, so these kinds must be
        // among them. Further kinds are allowed.
        Assert.Superset(new HashSet<Goal> { Goal.GainBuildingStrength, Goal.ClanHelp, Goal.SpinBasicGrab, Goal.StealCash, Goal.StealOil, Goal.PvpWinAgainstBronze, Goal.UseHealthPotionInPvp, Goal.EnhanceCakeKidFeeder, Goal.GainEnhanceStrength }, Counted(Events.miniEventProto!).Select(goal => goal.Item1).ToHashSet());

        void Feed()
        {
            Go(Goal.EnhanceCommon);
            TQPickEnhanceScreen.instance!.PickMonster(TQMonsterManager.instance!.GetMonsterByMonsterUUID("fed")!);
            Robot.Run(0.5f);
            Assert.True(TQEnhancementManager.instance!.AddMonster(TQMonsterManager.instance.GetMonsterByMonsterUUID("cake")!));
            // The cake was added through the manager and not by a tap, so the screen is set up
            // anew before Feed is tapped.
            TQDoEnhanceScreen.instance!.Init();
            Robot.Tap("Feed");
            Robot.Wait(() => TQEnhancementManager.instance.hasEnhancement, "the first bite");
            Pass(TimeSpan.FromHours(1));
            Robot.Wait(() => TQEnhancementManager.instance.finished, "the last bite");
            Go(Goal.EnhanceCommon);
            Robot.Tap("Collect");
            Robot.Tap("Skip");
            Robot.Run(1);
        }

        static void Eat()
        {
            var battle = PZCombatManager.instance!;
            // An item can be used only on the player's turn, with the board unlocked and both
            // fighters alive.
            Robot.Wait(() => PZPuzzleManager.instance!.swapLock == 0 && battle is { activePlayer.alive: true, activeEnemy.alive: true } && PZCombatScheduler.instance!.GetCurrentMove() == CombatTurn.PLAYER, "the player's turn");
            // Leaves the soup something to heal.
            battle.activePlayer.monster!.currHP = 1;
            Robot.Tap("potion1");
            Robot.Wait("Chicken Soup");
            Robot.Run(0.5f);
            Robot.Tap("Chicken Soup");
            Robot.Wait(() => battle.itemUsedInPvP.ContainsKey(Soup), "the soup");
        }

        // Sorted by kind and then progress, because the two sides may hold their goals in a
        // different order and the lists are compared place by place.
        static List<(Goal, int)> Counted(UserMiniEventProto record) => [.. record.Goals.Select(goal => ((Goal)goal.MiniEventGoalId, goal.Progress)).Order()];

        static void Go(Goal goal)
        {
            TQActionManager.Popup.CloseAllPopups?.Invoke();
            Robot.Run(1);
            // A goal without a way would give null and fail here, so Go may be called only with
            // goals that have one.
            MiniEventWays.To(goal)!();
            Robot.Run(1);
        }
    }

    /// <summary>
    /// The first five names open a window. Wrong capitals, a number for a name, text that is not
    /// JSON and no text at all must open nothing and throw nothing.
    /// </summary>
    [Theory]
    [InlineData("""{"viewName": "gachaView", "additionalParam": "1"}""", "Grab 11")]
    [InlineData("""{"viewName": "gemShopView"}""", "Shop")]
    [InlineData("""{"viewName": "attackMapView"}""", "LEVEL 1")]
    [InlineData("""{"viewName": "achievementView"}""", "ACHIEVEMENTS")]
    [InlineData("""{"viewName": "buildingsView", "additionalParam": "Think Tank"}""", "Think Tank")]
    [InlineData("""{"viewName": "GachaView"}""", "")]
    [InlineData("""{"viewName": 7}""", "")]
    [InlineData("gachaView", "")]
    [InlineData("", "")]
    public void A_place_is_opened_by_its_name(string named, string opened)
    {
        TQDeepLinkManager.instance!.HandleNotification(named);
        if (opened.Length > 0) Robot.Wait(opened);
        else Assert.Equal(0, TQPopupManager.instance.topLayer);
    }
}
