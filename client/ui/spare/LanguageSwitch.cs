using Engine;

namespace Brindlecove;

/// <summary>The settings' panel of languages: it marks the one in use.</summary>
public sealed class LanguageSwitch : Component
{
    /// <summary>One for each language, with its name.</summary>
    public List<Node> toggleList = [];
    public Node? settingsTab, languagePanel;

    public void OpenLanguagePanel()
    {
        Show(true);
        Init();
    }

    public void Close() => Show(false);

    public void ClosePanel() => Show(false);

    public void OnToggleClicked(Node tapped) => Init();

    protected override void OnEnable() => Init();

    void Init()
    {
        foreach (var toggle in toggleList) toggle.Get<TQSpriteColorSwitch>()?.SetToggle(toggle.Name == TQLocalizationManager.CurrentLanguage);
    }

    void Show(bool languages)
    {
        languagePanel?.Active = languages;
        settingsTab?.Active = !languages;
    }
}
