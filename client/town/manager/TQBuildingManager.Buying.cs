using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// From the shop to a place in town.
public sealed partial class TQBuildingManager
{
    /// <summary>Puts a building from the shop over the nearest free place, for the player to move, buy or give up.</summary>
    public TQBuilding MakeHoverBuilding(TQFullBuildingProto level, bool centerCamera)
    {
        if (hoveringToBuild is { } last)
        {
            // The server may be about to agree to that one.
            if (last.confirmationLoadLock.locked) return last;
            last.Cancel();
        }
        var cell = FindYard(level.structInfo.Width, level.structInfo.Height, CellInView) ?? CellInView;
        var building = MakeBuildingAt(level, cell.x, cell.z, hover: true);
        hoveringToBuild = building;
        building.SetupSprite(level.structInfo.ImgName, ignoreConstructionSprite: true);
        SelectBuildingToBuild(building);
        if (centerCamera) cam.DoCenterOnGroundPos(building.trans.WorldPosition, 0.2f);
        return building;
    }

    void SelectBuildingToBuild(TQBuilding building)
    {
        SetSelectedBuilding(building);
        building.Node.Get<TQPlacementGrid>()!.OnDragStart();
    }

    // Whatever the player has looked at meanwhile, it still looks for its place.
    void GoOnPlacing()
    {
        if (hoveringToBuild is { selected: false } building && !TQTutorialManager.IsOn && TQSceneManager.instance is { cityState: true } && TQPopupManager.instance.topLayer == 0)
            SelectBuildingToBuild(building);
    }

    /// <summary>A building at this level that the player does not own.</summary>
    public TQBuilding MakeBuildingAt(TQFullBuildingProto level, int x, int y, bool hover)
    {
        var building = Take(new CoordinateProto { X = x, Y = y });
        building.Init(level);
        if (x >= 0 && y >= 0 && !hover) grid.AddBuilding(building, x, y, building.width, building.length);
        return building;
    }

    /// <summary>What a purchase in the store has brought gets a place in town.</summary>
    public void CreatePurchasedBuilding(FullUserStructureProto granted)
    {
        // Whatever is being moved takes its cells first.
        FullDeselect();
        var record = granted.Clone();
        record.Coordinates = null;
        record.IsComplete = true;
        record.PurchaseTime = record.LastRetrieved = TQUtil.timeNowMillis;
        AddOrUpdateUserStructureList([record]);
    }

    /// <summary>From the list of running timers.</summary>
    public void SpeedUpBuilding(string uuid) => GetBuildingWithUUID(uuid)?.upgrade.FinishWithPremium(playAudio: false, null, withItems: true);

    public void SpeedUpObstacle(string uuid) => GetObstacleWithUUID(uuid)?.obstacle?.FinishWithGems(null, withItems: true);
}
