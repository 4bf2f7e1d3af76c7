/*
 * Checks what things cost in gems: waiting time, missing resources and items, and also how long
 * the money tree is on offer. Time and resources are priced from a few fixed points, with a
 * straight line between two neighbours and a price by the unit past the last point. The
 * constructor writes those points into Constants, which the startup in the base constructor has
 * already received, so no second start is needed.
 */
using Com.Sorvik.Proto;
using Conversion = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.ResourceConversionConstantProto;
using SpeedUp = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.SpeedUpConstantProto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove.Tests.Core;

public class PriceTests : GameFixture
{
    public PriceTests()
    {
        Constants.MinutesPerGem = 0.5f;
        Constants.GemsPerResource = 0.01f;
        Constants.MaxMinutesForFreeSpeedUp = 5;
        // The larger point stands first, so the prices must not depend on the points being sorted.
        // Halfway between them, at 1830 seconds, lies 1 + 19 × 0.5 = 10.5.
        Constants.Sucp.Add(new SpeedUp { Seconds = 3600, NumGems = 20 });
        Constants.Sucp.Add(new SpeedUp { Seconds = 60, NumGems = 1 });
        // The single Oil point is priced far off the Cash points, so mixing up the kinds would
        // show.
        Constants.Rccp.Add(new Conversion { ResourceType = ResourceType.Oil, ResourceAmt = 150, NumGems = 99 });
        Constants.Rccp.Add(new Conversion { ResourceType = ResourceType.Cash, ResourceAmt = 1100, NumGems = 12 });
        Constants.Rccp.Add(new Conversion { ResourceType = ResourceType.Cash, ResourceAmt = 100, NumGems = 2 });
    }

    [Theory]
    [InlineData(1830, 11)] // 10.5 goes up
    [InlineData(61, 2)]
    [InlineData(60, 1)] // the lowest point itself has none below
    [InlineData(3600, 30)] // the highest point has none above: 60 minutes at half a gem
    [InlineData(7259, 60)] // whole minutes only
    [InlineData(0, 1)]
    [InlineData(-5, 1)]
    public void Time_has_its_price(int seconds, int gems)
    {
        Assert.Equal(gems, TQWhiteboard.calculateGemConversionForTimeLeft(seconds, true));
        Assert.Equal(gems, TQMath.GemsForTime(seconds * 1000L, false));
    }

    /// <summary>
    /// Exactly five minutes are still free. One millisecond more is paid from the first second on:
    /// about 2.29 gems, which go up to 3.
    /// </summary>
    [Theory]
    [InlineData(300_000, 0)]
    [InlineData(300_001, 3)]
    public void The_last_minutes_can_be_free(long milliseconds, int gems) => Assert.Equal(gems, TQMath.GemsForTime(milliseconds, true));

    /// <summary>
    /// 150 Cash lies a twentieth of the way from 100 to 1100, so it costs 2 + 10 × 0.05 = 2.5.
    /// </summary>
    [Theory]
    [InlineData(ResourceType.Cash, 100, 2)]
    [InlineData(ResourceType.Cash, 150, 2)] // 2.5 goes to the even neighbour
    [InlineData(ResourceType.Cash, 250, 4)] // 3.5
    [InlineData(ResourceType.Cash, 1100, 11)] // nothing above: by the unit
    [InlineData(ResourceType.Cash, 20, 1)]
    [InlineData(ResourceType.Oil, 400, 4)]
    public void Resources_have_their_price(ResourceType type, int amount, int gems) =>
        Assert.Equal(gems, TQWhiteboard.calculateGemConversionForResourceType(type, amount));

    [Fact]
    public void An_item_costs_what_the_first_fitting_building_says()
    {
        // StructId 0 fits any building. With building 7, item 1 skips the record for 8 and costs
        // 20, while item 2 has no fitting record and costs 0.
        Load(new()
        {
            AllLabs = { new LabProto { StructInfo = Info(StructType.Lab, 7) }, new LabProto { StructInfo = Info(StructType.Lab, 8) } },
            StructureItemPrices =
            {
                new ItemGemPriceProto { ItemId = 1, GemPrice = 30, StructId = 8 },
                new ItemGemPriceProto { ItemId = 1, GemPrice = 20, StructId = 0 },
                new ItemGemPriceProto { ItemId = 2, GemPrice = 5, StructId = 8 },
            },
        });
        Assert.Equal(0, TQWhiteboard.priceForItemId(1)); // no building, no price
        Build(7);
        Assert.Equal((20, 0, 0), (TQWhiteboard.priceForItemId(1), TQWhiteboard.priceForItemId(2), TQWhiteboard.priceForItemId(3)));
        // Leaves 8 as the one building in the list. The record for 8 stands before the general
        // one, so item 1 now costs 30.
        TQBuildingManager.UserStructsList.Clear();
        Build(8);
        Assert.Equal((30, 5), (TQWhiteboard.priceForItemId(1), TQWhiteboard.priceForItemId(2)));
    }

    /// <summary>
    /// 82,800,000 ms are 23 hours: what is left of a day one hour after it began, on the first day
    /// as on the second.
    /// </summary>
    [Theory]
    [InlineData(1, 82_800_000)]
    [InlineData(25, 82_800_000)]
    [InlineData(5 * 24 + 1, -1)]
    public void The_money_tree_is_offered_to_the_end_of_each_of_five_days(int hours, long expected)
    {
        TQWhiteboard.localUser = new FullUserProto { CreateTime = TQUtil.timeNowMillis - hours * 3_600_000L };
        Assert.Equal(expected, TQWhiteboard.timeForMoneyTree);
    }
}
