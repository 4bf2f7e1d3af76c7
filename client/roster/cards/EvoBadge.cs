using Engine;

namespace Brindlecove;

/// <summary>How often a Zindle has evolved; there is none before the first time.</summary>
public sealed class EvoBadge : Widget
{
    readonly Label label = new("", Styles.White(18)) { Place = new(0, 1) };

    public EvoBadge()
    {
        (Size, Active) = (new(28, 28), false);
        Children.Add(new ColorBox(Styles.Ink) { Inset = 0, Radius = 14 });
        Children.Add(new ColorBox(Color.Hex(0x7d48c8)) { Inset = 3, Radius = 11 });
        Children.Add(label);
    }

    public int Level
    {
        set
        {
            Active = value > 1;
            if (Active) label.Text = $"{value}";
        }
    }
}
