/*
 * Holds one shared palette, looked up by name, by quality or element, or by league id, and
 * converts between colours and the hex digits used in label tags. Going to text, each part is
 * multiplied by 255 and cut, not rounded, so cashTextColor becomes "4A9F00". Coming back, digits
 * that cannot be parsed give black instead of an exception.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The colours that the screens share, and colours as texts.</summary>
public static class TQColors
{
    /// <summary>
    /// Plain constructor calls take fractions from 0 to 1, while Bytes takes parts from 0 to 255.
    /// These fields must stay above qualityColors, because static fields are initialised in the
    /// order of the text and that table copies five of them.
    /// </summary>
    public static readonly Color
        cashTextColor = new(0.294f, 0.627f, 0),
        oilTextColor = Bytes(211, 109, 0),
        gemTextColor = new(0.537f, 0, 0.949f),
        greyTextColor = Bytes(128, 128, 128),
        commonMonsterColor = Bytes(40, 40, 40),
        rareMonsterColor = Bytes(4, 161, 206),
        superMonsterColor = Bytes(14, 185, 131),
        ultraMonsterColor = Bytes(217, 158, 0),
        epicMonsterColor = Bytes(111, 16, 178),
        activeTabTextColor = new(0, 0.5f, 0.9f),
        inactiveTabTextColor = new(0, 0.41f, 0.61f),
        blackAndWhiteTint = new(0.222f, 0.707f, 0.071f),
        currentLeagueCell = Bytes(255, 247, 220),
        transparent = new(1, 1, 1, 0),
        grey = Bytes(67, 67, 67),
        researchLineActive = Bytes(85, 85, 85),
        researchLineInactive = Bytes(234, 234, 234),
        GreenColorLabel = Bytes(154, 205, 43),
        RedColorLabel = Bytes(185, 13, 13);

    /// <summary>
    /// Complete tags, brackets included, in the form that tagColorHexString returns, so they go
    /// straight before the text.
    /// </summary>
    public const string researchAttributeGreen = "[45750D]", researchAttributeGrey = "[333333]";

    /// <summary>
    /// Indexing with a quality that has no row throws, so a new quality needs its row here.
    /// </summary>
    public static readonly IReadOnlyDictionary<Quality, Color> qualityColors = new Dictionary<Quality, Color>
    {
        [Quality.Common] = commonMonsterColor,
        [Quality.Rare] = rareMonsterColor,
        [Quality.Super] = superMonsterColor,
        [Quality.Ultra] = ultraMonsterColor,
        [Quality.Epic] = epicMonsterColor,
        [Quality.Legendary] = new(0.725f, 0.082f, 0.091f),
        [Quality.NoQuality] = Color.Black,
        [Quality.Evo] = new(0.5f, 0.5f, 0.5f),
    };

    /// <summary>
    /// As with qualities, the value for "none" has its own row, black, so looking it up does not
    /// throw.
    /// </summary>
    public static readonly IReadOnlyDictionary<Element, Color> elementColors = new Dictionary<Element, Color>
    {
        [Element.Dark] = new(0.647f, 0.247f, 0.921f),
        [Element.Earth] = new(0.25f, 0.713f, 0),
        [Element.Fire] = new(0.976f, 0.207f, 0.019f),
        [Element.Light] = new(1, 0.819f, 0.322f),
        [Element.Water] = new(0.172f, 0.702f, 0.85f),
        [Element.Rock] = new(0.537f, 0.612f, 0.655f),
        [Element.NoElement] = Color.Black,
    };

    /// <summary>The tag before the name of each league, by its id.</summary>
    public static readonly IReadOnlyDictionary<int, string> PlayerLeagueColor = new Dictionary<int, string>
    {
        [1] = "[b37858]",
        [2] = "[808586]",
        [3] = "[e39633]",
        [4] = "[675f6f]",
        [5] = "[3a94bc]",
        [6] = "[b7271a]",
    };

    /// <summary>Six digits; the opacity is left out.</summary>
    public static string colorHexString(Color color) => $"{(int)(color.R * 255):X2}{(int)(color.G * 255):X2}{(int)(color.B * 255):X2}";

    /// <summary>What turns the text of a label after it into this colour.</summary>
    public static string tagColorHexString(Color color) => $"[{colorHexString(color)}]";

    /// <summary>From digits without "#"; black when they are none.</summary>
    public static Color ColorfromHex(string digits) => Color.TryParse($"#{digits}", out var color) ? color : Color.Black;

    /// <summary>
    /// Dividing by 255f keeps the fraction, where whole-number division would give 0 for every part
    /// below 255: 128 becomes about 0.502.
    /// </summary>
    static Color Bytes(byte red, byte green, byte blue) => new(red / 255f, green / 255f, blue / 255f);
}
