using System.Numerics;

namespace Engine;

// What the interface asks of the drawing side until that is here. Whoever adds these there deletes this file.

public sealed partial class Art
{
    public static Art? Find(string name) => null;
}

public sealed partial class TextLayout
{
    /// <summary>Lays a text out; a width above 0 breaks it into lines no wider than that.</summary>
    public static TextLayout Make(string text, in TextStyle style, float width, TextAlign align) =>
        new() { Size = new Vector2(text.Length * style.Size / 2, style.Size * style.LineSpacing) };
}
