using Engine;

namespace Brindlecove;

/// <summary>The colours and letters of the interface, in one place. Baloo 2 speaks, Nunito explains.</summary>
public static class Styles
{
    public static readonly Color
        Ink = Color.Hex(0x2a1a3e),
        Plum = Color.Hex(0x453573),
        Night = Color.Hex(0x2f2255),
        Grey = Color.Hex(0x646c90),
        Lilac = Color.Hex(0xcfaef5),
        Cream = Color.Hex(0xfff3da),
        Blue = Color.Hex(0x2465c2),
        Green = Color.Hex(0x22705a),
        Red = Color.Hex(0xb82438),
        Lime = Color.Hex(0xb6e63a),
        Grass = Color.Hex(0xd0e680),

        /// <summary>Over what lies behind a popup.</summary>
        Shade = Ink.WithAlpha(0.62f);

    public static readonly TextStyle
        /// <summary>The name of a page.</summary>
        Title = White(34),

        /// <summary>On a popup's ribbon, on buttons, and the small numbers on places and bars.</summary>
        Header = White(28), Button = White(24), Price = White(28), Number = White(22), Note = White(16),

        /// <summary>Over a part of a panel, and the name of a thing in a list.</summary>
        Heading = Dark(26), Name = Dark(24),

        Body = Text(20), Small = Text(18);

    /// <summary>The words of a battle: "COMBO", "BALLIN'". A thick outline, and a colour that goes over into another.</summary>
    public static TextStyle Word(float size, Color top, Color foot) =>
        new("Baloo 2", size) { Color = top, Foot = foot, Outline = size * 0.17f, OutlineColor = Ink, Shadow = new(0, size * 0.06f), ShadowColor = Ink };

    /// <summary>White letters with an ink outline, readable on everything.</summary>
    public static TextStyle White(float size) => new("Baloo 2", size) { Outline = size / 10, OutlineColor = Ink };

    /// <summary>Ink letters, for cream.</summary>
    public static TextStyle Dark(float size) => new("Baloo 2", size) { Color = Ink };

    public static TextStyle Text(float size) => new("Nunito", size) { Color = Ink };

    public static TextStyle In(this TextStyle style, Color color) => style with { Color = color };
}
