namespace Brindlecove;

/// <summary>The language of the texts. The keys that the game passes are the texts shown.</summary>
public static class TQLocalizationManager
{
    static string? language;
    static Action? languageChanged;

    static TQLocalizationManager() => GameState.Resetting += static () => (language, languageChanged) = (null, null);

    /// <summary>At first that of the device. Of the others, the texts exist in Chinese and English.</summary>
    public static string CurrentLanguage
    {
        get => language ??= TQSettingsManager.CurrentSystemLanguage();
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
