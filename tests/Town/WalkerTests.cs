/*
 * Watches the walkers of the Stroll page frame by frame: that they keep apart, keep moving, leave
 * cells that get built over, cheer, and run where they are sent. Each test shows the page, which
 * fills the walkers list, then lets frames pass and compares positions or cells before and after.
 */
using System.Numerics;
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

public class WalkerTests : GameTest
{
    readonly List<TQCityUnit> walkers = [];

    static TQGridManager Grid => TQGridManager.instance!;

    /// <summary>
    /// Half a unit is added on x and z before the grid converts the point. All cell comparisons
    /// here go through this, so they share the same rounding.
    /// </summary>
    static Vector2 CellOf(TQCityUnit walker) => Grid.PointToGridCoords(walker.Node.Position + new Vector3(0.5f, 0, 0.5f));

    [Fact]
    public void A_crowd_neither_piles_up_nor_stands_still()
    {
        Show(Pages.Make("Stroll")).GetAllBelow(walkers);
        var walked = new float[walkers.Count];
        // 600 rounds of 6 frames. Distances are summed per round, so walking in a circle counts
        // although the walker ends where it began.
        for (var time = 0; time < 600; time++)
        {
            var before = walkers.ConvertAll(walker => walker.Node.Position);
            Robot.Frames(6);
            for (var i = 0; i < walkers.Count; i++) walked[i] += Vector3.Distance(before[i], walkers[i].Node.Position);
            // With j below i each pair is measured once and no walker is measured against itself.
            for (var i = 0; i < walkers.Count; i++)
                for (var j = 0; j < i; j++) Assert.InRange(Vector3.Distance(walkers[i].Node.Position, walkers[j].Node.Position), 0.5f, 100);
        }
        Assert.All(walked, way => Assert.True(way > 20));
    }

    [Fact]
    public void Whoever_is_built_over_leaps_aside_and_walks_on()
    {
        Show(Pages.Make("Stroll")).GetAllBelow(walkers);
        Robot.Run(2);
        var walker = walkers[0];
        var cell = CellOf(walker);
        // Fills the 5 by 5 cells around the walker, leaving out those beyond the grid. The nearest
        // cell outside is 3 away from the middle, hence the 3 in the last check.
        for (var x = -2; x <= 2; x++)
            for (var y = -2; y <= 2; y++)
                if (Grid.OnGrid((int)cell.X + x, (int)cell.Y + y)) Grid.ReadOnlyGrid[(int)cell.X + x, (int)cell.Y + y] = new TQBuilding();
        for (var i = 0; i < 200; i++)
        {
            Robot.Frames(3);
            Assert.All(walkers, each => Assert.True(Grid.IsWalkable(CellOf(each))));
        }
        Assert.InRange(Vector2.Distance(cell, CellOf(walker)), 3, 100);
    }

    [Fact]
    public void A_picked_walker_that_goes_out_of_sight_strolls_on_when_it_is_back()
    {
        Show(Pages.Make("Stroll")).GetAllBelow(walkers);
        Robot.Run(1);
        var walker = walkers[0];
        walker.Select();
        Robot.Run(1);
        var place = walker.Node.Position;
        walker.Node.Active = false;
        Robot.Frames(2);
        // Going out of sight must end the highlight of the selection; alpha is set to 1 on the
        // copy because only the tint matters.
        Assert.Equal(Color.White, walker.unit.sprite.Color with { A = 1 });
        walker.Node.Active = true;
        Robot.Run(6);
        Assert.NotEqual(place, walker.Node.Position);
    }

    [Fact]
    public void Everyone_rejoices_over_a_new_level_when_they_stand()
    {
        Show(Pages.Make("Stroll")).GetAllBelow(walkers);
        Robot.Run(1);
        TQActionManager.UI.OnLevelUp?.Invoke();
        var glad = new HashSet<TQCityUnit>();
        // Walkers cheer at different moments, so the set gathers whoever is seen cheering at each
        // look, for at most 200 looks.
        for (var i = 0; i < 200 && glad.Count < walkers.Count; i++)
        {
            Robot.Frames(20);
            glad.UnionWith(walkers.Where(walker => walker.unit.sprite.Animator.State == "CheerNearLeft"));
        }
        Assert.Equal(walkers.Count, glad.Count);
    }

    [Fact]
    public void Sent_somewhere_it_runs_there_without_a_jump()
    {
        Show(Pages.Make("Stroll")).GetAllBelow(walkers);
        Robot.Run(4.3f);
        foreach (var walker in walkers)
        {
            var cell = CellOf(walker);
            // The goal is the cell mirrored through the grid: from (5, 8) it is (20, 17).
            var end = new TQGridNode(25 - cell.X, 25 - cell.Y);
            walker.UserClickMoveTo(end);
            for (var frames = 0; walker.rushing && CellOf(walker) != end.pos; frames++)
            {
                var before = walker.Node.Position;
                Robot.Frames(1);
                // A longer step within one frame would be a jump; the limit of 1000 frames ends a
                // run that never arrives.
                Assert.InRange(Vector3.Distance(before, walker.Node.Position), 0, 0.15f);
                Assert.True(frames < 1000);
            }
            Assert.Equal(end.pos, CellOf(walker));
        }
    }
}
