using Engine;

namespace Brindlecove;

/// <summary>A small square button with a picture, and a badge when something waits. The tones are grey, green and purple.</summary>
public class IconButton : Button
{
    public IconButton(string icon, string tone = "grey", float size = 50) : base($"{tone}itemsbutton")
    {
        Size = new(size, size + 2);
        PressedSprite = $"{tone}itemsbuttonpressed";
        PressedShift = new(0, -3);
        Icon = new Sprite(icon) { Size = new(size * 0.72f, size * 0.72f), Place = new(0, 3) };
        Annex = Badge = new TQBadge { Right = -10, Top = -10 };
        Children.Add(Icon);
        Children.Add(Badge);
    }

    public Sprite Icon { get; }

    public TQBadge Badge { get; }
}
