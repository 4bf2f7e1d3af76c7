using Engine;

namespace Brindlecove;

/// <summary>A grid whose cells stand in the natural order of their names.</summary>
public sealed class TQNaturalSortTable : Grid
{
    protected override void Sort(List<Node> children)
    {
        var sorted = children.Order(new TQNaturalSortObject()).ToArray();
        children.Clear();
        children.AddRange(sorted);
    }
}
