using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>The screens of the town, over a town with some buildings.</summary>
public static class TownScreenPages
{
    public static Node Shop()
    {
        SampleTown.Make();
        var page = BuildingShop.Make();
        return page.Node;
    }
}
