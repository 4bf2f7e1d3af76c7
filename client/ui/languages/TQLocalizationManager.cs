namespace Brindlecove;

/// <summary>The language of the texts. The keys that the game passes are the texts shown.</summary>
public static class TQLocalizationManager
{
    static string language = LanguageType.ENGLISH_US;
    static Action? languageChanged;

    static TQLocalizationManager() => GameState.Resetting += static () => (language, languageChanged) = (LanguageType.ENGLISH_US, null);

    /// <summary>English on every device, as the texts are; plurals follow it.</summary>
    public static string CurrentLanguage
    {
        get => language;
        set
        {
            language = value is "ChineseSimplified" or "ChineseTraditional" ? LanguageType.CHINESE_SIMPLIFIED : LanguageType.ENGLISH_US;
            languageChanged?.Invoke();
        }
    }

    /// <summary>The text for a key.</summary>
    public static string Get(string key) => key;

    public static void RegisterToOnLanguageChange(Action callback) => languageChanged += callback;
}
