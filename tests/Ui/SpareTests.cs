/*
 * Checks three separate pieces: a photo of the world that fades out, ripples that are used again,
 * and a grid that sorts its cards. The first is judged by the colour of a single pixel, the others
 * by the nodes they leave in the tree.
 */
using Brindlecove.App;
using Engine;
using SkiaSharp;

namespace Brindlecove.Tests;

public class SpareTests : GameTest
{
    [Fact]
    public void A_photo_of_the_world_fades_before_it()
    {
        var tree = new Node("Tree") { Components = { new WorldSprite("tree") } };
        var photo = new TQSnapshot();
        Show(new Node { Children = { new Node("Camera") { Position = new(0, 0, -10), Components = { new Camera { Size = 3.2f } } }, tree, new Panel { Children = { photo } } } });
        var whole = Green();
        Assert.NotEqual(0, whole);
        photo.Snap();
        Assert.InRange(Green(), 1, whole);
        // With the tree gone, any green left comes from the photo. After 12 frames it is about
        // half faded, after 20 more it is gone.
        tree.Active = false;
        Robot.Frames(12);
        Assert.InRange(Green(), whole / 4, whole * 3 / 4);
        Robot.Frames(20);
        Assert.Equal(0, Green());
    }

    static int Green()
    {
        // One pixel is enough, a little above the middle where the tree is painted.
        using var picture = SKBitmap.FromImage(Robot.Stage.Capture());
        return picture.GetPixel(Screen.Width / 2, Screen.Height / 2 - 40).Green;
    }

    [Fact]
    public void Ripples_follow_one_another_and_come_again()
    {
        var maker = new TQWaveMaker { wave = new(static () => new Sprite("tree") { Components = { new TQWave() } }.Node), timeBetweenWaves = 0.5f, timeForWaves = 1 };
        Show(new Panel { Children = { new Widget { Components = { maker } } } }.Node);
        Robot.Run(5);
        // A ripple lasts 1 second and a new one starts each 0.5, so two are alive, or three at the
        // turn.
        Assert.InRange(maker.Node.Children.Count(static wave => wave.IsLive), 2, 3);
        // This counts the dead ones too. In 5 seconds about ten ripples have started, so the old
        // nodes must be used again.
        Assert.InRange(maker.Node.Children.Count(), 2, 3);
    }

    [Fact]
    public void Zindles_are_ordered_by_health_or_attack()
    {
        SamplePlayer.Make();
        var zindles = TQMonsterManager.instance!.userMonsters.Take(6).ToList();
        var grid = new TQMiniJobGoonGrid { CellWidth = 200 };
        Show(new Panel { Children = { grid } }.Node);
        foreach (var zindle in zindles) TQMobsterGrid.GetNewGoonCard(zindle, GoonCardMode.SELL, grid.Node);
        Check(TQMiniJobGoonGrid.SortingMode.ATK, [.. zindles.OrderByDescending(zindle => zindle.totalDamage)]);
        // Choosing the same order again turns it round; choosing another one, as with HP next,
        // starts from the highest.
        Check(TQMiniJobGoonGrid.SortingMode.ATK, [.. zindles.OrderBy(zindle => zindle.totalDamage)]);
        Check(TQMiniJobGoonGrid.SortingMode.HP, [.. zindles.OrderByDescending(zindle => zindle.currHP)]);

        void Check(TQMiniJobGoonGrid.SortingMode mode, List<PZMonster> order)
        {
            grid.SetMode(mode);
            // The order is read from where the cards stand, not from their order among the
            // children, which sorting need not change.
            Assert.Equal(order, grid.Node.Children.OrderBy(card => card.Place.X).Select(card => card.Get<TQGoonCard>()!.monster!));
        }
    }
}
