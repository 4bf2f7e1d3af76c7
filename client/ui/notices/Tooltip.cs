using Engine;

namespace Brindlecove;

/// <summary>A dark plate with a word about something; its tail points down at it.</summary>
public sealed class Tooltip : Sprite
{
    readonly Label label;

    public Tooltip(string text) : base("tooltip")
    {
        label = new Label(text, Styles.Small.In(Styles.Cream)) { Left = 16, Pivot = Pivots.Left };
        Children.Add(new Sprite("tooltiptail") { Left = 32, Bottom = -12 });
        Children.Add(label);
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

    void Fit() => Size = label.Size + new System.Numerics.Vector2(32, 24);
}
