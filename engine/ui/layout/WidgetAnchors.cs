using System.Numerics;

namespace Engine;

// Anchors keep edges at a distance from those of the area above: the rectangle of the nearest widget up the tree, else
// the screen. Plain nodes in between carry that area along, so a page can slide without moving what is anchored in it.
public partial class Widget
{
    float? left, right, top, bottom;

    /// <summary>The room between the left edge of the area above and that of this widget. With <see cref="Right"/> set too, the width follows.</summary>
    public float? Left { get => left; set { left = value; AnchorsChanged(); } }

    public float? Right { get => right; set { right = value; AnchorsChanged(); } }

    public float? Top { get => top; set { top = value; AnchorsChanged(); } }

    public float? Bottom { get => bottom; set { bottom = value; AnchorsChanged(); } }

    /// <summary>Fills the area above but for this margin.</summary>
    public float? Inset
    {
        get => left == right && top == bottom && left == top ? left : null;
        set
        {
            left = right = top = bottom = value;
            AnchorsChanged();
        }
    }

    public bool IsAnchored => (left ?? right ?? top ?? bottom) is not null;

    /// <summary>Where the node would be if nothing scrolled it.</summary>
    protected virtual Vector2 Home { get => Node.Place; set => Node.Place = value; }

    /// <summary>Puts the widget where its anchors want it. It happens by itself when the area above or the anchors change.</summary>
    public void UpdateAnchors()
    {
        if (!IsAnchored || !HasNode) return;
        var area = AreaAbove;
        var before = measured ? size : new Vector2(-1);
        var width = left is { } l && right is { } r ? Math.Max(0, area.Width - l - r) : wantedWidth;
        var height = top is { } t && bottom is { } b ? Math.Max(0, area.Height - t - b) : wantedHeight;
        measured &= width == wantedWidth && height == wantedHeight;
        (wantedWidth, wantedHeight) = (width, height);

        var home = Home;
        if (left is { } fromLeft) home.X = area.X + fromLeft + pivot.X * Width;
        else if (right is { } fromRight) home.X = area.Right - fromRight - (1 - pivot.X) * Width;
        if (bottom is { } fromBottom) home.Y = area.Y + fromBottom + pivot.Y * Height;
        else if (top is { } fromTop) home.Y = area.Top - fromTop - (1 - pivot.Y) * Height;
        Home = home;
        if (before != Size) Resized();
    }

    protected Box AreaAbove => FindAbove()?.Area ?? Ui.Screen;

    protected override void OnCreate()
    {
        Above = FindAbove();
        AreaAboveChanged();
    }

    // The screen, the area above or its own size may have changed while this was dark.
    protected override void OnEnable()
    {
        AreaAboveChanged();
        if (hasNewSize) Resized();
    }

    void Resized()
    {
        hasNewSize = false;
        AnchorBelow(Node);
        OnResize();
        Node.Parent?.Get<Stack>()?.Reposition();
    }

    static void AnchorBelow(Node node)
    {
        foreach (var child in node.Children)
        {
            var held = false;
            foreach (var component in child.Components)
                if (component is Widget widget)
                {
                    held = true;
                    widget.AreaAboveChanged();
                }
            if (!held) AnchorBelow(child);
        }
    }

    internal virtual void AreaAboveChanged() => UpdateAnchors();

    void AnchorsChanged()
    {
        if (HasNode && Node.IsLive) UpdateAnchors();
    }

    Widget? FindAbove()
    {
        for (var node = Node.Parent; node is not null; node = node.Parent)
            if (node.Get<Widget>() is { Enabled: true } widget) return widget;
        return null;
    }
}
