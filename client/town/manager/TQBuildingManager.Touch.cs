using System.Numerics;
using Engine;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

// What the player's finger does in town: it picks, drags, collects, and sends the first Zindle of the team somewhere.
public sealed partial class TQBuildingManager
{
    TQISelectable? _selected;

    /// <summary>What the present drag moves: the picked building, or the camera.</summary>
    TQIPlaceable? _target;

    /// <summary>The building that is picked, if it is one.</summary>
    public TQBuilding? selectedBuilding => _selected as TQBuilding;

    void OnTap(TCKTouchData touch)
    {
        if (hoveringToBuild is not null || TQWhiteboard.currSceneType != SceneType.CITY) return;
        var hit = SelectSomethingFromScreen(touch.pos);
        if (TQTutorialManager.instance is { UiBlock: true } tutorial && !tutorial.TakesTap(hit?.Node)) return;
        if (IconAt(touch.pos) is { } ready) ready.OnLoadIconClicked();
        else if (hit?.Node.Get<TQBuilding>() is { } building) SetSelectedBuilding(building);
        else if (hit?.Node.Get<TQCityUnit>() is { } unit) SetSelectedUnit(unit);
        else if (hit?.Node.Get<TQStaticBuilding>() is { } house) house.OnClick();
        else if (hit is null)
        {
            if (_selected is not null) TQSoundManager.instance?.PlayOneShot(TQSoundManager.clickDeselect);
            FullDeselect();
            SendFirstZindle(touch.pos);
        }
    }

    void SendFirstZindle(Vector2 point)
    {
        var cell = grid.PointToGridCoords(grid.ScreenToGround(point, withinGrid: false));
        foreach (var zindle in TQMonsterManager.instance?.userTeam ?? [])
            if (zindle is not null && playerUnits.TryGetValue(zindle.monsterUUID, out var unit))
            {
                unit.Node.Get<TQCityUnit>()?.UserClickMoveTo(new TQGridNode(cell, Direction.NORTH));
                return;
            }
    }

    void OnStartHold(TCKTouchData touch)
    {
        if (TQTutorialManager.IsOn) return;
        if (IconAt(touch.pos) is null && SelectBuildingFromScreen(touch.pos) is { } building)
        {
            if (building != _selected) SetSelectedBuilding(building);
            _target = building.selected ? building : null;
        }
        if (_selected is null || _target is null) _target = cam;
    }

    // A slow tap is a tap as well. A building has been picked by now.
    void OnReleaseHold(TCKTouchData touch)
    {
        if (touch.isShared) return;
        if (IconAt(touch.pos) is not null || SelectSomethingFromScreen(touch.pos)?.Node.Get<TQBuilding>() is null) OnTap(touch);
    }

    void OnStartDrag(TCKTouchData touch)
    {
        if (TQTutorialManager.IsOn) return;
        var building = SelectBuildingFromScreen(touch._initialPos);
        _target = building is { locallyOwned: true, selected: true } ? building : cam;
        if (_target == building) TQActionManager.Town.OnBuildingDragStart?.Invoke();
    }

    void OnDrag(TCKTouchData touch)
    {
        if (TQSceneManager.instance is not { cityState: false }) _target?.MoveRelative(touch);
    }

    void OnReleaseDrag(TCKTouchData touch)
    {
        if (_target is not TQBuilding building) return;
        building.Drop();
        TQActionManager.Town.OnBuildingDragEnd?.Invoke();
    }

    /// <summary>What a finger on the screen touches in the town; none on the bare ground.</summary>
    static Collider? SelectSomethingFromScreen(Vector2 point)
    {
        var sight = grid.cityCamera!.Through(point);
        return Collider.Cast(sight, 1 << TQBuilding.LiftedLayer)?.Collider ?? SignAt(point)?.box ?? Collider.Cast(sight)?.Collider ?? ArrowAt(point)?.box;
    }

    // The arrow that tells of a next level reaches out over the ground.
    static TQBuilding? ArrowAt(Vector2 point)
    {
        foreach (var building in instance!.buildings.Values)
            if (building.upgradeSign.Node.IsLive && TQBuilding.IsAt(building.upgradeSign, point)) return building;
        return null;
    }

    // Signs lie over everything, also over the houses behind.
    static TQBuilding? SignAt(Vector2 point)
    {
        foreach (var building in instance!.buildings.Values)
            if (building.IsSignAt(point)) return building;
        foreach (var obstacle in instance.obstacles)
            if (obstacle.IsSignAt(point)) return obstacle;
        return null;
    }

    /// <summary>While a building from the shop is being placed there is no other one.</summary>
    TQBuilding? SelectBuildingFromScreen(Vector2 point)
    {
        var building = SelectSomethingFromScreen(point)?.Node.Get<TQBuilding>();
        return hoveringToBuild is null || building == hoveringToBuild ? building : null;
    }

    TQBuilding? IconAt(Vector2 point)
    {
        foreach (var building in buildings.Values)
            if (building.OnLockIconClicked is not null && building.IsIconAt(point)) return building;
        return null;
    }

    public void SetSelectedBuilding(TQBuilding building)
    {
        Deselect();
        building.Select();
        _selected = building.selected ? building : null;
        if (building is { selected: true, isHovering: false }) cam.Uncover(building.trans.WorldPosition);
        // One that was only collected from is not picked, and the one before no longer is.
        TQActionManager.Town.OnBuildingSelect?.Invoke(selectedBuilding);
    }

    public void SetSelectedUnit(TQCityUnit unit)
    {
        FullDeselect();
        _selected = unit;
        unit.Select();
    }

    /// <summary>Nothing is picked any more. A building that was moved settles.</summary>
    public void Deselect()
    {
        if (_selected is { } last)
        {
            last.Deselect();
            if (last is TQBuilding) TQActionManager.Town.PlaceBuilding?.Invoke();
            (_selected, _target) = (null, null);
            if (cam.Node.IsLive) cam.Uncover();
        }
    }

    /// <summary>The same, and everyone is told.</summary>
    public void FullDeselect()
    {
        Deselect();
        TQActionManager.Town.OnBuildingSelect?.Invoke(null);
    }

    void OnPlace() => _selected = null;
}
