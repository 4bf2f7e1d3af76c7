using Engine;

namespace Brindlecove;

/// <summary>One fact in a line: a small picture, what it is about, and the value at the right.</summary>
public sealed class Fact : Widget
{
    public Fact(string icon, string name, string value)
    {
        Size = new(264, 40);
        Value = new Label(value, Styles.Dark(24)) { Right = 0, Pivot = Pivots.Right };
        Children.Add(new Sprite(icon) { Left = 0, Height = 36 });
        Children.Add(new Label(name, Styles.Body) { Left = 44, Pivot = Pivots.Left });
        Children.Add(Value);
    }

    public Label Value { get; }
}
