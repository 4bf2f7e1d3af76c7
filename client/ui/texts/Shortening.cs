using System.Globalization;
using Engine;

namespace Brindlecove;

public static class Shortening
{
    /// <summary>As much of a text as has room in this label's letters, cut between whole characters, with "..." behind it.</summary>
    public static string Shorten(this Label label, string text, float width)
    {
        if (text.Length == 0 || label.WidthOf(text) <= width) return text;
        var starts = StringInfo.ParseCombiningCharacters(text);
        var (fits, tooLong) = (0, starts.Length);
        while (tooLong - fits > 1)
        {
            var middle = (fits + tooLong) / 2;
            if (label.WidthOf(Cut(middle)) <= width) fits = middle;
            else tooLong = middle;
        }
        return Cut(fits);

        string Cut(int characters) => text[..starts[characters]].TrimEnd() + "...";
    }
}
