/*
 * Plays upgrades of the town hall against a peer that stands in for the server. The constructor
 * replaces the halls in the static data and answers each upgrade request with the current verdict.
 * OpenUpgrade sets level and cash, starts the game and opens the window through the task bar. The
 * tests then tap the price and compare the requests sent with the cash left.
 */
using Brindlecove.App;
using Brindlecove.Tests.Connection;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

/// <summary>From the tap on a building to its next level. The town hall has 3 levels; the second one costs 300 cash, the third wants a task.</summary>
public class UpgradeTests : PeerTest
{
    /// <summary>
    /// Read anew for each request, so a test can change the answer between two taps.
    /// </summary>
    ResponseStatus verdict = ResponseStatus.Success;

    public UpgradeTests()
    {
        reply.StaticDataStuffProto.AllTownHalls.Clear();
        // Costs are 0, 300 and 600. A neighbour id of 0 marks the end of the chain, before level 1
        // and after level 3.
        for (var level = 1; level <= 3; level++)
            reply.StaticDataStuffProto.AllTownHalls.Add(new TownHallProto
            {
                StructInfo = new()
                {
                    StructId = level, Level = level, Name = InTown, Width = 3, Height = 3, ImgName = "townhall1", BuildCost = 300 * (level - 1), MinutesToBuild = 60,
                    BuildResourceType = ResourceType.Cash, PredecessorStructId = level - 1, SuccessorStructId = level < 3 ? level + 1 : 0,
                    StructType = StructureInfoProto.Types.StructType.TownHall,
                },
                ResourceCapacity = 1000 * level,
            });
        // Only structure 3 wants the task, so the step from level 1 to 2 depends on cash alone.
        reply.StaticDataStuffProto.Prereqs.Add(new PrereqProto { PrereqId = 1, GameType = GameType.Structure, GameEntityId = 3, PrereqGameType = GameType.Task, PrereqGameEntityId = 7, Quantity = 1 });
        peer.On<UpgradeNormStructureRequestProto>(_ => new UpgradeNormStructureResponseProto { Status = verdict });
    }

    IEnumerable<UpgradeNormStructureRequestProto> Asked => peer.Requests.OfType<UpgradeNormStructureRequestProto>();

    /// <summary>
    /// Level and cash go into the peer's data before the start, because the game takes them over
    /// when it connects.
    /// </summary>
    void OpenUpgrade(int level = 1, int cash = 500)
    {
        (city.OwnerNormStructs[0].StructId, reply.Sender.Cash) = (level, cash);
        StartInTown();
        TQBuildingManager.instance!.SetSelectedBuilding(TQBuildingManager.townHall!);
        Robot.Tap("TaskBar/Upgrade");
        Robot.Run(0.5f);
    }

    [Fact]
    public void The_builders_set_to_work_when_the_server_agrees()
    {
        OpenUpgrade();
        Robot.Tap("UpgradePopup/300");
        Robot.WaitUntilGone("UpgradePopup");
        Robot.Wait("TaskBar/Speed Up!");
        // The change is sent as a negative amount, and no gems make up for missing cash: 500 - 300
        // leaves 200.
        Assert.Equal((-300, 0), (Assert.Single(Asked).ResourceChange, Asked.First().GemsSpent));
        Assert.Equal(200, TQResourceManager.resources[ResourceType.Cash]);
    }

    [Fact]
    public void A_refused_upgrade_costs_nothing_and_can_be_tried_again()
    {
        verdict = ResponseStatus.FailOther;
        OpenUpgrade();
        Robot.Tap("UpgradePopup/300");
        Robot.Tap("Okay");
        Assert.Equal(500, TQResourceManager.resources[ResourceType.Cash]);
        verdict = ResponseStatus.Success;
        // The window is still open after the refusal, so the same button works again.
        Robot.Tap("UpgradePopup/300");
        Robot.Wait("TaskBar/Speed Up!");
    }

    /// <summary>
    /// The first case is one cash short. The second has 900 for a price of 600 but lacks the task,
    /// so money alone must not be enough.
    /// </summary>
    [Theory]
    [InlineData(1, 299, "300")]
    [InlineData(2, 900, "600")]
    public void Without_the_money_or_what_it_needs_nothing_is_asked_or_spent(int level, int cash, string price)
    {
        OpenUpgrade(level, cash);
        Robot.Tap($"UpgradePopup/{price}");
        Robot.Run(0.5f);
        Assert.Empty(Asked);
        Assert.Equal(cash, TQResourceManager.resources[ResourceType.Cash]);
    }

    [Fact]
    public void The_last_level_promises_no_more()
    {
        city.OwnerNormStructs[0].StructId = 3;
        StartInTown();
        // Opened by hand, with Init last to give the window its building.
        var window = TQBuildingUpgradePopup.Make();
        window.Open();
        window.Node.Get<TQBuildingUpgradePopup>()!.Init(TQBuildingManager.townHall!);
        Robot.Wait("Building at Max");
        // The third hall's capacity, 1000 * 3, as it is written on the screen.
        Assert.True(Robot.Sees("3,000"));
    }

    [Fact]
    public void Every_level_of_a_property_is_listed_and_the_back_key_leads_back()
    {
        OpenUpgrade();
        Robot.Tap("Improvement#2");
        Robot.Run(0.5f);
        Assert.True(Robot.Sees("Resource Capacity Details"));
        // Levels that are not seen drop out, so a failure shows which one is missing.
        Assert.Equal(["LVL 1", "LVL 2", "LVL 3"], new[] { 1, 2, 3 }.Select(level => $"LVL {level}").Where(Robot.Sees));
        // The key must close only the details and leave the upgrade window behind them.
        Robot.Press(Key.Escape);
        Robot.Run(0.5f);
        Assert.True(Robot.Sees("Improvements"));
        Assert.False(Robot.Sees("Resource Capacity Details"));
    }
}
