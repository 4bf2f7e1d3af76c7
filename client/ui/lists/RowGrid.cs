using Engine;

namespace Brindlecove;

/// <summary>
/// A list whose rows stand side by side where there is room: as many as are wide enough, and all as wide as that leaves them.
/// After rows came or went, <see cref="Reposition"/>.
/// </summary>
public sealed class RowGrid : Widget
{
    readonly float narrowest, gap;
    readonly Grid grid;
    readonly ScrollList list = new() { Inset = 0 };

    public RowGrid(float narrowest, float height, float gap = 10)
    {
        (this.narrowest, this.gap) = (narrowest, gap);
        grid = new Grid { CellHeight = height + gap };
        list.Children.Add(grid);
        base.Children.Add(list);
    }

    public new NodeChildren Children => grid.Children;

    /// <summary>Where rows from a pool go.</summary>
    public Node List => grid.Node;

    public ScrollView View => list.View;

    public void Reposition()
    {
        if (Width <= ScrollList.BarRoom) return;
        // Where all are seen at once there is no bar, and they have its room.
        View.Right = Divide(Width) <= Height ? 0 : ScrollList.BarRoom;
        if (View.Right > 0) Divide(Width - ScrollList.BarRoom);
        foreach (var row in grid.Node.Children)
            if (row.Get<Widget>() is { } widget) widget.Width = grid.CellWidth - gap;
        grid.Reposition();
        list.Content.Reposition();
        View.FitContent();
    }

    protected override void OnResize() => Reposition();

    /// <summary>Chooses how many stand side by side, and tells how high all of them are.</summary>
    float Divide(float room)
    {
        grid.MaxPerLine = Math.Max(1, (int)((room + gap) / (narrowest + gap)));
        grid.CellWidth = (room + gap) / grid.MaxPerLine;
        var rows = grid.Node.Children.Count(static row => row.Active);
        return (rows + grid.MaxPerLine - 1) / grid.MaxPerLine * grid.CellHeight - gap;
    }
}
