namespace Brindlecove;

[Pending("the device's language, and telling when it changes")]
public static class TQLocalizationManager
{
    public static string CurrentLanguage => "English (United States)";

    /// <summary>The text for a key; the keys are the texts.</summary>
    public static string Get(string key) => key;
}
