/*
 * Checks helpers of TQMath on plain values, without a started game.
 */
using Engine;

namespace Brindlecove.Tests.Core;

public class SharedMathTests
{
    [Fact]
    public void Counts_add_up_or_the_larger_one_stays()
    {
        Dictionary<string, int> source = new() { ["old"] = 3, ["new"] = 1 };
        Dictionary<string, int> added = new() { ["old"] = 5 }, merged = new() { ["old"] = 5 };
        // The target comes first and is changed in place. For "old", 5 and 3 become 8 when added
        // and stay 5 when merged; a missing "new" is taken over as 1.
        TQMath.AddDicts(added, source);
        TQMath.MergeDicts(merged, source);
        Assert.Equal((8, 1), (added["old"], added["new"]));
        Assert.Equal((5, 1), (merged["old"], merged["new"]));
    }

    [Fact]
    public void A_colour_fits_in_one_number() =>
        Assert.Equal(TQValues.Colors.moneyFull, TQMath.ColorToInt(new Color(TQValues.Colors.moneyRed / 255f, TQValues.Colors.moneyGreen / 255f, TQValues.Colors.moneyBlue / 255f)));
}
