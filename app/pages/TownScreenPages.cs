using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>The screens of the town, over a town with some buildings.</summary>
public static class TownScreenPages
{
    public static Node Shop()
    {
        SampleTown.Make();
        return BuildingShop.Make().Node;
    }

    /// <summary>The town with its bar of actions. Tap a building.</summary>
    public static Node Actions()
    {
        var town = SampleTown.Make();
        town.Children.Add(new Panel { Name = "TownUi", Children = { TownHud.Make(), TQTaskBar.Make() } }.Node);
        return town;
    }

    /// <summary>The popup of the next level of a building.</summary>
    public static Func<Node> Upgrade(int structId) => () =>
    {
        var town = Actions();
        var window = TQBuildingUpgradePopup.Make();
        window.Open();
        window.Node.Get<TQBuildingUpgradePopup>()!.Init(SampleTown.Find(structId));
        return town;
    };
}
