using System.Numerics;

namespace Engine;

public enum Arrangement { Horizontal, Vertical }

public enum GridSorting { None, ByName, ByX, ByY }

/// <summary>
/// Lays its children out in cells of one size, when it starts and whenever <see cref="Reposition"/> is called. The pivot tells
/// which point of the whole block stands at the grid's place: from the upper left corner it runs right and down.
/// </summary>
public class Grid : Control
{
    readonly List<Node> cells = [];

    public Vector2 Pivot { get; set; } = Pivots.TopLeft;

    /// <summary>Whether lines run across or down.</summary>
    public Arrangement Arrangement { get; set; }

    public float CellWidth { get; set; } = 100;
    public float CellHeight { get; set; } = 100;

    /// <summary>Cells in a line before the next one begins; 0 for a single line.</summary>
    public int MaxPerLine { get; set; }

    public GridSorting Sorting { get; set; }

    /// <summary>Children that are switched off get no cell.</summary>
    public bool HideInactive { get; set; } = true;

    /// <summary>Lets children glide to their new cells.</summary>
    public bool AnimateSmoothly { get; set; }

    /// <summary>Called after every layout.</summary>
    public Action? OnReposition { get; set; }

    /// <summary>Lays the children out.</summary>
    public virtual void Reposition()
    {
        GatherCells();
        var perLine = MaxPerLine > 0 ? MaxPerLine : Math.Max(1, cells.Count);
        var lines = (cells.Count + perLine - 1) / perLine;
        var isAcross = Arrangement == Arrangement.Horizontal;
        var inLine = Math.Min(perLine, cells.Count);
        var (columns, rows) = isAcross ? (inLine, lines) : (lines, inLine);
        var corner = new Vector2(-Pivot.X * columns * CellWidth, (1 - Pivot.Y) * rows * CellHeight);
        for (var i = 0; i < cells.Count; i++)
        {
            var (column, row) = isAcross ? (i % perLine, i / perLine) : (i / perLine, i % perLine);
            MoveTo(cells[i], corner + new Vector2((column + 0.5f) * CellWidth, -(row + 0.5f) * CellHeight));
        }
        Finish();
    }

    /// <summary>The children that get a cell, in their order.</summary>
    protected List<Node> GatherCells()
    {
        cells.Clear();
        foreach (var child in Node.Children)
            if (child.Active || !HideInactive) cells.Add(child);
        Sort(cells);
        return cells;
    }

    /// <summary>Orders the children before they are laid out; equal ones stay as they are.</summary>
    protected virtual void Sort(List<Node> children)
    {
        if (Sorting == GridSorting.None) return;
        var sorted = Sorting switch
        {
            GridSorting.ByName => children.OrderBy(child => child.Name, StringComparer.Ordinal),
            GridSorting.ByX => children.OrderBy(child => child.Position.X),
            _ => children.OrderByDescending(child => child.Position.Y),
        };
        var order = sorted.ToArray();
        children.Clear();
        children.AddRange(order);
    }

    /// <summary>Brings a child to its cell.</summary>
    protected void MoveTo(Node child, Vector2 place)
    {
        var target = new Vector3(place, child.Position.Z);
        if (AnimateSmoothly && IsRunning) SpringPosition.Begin(child, target, 15).UpdateScrollView = true;
        else child.Position = target;
    }

    /// <summary>Tells those who follow the layout that it is done.</summary>
    protected void Finish()
    {
        Node.GetAbove<ScrollView>()?.InvalidateBounds();
        OnReposition?.Invoke();
    }

    protected override void OnStart() => Reposition();
}
