using Engine;

namespace Brindlecove;

/// <summary>One of the large buttons at the edge of the town: a picture over a word, and a count on its corner.</summary>
public sealed class HudButton : Button
{
    public HudButton(string color, string text, string icon) : base($"{color}menuoption")
    {
        Name = text;
        PressedSprite = $"{color}menuoptionpressed";
        PressedShift = new(0, -4);
        Size = new(92, 84);
        Children.Add(new Sprite(icon) { Place = new(0, 10), Size = new(60, 60) });
        Children.Add(new Label(text, Styles.White(20)) { Place = new(0, -26), Width = 80 });
        Children.Add(Annex = Badge = new TQBadge { Right = -12, Top = -12 });
    }

    public TQBadge Badge { get; }
}
