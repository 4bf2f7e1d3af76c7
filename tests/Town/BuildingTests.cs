/*
 * Plays the town through simulated taps, drags and waits, and checks what the client shows against
 * what the test server keeps. Most purchases start with Buy, wait until isHovering turns false,
 * which marks the server's consent, then move the clock with Pass and let Finish wait for the
 * builders. Server.Faults makes the server refuse or delay chosen requests, so that the way back
 * is checked as well. Restart loads the town anew: objects fetched before it are stale, so tests
 * keep ids, cells and counts and look the buildings up again.
 */
using System.Numerics;
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

/// <summary>What a player does in town, and finds again after a restart.</summary>
public class BuildingTests : TownGame
{
    const int CashPrinter = 1, OilDrill = 100;

    /// <summary>
    /// Returns right after the tap and does not wait for the server, so the caller can look at the
    /// dialogs or errors that follow. With elsewhere the building is first dragged one cell towards
    /// lower z.
    /// </summary>
    static TQBuilding Buy(int structId, bool elsewhere = false)
    {
        var building = Town.MakeHoverBuilding(Level(structId), centerCamera: true);
        if (elsewhere) Move(building, 0, -1);
        Robot.Tap("Confirm");
        return building;
    }

    /// <summary>
    /// Waits for both signs, because a building can already be complete while its bar still counts
    /// down a later upgrade.
    /// </summary>
    static void Finish(TQBuilding building) => Robot.Wait(() => building.upgrade.isComplete && !building.upgrade.progressBar.upgrading, "the builders");

    /// <summary>
    /// Gives plain numbers instead of the building's own position object, so a cell noted before a
    /// move or a restart can still be compared afterwards.
    /// </summary>
    static (int, int) CellOf(TQBuilding building) => (building.currPos.x, building.currPos.z);

    /// <summary>Drags a building by so many cells.</summary>
    static void Move(TQBuilding building, int x, int z)
    {
        var (camera, ground) = (TQGridManager.instance!.cityCamera!, building.trans.WorldPosition);
        // Cells become world units here: (0, -1) shifts the target by one spaceSize along z.
        var to = ground + new Vector3(x, 0, z) * TQGridManager.instance.spaceSize;
        // There may be others of its name.
        var name = building.Node.Name;
        // Reach looks a node up by name, so this one gets a unique name for the moment. The old
        // name has to be back before the drag, since other lookups go by it.
        building.Node.Name = "This one";
        var from = Robot.Reach("This one");
        building.Node.Name = name;
        // Only the difference between the two projected points counts, so it does not matter where
        // on the building the finger takes hold. Y is turned round because the camera and the
        // robot count it from opposite edges.
        Robot.Drag(from, from + (camera.ToScreen(to) - camera.ToScreen(ground)) * new Vector2(1, -1));
    }

    [Fact]
    public void A_building_is_bought_and_built()
    {
        var oil = Oil;
        var printer = Buy(CashPrinter, elsewhere: true);
        Robot.Wait(() => !printer.isHovering, "the server");
        // The printer costs 60 oil and occupies one of the two builders as soon as the server has
        // agreed.
        Assert.Equal((oil - 60, 1), (Oil, Town.buildersAvailable));
        var (uuid, place) = (printer.structUUID, CellOf(printer));
        Town.FullDeselect();
        Assert.Equal(place, CellOf(printer));
        Robot.Wait($"Hud/Build/{TQWhiteboard.calculateNumberOfUnpurchasedStructs()}");

        Restart();
        printer = Town.buildings[uuid];
        Assert.Equal(place, CellOf(printer));
        Assert.False(printer.upgrade.isComplete);
        Server.Faults.Refuse(EventProtocolRequest.CNormStructWaitCompleteEvent); // its clock may be a little behind
        Pass(TimeSpan.FromMinutes(1));
        // The refusal above hits a completion request, so this wait ends only if the client gets
        // over it and finishes the building all the same.
        Finish(printer);
        Assert.Equal(2, Town.buildersAvailable);
        Assert.Contains(printer, TQBuildingManager.collectors);

        // The second restart shows that the completion was stored and not merely displayed by the
        // client.
        Restart();
        Assert.True(Town.buildings[uuid].upgrade.isComplete);
    }

    [Fact]
    public void A_building_is_built_where_the_player_has_put_it()
    {
        var drill = Town.MakeHoverBuilding(Level(OilDrill), centerCamera: true);
        Robot.Run(0.5f);
        var (x, z) = CellOf(drill);
        Move(drill, 0, -1);
        // Holds the answer back for half a second, so that the second drag falls between the
        // request and the consent.
        Server.Faults.Delay = TimeSpan.FromSeconds(0.5);
        Robot.Tap("Confirm");
        // Too late.
        Move(drill, 0, 1);
        Robot.Wait(() => !drill.isHovering, "the server");
        Server.Faults.Delay = default;
        // If the drill hovered at z = 10, it was confirmed at 9, and the later drag back to 10
        // must not count, neither here nor after the restart.
        Assert.Equal((x, z - 1), CellOf(drill));
        var uuid = drill.structUUID;
        Restart();
        Assert.Equal((x, z - 1), CellOf(Town.buildings[uuid]));
    }

    [Fact]
    public void Whoever_has_come_near_sees_how_to_buy_and_may_look_at_something_else_meanwhile()
    {
        // Starts at MIN_SIZE, the closest zoom, since Confirm has to be within reach from there
        // too.
        TQTownCamera.instance!.DoCenterOnGroundPos(Find("Town Hall").trans.WorldPosition, TQTownCamera.instance.MIN_SIZE, 0);
        var drill = Town.MakeHoverBuilding(Level(OilDrill), centerCamera: true);
        Robot.Run(0.5f);
        Robot.Tap("Team");
        Robot.Run(0.5f);
        Robot.Press(Key.Escape);
        Robot.Run(0.5f);
        // Opening and closing the team screen must leave the drill selected and its green tile
        // visible, or the purchase could not go on.
        Assert.True(drill.selected && Robot.Sees("greentile"));
        Robot.Tap("Confirm");
        Robot.Wait(() => !drill.isHovering, "the server");
    }

    [Fact]
    public void What_the_price_lacks_can_be_paid_in_gems()
    {
        // Leaves 20 oil, so 40 of the printer's price of 60 are missing.
        TQResourceManager.instance!.Spend(ResourceType.Oil, Oil - 20);
        var (gems, rest) = (Gems, TQWhiteboard.calculateGemConversionForResourceType(ResourceType.Oil, 40));
        var printer = Buy(CashPrinter);
        Robot.Wait("MISSING 40 OIL");
        Robot.Tap($"(g) {rest}");
        Robot.Wait(() => !printer.isHovering, "the server");
        // With a conversion of zero the next check would pass although nothing had been paid.
        Assert.True(rest > 0);
        Assert.Equal(gems - rest, Gems);
    }

    [Fact]
    public async Task What_comes_in_while_the_player_is_asked_is_not_taken_with_the_price()
    {
        TQResourceManager.instance!.Spend(ResourceType.Oil, Oil - 20);
        var (gems, me) = (Gems, TQWhiteboard.localUser!.UserUuid);
        var printer = Buy(CashPrinter);
        Robot.Wait("MISSING 40 OIL");
        await Server.Do(turn =>
        {
            // The server raises the oil while the dialog still asks for the missing 40, and Tell
            // passes the new balance on to the client.
            turn.PlayerOf(me).User.Oil = 700;
            turn.Tell(turn.PlayerOf(me));
        });
        Robot.Wait(() => Oil == 700, "the oil");
        // The button still carries the gem price of the old shortage, although nothing is missing
        // any more.
        Robot.Tap($"(g) {TQWhiteboard.calculateGemConversionForResourceType(ResourceType.Oil, 40)}");
        Robot.Wait(() => !printer.isHovering, "the server");
        // The shortage is worked out again at the tap: 700 - 60 leaves 640 oil, and no gems are
        // taken.
        Assert.Equal((640, gems), (Oil, Gems));
    }

    [Fact]
    public void A_purchase_that_the_server_refuses_costs_nothing()
    {
        var oil = Oil;
        Server.Faults.Refuse(EventProtocolRequest.CPurchaseNormStructureEvent);
        var printer = Buy(CashPrinter);
        Robot.Wait("The builders could not start. Try again!");
        // After a refusal the building keeps hovering, so the player can confirm again or cancel.
        Assert.True(printer.isHovering);
        Assert.Equal((oil, 2), (Oil, Town.buildersAvailable));
        Robot.Tap("Cancel");
        Assert.Null(Town.hoveringToBuild);
        Assert.DoesNotContain(printer, Town.buildings.Values);
        Assert.True(printer.Fits);
    }

    [Fact]
    public void Nothing_is_built_where_there_is_no_room()
    {
        var printer = Town.MakeHoverBuilding(Level(CashPrinter), centerCamera: false);
        // Sets the place directly instead of dragging. SetGridFromTrans then has to derive the
        // cell from it, or the check for room would use the old cell.
        printer.trans.Position = Find("Town Hall").trans.Position;
        printer.SetGridFromTrans();
        Robot.Tap("Confirm");
        Robot.Wait("You can't build a building there, silly!");
        Assert.Same(printer, Town.hoveringToBuild);
        // Escape gives up the purchase just as the Cancel button does.
        Robot.Press(Key.Escape);
        Assert.Null(Town.hoveringToBuild);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_busy_builder_can_be_hurried(bool refused)
    {
        TQItemManager.instance!.AddItem(24, 0); // there is only one builder
        // The free minutes are over before the second building is wanted.
        TQWhiteboard.constants!.MaxMinutesForFreeSpeedUp = 0;
        var first = Buy(CashPrinter);
        Robot.Wait(() => !first.isHovering, "the server");
        // The only builder is at work on the first building, so confirming the second one opens
        // the question and leaves it hovering.
        var second = Buy(OilDrill);
        Robot.Wait("Builder Busy!");
        var gems = Gems;
        if (refused) Server.Faults.Refuse(EventProtocolRequest.CFinishNormStructWaittimeWithDiamondsEvent);
        Robot.Tap("Speed Up");
        if (refused)
        {
            // The gems leave the wallet before the server has answered and return with the
            // refusal. The waits stand in this order to see both changes.
            Robot.Wait(() => Gems < gems, "the price");
            Robot.Wait(() => Gems == gems, "the price to come back");
            // Leaves time for a wrongly continued purchase to show itself before the check.
            Robot.Run(0.5f);
            Assert.True(second.isHovering && !first.upgrade.isComplete);
            return;
        }
        Robot.Wait(() => !second.isHovering, "the second building");
        // One gem finishes the first building, and the same tap then starts the second without
        // another confirmation.
        Assert.Equal(gems - 1, Gems);
        Assert.True(first.upgrade.isComplete);
    }

    [Fact]
    public void Nobody_pays_for_a_builder_who_has_become_free_meanwhile()
    {
        // Without free minutes a needless speed-up would cost gems and be noticed in the last
        // check.
        TQWhiteboard.constants!.MaxMinutesForFreeSpeedUp = 0;
        var printer = Find("Cash Printer");
        // Calls the upgrade directly, without its popup, to occupy the first builder at the price
        // of the next level.
        printer.upgrade.StartUpgrade(printer.combinedProto!.successor!.structInfo.BuildCost, gems: 0);
        Robot.Wait(() => Town.buildersAvailable == 1, "the first builder");
        Pass(TimeSpan.FromSeconds(30));
        var second = Buy(CashPrinter);
        Robot.Wait(() => !second.isHovering, "the second builder");
        var third = Buy(OilDrill);
        Robot.Wait("Builder Busy!");
        var gems = Gems;
        // Moves the clock by just the time the current job has left while the dialog stays open,
        // so Speed Up is tapped when a builder is already free.
        Pass(TimeSpan.FromMilliseconds(Town.currentUnderConstruction!.timeLeft));
        Robot.Wait(() => Town.isBuilderAvailable, "a builder to become free");
        Robot.Tap("Speed Up");
        Robot.Wait(() => !third.isHovering, "the third building");
        Assert.Equal(gems, Gems);
    }

    [Fact]
    public void A_building_is_moved()
    {
        var house = Find("Residence");
        var (uuid, from) = (house.structUUID, CellOf(house));
        Robot.Tap("Residence");
        Move(house, -5, 0);
        // Dropping the selection ends the move. The second half leaves this step out, so Restart
        // has to keep the move without it.
        Town.FullDeselect();
        Assert.Equal((from.Item1 - 5, from.Item2), CellOf(house));

        // The last thing before leaving counts as well.
        Robot.Tap("Residence");
        Move(house, 5, 0);
        Restart();
        Assert.Equal(from, CellOf(Town.buildings[uuid]));
    }

    [Fact]
    public void A_building_goes_back_from_where_it_cannot_stand()
    {
        var house = Find("Residence");
        var from = CellOf(house);
        Robot.Tap("Residence");
        // This spot is taken, so the house returns as soon as it is deselected, with no wait for
        // the server.
        Move(house, 1, -2);
        Town.FullDeselect();
        Assert.Equal(from, CellOf(house));

        Server.Faults.Refuse(EventProtocolRequest.CMoveOrRotateNormStructureEvent);
        Robot.Tap("Residence");
        Move(house, -5, 0);
        Town.FullDeselect();
        // Five cells to the left there is room, so the move holds at first and is undone only when
        // the refusal arrives. That is why this check waits.
        Robot.Wait(() => CellOf(house) == from, "the building to go back");
        // The grid must point to the house again as well, or its old cell would count as free.
        Assert.Same(house, TQGridManager.instance!.ReadOnlyGrid[from.Item1, from.Item2]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_building_works_on_while_it_is_upgraded(bool refused)
    {
        var printer = Find("Cash Printer");
        if (refused) Server.Faults.Refuse(EventProtocolRequest.CUpgradeNormStructureEvent);
        // Null means that no answer has come yet, which keeps a refusal, false, apart from
        // silence.
        bool? agreed = null;
        printer.upgrade.StartUpgrade(printer.combinedProto!.successor!.structInfo.BuildCost, gems: 0, answer => agreed = answer);
        Robot.Wait(() => agreed is not null, "the server");
        Assert.Equal(!refused, agreed);
        // combinedProto is the level being built and staticStruct the level at work. After consent
        // they are 2 and 1, after a refusal both are 1.
        Assert.Equal((refused ? 1 : 2, 1), (printer.combinedProto.structInfo.Level, printer.staticStruct.Level));
        if (refused) return;

        var rate = printer.collector!.productionRate;
        Pass(TimeSpan.FromMinutes(10));
        Finish(printer);
        Assert.Equal(2, printer.staticStruct.Level);
        Assert.True(printer.collector.productionRate > rate);
    }

    [Fact]
    public void What_ends_during_a_battle_is_done_when_the_player_comes_back()
    {
        var printer = Buy(CashPrinter);
        Robot.Wait(() => !printer.isHovering, "the server");
        TQActionManager.Scene.OnPuzzle!();
        Robot.Wait(() => !printer.Node.IsLive, "the battle");
        // The minute passes while the town is not live, so the end of the work has to be noticed
        // on the return.
        Pass(TimeSpan.FromMinutes(1));
        TQActionManager.Scene.OnCity!();
        Finish(printer);
        Assert.True(printer.sprite.Node.IsLive && !printer.gaurdRails.Node.IsLive);
    }

    [Fact]
    public void What_the_server_takes_for_too_early_is_done_after_a_battle()
    {
        var (printer, tree) = (Buy(CashPrinter), Town.obstacles.First(place => place.Node.Name == "Tree"));
        Robot.Wait(() => !printer.isHovering, "the server");
        tree.obstacle!.StartRemove();
        Robot.Wait(() => tree.obstacle.isRemoving, "the other builder");
        // Building and tree occupy both builders, and the first request to complete each of them
        // is refused.
        foreach (var end in (EventProtocolRequest[])[EventProtocolRequest.CNormStructWaitCompleteEvent, EventProtocolRequest.CObstacleRemovalCompleteEvent]) Server.Faults.Refuse(end);
        Pass(TimeSpan.FromMinutes(1));
        Robot.Wait(() => printer.upgrade.isEnding && tree.obstacle.isAsking, "the questions");
        // The refusals have to arrive while the town is still live; only then does the way through
        // the battle test whether the client asks again.
        AwaitAnswers();
        TQActionManager.Scene.OnPuzzle!();
        Robot.Wait(() => !printer.Node.IsLive, "the battle");
        TQActionManager.Scene.OnCity!();
        Robot.Wait(() => Town.buildersAvailable == 2, "both builders");
    }

    [Fact]
    public void No_bar_stays_over_what_the_server_has_finished_during_a_battle()
    {
        var printer = Buy(CashPrinter);
        Robot.Wait(() => !printer.isHovering, "the server");
        Server.Faults.Delay = TimeSpan.FromSeconds(0.2);
        Pass(TimeSpan.FromMinutes(1));
        // A few frames let the completion request go out, while the delay keeps its answer back
        // until the town has been left.
        Robot.Frames(3);
        TQActionManager.Scene.OnPuzzle!();
        Robot.Wait(() => printer is { upgrade.isComplete: true, Node.IsLive: false }, "the answer");
        TQActionManager.Scene.OnCity!();
        Finish(printer);
        Assert.False(printer.Node.GetBelow<TQProgressBar>()!.Node.IsLive);
    }

    [Fact]
    public void What_was_made_is_collected_with_a_tap()
    {
        var (printer, left) = (Find("Cash Printer"), Cash - 500);
        // The 500 must be off the balance before the tap, as the sum expected later is left + 600.
        TQResourceManager.instance!.TrySendUpdateUserCurrencySpend(500, 0, 0, "test");
        Robot.Wait(() => Cash == left, "the wallet");
        Robot.Wait("cashready");
        Robot.Tap("Residence");
        Robot.Wait("Residence (LVL 1)");
        Robot.Tap("Cash Printer");
        Robot.WaitUntilGone("Residence (LVL 1)");
        Assert.Equal(left + 600, Cash); // a new town's printer is full
        // The tap on a printer with cash ready collects it and clears the old selection, but does
        // not select the printer.
        Assert.False(printer.selected || printer.hoverIcon.Node.Active);
        var cash = Cash;
        Restart();
        Assert.Equal(cash, Cash);
        Assert.False(Find("Cash Printer").collector!.hasMoney);
    }

    [Fact]
    public void An_obstacle_is_cleared_by_a_builder()
    {
        var tree = Town.obstacles.First(place => place.Node.Name == "Tree");
        var (cash, count, cell) = (Cash, Town.obstacles.Count, CellOf(tree));
        tree.obstacle!.StartRemove();
        Robot.Wait(() => tree.obstacle.isRemoving, "the server");
        Assert.Equal((cash - 120, 1), (Cash, Town.buildersAvailable));
        Restart();
        Assert.Equal("1/2", TQBuildersAvailableLabel.Instance!.Node.Get<Label>()!.Text);

        // The time it takes reaches out to both sides, and is a part of the tree.
        tree = Town.obstacles.Find(place => place.obstacle!.isRemoving)!;
        TQTownCamera.instance!.DoCenterOnGroundPos(tree.trans.WorldPosition, 0.2f);
        Robot.Run(1);
        var time = Ui.ToPixels(tree.Node.GetBelow<TQProgressBar>()!.ToScreen(new(-50, 0)));
        // ToPixels and Tap count Y from opposite edges, hence the subtraction from the screen's
        // height.
        Robot.Tap(time with { Y = Screen.Height - time.Y });
        Assert.Equal(tree, Town.selectedBuilding);

        Pass(TimeSpan.FromSeconds(31));
        Robot.Wait(() => Town.obstacles.Count < count, "the builder");
        Assert.True(TQGridManager.instance!.IsOpen(cell.Item1, cell.Item2));
        Restart();
        Assert.Equal(count - 1, Town.obstacles.Count);
    }

    [Fact]
    public async Task A_building_without_a_place_finds_one_and_keeps_it()
    {
        var me = TQWhiteboard.localUser!.UserUuid;
        // Puts the building straight into the server's data. Its empty coordinates read as (0, 0),
        // which the client has to take for no place at all.
        await Server.Do(turn => turn.PlayerOf(me).Town.OwnerNormStructs.Add(
            new FullUserStructureProto { UserStructUuid = "gift", StructId = CashPrinter, IsComplete = true, Coordinates = new() }));
        Restart();
        var place = CellOf(Town.buildings["gift"]);
        Assert.NotEqual((0, 0), place);
        // Each building must own the cell it claims; had the gift been put on top of another, one
        // of the two would fail here.
        Assert.All(Town.buildings.Values, building => Assert.Same(building, TQGridManager.instance!.ReadOnlyGrid[building.currPos.x, building.currPos.z]));
        // Gives the client time to send the place it has found, which the next restart should
        // bring back.
        Robot.Run(0.5f);
        Restart();
        Assert.Equal(place, CellOf(Town.buildings["gift"]));
    }

    [Fact]
    public void New_obstacles_grow_while_the_player_is_away()
    {
        var count = Town.obstacles.Count;
        Pass(TimeSpan.FromDays(3));
        Restart();
        Robot.Wait(() => Town.obstacles.Count == TQWhiteboard.constants!.MaxObstacles, "new obstacles");
        // Rules out that the town was already full of obstacles at the start, when the wait would
        // pass at once.
        Assert.True(Town.obstacles.Count > count);
    }
}
