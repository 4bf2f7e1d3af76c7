using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>The pictures that cards and icons of Zindles take for an element or a quality.</summary>
public static class GoonCardArt
{
    static readonly Dictionary<Element, string> names = new()
    {
        [Element.Fire] = "fire",
        [Element.Earth] = "earth",
        [Element.Water] = "water",
        [Element.Light] = "light",
        [Element.Dark] = "dark",
        [Element.Rock] = "earth",
    };

    static readonly Dictionary<string, string> portraits = [];

    public static readonly IReadOnlyDictionary<Element, string>
        backgroundsForElements = ForAll("square"), mediumBackgrounds = ForAll("mediumsquare"), smallBackgrounds = ForAll("smallsquare");

    public static readonly IReadOnlyDictionary<Quality, string> ribbonsForRarity = new Dictionary<Quality, string>
    {
        [Quality.Common] = "commonband",
        [Quality.Rare] = "rareband",
        [Quality.Super] = "superband",
        [Quality.Ultra] = "ultraband",
        [Quality.Epic] = "epicband",
        [Quality.Legendary] = "legendaryband",
    };

    /// <summary>The short word on a ribbon.</summary>
    public static string ShortRarity(Quality quality) => quality switch
    {
        Quality.Common => "COM.",
        Quality.Legendary => "LEG.",
        Quality.Rare => "Rare",
        Quality.Super => "Super",
        Quality.Ultra => "Ultra",
        Quality.Epic => "Epic",
        _ => "",
    };

    /// <summary>The round sign of an element; none where there is none.</summary>
    public static string SignOf(Element element) => element is >= Element.Fire and <= Element.Rock ? signs[(int)element - (int)Element.Fire] : "";

    static readonly string[] signs = ["element-fire", "element-earth", "element-water", "element-light", "element-dark", "element-rock"];

    /// <summary>The bundle of a Zindle's pictures, and the name of its portrait there.</summary>
    public static (string Bundle, string Picture) PortraitOf(MonsterProto monster)
    {
        var bundle = TQUtil.StripExtensions(monster.ImagePrefix);
        if (!portraits.TryGetValue(bundle, out var picture)) portraits.Add(bundle, picture = $"{bundle}Card");
        return (bundle, picture);
    }

    static Dictionary<Element, string> ForAll(string size) =>
        Enum.GetValues<Element>().ToDictionary(element => element, element => names.GetValueOrDefault(element, "night") + size);
}
