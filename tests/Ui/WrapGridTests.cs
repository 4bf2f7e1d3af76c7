/*
 * Tests a wrapping grid inside a 300 by 200 scroll view, where 100 by 50 cells give three columns
 * and four visible rows. The constructor wires the grid's callbacks to count created items and
 * record which index each one was last given, then shows the view. Tests call Load first, then
 * scroll or edit the list and compare the grid's items with those records.
 */
using System.Numerics;
using Engine;

namespace Brindlecove.Tests;

public class WrapGridTests : UiFixture
{
    readonly UIGridWrapContent grid = new() { itemSize = new(100, 50) };
    readonly ScrollView view;
    /// <summary>
    /// Overwritten whenever the grid initializes an item again, so a reused node maps to its latest
    /// index.
    /// </summary>
    readonly Dictionary<Node, int> shown = [];
    int made;

    public WrapGridTests()
    {
        GameState.Reset();
        grid.onCreateGridItem = () =>
        {
            made++;
            return new Widget { Size = new(100, 50) }.Node;
        };
        grid.onInitializeItem = (item, index) => shown[item] = index;
        view = new ScrollView { Size = new(300, 200), Place = new(-150, 100), Children = { new Node("Grid") { Components = { grid } } } };
        Show(view);
    }

    /// <summary>
    /// maxIndex is inclusive, hence count - 1, and is set before the reload that relies on it.
    /// </summary>
    void Load(int count)
    {
        grid.maxIndex = count - 1;
        grid.ReloadGrid();
        Step(times: 2);
    }

    /// <summary>The indices at the places of the view, cell by cell; each item must stand in its own cell and show its own data.</summary>
    string Seen()
    {
        var cells = new SortedDictionary<int, string>();
        foreach (var item in grid.Items)
        {
            Assert.Equal(new Vector2(100 * (item.index % 3), -50 * (item.index / 3)), item.Node.Place);
            Assert.Equal(item.index, shown[item.Node]);
            var place = ((Widget)item.Node.Components[0]).ToScreen(default);
            // Items outside the view's height are skipped. A point at (0, 25) gives row 1, column
            // 1, so key 4; two items in one cell make Add throw.
            if (MathF.Abs(place.Y) < 100) cells.Add((int)((100 - place.Y) / 50) * 3 + (int)((place.X + 150) / 100), $"{item.index}");
        }
        return string.Join(" ", cells.Values);
    }

    [Fact]
    public void Few_entries_need_few_items()
    {
        Load(7);
        Assert.Equal((3, 3, 7, 7), (grid.columns, grid.rows, grid.Items.Count, made));
        Load(2);
        Assert.Equal(2, grid.Items.Count);
    }

    [Fact]
    public void Items_come_round_wherever_the_list_is_scrolled_to()
    {
        Load(100);
        Assert.Equal("0 1 2 3 4 5 6 7 8 9 10 11", Seen());
        foreach (var (row, first) in new[] { (1, 3), (4, 12), (29, 87), (30, 90), (2, 6), (0, 0) })
        {
            // Subtracting the current position makes each row an absolute target, so jumps can go
            // either way.
            view.MoveBy(new(0, row * 50 - view.Node.Place.Y + 100));
            Step();
            Assert.Equal(string.Join(" ", Enumerable.Range(first, 12).Where(index => index < 100)), Seen());
        }
        // Six rows of three served every jump, so scrolling reused items instead of creating more.
        Assert.Equal(18, made);
    }

    [Fact]
    public void The_list_ends_where_its_data_ends()
    {
        Load(100);
        view.SetDragAmount(new(0, 1));
        Step();
        // Entry 99 stands alone in row 33, so the last four rows start at 90.
        Assert.Equal("90 91 92 93 94 95 96 97 98 99", Seen());
    }

    [Fact]
    public void An_entry_that_goes_lets_the_others_close_up()
    {
        Load(100);
        var first = grid.GetItemAtIndex(0)!.Node;
        grid.RemoveItemNew(first, animated: false);
        first.Destroy();
        // The count stays at 18 because another entry fills the freed slot.
        Assert.Equal((98, 18, 17), (grid.maxIndex, grid.Items.Count, grid.GetFirstOrLastItemIndex(first: false)));
        Assert.Equal(Enumerable.Range(0, 18), grid.Items.Select(item => item.index).Order());
    }

    [Fact]
    public void An_entry_that_comes_gets_its_place_or_waits_beyond_the_end()
    {
        Load(100);
        var pooled = new List<Node>();
        grid.onPoolGridItem = pooled.Add;
        var far = grid.onCreateGridItem!();
        // Items cover indices 0 to 17, so 19 goes to the pool while maxIndex still grows.
        grid.AddItemNew(far, 19, animated: false);
        Assert.Equal((far, 100), (pooled.Single(), grid.maxIndex));
        grid.AddItemNew(grid.onCreateGridItem(), 4, animated: false);
        Assert.Equal((101, 18, 2), (grid.maxIndex, grid.Items.Count, pooled.Count));
        Assert.Equal(18, grid.Items.Select(item => item.index).Distinct().Count());
        Assert.NotNull(grid.GetItemAtIndex(4));
    }
}
