using System.Globalization;
using System.Text;

namespace Brindlecove.Server;

/// <summary>What players and squads may be called.</summary>
static class Names
{
    // Letters and signs by their kind, but drawn as nothing.
    const string Blank = "\u115f\u1160\u2800\u3164\uffa0";

    /// <summary>Whether a name is all on one line, and something of it is seen.</summary>
    public static bool CanBeRead(string name) => !name.Any(char.IsControl) && name.EnumerateRunes().Any(IsSeen);

    static bool IsSeen(Rune letter) => (Rune.IsLetterOrDigit(letter) || Rune.IsPunctuation(letter) || Rune.IsSymbol(letter)) && !Blank.Contains($"{letter}");
}
