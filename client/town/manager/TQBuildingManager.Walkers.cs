using System.Numerics;
using Com.Sorvik.Proto;

namespace Brindlecove;

// The team strolls through the town.
public sealed partial class TQBuildingManager
{
    static readonly TQPrefab walker = new(TownScene.MakeWalker);

    void AddTeam()
    {
        AddFreeMembers();
        // And with it the Zindle that a squad mate has lent.
        if (TQClanManager.instance?.MyTeamDonation is { Donations: [var lent, ..] }) AddMonsterToScene(new PZMonster(lent), playerUnits);
    }

    // Who has been picked as a feeder has no time either.
    void AddFreeMembers()
    {
        foreach (var zindle in TQMonsterManager.instance?.userTeam ?? [])
            if (zindle is { monsterStatus: MonsterStatus.HEALTHY or MonsterStatus.INJURED } && TQEnhancementManager.instance?.IsInFeederList(zindle) != true) AddMonsterToScene(zindle, playerUnits);
    }

    public void AddMonsterToScene(PZMonster zindle, Dictionary<string, TQUnit> units)
    {
        if (zindle.userMonster is not { IsComplete: true } record || units.ContainsKey(record.UserMonsterUuid)) return;
        var unit = TQPoolManager.instance.Get<TQUnit>(walker, unitParent);
        unit.Init(record);
        units.Add(record.UserMonsterUuid, unit);
    }

    public void RemoveMonsterFromScene(PZMonster zindle, Dictionary<string, TQUnit> units) => RemoveMonsterFromScene(zindle.monsterUUID, units);

    public void RemoveMonsterFromScene(string uuid, Dictionary<string, TQUnit> units)
    {
        if (units.Remove(uuid, out var unit)) unit.Pool();
    }

    void OnAddTeam(PZMonster zindle) => AddMonsterToScene(zindle, playerUnits);

    void OnRemoveTeam(PZMonster zindle) => RemoveMonsterFromScene(zindle, playerUnits);

    void OnMonsterRemovedFromPlayerInventory(string uuid) => RemoveMonsterFromScene(uuid, playerUnits);

    // Who is in hospital is not out for a walk.
    void OnHealQueueChanged()
    {
        if (TQTutorialManager.IsOn && TQWhiteboard.currentTutorial == CURRENT_TUTORIAL.INITIAL) return;
        foreach (var zindle in TQMonsterManager.instance?.userTeam ?? [])
            if (zindle is not null && playerUnits.TryGetValue(zindle.monsterUUID, out var unit)) unit.Node.Active = !zindle.isHealing;
        LetOut();
    }

    // The page that lets feeders go may be closed because the whole game starts over.
    void OnEnhanceQueueChanged() => After(0, LetOut);

    /// <summary>Whoever has time again is back in the streets, once there are any.</summary>
    void LetOut()
    {
        if (buildings.Count > 0) AddFreeMembers();
    }

    // The town in which the first-run tutorial plays

    public TQBuilding MakeTutorialBuilding(TutorialStructProto structure, int index)
    {
        var level = TQDataManager.instance.Get<TQFullBuildingProto>(structure.StructId)!;
        while (level is { structInfo.Level: 0, successor: { } next }) level = next;
        var building = MakeBuildingAt(level, (int)structure.Coordinate.X, (int)structure.Coordinate.Y, hover: false);
        building.ToggleConfirmationBox(false);
        return buildings[$"{index}"] = building;
    }

    public TQBuilding MakeTutorialObstacle(MinimumObstacleProto record)
    {
        var building = Take(record.Coordinate);
        building.Init(record);
        PlaceObstacle(building, record.Coordinate);
        return building;
    }

    public TQUnit MakeTutorialUnit(int monsterId, Vector2 gridPos, int index)
    {
        var unit = TQPoolManager.instance.Get<TQUnit>(walker, unitParent);
        unit.Init(monsterId);
        unit.Node.Position = grid.GridToWorld(gridPos);
        return playerUnits[$"{index}"] = unit;
    }

    public void MoveTutorialUnit(int monsterId, IList<TQGridNode> nodes) =>
        playerUnits.Values.FirstOrDefault(unit => unit.monster?.MonsterId == monsterId)?.Node.Get<TQCityUnit>()?.TutorialPath(nodes);
}
