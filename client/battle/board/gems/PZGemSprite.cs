/*
 * Chooses the picture of a gem from its type, colour and state, and lays a second sprite over it
 * for a lock or a vine. Show sets both at once from the rules' gem; Grow then starts a short run
 * of vine pictures on the cover, which Animate steps through. Show ends such a run, so Grow has to
 * come after it. Picture names are put together once, in static tables.
 */
using Engine;

namespace Brindlecove;

/// <summary>The picture of a gem, with what holds it drawn over it.</summary>
public sealed class PZGemSprite : Sprite
{
    /// <summary>
    /// The order is that of the colour index of a gem, so moving a name changes what each colour
    /// looks like.
    /// </summary>
    static readonly string[] colors = ["fire", "earth", "water", "light", "dark", "rock"];

    /// <summary>What pictures in a gem's colour are called after that colour.</summary>
    static readonly Dictionary<GemType, string[]> colored = new()
    {
        [GemType.NORMAL] = InColors("orb"), [GemType.HORIZONTAL_ROCKET] = InColors("sideways"), [GemType.VERTICAL_ROCKET] = InColors("updown"),
        [GemType.GRENADE] = InColors("grenade"), [GemType.BOMB] = InColors("bomb"), [GemType.POISON] = InColors("poison"),
        [GemType.HEADSHOT] = InColors("headshot"), [GemType.LIFE_STEAL] = InColors("lsorb"), [GemType.GLOVE] = InColors("glove"),
    };

    static readonly Dictionary<GemType, string> colorless = new()
    {
        [GemType.MOLOTOV] = "allcocktail", [GemType.CAKE] = "cakeorb", [GemType.SWORD_ORB] = "swordorb",
        [GemType.HELLFIRE] = "hellfireorb", [GemType.ENERGIZE] = "energizeorb", [GemType.GRAVE] = "graveorb",
    };

    /// <summary>What is on nearly every board.</summary>
    public static IEnumerable<string> Pictures =>
        new[] { GemType.NORMAL, GemType.HORIZONTAL_ROCKET, GemType.VERTICAL_ROCKET, GemType.GRENADE }.SelectMany(type => colored[type]).Append("allcocktail");

    /// <summary>
    /// One layer of cloud shows the first, two or more the second.
    /// </summary>
    static readonly string[] clouds = ["cloud1", "cloud2"];

    static readonly string[] growingUp = ["vine1", "vine2", "vine3"], growingDown = ["vinedown1", "vinedown2", "vinedown3"];

    /// <summary>A little air around it shows the square.</summary>
    public const float Wide = 57;

    const float GrowTime = 0.5f;

    string[]? growing;
    float age;

    readonly Sprite cover = new() { Size = new(Wide, Wide), Touchable = false };

    public PZGemSprite()
    {
        Size = new(Wide, Wide);
        // Widens the touch area to the whole cell, so that no gap between gems is dead to the
        // finger.
        TouchMargin = (PZPuzzleManager.SPACE_SIZE - Wide) / 2;
        Node.Name = "Gem";
        Node.Children.Add(cover);
    }

    public void Raise(int depth) => Depth = cover.Depth = depth;

    public string GetSpriteName() => SpriteName;

    /// <summary>A vine grows over it, from the side or from above.</summary>
    public void Grow(bool isDown) => (growing, age) = (isDown ? growingDown : growingUp, 0);

    public void Animate(float seconds)
    {
        if (growing is null) return;
        age += seconds;
        // Three pictures share half a second: at 0.2 this is 1.2, so the second one. Past the end
        // growing is cleared and the last picture stays on the cover.
        var frame = (int)(age / GrowTime * growing.Length);
        if (frame < growing.Length) cover.SpriteName = growing[frame];
        else growing = null;
    }

    public void Show(Gem gem)
    {
        growing = null;
        SpriteName = NameOf(gem);
        cover.SpriteName = gem.Type switch { GemType.LOCKED => "lockedorb", GemType.VINE => "vine3", _ => "" };
    }

    static string NameOf(Gem gem)
    {
        // The order matters: a hole shows nothing whatever its type, and clouds hide even a locked
        // gem's picture.
        if (gem.IsHole) return "";
        if (gem.Clouds > 0) return clouds[Math.Min(gem.Clouds, 2) - 1];
        // Under a lock or vine the gem held inside is shown, in the colour of the outer one; with
        // nothing inside it passes for a normal gem.
        if (gem.Type is GemType.LOCKED or GemType.VINE) return NameOf(gem.Inner?.gemType ?? GemType.NORMAL, gem.Inner?.isHorizontal ?? false, gem.Color);
        return NameOf(gem.Type, gem.IsHorizontal, gem.Color);
    }

    static string NameOf(GemType type, bool isHorizontal, int color)
    {
        // These look the same in any colour, so they are found before the colour is checked and
        // may have one below 0.
        if (colorless.TryGetValue(type, out var name)) return name;
        // A plain rocket has no pictures of its own and borrows those of its direction.
        if (type == GemType.ROCKET) type = isHorizontal ? GemType.HORIZONTAL_ROCKET : GemType.VERTICAL_ROCKET;
        // An unlisted type or a colour outside the table gives an empty name instead of an
        // exception.
        return colored.TryGetValue(type, out var names) && color >= 0 && color < names.Length ? names[color] : "";
    }

    static string[] InColors(string kind) => [.. colors.Select(color => color + kind)];
}
