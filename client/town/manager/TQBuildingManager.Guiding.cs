using Engine;

namespace Brindlecove;

// Leads the player to what has to be built or upgraded next.
public sealed partial class TQBuildingManager
{
    /// <summary>Points to the shop, or to a building, for the player to have so many buildings at this level.</summary>
    public bool PointArrowToUpgradeStructId(int gameEntityId, int quantity)
    {
        var count = TQWhiteboard.calculateCurrentQuntityOfStructId(gameEntityId);
        if (count < quantity && currTownHall is { } hall && count < TQWhiteboard.calculateMaxQuantityOfStructId(gameEntityId, hall))
        {
            PointAtCard(gameEntityId);
            return true;
        }
        if (MoveToStruct(gameEntityId, quantity)) return true;
        TQActionManager.Popup.DisplayRedError?.Invoke($"You don't have the required {currTownHall?.StructInfo.Name} level to construct this building.");
        return false;
    }

    static void PointAtCard(int structId)
    {
        ShopPage.OpenAt(TQTriggerShopPopupButton.Button.BUILDING);
        TQBuildingMenu.instance?.ShowArrowOnStruct(structId);
    }

    /// <summary>Points at the building of this kind that is still below the level and nearest to it, or at the one that comes so many places after it.</summary>
    public bool MoveToStruct(int structId, int quantity)
    {
        var wanted = TQDataManager.instance.Get<TQFullBuildingProto>(structId)!;
        var kind = wanted.baseLevel.structId;
        var candidates = buildings.Values
            .Where(building => building.baseStructId == kind && !(building.staticStructForCurrentConstructionLevel?.Level >= wanted.structInfo.Level))
            .OrderByDescending(building => building.staticStruct.Level).ToList();
        if (candidates.Count == 0) return false;
        var target = candidates[Math.Clamp(quantity, 1, candidates.Count) - 1];
        PointAt(target);
        return true;
    }

    /// <summary>Brings a building into sight, with the arrow over its roof.</summary>
    public static void PointAt(TQBuilding building)
    {
        TQTownCamera.instance?.DoCenterOnGroundPos(building.trans.WorldPosition, 0.2f);
        TQTutorialArrow.instance.PointAt(building);
    }
}
