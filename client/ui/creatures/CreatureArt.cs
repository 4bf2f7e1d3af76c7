using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;
using SkiaSharp;

namespace Brindlecove;

/// <summary>Still pictures of creatures, by the names the game asks for: the id alone, or with "Card", "TutBig" and the like.</summary>
public static class CreatureArt
{
    const float CardSide = 188;

    static readonly (string Ending, string? Eyes)[] endings =
    [
        ("Character", null), ("Card", null), ("CardShape", null), ("P2TutBig", "eyes/happy"), ("P3TutBig", "eyes/angry"), ("TutBig", null), ("Big", null),
        ("ArmsCrossed", "eyes/sly"), ("Crouch", "eyes/wide"),
    ];

    // With the first line of the game that runs, so that nobody meets the library without its creatures.
#pragma warning disable CA2255
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void BringCreatures() => (Art.Maker, AnimatorController.Maker) = (Find, CreatureController.Of);

    /// <summary>
    /// A picture asked for by bundle and name. Names are unique, so the bundle matters for creatures only: it may be the creature itself,
    /// and the bosses of the map are shown as portraits.
    /// </summary>
    public static Art Find(string bundle, string name)
    {
        if (bundle == "mapbossimages" && CreatureRecipe.Exists(name)) return Art.Find(name + "Card");
        return CreatureRecipe.Exists(bundle) && !Art.Has(name) ? Art.Find(bundle) : Art.Find(name);
    }

    /// <summary>The picture of this name; none when it names no creature.</summary>
    public static Art? Find(string name)
    {
        if (CreatureRecipe.Exists(name)) return Whole(name, CreatureComposer.Still(CreatureRecipe.Read(name), far: false), 1);
        foreach (var (ending, eyes) in endings)
        {
            if (!name.EndsWith(ending, StringComparison.Ordinal) || !CreatureRecipe.Exists(name[..^ending.Length])) continue;
            var id = name[..^ending.Length];
            return ending switch
            {
                "Card" => OnCard(name, () => Portrait(CreatureRecipe.Read(id))),
                "CardShape" => OnCard(name, () => Figure(CreatureRecipe.Read(id))),
                _ => Whole(name, CreatureComposer.Still(CreatureRecipe.Read(id), far: false, eyes), ending == "Crouch" ? 0.85f : 1),
            };
        }
        return null;
    }

    /// <summary>The whole creature from in front or, far, from behind.</summary>
    public static Art? Seen(string id, bool far) => CreatureRecipe.Exists(id) ? Whole(id, CreatureComposer.Still(CreatureRecipe.Read(id), far), 1) : null;

    static Art Whole(string name, CreatureView view, float height)
    {
        var box = view.Bounds();
        var size = new Vector2(box.Width, box.Height * height);
        return new Art { Name = name, Size = size, Anchor = new(-box.Left, -box.Top * height), Picture = Art.Record(size, Draw) };

        void Draw(SKCanvas canvas)
        {
            canvas.Scale(1, height);
            canvas.Translate(-box.Left, -box.Top);
            view.Draw(canvas);
        }
    }

    // A list has many of them. Their size is known, so each is put together only where it is printed, and several are at once.
    static Art OnCard(string name, Func<SKPicture> draw) => new() { Name = name, Size = new(CardSide), Anchor = new(CardSide / 2), Lines = draw };

    static SKPicture Portrait(CreatureRecipe recipe) => Art.Record(new(CardSide), canvas =>
    {
        var view = CreatureComposer.Still(recipe, far: false);
        var head = recipe.Body.Parts.Find(part => part.Point == "head")?.Scale ?? 1;
        var side = 205 * recipe.Scale * recipe.Body.Scale * head;
        canvas.ClipRect(SKRect.Create(CardSide, CardSide));
        canvas.Scale(CardSide / side);
        canvas.Translate(side / 2 - view.Eyes.X, side * 0.52f - view.Eyes.Y);
        view.Draw(canvas);
    });

    // The foot of the card belongs to its ribbon.
    static SKPicture Figure(CreatureRecipe recipe) => Art.Record(new(CardSide), canvas =>
    {
        var view = CreatureComposer.Still(recipe, far: false);
        var box = view.Bounds();
        canvas.Translate(CardSide * 0.5f, CardSide * 0.42f);
        canvas.Scale(Math.Min(CardSide * 0.92f / box.Width, CardSide * 0.8f / box.Height));
        canvas.Translate(-box.MidX, -box.MidY);
        view.Draw(canvas);
    });
}
