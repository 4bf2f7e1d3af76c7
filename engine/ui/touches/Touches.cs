using System.Numerics;

namespace Engine;

// What a component can learn of touches on its node. The node needs a widget that says where it can be touched; the topmost
// one under the finger gets the touch, and every component on its node hears of it.

public interface ITouched;

/// <summary>A finger landed on the node, or it lifted, slid off to scroll a list, or was lost.</summary>
public interface IPress : ITouched { void OnPress(bool pressed); }

/// <summary>A finger landed and lifted on the node without dragging anything.</summary>
public interface IClick : ITouched { void OnClick(); }

/// <summary>A finger that landed here moves; the first call comes once it has clearly moved, and tells the whole way.</summary>
public interface IDrag : ITouched
{
    void OnDrag(Vector2 delta);

    void OnDragStart() { }

    void OnDragEnd() { }

    /// <summary>Whether the drag is needed here; else a scroll view around the node gets it as well.</summary>
    bool KeepsDrag => false;
}

/// <summary>Something dragged was let go over the node.</summary>
public interface IDrop : ITouched { void OnDrop(Node dragged); }

/// <summary>The mouse came over the node or left it.</summary>
public interface IHover : ITouched { void OnHover(bool over); }

/// <summary>The wheel was turned over the node; else a scroll view around it moves.</summary>
public interface IWheel : ITouched { void OnWheel(float steps); }

/// <summary>Lets others listen to the touches of a node: <c>Listener.Of(node).Click += ...</c></summary>
public sealed class Listener : Component, IPress, IClick, IDrag, IHover
{
    public Action? Click { get; set; }
    public Action<bool>? Press { get; set; }
    public Action<Vector2>? Drag { get; set; }
    public Action? DragStart { get; set; }
    public Action? DragEnd { get; set; }
    public Action<bool>? Hover { get; set; }

    public static Listener Of(Node node) => node.GetOrAdd<Listener>();

    void IClick.OnClick() => Click?.Invoke();
    void IPress.OnPress(bool pressed) => Press?.Invoke(pressed);
    void IDrag.OnDrag(Vector2 delta) => Drag?.Invoke(delta);
    void IDrag.OnDragStart() => DragStart?.Invoke();
    void IDrag.OnDragEnd() => DragEnd?.Invoke();
    void IHover.OnHover(bool over) => Hover?.Invoke(over);
}
