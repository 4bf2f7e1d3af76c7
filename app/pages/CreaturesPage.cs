/*
 * Lays out creatures in a fixed set of moves, so that they can be compared at a glance. Make takes
 * up to 24 names from the sorted recipe files and gives each a row of figures with its card at the
 * end; Moves shows a single creature much larger. Both go through the columns table and let Show
 * build each figure, fit it to its cell and set its animator.
 */
using System.Numerics;
using Engine;

namespace Brindlecove.App;

/// <summary>Every creature in every move, seen from both sides, and its portrait: a row each, page by page of the alphabet.</summary>
static class CreaturesPage
{
    /// <summary>
    /// Switch names the animator value that is set to true, and null leaves the creature idle. The
    /// position in this list is also the column on the page.
    /// </summary>
    static readonly (string Name, string? Switch, bool Far)[] columns =
    [
        ("Idle", null, false), ("Idle", null, true), ("Run", "Running", false), ("Run", "Running", true),
        ("Attack", "Attack", false), ("Flinch", "Flinch", false), ("Defeat", "Defeat", false), ("Joy", "Joy", false), ("Tired", "Tired", false),
    ];

    /// <summary>
    /// The number is the index of the page's first creature, in steps of 24 to match the loops
    /// below.
    /// </summary>
    [Page("Creatures", 0), Page("Creatures2", 24), Page("Creatures3", 48), Page("Creatures4", 72), Page("Creatures5", 96), Page("Creatures6", 120)]
    public static Node Make(int first)
    {
        var page = new Node("Creatures") { Components = { new Panel(), new ColorBox { Width = 4000, Height = 640, Color = Color.Hex(0x8ed85a) } } };
        // The file system promises no order, so the names are sorted to keep each creature on the
        // same page. If first lies beyond the last name, the page stays empty.
        var ids = Directory.GetFiles(Path.Combine(Resources.Folder, "creatures", "recipes")).Select(file => Path.GetFileNameWithoutExtension(file)!).Order().ToList();
        for (var i = 0; i < 24 && first + i < ids.Count; i++)
            for (var column = 0; column < columns.Length; column++)
                page.Children.Add(Show(ids[first + i], columns[column], PlaceOf(i, column)));
        // The cards come after all the figures and stand in the column just past the last move.
        for (var i = 0; i < 24 && first + i < ids.Count; i++)
            page.Children.Add(new Sprite(ids[first + i] + "Card") { Width = 44, Place = PlaceOf(i, columns.Length) + new Vector2(0, 24) }.Node);
        return page;
    }

    /// <summary>
    /// Three blocks of eight rows side by side. Creature 10 in column 2 is in block 1, row 2: x =
    /// -536 + 378 + 76 = -82, y = 252 - 156 = 96.
    /// </summary>
    static Vector2 PlaceOf(int creature, int column) => new(-536 + creature / 8 * 378 + column * 38, 252 - creature % 8 * 78);

    /// <summary>One creature in all its moves, large enough to judge them.</summary>
    [Page("Moves", "scorchador")]
    public static Node Moves(string id)
    {
        var page = new Node("Moves") { Components = { new Panel(), new ColorBox { Width = 4000, Height = 640, Color = Color.Hex(0x8ed85a) } } };
        for (var column = 0; column < columns.Length; column++)
        {
            // Five moves in the upper row and the rest below: column 7 stands at x = -430 + 2 *
            // 215 = 0, y = -260.
            var node = Show(id, columns[column], new Vector2(-430 + column % 5 * 215, column < 5 ? 40 : -260));
            node.Get<Figure>()!.Scale *= 5;
            page.Children.Add(node);
        }
        return page;
    }

    static Node Show(string id, (string Name, string? Switch, bool Far) column, Vector2 place)
    {
        var figure = new Figure(id);
        var size = 1f;
        // The tighter of the two limits wins, so the shape is kept: a creature 116 high and 50
        // wide gets min(0.5, 0.76) = 0.5. The width of 38 is the distance between columns. Figures
        // with another controller stay at full size.
        if (figure.Animator.Controller is CreatureController creature) size = Math.Min(58 / creature.Height, 38 / creature.Width);
        figure.Animator["Far"] = column.Far;
        if (column.Switch is { } name) figure.Animator[name] = true;
        return new Node(id) { Place = place, Scale = new(size, size, 1), Components = { figure } };
    }
}
