using Engine;

namespace Brindlecove;

/// <summary>
/// A list that scrolls, with its bar at the right or, when it runs across, below. What is written among its Children stands in a row.
/// </summary>
public sealed class ScrollList : Widget
{
    /// <summary>What its bar takes of the breadth.</summary>
    public const float BarRoom = 36;

    public ScrollList(Movement movement = Movement.Vertical)
    {
        var isAcross = movement == Movement.Horizontal;
        Content = new Stack(isAcross ? Arrangement.Horizontal : Arrangement.Vertical) { Pivot = Pivots.TopLeft };
        Bar = new ScrollBar("scrolltrack", "scrollthumb") { Right = 0, Bottom = 0 };
        if (isAcross) (Bar.Left, Bar.Height) = (0, 20);
        else (Bar.Top, Bar.Width) = (0, 20);
        View = new ScrollView { Movement = movement, Left = 0, Top = 0, Right = isAcross ? 0 : BarRoom, Bottom = isAcross ? BarRoom : 0, Children = { Content } };
        if (isAcross) View.HorizontalBar = Bar;
        else View.VerticalBar = Bar;
        base.Children.Add(View);
        base.Children.Add(Bar);
    }

    public ScrollView View { get; }

    public ScrollBar Bar { get; }

    public Stack Content { get; }

    public float Gap { get => Content.Gap; set => Content.Gap = value; }

    public new NodeChildren Children => Content.Children;
}
