/*
 * Supplies language names that serve both as button text and as setting.
 */
namespace Brindlecove;

public static class LanguageType
{
    public const string
        CHINESE_SIMPLIFIED = "Chinese (Simplified)", ENGLISH_US = "English (United States)", GERMAN = "German", FRENCH = "French", SPANISH = "Spanish";
}
