/*
 * Lays one tile per cell under a building when it is selected, hidden at first. A drag shows and
 * colours them, its end hides them, and deselecting or disabling gives them back to the pool. The
 * list of tiles doubles as the sign that an owned building is selected.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Shows under a building that is being moved which of its cells are free. Under one that is not bought yet it always does.</summary>
public sealed class TQPlacementGrid(TQBuilding building) : Component
{
    static readonly TQPrefab tile = new(static () => new Node("Tile") { Components = { new WorldSprite { Nearer = TQBuilding.MarksNearer + 1 } } });

    readonly List<WorldSprite> tiles = [];
    bool dragging;

    protected override void OnCreate()
    {
        building.OnSelect += OnBuildingSelect;
        building.OnDeselect += OnBuildingDeselect;
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Town.OnBuildingDragStart, OnDragStart);
        Hear(ref TQActionManager.Town.OnBuildingDragEnd, OnDragEnd);
    }

    protected override void OnDisable() => OnBuildingDeselect();

    void OnBuildingSelect()
    {
        // Clears first, so that selecting twice does not lay two sets of tiles.
        OnBuildingDeselect();
        if (!building.locallyOwned) return;
        var cell = TQGridManager.instance!.spaceSize;
        for (var a = 0; a < building.width; a++)
            for (var b = 0; b < building.length; b++)
            {
                var sprite = TQPoolManager.instance.Get<WorldSprite>(tile, building.looks);
                // Centres the tiles on the building: a width of 3 gives -1, 0 and 1, a width of 2
                // gives -0.5 and 0.5, each times the cell size.
                sprite.Node.Position = new Vector3(a - (building.width - 1) / 2f, 0, b - (building.length - 1) / 2f) * cell;
                sprite.Node.Active = false;
                tiles.Add(sprite);
            }
    }

    /// <summary>Also called for a building that has just been taken from the shop.</summary>
    public void OnDragStart()
    {
        // The drag event belongs to the whole town. A grid without tiles is not the one meant, and
        // a repeated start changes nothing.
        if (tiles.Count == 0 || dragging) return;
        dragging = true;
        building.Lift(true);
        building.signs.Active = building.isHovering;
        foreach (var sprite in tiles) sprite.Node.Active = true;
        UpdateSprites();
    }

    /// <summary>
    /// Colours go by where the tiles are at the moment of the call, so it has to be called again
    /// after the building has moved.
    /// </summary>
    public void UpdateSprites()
    {
        var grid = TQGridManager.instance!;
        foreach (var sprite in tiles)
            sprite.SpriteName = grid.IsOpen(grid.PointToGridCoords(sprite.Node.WorldPosition)) ? "greentile" : "redtile";
    }

    void OnDragEnd()
    {
        // A hovering building keeps its tiles and stays in the dragging state when the finger lets
        // go.
        if (!dragging || building.isHovering) return;
        dragging = false;
        building.signs.Active = true;
        foreach (var sprite in tiles) sprite.Node.Active = false;
    }

    void OnBuildingDeselect()
    {
        foreach (var sprite in tiles) sprite.Pool();
        // Emptied at once, since pooled sprites may be handed to another user.
        tiles.Clear();
        dragging = false;
        building.signs.Active = true;
    }
}
