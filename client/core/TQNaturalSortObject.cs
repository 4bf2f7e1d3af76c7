using Engine;
using System.Text.RegularExpressions;

namespace Brindlecove;

/// <summary>
/// Orders names by the first number in them, then by the text right after it: "Item 2", "Item 2b", "Item 10". Names without a number
/// come first.
/// </summary>
public sealed partial class TQNaturalSortObject : IComparer<Node>
{
    public int Compare(Node? x, Node? y) => CompareTrans(x!, y!);

    public static int CompareTrans(Node x, Node y) => Compare(x.Name, y.Name);

    public static int Compare(string x, string y)
    {
        var (xNumber, xText) = Split(x);
        var (yNumber, yText) = Split(y);
        if (xNumber.Length != yNumber.Length) return xNumber.Length - yNumber.Length;
        var order = string.CompareOrdinal(xNumber, yNumber);
        return order != 0 ? order : string.Compare(xText, yText, StringComparison.CurrentCulture);
    }

    // Digits without leading zeros: the longer run is the greater number, and none is too long.
    static (string Number, string Text) Split(string name) =>
        FirstNumber().Match(name) is { Success: true } found ? (found.Groups[1].Value, found.Groups[2].Value) : ("", name);

    [GeneratedRegex("0*([0-9]+)([^0-9]*)")]
    private static partial Regex FirstNumber();
}
