using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>The screens of the town, over a town with some buildings.</summary>
public static class TownScreenPages
{
    [Page("Shop")]
    public static Node Shop()
    {
        SampleTown.Make();
        return new ShopPage().Node;
    }

    /// <summary>The town with its bar of actions. Tap a building.</summary>
    [Page("Actions")]
    public static Node Actions() => Over();

    static Node Over(params int[] buildings)
    {
        var town = SampleTown.Make(buildings);
        town.Children.Add(new Panel { Name = "TownUi", Children = { BuildersCorner.Make(), TownHud.Make(), TQTaskBar.Make() } }.Node);
        return town;
    }

    /// <summary>The town with so many building sites, the longest of them an hour from its end.</summary>
    [Page("Timers", 5), Page("Timers0", 0), Page("Timers2", 2)]
    public static Node Timers(int count)
    {
        var town = Actions();
        foreach (var id in new[] { 502, 701, 2, 600, 401 }.Take(count))
        {
            SampleTown.Find(id).upgrade.StartBuild();
            SampleTown.Find(id).upgrade.buildTimer!.AlterStartTime(TQUtil.timeNowMillis - id * 40);
        }
        town.Add(new EveryFrame(static () => TQAllRunningTimersList.Instance!.UpdateTimers()));
        return town;
    }

    sealed class EveryFrame(Action action) : Component, IUpdate
    {
        void IUpdate.Update() => action();
    }

    [Page("UpgradeResearch")]
    public static Node Research()
    {
        var town = Actions();
        var window = TQBuildingUpgradePopup.Make();
        window.Open();
        window.Node.Get<TQBuildingUpgradePopup>()!.taskInfoScreen.Init(TQWhiteboard.GetResearchById(1001)!);
        return town;
    }

    /// <summary>The popup of the next level of a building.</summary>
    /// <param name="town">Stands around it; what a day old town has when none is named.</param>
    [Page("Upgrade", 401), Page("UpgradeHall", 502), Page("UpgradeRuin", 825)]
    [Page("UpgradeBlocked", 401, 500, 401, 700), Page("UpgradeMost", 409, 509, 409), Page("UpgradeDear", 508, 508, 409, 708)]
    public static Node Upgrade(int structId, params int[] town)
    {
        var page = Over(town);
        var window = TQBuildingUpgradePopup.Make();
        window.Open();
        window.Node.Get<TQBuildingUpgradePopup>()!.Init(SampleTown.Find(structId));
        return page;
    }
}
