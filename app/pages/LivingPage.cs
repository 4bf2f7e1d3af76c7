/*
 * Shows each named building twice, side by side: the left sprite as it comes, the right one with
 * Lives set. Each Page attribute hands its own string to Make, which splits it at spaces.
 */
using Brindlecove;
using Engine;

namespace Brindlecove.App;

/// <summary>Everything in the town of which something moves: alive, and above that as it was drawn.</summary>
static class LivingPage
{
    [Page("Living", "townhall1 townhall2 townhall3 townhall4 townhall5 townhall6 townhall7 townhall8 townhall9 townhall10")]
    [Page("Living2", "hospital1 hospital2 hospital3 residence1 residence2 residence3 residence4 residence5 squadhouse2 squadhouse3")]
    [Page("Living4", "boardbuilder1 boardbuilder2 puddle tree pine boot boat jobboard1 jobboard2 jobboard3")]
    [Page("Living3", "thinktank1 thinktank2 thinktank3 teamcenter1 teamcenter2 teamcenter3 gadgetworks1 gadgetworks2 gadgetworks3 squadhouse1")]
    public static Node Make(string buildings)
    {
        var names = buildings.Split(' ');
        var page = new Panel { Name = "Living", Children = { new ColorBox { Inset = 0, Color = new Color(0.56f, 0.83f, 0.35f) } } };
        for (var i = 0; i < names.Length; i++)
        {
            // Five to a row, 220 apart: i = 7 gives x = -440 + 2 * 220 = 0 and y = -280. There are
            // only two rows, so an eleventh name would land on the sixth.
            var (x, y) = (-440 + i % 5 * 220, i < 5 ? 40 : -280);
            page.Children.Add(new LivingSprite(names[i]) { Place = new(x - 52, y), Scale = 0.46f });
            page.Children.Add(new LivingSprite(names[i]) { Place = new(x + 52, y), Scale = 0.46f, Lives = true });
        }
        return page.Node;
    }
}
