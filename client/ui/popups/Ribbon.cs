using Engine;

namespace Brindlecove;

/// <summary>The ribbon with a popup's name, green, purple or orange, as wide as the name wants it.</summary>
public sealed class Ribbon : Sprite
{
    public Ribbon(string text, string color = "green")
    {
        Label = new Label(text, Styles.Header) { Place = new(0, 8) };
        Children.Add(Label);
        Tone = color;
        Height = 70;
        Fit();
    }

    public Label Label { get; }

    public string Text
    {
        get => Label.Text;
        set
        {
            Label.Text = value;
            Fit();
        }
    }

    public string Tone { get => SpriteName[..^"notificationheader".Length]; set => SpriteName = value + "notificationheader"; }

    public TextStyle Style { get => Label.Style; set { Label.Style = value; Fit(); } }

    /// <summary>The least and the most it takes.</summary>
    public float MinWidth { get; set { field = value; Fit(); } } = 264;
    public float MaxWidth { get; set { field = value; Fit(); } } = 600;

    void Fit()
    {
        Width = Math.Clamp(Label.WidthOf(Label.Text) + 148, MinWidth, MaxWidth);
        Label.Width = Width - 96;
    }
}
