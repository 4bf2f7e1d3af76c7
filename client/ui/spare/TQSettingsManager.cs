/*
 * Turns the installed system culture into a language name, with Chinese split by script.
 */
using System.Globalization;

namespace Brindlecove;

public static class TQSettingsManager
{
    /// <summary>The device's language as an English word: "English", "French", "ChineseSimplified".</summary>
    public static string CurrentSystemLanguage()
    {
        var culture = CultureInfo.InstalledUICulture;
        // A regional culture such as fr-CA goes by its parent, "French"; a neutral one has a
        // nameless parent and uses its own name.
        if (culture.TwoLetterISOLanguageName != "zh") return culture.Parent is { Name.Length: > 0 } language ? language.EnglishName : culture.EnglishName;
        return culture.Name.Contains("Hant") || culture.Name is "zh-TW" or "zh-HK" or "zh-MO" ? "ChineseTraditional" : "ChineseSimplified";
    }
}
