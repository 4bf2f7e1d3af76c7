using System.Numerics;

namespace Engine;

/// <summary>Measures what stands below a node.</summary>
public static class WidgetBounds
{
    /// <summary>The box around all widgets on this node and below, in its own coordinates; none without any.</summary>
    public static Box? BoundsOfWidgets(this Node node)
    {
        Box? all = null;
        Include(node, Matrix3x2.Identity, ref all);
        return all;
    }

    /// <summary>The same without what is on the node itself.</summary>
    public static Box? BoundsOfChildren(this Node node)
    {
        Box? all = null;
        foreach (var child in node.Children) Include(child, child.Local(), ref all);
        return all;
    }

    static void Include(Node node, in Matrix3x2 place, ref Box? all)
    {
        if (!node.Active) return;
        foreach (var component in node.Components)
        {
            if (component is not Widget { Enabled: true } widget) continue;
            // An open panel is as large as the screen; what counts is what it holds. A closed one shows nothing outside itself.
            if (widget is Panel { Clips: false }) continue;
            var box = (widget is Panel panel ? panel.View : widget.Area).Through(place);
            all = all is { } before ? before.With(box) : box;
            if (widget is Panel) return;
        }
        foreach (var child in node.Children) Include(child, child.Local() * place, ref all);
    }
}
