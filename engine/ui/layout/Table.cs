using System.Numerics;

namespace Engine;

/// <summary>Lays its children out one after another, each with the room its widgets take; rows run down from the table's place.</summary>
public class Table : Control
{
    /// <summary>How many stand side by side before the next row begins.</summary>
    public int Columns { get; set; } = 1;

    /// <summary>Room around each child.</summary>
    public Vector2 Padding { get; set; }

    /// <summary>Rows run up instead.</summary>
    public bool RunsUp { get; set; }

    public bool HideInactive { get; set; } = true;

    /// <summary>Called after every layout.</summary>
    public Action? OnReposition { get; set; }

    public virtual void Reposition()
    {
        var widths = ColumnWidths();
        var (column, x, y, rowHeight) = (0, 0f, 0f, 0f);
        foreach (var child in Node.Children)
        {
            if (!Counts(child)) continue;
            var box = child.BoundsOfWidgets() ?? default;
            var top = RunsUp ? y + Padding.Y + box.Height : y - Padding.Y;
            child.Place = new Vector2(x + Padding.X - box.X, top - box.Top);
            rowHeight = Math.Max(rowHeight, box.Height + 2 * Padding.Y);
            x += widths[column];
            if (++column < widths.Length) continue;
            (column, x, y, rowHeight) = (0, 0, y + (RunsUp ? rowHeight : -rowHeight), 0);
        }
        Node.GetAbove<ScrollView>()?.InvalidateBounds();
        OnReposition?.Invoke();
    }

    protected override void OnStart() => Reposition();

    float[] ColumnWidths()
    {
        var widths = new float[Math.Max(1, Columns)];
        var column = 0;
        foreach (var child in Node.Children)
        {
            if (!Counts(child)) continue;
            widths[column] = Math.Max(widths[column], (child.BoundsOfWidgets()?.Width ?? 0) + 2 * Padding.X);
            column = (column + 1) % widths.Length;
        }
        return widths;
    }

    bool Counts(Node child) => child.Active || !HideInactive;
}
