using Engine;

namespace Brindlecove;

/// <summary>
/// The coloured button: green goes on, orange fights, purple is for luck and magic, yellow builds, red destroys, grey is "not now".
/// It shows a text, an icon with a price, or both.
/// </summary>
public class MenuButton : Button
{
    /// <summary>Counts how often the game has started over.</summary>
    static int run;

    readonly Stack line;
    Spinner? spinner;
    string color = "";
    int waitsInRun;

    static MenuButton() => GameState.Reloading += static () => run++;

    public MenuButton(string color, string text = "", string icon = "")
    {
        Label = new Label(text, icon.Length > 0 ? Styles.Price : Styles.Button);
        IconSprite = new Sprite(icon) { Height = 32 };
        line = new Stack { Place = new(0, 2), Children = { IconSprite, Label } };
        Children.Add(line);
        Size = new(184, 64);
        PressedShift = new(0, -4);
        DisabledSprite = "greymenuoption";
        Tone = color;
        ShowIcon();
    }

    public Label Label { get; }

    public Sprite IconSprite { get; }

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

    public string Text { get => Label.Text; set => Label.Text = value; }

    public string Icon
    {
        get => IconSprite.SpriteName;
        set
        {
            IconSprite.SpriteName = value;
            ShowIcon();
        }
    }

    public TextStyle Style { get => Label.Style; set => Label.Style = value; }

    /// <summary>What it has asked for is under way: it turns, and cannot be pressed.</summary>
    public bool Waits
    {
        get => spinner is { Active: true };
        set
        {
            if (value == Waits) return;
            if (spinner is null) Children.Add(spinner = new Spinner { Size = new(40, 40), Place = new(0, 2) });
            (spinner.Active, line.Active, Usable, waitsInRun) = (value, !value, !value, run);
        }
    }

    protected override void OnResize()
    {
        base.OnResize();
        line.MaxWidth = Width - 28;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        line.MaxWidth = Width - 28;
        // What was asked before a lost connection is never answered.
        if (waitsInRun != run) Waits = false;
    }

    void ShowIcon() => IconSprite.Active = IconSprite.SpriteName.Length > 0;
}
