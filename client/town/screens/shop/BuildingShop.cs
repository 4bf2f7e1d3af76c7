/*
 * Builds the shop page around one strip of building cards, with cash, oil and gems in its wallet.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The page of the shop, open at its buildings.</summary>
[Pending("its tabs for funds and Zindles")]
public static class BuildingShop
{
    public static Page Make()
    {
        // Kept in a variable because the tab needs its node while the panel takes the strip itself
        // as a child.
        var buildings = TQBuildingMenu.Make();
        return new Page("Shop")
        {
            Wallet = [ResourceType.Cash, ResourceType.Oil, ResourceType.Gems],
            Children =
            {
                new Sprite("itemsquare") { Left = 16, Right = 16, Top = 152, Bottom = 16, Components = { new NoHigherThan(TQBuildingMenu.Height) }, Children = { new TabRow { Tabs = { { "Buildings", "icon-hammer", buildings.Node } } }, buildings } },
            },
        };
    }
}
