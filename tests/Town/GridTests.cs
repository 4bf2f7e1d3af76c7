/*
 * Checks the grid's arithmetic and the searches that rest on it: snapping, free space, walking
 * routes and the way from screen to cell. xUnit makes a new instance for each case, so a test may
 * block cells without disturbing another.
 */
using System.Numerics;
using Brindlecove;

namespace Brindlecove.Tests;

public class GridTests : GameTest
{
    readonly TQGridManager grid;

    public GridTests() => grid = Show(TownScene.Make()).GetBelow<TQGridManager>()!;

    /// <summary>
    /// A cell is 0.970385 wide. An even footprint centres on a line between cells, 5 * 0.970385 =
    /// 4.851923, and an odd one in the middle of a cell, 5.5 * 0.970385 = 5.337115.
    /// </summary>
    [Theory]
    [InlineData(2, 5.0f, 4.851923f)]
    [InlineData(3, 5.0f, 5.337115f)]
    [InlineData(2, 0.2f, 0.970385f)]
    [InlineData(2, 25.0f, 24.259615f)]
    [InlineData(0, 3.0f, 2.911154f)]
    [InlineData(0, -1f, 0f)]
    [InlineData(0, 30f, 25.23f)]
    public void A_footprint_snaps_to_whole_cells(int size, float at, float snapped) => Assert.Equal(snapped, grid.SnapDimension(at, size), 1e-4f);

    /// <summary>
    /// Places outside the grid fall into the nearest edge cell, 0 or 25.
    /// </summary>
    [Theory]
    [InlineData(-0.4f, 0)]
    [InlineData(0.97f, 0)]
    [InlineData(0.98f, 1)]
    [InlineData(30f, 25)]
    public void A_place_lies_in_a_cell(float x, int cell) => Assert.Equal(cell, (int)grid.PointToGridCoords(new Vector3(x, 0, 0)).X);

    [Fact]
    public void Roads_can_be_walked_on_but_not_built_on()
    {
        Assert.True(grid.IsWalkable(3, 7) && !grid.IsOpen(3, 7));
        Assert.False(grid.HasSpaceForBuilding(3, 3, 1, 1));
        Assert.True(grid.HasSpaceForBuilding(2, 2, 1, 1));
        Assert.False(grid.HasSpaceForBuilding(2, 2, 25, 25));
    }

    [Fact]
    public void The_last_free_place_is_found_from_everywhere()
    {
        // Leaves just the four cells from (9, 4) to (10, 5) open, which fits a 2 by 2 footprint
        // and nothing larger.
        for (var x = 0; x < grid.gridSize; x++)
            for (var y = 0; y < grid.gridSize; y++)
                if ((x, y) is not ((9 or 10), (4 or 5))) grid.BlockSpace(x, y);
        foreach (var start in (TQGridNode[])[new(9, 4), new(0, 0), new(25, 25), new(9, 25), new(25, 4), new(0, 4), new(9, 0)])
            Assert.Equal(new Vector2(9, 4), TQBuildingManager.FindSpaceInRange(2, 2, start)?.pos);
        Assert.Null(TQBuildingManager.FindSpaceInRange(3, 3, new(9, 4)));
    }

    [Fact]
    public void A_way_leads_around_what_stands_there()
    {
        foreach (var y in Enumerable.Range(0, 25)) grid.ReadOnlyGrid[10, y] = new TQBuilding();
        var walker = Show(TownScene.MakeWalker()).Get<TQCityUnit>()!;
        var way = walker.PlanPath(new(9, 0), new(11, 0))!.Select(node => node.pos).ToList();
        // The wall leaves a gap only at y = 25: 25 steps up, 2 across and 25 back make 52 steps,
        // or 53 nodes with the start.
        Assert.Equal((new Vector2(9, 0), new Vector2(11, 0), 53), (way[0], way[^1], way.Count));
        Assert.All(way.Zip(way.Skip(1)), step => Assert.Equal(1, Vector2.Distance(step.First, step.Second)));
        grid.ReadOnlyGrid[10, 25] = new TQBuilding();
        Assert.Null(walker.PlanPath(new(9, 0), new(11, 0)));
    }

    [Fact]
    public void A_cell_in_the_middle_of_the_screen_is_found_from_there()
    {
        var cell = new Vector2(17, 6);
        var pixel = grid.cityCamera!.ToScreen(grid.GridToWorld(cell, gridOffset: true));
        Assert.Equal(cell, grid.ScreenToPoint(pixel).pos);
    }
}
