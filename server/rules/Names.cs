using System.Globalization;
using System.Text;

namespace Brindlecove.Server;

/// <summary>What players and squads may be called, and what they may say.</summary>
static class Names
{
    // Letters and signs by their kind, but drawn as nothing.
    const string Blank = "\u115f\u1160\u2800\u3164\uffa0";

    /// <summary>Whether a name is all on one line, and something of it is seen.</summary>
    public static bool CanBeRead(string name) => !name.Any(char.IsControl) && IsSeen(name);

    /// <summary>Whether anything of a text is seen.</summary>
    public static bool IsSeen(string text) => text.EnumerateRunes().Any(IsSeen);

    static bool IsSeen(Rune letter) => (Rune.IsLetterOrDigit(letter) || Rune.IsPunctuation(letter) || Rune.IsSymbol(letter)) && !Blank.Contains($"{letter}");
}
