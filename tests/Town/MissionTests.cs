/*
 * Tests how mission maps are read, how walkers move on them and how road pieces are labelled. The
 * reading test writes its own maps with Write, which also points Resources.Folder at a temporary
 * folder. That setting is shared, so Dispose puts the old folder back after each test.
 */
using System.IO.Compression;
using System.Numerics;
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

public class MissionTests : GameTest
{
    readonly DirectoryInfo maps = Directory.CreateTempSubdirectory("brindlecove-maps-");
    /// <summary>
    /// Read when the test object is made, before Write can change the folder.
    /// </summary>
    readonly string shipped = Resources.Folder;

    public override void Dispose()
    {
        Resources.Folder = shipped;
        maps.Delete(recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Only_the_lowest_bit_of_the_walkable_layer_makes_a_cell_walkable()
    {
        // The scene is made while the shipped folder is still set; after Write, only the test's
        // own maps can be found.
        var grid = Show(TownScene.Make()).GetBelow<TQGridManager>()!;
        var (words, other) = (new uint[26 * 26], new uint[26 * 26]);
        Array.Fill(other, 1u);
        (words[0], words[1], words[2], words[^1]) = (1, 2, 0x80000000, 3);
        // The layer in small letters is all ones, so taking it by mistake would make all 676 cells
        // walkable. Of the other, only 1 and 3 have the lowest bit. They stand first and last, and
        // the grid counts backwards: index 0 is cell 25,25 and index 675 is 0,0.
        Write("FarAway.tmx", ("walkable", other), ("Walkable", words));
        // Folder, space and ending are dropped from the name, so this finds FarAway.tmx.
        grid.InitMission("maps/Far Away.txt");
        Assert.Equal([new Vector2(25, 25), Vector2.Zero], grid.walkableSpaces.Select(space => space.pos));
        Write("Nowhere.tmx", ("Ground", other));
        Assert.Throws<InvalidDataException>(() => grid.InitMission("Nowhere"));
        Assert.Throws<FileNotFoundException>(() => grid.InitMission("Unknown"));
    }

    [Fact]
    public void Walkers_keep_to_the_ways_of_a_mission()
    {
        var page = Show(Pages.Make("Mission"));
        var (grid, walkers) = (TQGridManager.instance!, new List<TQCityUnit>());
        page.GetAllBelow(walkers);
        // The check on all walkers would pass without any.
        Assert.NotEmpty(walkers);
        for (var i = 0; i < 200; i++)
        {
            Robot.Frames(6);
            Assert.All(walkers, walker => Assert.True(grid.IsWalkable(grid.PointToGridCoords(walker.Node.Position + new Vector3(0.5f, 0, 0.5f)))));
        }
        page.Destroy();
        Assert.Equal(CityType.PLAYER, TQWhiteboard.currCityType);
    }

    [Fact]
    public void Each_piece_of_road_tells_its_cell_once()
    {
        var labels = new List<Label>();
        Show(Pages.Make("Roads")).Find("Marks")!.GetAllBelow(labels);
        // Five lines of 26 cells in two directions make 260; the 25 crossings belong to both and
        // count once, which leaves 235, and one further text makes 236.
        Assert.Equal(5 * 26 * 2 - 25 + 1, labels.Select(label => label.Text).Distinct().Count());
        Assert.Contains("3,12", labels.Select(label => label.Text));
    }

    // Long lines are broken, as map editors do.
    void Write(string file, params (string Name, uint[] Cells)[] layers)
    {
        using var text = new StringWriter();
        foreach (var (name, cells) in layers)
        {
            using var bytes = new MemoryStream();
            // The packer must be closed before the bytes are taken, or the end of the packed data
            // would be missing.
            using (var packed = new ZLibStream(bytes, CompressionLevel.Optimal))
                foreach (var cell in cells) packed.Write(BitConverter.GetBytes(cell));
            text.Write($"<layer name=\"{name}\"><data>\n  {Convert.ToBase64String(bytes.ToArray(), Base64FormattingOptions.InsertLineBreaks)}\n</data></layer>");
        }
        File.WriteAllText(Path.Combine(maps.FullName, file), $"<map>{text}</map>");
        Resources.Folder = maps.FullName;
    }
}
