using System.Globalization;

namespace Engine;

/// <summary>Where the letters of a typed text stand: broken into lines, each known by where it starts and ends in the text.</summary>
sealed class TypedLines(Func<string, float> widthOf)
{
    readonly List<(int Start, int End)> lines = [(0, 0)];
    string text = "";

    public int Count => lines.Count;

    /// <summary>The text with its breaks written out.</summary>
    public string Shown => string.Join('\n', lines.Select(line => text[line.Start..line.End]));

    /// <summary>Breaks a text at its own breaks, and between words where a line would be wider than the room; 0 for any width.</summary>
    public void Break(string value, float room)
    {
        text = value;
        lines.Clear();
        var start = 0;
        while (true)
        {
            var end = text.IndexOf('\n', start);
            BreakLine(start, end < 0 ? text.Length : end, room);
            if (end < 0) return;
            start = end + 1;
        }
    }

    public (int Line, float X) Place(int index)
    {
        var line = lines.Count - 1;
        while (line > 0 && lines[line].Start > index) line--;
        var (start, end) = lines[line];
        return (line, widthOf(text[start..Math.Clamp(index, start, end)]));
    }

    /// <summary>The place between two letters that is nearest to a point.</summary>
    public int IndexAt(int line, float x)
    {
        var (at, end) = lines[Math.Clamp(line, 0, lines.Count - 1)];
        var (start, index, best) = (at, at, MathF.Abs(x));
        while (at < end)
        {
            at += StringInfo.GetNextTextElementLength(text, at);
            var away = MathF.Abs(widthOf(text[start..at]) - x);
            if (away > best) break;
            (index, best) = (at, away);
        }
        return index;
    }

    void BreakLine(int start, int end, float room)
    {
        while (room > 0 && widthOf(text[start..end]) > room)
        {
            var cut = LastFit(start, end, room);
            lines.Add((start, cut));
            start = cut;
        }
        lines.Add((start, end));
    }

    // As many whole words as fit; a word too long for a line is cut. A blank stays at the end of its line.
    int LastFit(int start, int end, float room)
    {
        var (fits, afterBlank) = (start, start);
        for (var at = start; at < end;)
        {
            var next = at + StringInfo.GetNextTextElementLength(text, at);
            if (at > start && widthOf(text[start..next].TrimEnd()) > room) break;
            fits = at = next;
            if (char.IsWhiteSpace(text[at - 1])) afterBlank = at;
        }
        return afterBlank > start ? afterBlank : fits;
    }
}
