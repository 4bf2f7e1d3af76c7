using Engine;

namespace Brindlecove;

/// <summary>The ribbon with a popup's name, green, purple or orange, as wide as the name wants it.</summary>
public sealed class Ribbon : Sprite
{
    readonly Label label;

    public Ribbon(string text, string color = "green")
    {
        label = new Label(text, Styles.Header) { Place = new(0, 8) };
        Children.Add(label);
        Tone = color;
        Height = 70;
        Fit();
    }

    public string Text
    {
        get => label.Text;
        set
        {
            label.Text = value;
            Fit();
        }
    }

    public string Tone { get => SpriteName[..^"notificationheader".Length]; set => SpriteName = value + "notificationheader"; }

    public TextStyle Style { get => label.Style; set { label.Style = value; Fit(); } }

    /// <summary>The least and the most it takes.</summary>
    public float MinWidth { get; set { field = value; Fit(); } } = 264;
    public float MaxWidth { get; set { field = value; Fit(); } } = 600;

    void Fit()
    {
        Width = Math.Clamp(label.WidthOf(label.Text) + 148, MinWidth, MaxWidth);
        label.Width = Width - 96;
    }
}
