/*
 * Makes sure that values asked for in every frame allocate no memory. Sample prepares a player for
 * whom the sums have something to work on, Ask goes through the rules once, and Garbage.Of
 * measures a hundred further rounds. A rule that builds a list, a closure or a boxed value on its
 * way makes the test fail.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Tests.Rules;

public class GarbageTests
{
    [Fact]
    public void What_is_asked_in_every_frame_makes_none()
    {
        // Benefits is reached through the interface, hence the type of the variable.
        IPlayerRecords me = Sample();
        // Looked up and built ahead of the measured part, so their own allocations do not count.
        var (level, zindle) = (me.Data.Building(1)!, new Zindle(new() { LvlInfo = { new MonsterLevelInfoProto { Lvl = 1, Hp = 9, FireDmg = 7, WaterDmg = 3 } } }, 1));
        // A first round outside the measurement takes up whatever is set up once, on first use.
        Ask();
        Assert.Equal(0, Garbage.Of(() =>
        {
            for (var i = 0; i < 100; i++) Ask();
        }));

        void Ask()
        {
            var research = me.Benefits;
            _ = zindle.Health(research) + zindle.Speed(research) + zindle.Attack(research, Element.Fire) + zindle.TeamCost + zindle.Strength;
            _ = Storages.Capacity(me, ResourceType.Cash) + Production.PerHour(me, level) + Builders.Milliseconds(me, level.Info);
            // Owner "1" is the one that the item in use in Sample belongs to, so that item is
            // really reckoned with.
            _ = Timing.End(me, GameActionType.UpgradeStruct, "1", 0, 1000);
            _ = Teams.CostLimit(me) + TownLimits.Count(me, level);
            // The 90 seconds and the 700 cash both fall between the price steps of 1 and 1000.
            _ = GemPrices.ForTime(me.Data.Constants, 90_000, canBeFree: false) + GemPrices.ForResource(me.Data.Constants, ResourceType.Cash, 700);
        }
    }

    /// <summary>
    /// An empty player would let many of these sums end early and hide what they allocate.
    /// </summary>
    static Owner Sample()
    {
        var me = new Owner();
        me.Build(1, new ResourceStorageProto { ResourceType = ResourceType.Cash, Capacity = 100 });
        me.Build(2, new TownHallProto { ResourceCapacity = 50 });
        me.Know(ResearchType.AttackIncrease, 0.25f);
        me.Know(ResearchType.ResourceStorage, 0.25f);
        me.Add(1, new ItemProto { Amount = 1 });
        me.ItemsInUse.Add(new() { ItemId = 1, ActionType = GameActionType.UpgradeStruct, UserDataUuid = "1" });
        me.Constants.ClanHelpConstants.Add(new Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.ClanHelpConstants { HelpType = GameActionType.UpgradeStruct });
        foreach (var amount in new[] { 1, 1000 })
        {
            me.Constants.Sucp.Add(new Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.SpeedUpConstantProto { Seconds = amount, NumGems = amount });
            me.Constants.Rccp.Add(new Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.ResourceConversionConstantProto { ResourceType = ResourceType.Cash, ResourceAmt = amount, NumGems = amount });
        }
        return me;
    }
}
