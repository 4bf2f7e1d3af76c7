using Engine;

namespace Brindlecove;

/// <summary>Orders a grid of Zindles when it is tapped. Its arrow is seen while the order is its own, and upside down while the lowest comes first.</summary>
public sealed class TQMiniJobGoonSortLabel : Component, IClick
{
    public required TQMiniJobGoonGrid grid { get; init; }
    public TQMiniJobGoonGrid.SortingMode mode;
    public Sprite? arrow;
    public TQMiniJobGoonSortLabel? otherLabel;

    public void OnClick()
    {
        var isHighestFirst = grid.SetMode(mode);
        arrow?.Node.Scale = new(1, isHighestFirst ? 1 : -1, 1);
        arrow?.Alpha = 1;
        otherLabel?.OnOtherClicked();
    }

    public void OnOtherClicked() => arrow?.Alpha = 0;
}
