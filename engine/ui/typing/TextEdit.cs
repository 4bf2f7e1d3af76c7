using System.Globalization;

namespace Engine;

/// <summary>A text with a caret and a selection. Whatever looks like one letter is moved over and deleted as one.</summary>
sealed class TextEdit
{
    public string Text { get; private set; } = "";

    public int Caret { get; private set; }

    /// <summary>The end of the selection where the caret is not.</summary>
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);
    public int End => Math.Max(Caret, Anchor);
    public bool HasSelection => Caret != Anchor;
    public string Selected => Text[Start..End];

    /// <summary>Another text, with the caret at its end.</summary>
    public void Set(string text)
    {
        Text = text;
        Caret = Anchor = text.Length;
    }

    public void MoveTo(int index, bool select)
    {
        Caret = Math.Clamp(index, 0, Text.Length);
        if (!select) Anchor = Caret;
    }

    public void SelectAll() => (Anchor, Caret) = (0, Text.Length);

    public void SelectWord(int index)
    {
        Anchor = index;
        while (Anchor > 0 && !char.IsWhiteSpace(Text[Anchor - 1])) Anchor--;
        Caret = index;
        while (Caret < Text.Length && !char.IsWhiteSpace(Text[Caret])) Caret++;
    }

    /// <summary>Puts text in place of the selection, as much as the limit allows; 0 for none.</summary>
    public void Insert(string text, int limit = 0)
    {
        if (limit > 0) text = Fit(text, Math.Max(0, limit - (Text.Length - (End - Start))));
        var at = Start;
        Text = string.Concat(Text.AsSpan(0, Start), text, Text.AsSpan(End));
        Caret = Anchor = at + text.Length;
    }

    public void Delete(int to)
    {
        if (!HasSelection) MoveTo(to, true);
        Insert("");
    }

    /// <summary>The place one letter, or one word, further on or back.</summary>
    public int Next(bool word)
    {
        if (!word) return Caret < Text.Length ? Caret + StringInfo.GetNextTextElementLength(Text, Caret) : Caret;
        var at = Caret;
        while (at < Text.Length && !char.IsWhiteSpace(Text[at])) at++;
        while (at < Text.Length && char.IsWhiteSpace(Text[at])) at++;
        return at;
    }

    public int Previous(bool word)
    {
        var at = Caret;
        if (!word)
        {
            at = 0;
            for (var next = 0; next < Caret; next += StringInfo.GetNextTextElementLength(Text, next)) at = next;
            return at;
        }
        while (at > 0 && char.IsWhiteSpace(Text[at - 1])) at--;
        while (at > 0 && !char.IsWhiteSpace(Text[at - 1])) at--;
        return at;
    }

    static string Fit(string text, int room)
    {
        var length = 0;
        while (length < text.Length)
        {
            var next = length + StringInfo.GetNextTextElementLength(text, length);
            if (next > room) break;
            length = next;
        }
        return text[..length];
    }
}
