/*
 * Checks how a queue of battle items is laid out in time and how much power it adds up to.
 */
using Com.Sorvik.Proto;
using ClanHelpConstants = Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.ClanHelpConstants;

namespace Brindlecove.Tests.Rules;

public class BattleItemTests
{
    [Fact]
    public void Items_are_made_one_after_another_and_friends_shorten_each()
    {
        var me = new Owner { Helps = { ["1"] = 3 } };
        me.Constants.ClanHelpConstants.Add(new ClanHelpConstants { HelpType = GameActionType.CreateBattleItem, AmountRemovedPerHelp = 1, PercentRemovedPerHelp = 0.25f });
        me.Add(7, new BattleItemProto { BattleItemId = 7, MinutesToCreate = 10, PowerAmount = 3 });
        var queue = Enumerable.Range(1, 3).Select(number => new BattleItemQueueForUserProto { Priority = number, BattleItemId = 7, ExpectedStartTime = 1000 }).ToList();
        // Rewrites the start times in place. Three helps of 2.5 minutes leave 2.5 of the first
        // item's ten, so the second starts at 1000 + 150,000; it has no helps and takes the full
        // 600,000.
        BattleItemMaking.Arrange(me, queue);
        // A quarter of ten minutes is more than one.
        Assert.Equal([1000, 151_000, 751_000], queue.Select(entry => entry.ExpectedStartTime));
        // Two owned and three queued items, at 3 each, give 15.
        Assert.Equal(15, BattleItemMaking.Power(me, [new() { BattleItemId = 7, Quantity = 2 }], queue));
    }
}
