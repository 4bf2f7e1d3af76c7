/*
 * Plays whole lessons against the test server, from the event that starts them until the town is
 * free again. Most tests go through ComeHomeFrom, which writes the player's progress on the
 * server, restarts the client and then raises OnCity as if a mission had just ended. Pupil then
 * follows what the lesson points at up to a given text or condition, and IsOver checks that
 * nothing is left behind. The order matters: server changes come before the restart, and
 * HasLessons is set before OnCity.
 */
using System.Numerics;
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;

namespace Brindlecove.Tests;

/// <summary>What the player is shown once he meets something new, followed to its end.</summary>
public class LessonTests : TownGame
{
    /// <summary>
    /// Missions are numbered in steps of two here, so task 6 is the third (2, 4, 6) and task 12 the
    /// sixth.
    /// </summary>
    const int ThirdMission = 6, LabMission = 12;

    static TQTutorialManager Tutorial => TQTutorialManager.instance!;

    /// <summary>
    /// Waits until the server has carried out the change, so a Restart that follows meets the new
    /// state.
    /// </summary>
    void Change(Action<Turn, Player> change) => Server.Do(turn => change(turn, turn.PlayerOf(TQWhiteboard.localUser!.UserUuid))).Wait();

    /// <summary>The player has won all missions up to one, and comes home from the last of them.</summary>
    void ComeHomeFrom(int mission, Action<Player>? change = null)
    {
        Change((_, player) =>
        {
            // For mission 6 this enters tasks 2, 4 and 6 as won.
            for (var won = 2; won <= mission; won += 2) player.Campaign.CompletedTasks.Add(new UserTaskCompletedProto { TaskId = won });
            player.User.IsBoughtRiggedBoosterPack = true;
            // Runs last, so a test can overrule what was set up before it, or copy from it.
            change?.Invoke(player);
        });
        Restart();
        // Whoever has picked a building before must be led no worse.
        Robot.Tap("Hospital");
        Robot.Wait("Upgrade");
        Town.FullDeselect();
        // Switched on only after the Hospital has been picked and let go, so that this detour
        // happens without a lesson and OnCity is what sets one off.
        TutorialKit.HasLessons = true;
        TQWhiteboard.loadedDungeon = new() { TaskId = mission };
        TQWhiteboard.dungeonToLoad = new() { TaskId = mission };
        TQActionManager.Scene.OnCity!();
    }

    /// <summary>Nothing is held back, and nothing of it comes again.</summary>
    static void IsOver()
    {
        // Waits for the end first, then lets another second pass, so a lesson that starts over
        // straight away is caught by the checks below.
        Pupil.Follow(static () => !TQTutorialManager.IsOn, "the end of the lesson");
        Robot.Run(1);
        Assert.Equal((false, false, null), (TQTutorialManager.IsOn, TQHudNotificationManager.Instance.IsPaused, Tutorial.currUi));
        Assert.Equal(CURRENT_TUTORIAL.NONE, TQWhiteboard.currentTutorial);
        TQActionManager.Popup.CloseAllPopups!();
        Robot.Run(1);
        // The walkers are checked as well, because a lesson that hid them would otherwise leave
        // the town empty unnoticed.
        Assert.True(Robot.Sees("Team") && Town.playerUnits.Values.All(walker => walker.Node.Active));
    }

    [Fact]
    public void After_the_third_mission_the_town_hall_gets_its_second_level()
    {
        ComeHomeFrom(ThirdMission);
        Pupil.Follow("Keep on upgrading your buildings to get better, harder, faster, and stronger!");
        IsOver();
        Assert.True(Find("Hospital").upgradeSign.Node.Active);
        Assert.Equal(2, TQBuildingManager.currTownHall!.StructInfo.Level);
        // The server must have answered before the restart; the second check of the level then
        // proves that the upgrade was stored and not just shown.
        AwaitAnswers();
        Restart();
        Assert.Equal(2, TQBuildingManager.currTownHall!.StructInfo.Level);
    }

    [Fact]
    public void Without_the_money_or_a_builder_nobody_is_sent_to_upgrade()
    {
        ComeHomeFrom(ThirdMission, player => player.User.Cash = 10);
        Robot.Run(3);
        Assert.False(TQTutorialManager.IsOn);
    }

    [Fact]
    public void Nobody_is_sent_into_a_fight_that_cannot_begin()
    {
        // With a single point of health missing the fight could still begin, so the first Zindle
        // is put at zero.
        ComeHomeFrom(2, static player => player.Roster.UsersMonsters[0].CurrentHealth = 0);
        Robot.Run(2);
        Assert.False(TQTutorialManager.IsOn);
    }

    [Fact]
    public void Nobody_is_sent_past_a_mission_that_was_lost()
    {
        Change(static (_, player) => player.User.IsBoughtRiggedBoosterPack = true);
        Restart();
        TutorialKit.HasLessons = true;
        // Task 2 was the last one loaded, but it is not entered among the completed tasks as
        // ComeHomeFrom would do. That difference is what marks the mission as lost.
        TQWhiteboard.loadedDungeon = new() { TaskId = 2 };
        TQActionManager.Scene.OnCity!();
        Robot.Run(2);
        Assert.False(TQTutorialManager.IsOn);
    }

    [Fact]
    public void Who_is_at_something_else_is_not_interrupted()
    {
        TutorialKit.HasLessons = true;
        TQWhiteboard.loadedDungeon = new() { TaskId = 2 };
        Robot.Tap("Team");
        Robot.Wait("TQTeamScreen");
        TQActionManager.Scene.OnCity!();
        // The same call is made twice: with the team screen open it starts nothing, and after the
        // popups are closed it starts the lesson. This shows that the open window alone held it
        // back.
        Assert.False(TQTutorialManager.IsOn);
        TQActionManager.Popup.CloseAllPopups!();
        TQActionManager.Scene.OnCity!();
        Assert.True(TQTutorialManager.IsOn);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_laboratory_shows_how_to_feed_as_soon_as_it_is_mended(bool goesOnFighting)
    {
        ComeHomeFrom(LabMission, player =>
        {
            // Both are copies of the player's first Zindle under new ids. "friend" takes team slot
            // 3, while "snack" has slot 0 and so stays out of the team, which leaves it free to be
            // fed away.
            foreach (var (id, slot) in new[] { ("friend", 3), ("snack", 0) }) player.Roster.UsersMonsters.Add(new FullUserMonsterProto(player.Roster.UsersMonsters[0]) { UserMonsterUuid = id, TeamSlotNum = slot });
        });
        if (goesOnFighting)
        {
            Robot.Run(0.7f);
            Robot.Tap("Battle");
            // The laboratory is mended while the player is still in town but on his way into a
            // fight. The lesson is then expected after he has made a move and come back, not in
            // the middle of the battle.
            Robot.Wait(() => Find("Laboratory").combinedProto!.structInfo.Level > 0 && Find("Laboratory").upgrade.isComplete, "the laboratory to be mended");
            Robot.Run(3);
            Robot.Tap("Fight!");
            Robot.Wait(() => BoardRobot.Plays(PZCombatManager.instance!), "a move");
            TQWhiteboard.currSceneType = SceneType.CITY;
            TQActionManager.Scene.OnCity!();
        }
        Robot.Wait("Greetings, simpleton! My laboratory is now open for business.");
        IsOver();
        // The fed Zindle is used up, so its absence proves that the feeding really took place.
        Assert.Null(TQMonsterManager.instance!.GetMonsterByMonsterUUID("snack"));
    }

    [Fact]
    public void Whoever_leafs_through_the_Zindles_is_still_shown_whom_to_feed()
    {
        ComeHomeFrom(LabMission, static player =>
        {
            // Forty extras make the lists long enough to scroll. The ids run through 1, 4, 7, 10
            // and 13 and start again: number 39 gives 39 % 5 = 4, hence 1 + 4 * 3 = 13.
            for (var i = 0; i < 40; i++) player.Roster.UsersMonsters.Add(new FullUserMonsterProto(player.Roster.UsersMonsters[0]) { UserMonsterUuid = $"snack {i}", TeamSlotNum = 0, MonsterId = 1 + i % 5 * 3 });
        });
        // The same check is made on both pages in turn, first where one picks who is to be
        // enhanced and then where one picks the food.
        foreach (var page in (Func<TQFunctionalScreen?>[])[static () => TQPickEnhanceScreen.instance, static () => TQDoEnhanceScreen.instance])
        {
            Pupil.Follow(() => page() is { IsRunning: true } && Tutorial.currUi?.Get<TQGoonCard>() is not null, "somebody to be shown");
            // The monster is remembered instead of the card, since what counts after scrolling is
            // that the pointer is on a live card showing the same Zindle.
            var shown = Tutorial.currUi!.Get<TQGoonCard>()!.monster;
            for (var i = 0; i < 3; i++) Robot.Drag(new Vector2(620, 400), new Vector2(620, 600));
            Robot.Run(1);
            Assert.True(Tutorial.currUi is { IsLive: true } card && card.Get<TQGoonCard>()!.monster == shown);
        }
        IsOver();
        Assert.Null(TQMonsterManager.instance!.GetMonsterByMonsterUUID("snack 39"));
    }

    [Fact]
    public void The_first_skill_is_explained_before_it_can_hurt()
    {
        ComeHomeFrom(ThirdMission, static player =>
        {
            // Without cash the Town Hall lesson, which also belongs to this mission, does not get
            // in the way.
            player.User.Cash = 0;
            // Level 15 and 5000 health let the team last through the many moves it may take until
            // the enemy's skill is described.
            foreach (var zindle in player.Roster.UsersMonsters) (zindle.CurrentLvl, zindle.CurrentHealth) = (15, 5000);
        });
        Robot.Tap("Battle");
        Robot.Tap("Fight!");
        // Gives up after 1000 rounds of 0.2 seconds, about 200 seconds of game time. In each round
        // the lesson goes first, and a move is made on the board only if there was nothing to
        // follow and no lesson is on.
        for (var tries = 0; tries < 1000 && PZCombatManager.instance?.enemySkillIndicator is not { IsDescribed: true }; tries++)
        {
            if (!Pupil.Act() && !TQTutorialManager.IsOn) BoardRobot.Plays(PZCombatManager.instance!);
            Robot.Run(0.2f);
        }
        // He may read for as long as he likes.
        const string Advice = "The skill won't activate as long as you avoid the green orbs. Good luck!";
        Robot.Run(12);
        // Twelve seconds alone must not turn the page; the advice comes only once Pupil acts.
        Assert.False(Robot.Sees(Advice));
        Pupil.Follow(Advice);
        Pupil.Follow(static () => !TQTutorialManager.IsOn, "the end of the lesson");
        Robot.Wait(() => BoardRobot.Plays(PZCombatManager.instance!), "a move");
    }

    [Fact]
    public void The_second_battle_tells_of_elements()
    {
        ComeHomeFrom(2);
        Pupil.Follow("Fight!");
        Pupil.Follow("Strong against");
        Pupil.Follow(static () => !TQTutorialManager.IsOn, "the end of the lesson");
        Robot.Wait(() => BoardRobot.Plays(PZCombatManager.instance!), "a move");
    }

    [Fact]
    public void Who_has_too_many_Zindles_is_shown_how_to_make_room()
    {
        // Task 4 counts as won too. With task 2 alone, coming home would start the lesson about
        // elements, as the test above shows.
        ComeHomeFrom(2, player => player.Campaign.CompletedTasks.Add(new UserTaskCompletedProto { TaskId = 4 }));
        TQUtil.ResidenceFullFail();
        Robot.Wait("Your residences are full.");
        Pupil.Follow("You get more slots as your building gets upgraded.");
        IsOver();
        // Level 1 is read from the building's own data, so the lesson must have led through the
        // actual step and not just its texts.
        Assert.Equal(1, Find("Residence").userStructProto!.FbInviteStructLvl);
    }

    [Fact]
    public void The_first_piece_leads_to_the_others()
    {
        ComeHomeFrom(ThirdMission, player => player.User.Cash = 0);
        TQWhiteboard.currSceneType = SceneType.PUZZLE;
        TQActionManager.Scene.OnPuzzle!();
        // Gives the puzzle scene time to set up the combat manager and its popup, both of which
        // the next line relies on.
        Robot.Run(3);
        PZCombatManager.instance!.winLosePopup!.InitWin(1, 2, 3, [TQDataManager.instance.Get<MonsterProto>(17)!], [], null);
        // The same mission was the last one of its area.
        TQStageCompleteScreen.Instance.ShowStageCompleteScreen = true;
        Pupil.Follow("Collect all pieces to complete your Hero");
        IsOver();
    }

    [Fact]
    public void Whose_squad_is_at_war_is_told_how_to_help_it()
    {
        // On Sundays nobody fights.
        if (DateTime.UtcNow.DayOfWeek == 0) Pass(TimeSpan.FromDays(1));
        Change((turn, player) =>
        {
            // All goals tied to squad rewards are entered as complete and redeemed, so none of
            // them is still open when the player joins the third rival squad as a plain member.
            foreach (var goal in turn.Content.Constants.ClanConstants.AchievementIdsForClanRewards) player.Quests.UserAchievements.Add(new UserAchievementProto { AchievementId = goal, Progress = 1, IsComplete = true, IsRedeemed = true });
            Squad.Find(turn, turn.Content.Own.Rivals.Clans[2].ClanUuid)!.Enter(player, UserClanStatus.Member);
        });
        ComeHomeFrom(ThirdMission, player => player.User.Cash = 0);
        // He may look around for as long as he likes.
        Pupil.Follow(static () => Tutorial.currUi?.Get<TQStaticBuilding>() is not null, "the way to the squad war");
        Robot.Run(12);
        Pupil.Follow("You win the Squad War by having your squad earn the most points in the competition.");
        Pupil.Follow("At the end of the Squad War, Squads will be ranked based on the points they earned. The #1 Squad will get an Epic Hero! That's insane!");
        IsOver();
        // Coming home once more must not repeat the lesson.
        TQActionManager.Scene.OnCity!();
        Assert.False(TQTutorialManager.IsOn);
    }

    [Fact]
    public void A_lesson_ends_with_the_connection()
    {
        ComeHomeFrom(ThirdMission);
        // The connection is cut at the moment the lesson points at the Town Hall, before the
        // upgrade has been made.
        Pupil.Follow(static () => Tutorial.currUi == TQBuildingManager.townHall!.Node, "the Town Hall to be shown");
        Server.Disconnect();
        // The reason for the lesson still stands after the reconnect, so new lessons are switched
        // off; otherwise one could start again and hide whether the old one had ended.
        TutorialKit.HasLessons = false;
        Robot.Tap("Reconnect");
        WaitForTown();
        IsOver();
    }
}
