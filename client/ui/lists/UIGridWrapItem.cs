using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>An item of a <see cref="UIGridWrapContent"/>: it knows the entry it shows and puts itself into that entry's cell.</summary>
public sealed class UIGridWrapItem : Component
{
    public int index;
    public UIGridWrapContent? grid;

    public Node trans => Node;

    public void Move(bool animated)
    {
        if (grid is null) CacheParentGrid();
        if (grid is null) return;
        var cell = new Vector3(grid.CellOf(index), 0);
        if (animated && Vector3.DistanceSquared(Node.Position, cell) > 0.001f)
        {
            SpringPosition.Begin(Node, cell, 10);
            return;
        }
        Node.Get<SpringPosition>()?.Enabled = false;
        Node.Position = cell;
    }

    public void ToggleTap(bool enabled) => Node.Get<Widget>()?.Touchable = enabled;

    public void CacheParentGrid() => grid = Node.GetAbove<UIGridWrapContent>();
}
