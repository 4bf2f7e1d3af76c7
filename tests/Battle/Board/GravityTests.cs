namespace Brindlecove.Tests;

/// <summary>Where gems come to rest before new ones arrive. Rows from the top; [1] is locked, . is empty, O a hole and o one that gems pass.</summary>
public class GravityTests
{
    [Theory]
    [InlineData("[4] 1 [5] / . [2] . / 3 0 1 / 0 4 2", "[4] . [5] / . [2] 1 / 3 0 1 / 0 4 2")] // to the right, where both sides are open
    [InlineData("[4] 1 [5] / . [2] 0 / 3 0 1 / 0 4 2", "[4] . [5] / 1 [2] 0 / 3 0 1 / 0 4 2")] // to the left when the right is taken
    [InlineData("0 1 2 / . [3] . / 3 0 1", ". 1 . / 0 [3] 2 / 3 0 1")] // whoever is above goes first
    [InlineData("1 2 3 / o O 4 / . . .", ". 2 . / o O . / 1 3 4")] // under a hole from the side
    public void Gems_fall_to_their_places(string before, string after)
    {
        var rows = before.Split(" / ").Select(row => row.Split(' ')).Reverse().ToArray();
        var cells = new Cells(rows[0].Length, rows.Length);
        for (var y = 0; y < cells.Height; y++)
            for (var x = 0; x < cells.Width; x++)
                if (rows[y][x] is not "." and var sign)
                    cells.Place(new Gem(0) { Color = sign.Trim('[', ']')[0] - '0', IsLocked = sign[0] == '[', IsHole = sign is "o" or "O", IsPassable = sign == "o" }, x, y);
        new Gravity(cells).Settle(_ => null, []);
        Assert.Equal(after, string.Join(" / ", Enumerable.Range(0, cells.Height).Reverse().Select(y => string.Join(' ', Enumerable.Range(0, cells.Width).Select(x => Sign(cells[x, y]))))));
    }

    static string Sign(Gem? gem) => gem switch
    {
        null => ".",
        { IsHole: true } => gem.IsPassable ? "o" : "O",
        { IsLocked: true } => $"[{gem.Color}]",
        _ => $"{gem.Color}",
    };
}
