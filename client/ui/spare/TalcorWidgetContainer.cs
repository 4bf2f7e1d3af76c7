using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Places a list of widgets one after another, each with the room that it and all below it take.</summary>
public sealed class TalcorWidgetContainer : Component, ILateUpdate
{
    public enum Placement { Vertical, Horizontal, Diagonal }

    /// <summary>Asks for one layout at the next frame.</summary>
    public bool autoUpdate;

    /// <summary>Lays out containers inside first.</summary>
    public bool recursive;

    /// <summary>Gives the node a widget as large as the content, so that it can be touched there.</summary>
    public bool attachWidgetAndCollider;
    public bool maintainFirstElementsInitialPosition;
    public List<Widget> widgetList = [];
    public Placement placement;

    /// <summary>The way it runs: y -1 for downwards.</summary>
    public Vector2 direction = new(1, -1);
    public Vector2 widgetPadding;

    Vector2 lastPadding, current;
    float previousBound;
    Widget? containerCollider;

    public void RepositionWidgets()
    {
        current = maintainFirstElementsInitialPosition && widgetList.Count > 0 ? widgetList[0].Place : default;
        previousBound = 0;
        foreach (var widget in widgetList)
        {
            if (!widget.Node.IsLive) continue;
            if (recursive) LayOutBelow(widget.Node);
            var size = SizeOf(widget);
            if (placement == Placement.Horizontal)
            {
                Advance(size, widgetPadding);
                widget.Place = current;
            }
            else
            {
                widget.Place = current;
                Advance(size, widgetPadding);
            }
        }
        if (!attachWidgetAndCollider) return;
        if (containerCollider is null) Node.Components.Add(containerCollider = new Widget { Solid = true });
        containerCollider.Cover(Node.BoundsOfChildren() ?? default);
    }

    /// <summary>Where the next widget would stand.</summary>
    public Vector3 GetNextLocalPosition(Widget widget, Vector3 padding)
    {
        var size = SizeOf(widget);
        Advance(size, new(padding.X, padding.Y));
        if (placement == Placement.Vertical) previousBound = size.Y / 2;
        return new(current, 0);
    }

    protected override void OnCreate() => lastPadding = widgetPadding;

    void ILateUpdate.LateUpdate()
    {
        if (!autoUpdate && widgetPadding == lastPadding) return;
        autoUpdate = false;
        RepositionWidgets();
        lastPadding = widgetPadding;
    }

    void Advance(Vector2 size, Vector2 padding)
    {
        if (placement == Placement.Horizontal)
        {
            current.X += (size.X / 2 + previousBound + padding.X) * direction.X;
            previousBound = size.X / 2;
            return;
        }
        if (placement == Placement.Diagonal) current.X += (size.X + padding.X) * direction.X;
        current.Y += (size.Y + padding.Y) * direction.Y;
    }

    static Vector2 SizeOf(Widget widget) => widget.Node.BoundsOfWidgets()?.Size ?? default;

    static void LayOutBelow(Node node)
    {
        var inner = new List<TalcorWidgetContainer>();
        node.GetAllBelow(inner, alsoInactive: false);
        foreach (var container in inner) container.RepositionWidgets();
    }
}
