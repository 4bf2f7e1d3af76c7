using Engine;

namespace Brindlecove;

public enum Language { EN, FR, JA }

/// <summary>A few words of the interface in three languages.</summary>
public static class TQLocalization
{
    static TQLocalization() => GameState.Resetting += static () => language = Language.EN;

    public static Language language { get; private set; }

    public static string GetString(Sheet1.RowId row) => Sheet1.GetString(row, language.ToString());

    /// <summary>Changes the language of every label that is shown; others follow when they appear.</summary>
    public static void ChangeLanguage(Language to)
    {
        language = to;
        var labels = new List<TQLocalizedLabel>();
        Game.Root.GetAllBelow(labels, alsoInactive: false);
        foreach (var label in labels) label.Refresh();
    }

    public static void English() => ChangeLanguage(Language.EN);

    public static void French() => ChangeLanguage(Language.FR);

    public static void Japanese() => ChangeLanguage(Language.JA);
}
