using Engine;

namespace Brindlecove;

/// <summary>A small picture with a word behind it: a price, a duration, a count.</summary>
public sealed class IconText : Stack
{
    public IconText(string icon, string text, TextStyle? style = null, float height = 32)
    {
        Icon = new Sprite(icon) { Height = height };
        Label = new Label(text, style ?? Styles.Body);
        Children.Add(Icon);
        Children.Add(Label);
    }

    public Sprite Icon { get; }
    public Label Label { get; }
    public string Text { get => Label.Text; set => Label.Text = value; }
}
