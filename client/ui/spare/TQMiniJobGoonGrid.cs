using Engine;

namespace Brindlecove;

/// <summary>Cards of Zindles, ordered by their health or their attack.</summary>
public sealed class TQMiniJobGoonGrid : Grid
{
    public enum SortingMode { HP, ATK }

    public SortingMode sortingMode { get; private set; }

    /// <summary>The highest first.</summary>
    public bool reverse { get; private set; } = true;

    /// <summary>Orders them by this; asked for the same again, the other way round.</summary>
    public bool SetMode(SortingMode mode)
    {
        (reverse, sortingMode) = (mode != sortingMode || !reverse, mode);
        Reposition();
        return reverse;
    }

    /// <summary>From its next layout on.</summary>
    public void SetATKMode() => sortingMode = SortingMode.ATK;
    public void SetHPMode() => sortingMode = SortingMode.HP;

    protected override void Sort(List<Node> children)
    {
        Node[] sorted = [.. reverse ? children.OrderByDescending(Strength) : children.OrderBy(Strength)];
        children.Clear();
        children.AddRange(sorted);
    }

    float Strength(Node card) => card.Get<TQGoonCard>()?.monster is not { } zindle ? 0 : sortingMode == SortingMode.HP ? zindle.currHP : zindle.totalDamage;
}
