/*
 * Plays long sessions from a fresh town and compares what the player has before and after a
 * restart. Both tests open with CollectAndBuild; the longer one first lets ThinkAhead change the
 * server's data, then goes through two fights, healing, feeding and research. One Statistics
 * object gathers the reports on the way, and CheckReports reads them at the end. Keep saves
 * numbered pictures in between.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Brindlecove.Tests.Analytics;
using Engine;

namespace Brindlecove.Tests;

/// <summary>What a new player does in the first minutes, with nothing but taps. The pictures lie beside the tests' program.</summary>
public class FirstSessionTests : TownGame
{
    /// <summary>What the statistics are told of it.</summary>
    readonly Statistics heard = new();

    /// <summary>
    /// One object takes both roles, so CheckReports finds events and published transactions in one
    /// place. Field initialisers run before the constructor, so heard already exists here.
    /// </summary>
    public FirstSessionTests() => (Platform.Analytics, Platform.Publisher) = (heard, heard);

    static void Keep(string name) => Robot.Save(Path.Combine(AppContext.BaseDirectory, "pictures", $"first-session-{name}.png"));

    [Fact]
    public void A_new_player_collects_builds_upgrades_and_comes_back()
    {
        Robot.Wait("cashready");
        Keep("1-ready");
        CollectAndBuild();

        // Clears whatever the building work left selected, so that the next tap starts afresh with
        // the Town Hall.
        Town.FullDeselect();
        Robot.Tap("Town Hall");
        Robot.Tap("TaskBar/Upgrade");
        Robot.Wait("Ready for Upgrade!");
        Robot.Run(1);
        Keep("4-upgrade");
        // The button is found by its price, so a changed cost would fail here too.
        Robot.Tap("UpgradePopup/600");
        Robot.Wait(() => Town.buildersAvailable == 1, "the upgrade to begin");
        Robot.Wait("FREE!");
        Robot.Tap("FREE!");
        Robot.Wait(() => Town.buildersAvailable == 2, "the upgrade to end");
        Robot.Run(3);
        Keep("5-upgraded");

        var buildings = Town.buildings.Count;
        Restart();
        Keep("6-again");
        Assert.Equal((buildings, 2), (Town.buildings.Count, Find("Town Hall").staticStruct.Level));
    }

    [Fact]
    public void The_first_hour_leads_from_fight_to_fight_through_all_that_there_is()
    {
        ThinkAhead();
        // A fixed seed makes the chances in the fights repeatable. It has to be set before the
        // first fight, since later steps count on who was hurt and who was won.
        Chance.Seed(7);
        CollectAndBuild();
        Win(level: 1, gems: 1); // and gets hurt
        Win(level: 2, gems: 20);
        Assert.Contains(Mine, zindle => zindle.monster.DisplayName == "Sprig" && zindle.isComplete);

        var hurt = Mine.First(zindle => zindle.currHP < zindle.maxHP);
        Town.SetSelectedBuilding(Find("Hospital")); // a sign may stand before it
        Robot.Tap("Heal Heroes");
        Robot.Run(1);
        Robot.Tap($"TQHealScreen/{hurt.monster.DisplayName}");
        // The healing item exists before the server has agreed. Moving the clock earlier would let
        // time pass for a healing that has not been accepted.
        Robot.Wait(() => hurt.healingItem is { isAsking: false }, "somebody to lie down");
        Keep("8-healing");
        Pass(TimeSpan.FromMinutes(2));
        Robot.Wait(() => hurt.currHP == hurt.maxHP, "somebody to get up");

        TQGoonScreen.Open(GoonScreenMode.PICK_ENHANCE);
        Robot.Run(0.6f);
        Robot.Tap("TQPickEnhanceScreen/Pipper");
        Robot.Run(0.6f);
        // Feeds the first complete Zindle outside the team, which is what teamSlot 0 selects.
        Assert.True(TQEnhancementManager.instance!.AddMonster(Mine.First(zindle => zindle is { isComplete: true, teamSlot: 0 })));
        // The choice was made through the manager and not on the screen, so Init is called to show
        // it.
        TQDoEnhanceScreen.instance!.Init();
        Robot.Run(0.6f);
        Keep("9-feeding");
        Robot.Tap("Feed");
        Robot.Tap("Free!");
        Robot.Tap("Collect");
        Robot.Tap("Skip");
        Robot.Run(1);
        Assert.True(Mine.First(zindle => zindle.monster.DisplayName == "Pipper").currentXp > 0);

        TQGoonScreen.Open(GoonScreenMode.SELECT_RESEARCH);
        Robot.Tap("Zindles/Battle");
        Robot.Wait("Warm Vest");
        Robot.Run(0.6f);
        Robot.Tap("Warm Vest");
        Robot.Run(0.6f);
        Robot.Tap("BottomInfoTab/Research");
        Robot.Wait("Ready for Research!");
        Robot.Run(0.5f);
        Robot.Tap("ResearchInfo/2,000");
        Robot.Wait("Currently Researching!");
        Keep("10-research");
        Robot.Tap("Speed Up!");
        Robot.Wait("SPEED UP COMPLETION");
        Robot.Run(0.5f);
        // The clock is not moved here, so the three naps have to use up the time that is left.
        for (var nap = 0; nap < 3; nap++) Robot.Tap("Short Nap/Use");
        Robot.Wait(() => TQResearchManager.Instance!.ActiveUserResearch is null, "the research to end");

        CheckReports();
        var left = All();
        Restart();
        Assert.Equal(left, All());
    }

    // In the order in which it happened, each with all that is known of the player; and what the player had afterwards.
    void CheckReports()
    {
        string[] certain = ["newPlayer", "install", "clientDevice", "sessionStart", "placeBuilding", "pveStart", "pveResult", "playerLevelUp", "zindleHealStart", "zindleFuseStart", "zindleFuseEnd"];
        // Distinct keeps the first occurrence of each name: of pveStart, pveResult, pveStart only
        // the first two remain. Names outside the list are dropped, so the rest must match it in
        // content and order.
        Assert.Equal(certain, heard.Names.Distinct().Where(certain.Contains));
        Assert.All(heard.Events, static told => Assert.Equal(38, told.User.Count));
        var (collected, built) = (heard.Published.Find(static told => told.Kind == "collectEarnings" && told.About[0] is "CashPrinter")!, heard.Published.Find(static told => told.Kind == "progression")!);
        // Ties the two reports together: if collecting left a balance of 1000, the purchase for 60
        // must report 940.
        Assert.Equal((600, -60, collected.Transactions[0].Balance - 60), (collected.Transactions[0].Delta, built.Transactions[1].Delta, built.Transactions[1].Balance));
    }

    static List<PZMonster> Mine => TQMonsterManager.instance!.userMonsters;

    /// <summary>
    /// Puts the player's whole state into one text, so a single comparison covers it and a failure
    /// can be read. The lists are sorted because their order may change with a restart.
    /// </summary>
    static string All() => $"{Cash} cash, {Oil} oil, {Gems} gems, {TQWhiteboard.localUser!.Experience} experience, tasks {string.Join(' ', TQWhiteboard.UserTasksCompletedList.Select(task => task.TaskId).Order())}\n"
        + $"{string.Join(", ", Town.buildings.Values.Select(building => $"{building.Node.Name} {building.staticStruct.Level}").Order())}\n"
        + $"research {string.Join(", ", TQResearchManager.Instance!.AllUserResearchList.Select(research => $"{research.ResearchId} {research.Complete}").Order())}\n"
        + string.Join('\n', Mine.Select(zindle => $"{zindle.monster.DisplayName} {zindle.currHP}/{zindle.maxHP}, {zindle.currentXp} experience, {zindle.userMonster!.NumPieces} pieces").Order());

    void CollectAndBuild()
    {
        var before = Cash;
        Robot.Tap("Cash Printer");
        Assert.Equal(before + 600, Cash);

        Robot.Tap("Build");
        Robot.Wait("Shop");
        Robot.Run(1);
        Keep("2-shop");
        Robot.Tap("Oil Drill/60");
        Robot.Tap("Confirm");
        Robot.Wait(() => Town.buildersAvailable == 1, "the builder to begin");
        Robot.Run(1);
        Keep("3-building");
        Pass(TimeSpan.FromMinutes(1));
        Robot.Wait(() => Town.buildersAvailable == 2, "the builder to end");
        Robot.Run(2);
        // Only one drill is bought, so the other of the two was there from the start.
        Assert.Equal(2, Town.buildings.Values.Count(building => building.Node.Name == "Oil Drill" && building.upgrade.isComplete));
    }

    static void Win(int level, int gems)
    {
        Robot.Tap("Battle");
        Robot.Wait($"LEVEL {level}");
        Robot.Run(1);
        Robot.Tap("Fight!");
        // Both conditions are needed: the scene must have finished loading and the combat must
        // accept moves before Fight begins.
        Robot.Wait(() => TQSceneManager.instance is { loadingState: false } && PZCombatManager.instance is { combatActive: true }, "the fight");
        var before = Cash;
        Fight("Hooray!", gems);
        Robot.Run(2);
        Keep($"7-won-{level}");
        Assert.True(Cash > before);
        Robot.Tap("Hooray!");
        Robot.Wait(() => TQSceneManager.instance is { loadingState: false } && TQWhiteboard.currSceneType == SceneType.CITY, "the town");
        Robot.Run(3);
    }

    /// <summary>A Think Tank and a Laboratory, which take a little longer to get, and room for what research costs.</summary>
    void ThinkAhead()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        // Wait blocks until the server has made the changes, since the restart below has to load
        // them.
        Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            player.Town.OwnerNormStructs.Add(new FullUserStructureProto
            {
                UserStructUuid = "tank", UserUuid = me, StructId = 1301, IsComplete = true, Coordinates = new() { X = 5, Y = 10 }, PurchaseTime = turn.Now, LastRetrieved = turn.Now,
            });
            // Exchanges the storages for others by id, 200 for 205 and 300 for 305, to make room
            // for the oil set below.
            foreach (var storage in player.Town.OwnerNormStructs.Where(building => building.StructId is 200 or 300)) storage.StructId += 5;
            player.Town.OwnerNormStructs.First(building => building.StructId == 825).StructId = 826;
            player.User.Oil = 5000;
        }).Wait();
        // The client loaded the town before these changes and sees them only after loading it
        // again.
        Restart();
    }
}
