/*
 * Builds a popup around a grid that gets its rows through two callbacks: MakeRow builds a row
 * without content, and Fill writes the name and icon of an index into it. A Loader beside the grid
 * sets it going with ReloadGrid.
 */
using Engine;

namespace Brindlecove.App;

/// <summary>Ten thousand rows in a popup.</summary>
public static class LongList
{
    public const int Rows = 10_000;

    static readonly string[] names = [.. Enumerable.Range(0, Rows).Select(i => $"Row {i}")];
    static readonly string[] icons = ["speedup1", "speedup2", "speedup3", "sandwich", "soup"];

    public static PopupWindow Make()
    {
        var grid = new UIGridWrapContent { itemSize = new(536, 96), maxIndex = Rows - 1, onCreateGridItem = MakeRow, onInitializeItem = Fill };
        var bar = new ScrollBar("scrolltrack", "scrollthumb") { Right = 32, Top = 56, Bottom = 32, Width = 20 };
        var view = new ScrollView { Name = "Rows", Left = 32, Right = 68, Top = 56, Bottom = 32, VerticalBar = bar, Children = { new Node("Grid") { Components = { grid, new Loader() } } } };
        return new PopupWindow("Ten Thousand", PopupWindow.Medium) { Children = { view, bar } };
    }

    static Node MakeRow() => new ListRow("", "", "soup") { Children = { new MenuButton("green", "Use") { Size = new(128, 56), Right = 16 } } }.Node;

    /// <summary>
    /// Whatever differs between rows has to be set here, since MakeRow knows no index. Index 7 gets
    /// "Row 7" and icon 7 % 5 = 2, speedup3.
    /// </summary>
    static void Fill(Node item, int index)
    {
        var row = item.Get<ListRow>()!;
        row.Name = row.Title.Text = names[index];
        row.Icon.SpriteName = icons[index % icons.Length];
    }

    sealed class Loader : Component
    {
        protected override void OnStart() => Node.Get<UIGridWrapContent>()!.ReloadGrid();
    }
}
