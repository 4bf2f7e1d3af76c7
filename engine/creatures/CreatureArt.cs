/*
 * Turns a creature's recipe into a recorded picture. Find splits a name into a creature id and an
 * ending that picks the eyes and the framing, Composer poses the creature, and Whole or Portrait
 * sets size and anchor before Record captures the drawing. Names that lead to no recipe give null.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Still pictures of creatures, by the names the game asks for: the id alone, or with "Card", "TutBig" and the like.</summary>
public static class CreatureArt
{
    const float CardSide = 188;

    /// <summary>
    /// The first ending that fits and leaves the name of a recipe wins, so longer ones stand before
    /// those they end with: "P2TutBig", "TutBig", "Big".
    /// </summary>
    static readonly (string Ending, string? Eyes)[] endings =
    [
        ("Character", null), ("Card", null), ("P2TutBig", "eyes/happy"), ("P3TutBig", "eyes/angry"), ("TutBig", null), ("Big", null),
        ("ArmsCrossed", "eyes/sly"), ("Crouch", "eyes/wide"),
    ];

    /// <summary>The picture of this name; none when it names no creature.</summary>
    public static Art? Find(string name)
    {
        // The full name goes first, so an id that happens to end in "Big" still finds its own
        // creature.
        if (Recipe.Exists(name)) return Whole(name, Composer.Still(Recipe.Read(name), far: false), 1);
        foreach (var (ending, eyes) in endings)
        {
            if (!name.EndsWith(ending, StringComparison.Ordinal) || !Recipe.Exists(name[..^ending.Length])) continue;
            var recipe = Recipe.Read(name[..^ending.Length]);
            var view = Composer.Still(recipe, far: false, eyes);
            return ending == "Card" ? Portrait(name, recipe, view) : Whole(name, view, ending == "Crouch" ? 0.85f : 1);
        }
        return null;
    }

    /// <summary>The whole creature from in front or, far, from behind.</summary>
    public static Art? Seen(string id, bool far) => Recipe.Exists(id) ? Whole(id, Composer.Still(Recipe.Read(id), far), 1) : null;

    static Art Whole(string name, CreatureView view, float height)
    {
        var box = view.Bounds();
        // The anchor is the view's origin, measured from the top left of its bounds. Height
        // squashes it along with the size: at 0.85, a creature 200 units high becomes 170.
        return Record(name, new Vector2(box.Width, box.Height * height), new Vector2(-box.Left, -box.Top * height), canvas =>
        {
            canvas.Scale(1, height);
            canvas.Translate(-box.Left, -box.Top);
            view.Draw(canvas);
        });
    }

    static Art Portrait(string name, Recipe recipe, CreatureView view)
    {
        var head = recipe.Body.Parts.Find(part => part.Point == "head")?.Scale ?? 1;
        // The side of the square cut from the view, in its own units. It grows with the head, so
        // large and small creatures fill the card alike.
        var side = 205 * recipe.Scale * recipe.Body.Scale * head;
        return Record(name, new Vector2(CardSide), new Vector2(CardSide / 2), canvas =>
        {
            canvas.ClipRect(SKRect.Create(CardSide, CardSide));
            canvas.Scale(CardSide / side);
            // Puts the eyes in the middle across and at 52% of the way down, about 98 of the
            // card's 188 units.
            canvas.Translate(side / 2 - view.Eyes.X, side * 0.52f - view.Eyes.Y);
            view.Draw(canvas);
        });
    }

    static Art Record(string name, Vector2 size, Vector2 anchor, Action<SKCanvas> draw)
    {
        using var recorder = new SKPictureRecorder();
        draw(recorder.BeginRecording(SKRect.Create(size.X, size.Y)));
        return new Art { Name = name, Size = size, Anchor = anchor, Picture = recorder.EndRecording() };
    }
}
