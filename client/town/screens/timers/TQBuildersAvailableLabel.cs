/*
 * Writes the free and the total number of builders on the label of its own node, such as "2/3".
 * Each event it listens to ends in UpdateLabel, and so does enabling it.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Shows how many of the builders are free.</summary>
public sealed class TQBuildersAvailableLabel : Component
{
    public static TQBuildersAvailableLabel? Instance { get; private set; }

    /// <summary>Leads to where there are more builders.</summary>
    public required Node plusButton { get; init; }

    /// <summary>
    /// Looked up at the first update that finds a town, then kept.
    /// </summary>
    Label? cachedLabel;

    public void UpdateLabel()
    {
        // Before there is a town the label keeps the text it has.
        if (TQBuildingManager.instance is not { } town) return;
        (cachedLabel ??= Node.Get<Label>()!).Text = $"{town.buildersAvailable}/{TQWhiteboard.NumberOfBuilders}";
        if (TQItemManager.instance is { hasBuilderPack: true }) plusButton.Active = false;
    }

    protected override void OnCreate() => Instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Items.OnUserItemsUpdated, OnUserItemsUpdated);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeBegin, UpdateLabel);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeComplete, UpdateLabel);
        Hear(ref TQActionManager.Building.OnObstacleRemoved, UpdateLabel);
        Hear(ref TQActionManager.Building.OnObstacleStartRemoving, UpdateLabel);
        Hear(ref TQActionManager.Loading.OnBuildingsLoaded, UpdateLabel);
    }

    protected override void OnEnable() => UpdateLabel();

    /// <summary>
    /// The items are ignored, as the numbers are read afresh from the managers; this only fits the
    /// shape of the event.
    /// </summary>
    void OnUserItemsUpdated(IEnumerable<UserItemProto> items) => UpdateLabel();

    void UpdateLabel(TQBuilding building) => UpdateLabel();
}
