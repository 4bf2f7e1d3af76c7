/*
 * Offers one button for each language in a small window that is opened and closed directly through
 * its TQPopup. A choice sets the current language and then closes the window, while the cross
 * closes it and leaves the language as it was. Make's handlers find the window through Instance,
 * which OnCreate sets.
 */
using Engine;

namespace Brindlecove;

/// <summary>Asks for a language at the start. It lies beside the stack of popups, so that nothing else closes it.</summary>
public sealed class TQLanguageSelectPopup : Component
{
    /// <summary>
    /// Each entry is both the caption of its button and the value given to CurrentLanguage.
    /// </summary>
    static readonly string[] languages = [LanguageType.ENGLISH_US, LanguageType.CHINESE_SIMPLIFIED];

    public static TQLanguageSelectPopup? Instance;

    public required TQPopup thisPopup { get; init; }

    public static Node Make()
    {
        var window = new PopupWindow("Language", PopupWindow.Small);
        window.Components.Add(new TQLanguageSelectPopup { thisPopup = window.Popup });
        window.Children.Add(new Stack(Arrangement.Vertical)
        {
            Place = new(0, -16),
            Children = { languages.Select(language => new MenuButton("green", language) { Width = 320, OnClick = () => Choose(language) }) },
        });
        // The cross's own tap is switched off, and the handler below closes this window instead.
        window.Close.Closes.disableTap = true;
        window.Close.OnClick = () => Instance?.CloseLanguagePopup();
        return window.Node;
    }

    public void Popup() => thisPopup.Popup();

    public void CloseLanguagePopup() => thisPopup.CloseAll();

    protected override void OnCreate() => Instance = this;

    static void Choose(string language)
    {
        TQLocalizationManager.CurrentLanguage = language;
        Instance?.CloseLanguagePopup();
    }
}
