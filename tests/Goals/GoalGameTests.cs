/*
 * Plays quests, achievements, squad goals and the daily calendar through the game's windows, with
 * the server's records as the second witness. A new day greets the player with its reward and then
 * an offer, so most tests begin with CollectToday to clear the screen. Change then edits the
 * player on the server, and ComeBack restarts the game so that it loads the edit. Server.Faults
 * refuses requests or breaks the line where a test needs a reward to survive it.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Key = Engine.Key;
using Brindlecove.Server;
using Talcor;

namespace Brindlecove.Tests;

/// <summary>Quests, achievements, squad goals and the calendar in the running game with its server.</summary>
public class GoalGameTests : TownGame
{
    const int Sprig = 7, SquadHouse = 1100, OilCan = 42;

    protected override bool HasNotices => true;

    /// <summary>
    /// These are read anew at each use, so a test does not hold on to a manager or a list from
    /// before a restart.
    /// </summary>
    static TQQuestManager Quests => TQQuestManager.instance!;
    static TQAchievementManager Goals => TQAchievementManager.instance!;
    static List<PZMonster> Sprigs => TQMonsterManager.instance!.GetMonstersByMonsterId(Sprig, "");

    /// <summary>
    /// Returns once the server has made the change. The game on the screen knows nothing of it
    /// until ComeBack.
    /// </summary>
    void Change(Action<Turn, Player> change)
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        Server.Do(turn => change(turn, turn.PlayerOf(me))).Wait();
    }

    static void CollectToday()
    {
        Robot.Tap("Daily/Collect");
        Robot.WaitUntilGone("Daily");
        // The offer follows the daily window and would cover the town for the next taps.
        PassOffer();
    }

    /// <summary>
    /// Expects today's reward to be collected already, since it clears only the offer away.
    /// </summary>
    static void ComeBack()
    {
        Restart();
        PassOffer();
    }

    /// <summary>Half a day behind whoever was at home.</summary>
    sealed class OnTheWay : TimeProvider
    {
        /// <summary>
        /// Only the time zone is replaced; the rest stays as TimeProvider has it.
        /// </summary>
        public override TimeZoneInfo LocalTimeZone { get; } = TimeZoneInfo.CreateCustomTimeZone("west", TimeSpan.FromHours(-12), "west", "west");
    }

    [Fact]
    public void A_town_left_open_gets_the_next_day_also_when_its_player_has_travelled()
    {
        CollectToday();
        // Set before the day passes, so the new day has to come although the device's own date
        // lags behind.
        TQDate.device = new OnTheWay();
        Pass(TimeSpan.FromDays(1));
        Robot.Wait("Daily/Collect");
        Assert.Equal(2, TQDailyLoginManager.Instance!.cachedResponse!.DisplayProto.BonusList.Count(static day => day.IsComplete));
        Assert.True(TQItemManager.instance!.GetUserItemCount(OilCan) > 0);
    }

    [Fact]
    public void The_purse_counts_the_days_reward_when_the_player_takes_it()
    {
        Robot.Wait("Daily/Collect");
        var tokens = WalletPlace.Shown(ResourceType.GachaCredits)!.Amount;
        // The manager already holds today's 5 tokens while the purse must not show them yet: with
        // 15 held it shows 10, and 15 after the tap.
        var (before, after) = ($"{TQResourceManager.resources[ResourceType.GachaCredits] - 5}", $"{TQResourceManager.resources[ResourceType.GachaCredits]}");
        Robot.Wait(() => tokens.Text == before, $"{before} tokens");
        Robot.Tap("Daily/Collect");
        Robot.Wait(() => tokens.Text == after, $"{after} tokens");
    }

    [Fact]
    public void No_offer_comes_over_a_building_that_looks_for_its_place()
    {
        // CollectToday is not used here because it would also clear away the offer that this test
        // waits for.
        Robot.Tap("Daily/Collect");
        Robot.WaitUntilGone("Daily");
        Town.MakeHoverBuilding(Level(structId: 1), centerCamera: true);
        Robot.Run(3);
        // The button can be tapped after three seconds only if no offer has covered it. The offer
        // comes once the building is given up.
        Robot.Tap("Purchase/Cancel");
        Robot.Wait("Special Offer");
    }

    static void Win(int level)
    {
        Robot.Tap("Battle");
        Robot.Wait($"LEVEL {level}");
        Robot.Run(1);
        Robot.Tap("Fight!");
        // The scene must have loaded and the fight begun, or Fight would start with nothing to
        // play on.
        Robot.Wait(() => TQSceneManager.instance is { loadingState: false } && PZCombatManager.instance is { combatActive: true }, "the fight");
        Fight("Hooray!");
        Robot.Run(2);
        Robot.Tap("Hooray!");
    }

    [Fact]
    public void A_won_level_ends_its_quest_and_the_next_one_stands_in_the_log()
    {
        CollectToday();
        Assert.Equal(15, TQResourceManager.resources[ResourceType.GachaCredits]); // 5 of them are today's
        Win(1);
        Robot.Wait("QuestComplete");
        Assert.Equal(12 + 10, TQResourceManager.instance!.exp);
        Robot.Tap("Continue");
        Robot.Tap("QUESTS");
        Robot.Tap("Early Birds");
        Robot.Wait("Defeat Glimchick.");
        Assert.Equal(1, Quests.newQuests); // Puddle Jumping
        Robot.Tap("GO");
        Robot.Wait("LEVEL 2");
        Robot.Press(Key.Escape);
        // Sprigs live further back.
        Robot.Tap("Goals");
        Robot.Tap("QUESTS");
        Robot.Tap("Hedge Trimming");
        Robot.Tap("GO");
        Robot.Wait("LEVEL 1");
        Robot.Press(Key.Escape);

        // What was done when the game closed waits for a tap.
        Change((turn, player) => new Deeds(turn, player).WonLevel(new() { Task = new() { TaskId = 4 }, Stages = { turn.Content.Own.TaskStages.Where(stage => stage.TaskId == 4).Select(stage => stage.Stage) } }));
        ComeBack();
        Robot.Tap("Goals");
        Robot.Tap("QUESTS");
        Robot.Tap("Early Birds");
        Robot.Wait("QuestComplete");
        Robot.Tap("Continue");
        Assert.Contains(Quests.currQuests, quest => quest.quest.QuestId == 3);
    }

    [Fact]
    public void A_reward_that_finds_no_room_waits_in_the_log()
    {
        CollectToday();
        // Fills the store on the server, so the quest's cash no longer fits and the game has to
        // ask first.
        Change(static (_, player) => player.Earn(ResourceType.Cash, 10_000));
        ComeBack();
        Win(1);
        Robot.Tap("Goals");
        Robot.Tap("QUESTS");
        Robot.Tap("Save the Picnic");
        Robot.Tap("Later");
        // Later must leave the quest where it was, ready to be collected by a second visit.
        Assert.Contains(Quests.currQuests, static quest => quest.quest.QuestId == 1);
        Robot.Tap("Save the Picnic");
        Robot.Wait("Later");
        Robot.Tap("GenericPopup/Collect");
        Robot.Wait("QuestComplete");
    }

    [Fact]
    public void A_town_left_open_gets_the_next_day_once_nothing_else_is_on_the_screen()
    {
        CollectToday();
        Robot.Tap("Goals");
        Robot.Wait("QUESTS");
        Pass(TimeSpan.FromDays(1));
        Robot.Run(2);
        // The open window holds the new day back; closing it lets the day in.
        Assert.False(Robot.Sees("Daily"));
        TQActionManager.Popup.CloseAllPopups!();
        Robot.Tap("Daily/Collect");
        Robot.WaitUntilGone("Daily");
        // More than a minute goes by to see that a collected day is not offered again.
        Robot.Run(70);
        Assert.False(Robot.Sees("Daily"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_quest_pays_once_also_when_the_line_breaks(bool isLost)
    {
        CollectToday();
        Change((turn, player) => new Deeds(turn, player).WonLevel(new() { Task = new() { TaskId = 2 } }));
        ComeBack();
        var gems = Gems;
        // When isLost is true the request never counts on the server; otherwise the reward is paid
        // and only the answer is missing.
        Server.Faults.Disconnect(EventProtocolRequest.CQuestRedeemEvent, isLost);
        Redeem();
        Robot.Tap("Reconnect");
        WaitForTown();
        PassOffer();
        // Only a lost request has to be made again. Either way the gems must have grown by 5 once,
        // not twice or not at all.
        if (isLost)
        {
            Redeem();
            Robot.Wait("QuestComplete");
        }
        Assert.Equal(gems + 5, Gems);
        Assert.DoesNotContain(Quests.currQuests, quest => quest.quest.QuestId == 1);

        static void Redeem()
        {
            Robot.Tap("Goals");
            Robot.Tap("QUESTS");
            // The double tap also checks that two quick taps do not pay twice.
            Robot.DoubleTap(Robot.Reach("Save the Picnic"));
        }
    }

    [Fact]
    public void Donated_Zindles_are_the_weakest_free_ones_and_come_back_when_refused()
    {
        CollectToday();
        Change((turn, player) =>
        {
            player.Quests.RedeemedQuestIds.Add([1, 2]);
            foreach (var level in (int[])[5, 1, 3, 1]) new Rewards(turn, player).GrantWhole(Sprig, level);
            // The last one, of level 1, is locked, so it must stay although it is among the
            // weakest.
            player.Roster.UsersMonsters[^1].IsRestrictd = true;
        });
        ComeBack();
        var quest = Quests.currQuests.Find(quest => quest.quest.QuestId == 31)!;
        Server.Faults.Refuse(EventProtocolRequest.CQuestProgressEvent);
        Donate();
        // After the refusal the four are back and the progress is zero again.
        Assert.Equal((4, 0), (Sprigs.Count, quest.userQuest.UserQuestJobs[0].Progress));
        Donate();
        // From levels 5, 1, 3 and 1 the free 1 and the 3 are given. The 5 and the locked 1 remain.
        Assert.Equal([5, 1], Sprigs.Select(zindle => zindle.level).OrderDescending());
        Assert.True(quest.complete);

        void Donate()
        {
            Assert.True(Quests.AttemptDonation(quest, quest.quest.Jobs[0], quest.userQuest.UserQuestJobs[0], () => { }));
            AwaitAnswers();
        }
    }

    [Fact]
    public void An_achievement_is_collected_once_and_makes_way_for_its_next_rank()
    {
        CollectToday();
        Change((_, player) => player.Town.OwnerNormStructs.First(building => building.StructId == 500).StructId = 501);
        ComeBack();
        Assert.Equal(1, Goals.Waiting);
        Robot.Tap("Goals");
        Server.Faults.Refuse(EventProtocolRequest.CAchievementRedeemEvent);
        Robot.Tap("COLLECT");
        Robot.Run(1);
        // The refused reward still waits and no gems were added; the next tap brings the 20.
        Assert.Equal((1, 100), (Goals.Waiting, Gems));
        Robot.Tap("COLLECT");
        Robot.Wait(() => Goals.Waiting == 0, "the gems");
        // News on its way out brings the row back in its place.
        MessageBroker.Publish(Messages.ACHIEVEMENTS_CHANGED_NOTIFICATION);
        Robot.Run(1);
        Robot.Reach("Upgrade the Town Hall to level 4.");
        Assert.Equal((0, 120), (Goals.Waiting, Gems));
    }

    [Fact]
    public void The_squad_goals_lead_from_the_shop_into_a_squad()
    {
        CollectToday();
        Assert.False(Goals.SquadRewardButton);
        Change((_, player) =>
        {
            player.Town.OwnerNormStructs.First(building => building.StructId == 500).StructId = 501;
            // Money for the building that the squad goals ask for.
            player.User.Cash = 2500;
        });
        ComeBack();
        Town.SetSelectedBuilding(Find("Town Hall"));
        Robot.Tap("SquadGoals");
        // Opening the goals must let go of the selected building.
        Assert.Null(Town.selectedBuilding);
        Robot.Tap("GO");
        Robot.Tap("Build");
        Robot.Wait(() => TQTutorialManager.instance!.currUi?.Get<TQBuildingCard>() is { building.structId: SquadHouse }, "the arrow at the Squad H.Q.");
        Robot.Tap("Shop/closebutton"); // not now
        // Closing the shop ends the guiding arrow, and the notices must not stay paused.
        Assert.False(TQTutorialManager.IsOn || TQHudNotificationManager.Instance.IsPaused);

        // It counts as soon as it is begun.
        Town.MakeHoverBuilding(Level(SquadHouse), centerCamera: true);
        Robot.Tap("Confirm");
        Robot.WaitUntilGone("Confirm");
        Robot.Tap("SquadGoals");
        Robot.Tap("COLLECT");
        Robot.Wait("JOIN A SQUAD TO EARN FREE (g)");

        // Whoever opens something else before the arrow has come leaves it as always.
        Robot.Tap("GO");
        Robot.Tap("Team");
        Robot.Run(1);
        Robot.Press(Key.Escape);
        Robot.WaitUntilGone("Zindles");
    }
}
