/*
 * Builds the language window on first use, keeps it in a static field, and shows or closes it
 * through its TQPopup. A tapped button stores its language in TQLocalizationManager, then closes
 * the window.
 */
using Engine;

namespace Brindlecove;

/// <summary>Asks for a language at the start. It lies beside the stack of popups, so that nothing else closes it.</summary>
public sealed class TQLanguageSelectPopup : Component
{
    /// <summary>Those in which there are texts.</summary>
    static readonly string[] languages = [LanguageType.ENGLISH_US];

    static TQLanguageSelectPopup? instance;

    /// <summary>
    /// A destroyed window counts as none, so the next call builds a fresh one.
    /// </summary>
    public static TQLanguageSelectPopup Instance => instance is { IsDestroyed: false } ? instance : Make();

    public required TQPopup thisPopup { get; init; }

    static TQLanguageSelectPopup Make()
    {
        var window = new PopupWindow("Language", PopupWindow.Small) { Active = false };
        window.Components.Add(instance = new TQLanguageSelectPopup { thisPopup = window.Popup });
        window.Children.Add(new Stack(Arrangement.Vertical)
        {
            Place = new(0, -16),
            Children = { languages.Select(language => new MenuButton("green", language) { Width = 320, OnClick = () => Choose(language) }) },
        });
        window.Close.Closes.disableTap = true;
        window.Close.OnClick = instance.CloseLanguagePopup;
        UiRoot.Instance.Center.Children.Add(window);
        return instance;
    }

    public void Popup() => thisPopup.Popup();

    public void CloseLanguagePopup() => thisPopup.CloseAll();

    static void Choose(string language)
    {
        // The setter calls its listeners before the window closes. It keeps English for any value
        // but "ChineseSimplified" and "ChineseTraditional".
        TQLocalizationManager.CurrentLanguage = language;
        Instance.CloseLanguagePopup();
    }
}
