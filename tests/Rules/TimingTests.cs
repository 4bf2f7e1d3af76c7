/*
 * Checks when a running upgrade ends, once items and friends have shortened it.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Tests.Rules;

public class TimingTests
{
    [Fact]
    public void Items_and_friends_bring_the_end_forward()
    {
        const long Hour = 3_600_000, Minute = 60_000;
        var me = new Owner { Helps = { ["house"] = 2 } };
        me.Constants.ClanHelpConstants.Add(new Com.Sorvik.Proto.StartupResponseProto.Types.StartupConstants.Types.ClanHelpConstants { HelpType = GameActionType.UpgradeStruct, PercentRemovedPerHelp = 0.05f, AmountRemovedPerHelp = 2 });
        me.Add(1, new ItemProto { ItemId = 1, Amount = 10 });
        foreach (var (owner, time) in (ReadOnlySpan<(string, long)>)[("house", Hour), ("house", 0), ("other", Hour)]) // now, for the level before, for another
            me.ItemsInUse.Add(new() { ItemId = 1, ActionType = GameActionType.UpgradeStruct, UserDataUuid = owner, TimeOfEntry = time });
        // Each help takes 3 minutes, as 5% of the full hour is more than the fixed 2; the item's
        // 10 minutes do not lessen that share. The entry at 0 lies before the start and does not
        // count.
        Assert.Equal(2 * Hour - 10 * Minute - 2 * 3 * Minute, Timing.End(me, GameActionType.UpgradeStruct, "house", Hour, Hour));
    }
}
