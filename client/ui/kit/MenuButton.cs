using Engine;

namespace Brindlecove;

/// <summary>
/// The coloured button: green goes on, orange fights, purple is for luck and magic, yellow builds, red destroys, grey is "not now".
/// It shows a text, an icon with a price, or both.
/// </summary>
public sealed class MenuButton : Button
{
    readonly Label label;
    readonly Sprite icon;
    readonly Stack line;
    string color = "";

    public MenuButton(string color, string text = "", string icon = "")
    {
        label = new Label(text, icon.Length > 0 ? Styles.Price : Styles.Button);
        this.icon = new Sprite(icon) { Height = 32 };
        line = new Stack { Place = new(0, 2), Children = { this.icon, label } };
        Children.Add(line);
        Size = new(184, 64);
        PressedShift = new(0, -4);
        DisabledSprite = "greymenuoption";
        Tone = color;
        ShowIcon();
    }

    /// <summary>The colour's name.</summary>
    public string Tone
    {
        get => color;
        set
        {
            color = value;
            (NormalSprite, PressedSprite) = value == "red" ? ("button-red", "button-red-pressed") : ($"{value}menuoption", $"{value}menuoptionpressed");
        }
    }

    public string Text { get => label.Text; set => label.Text = value; }

    public string Icon
    {
        get => icon.SpriteName;
        set
        {
            icon.SpriteName = value;
            ShowIcon();
        }
    }

    public TextStyle Style { get => label.Style; set => label.Style = value; }

    protected override void OnResize()
    {
        base.OnResize();
        line.MaxWidth = Width - 28;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        line.MaxWidth = Width - 28;
    }

    void ShowIcon() => icon.Active = icon.SpriteName.Length > 0;
}
