using System.Numerics;

namespace Engine;

/// <summary>The interface as a whole: what is on the screen, and drawing it.</summary>
public static class Ui
{
    /// <summary>Below this opacity nothing is drawn or touched.</summary>
    internal const float Unseen = 1 / 512f;

    /// <summary>How far outlines and shadows may reach over a widget's edge.</summary>
    internal const float Overhang = 8;

    static readonly List<Panel> panels = [], tops = [];
    static Node? root;
    static int shape;

    static Ui() => Engine.Screen.Resized += AnchorAll;

    /// <summary>The screen in interface units: 640 high or more, the origin in the middle, y up.</summary>
    public static Box Screen => Box.Around(Vector2.Zero, new Vector2(Engine.Screen.UnitsWide, Engine.Screen.UnitsHigh));

    /// <summary>
    /// A panel that fills the screen. As long as it is there and lets nothing shine through, the world and the panels that lie deeper than
    /// all it stands in are not drawn.
    /// </summary>
    public static Panel? Cover
    {
        get;
        set
        {
            field = value;
            Frame.Changed();
        }
    }

    internal static bool IsCovered => Cover is { IsRunning: true, Alpha: 1 };

    /// <summary>Draws every panel that lies on the screen; to call after the world was drawn.</summary>
    public static void Draw(Painter painter) => Draw(painter, isInWorld: false);

    /// <summary>Draws those that hang in the world.</summary>
    internal static void DrawInWorld(Painter painter) => Draw(painter, isInWorld: true);

    static void Draw(Painter painter, bool isInWorld)
    {
        Arrange();
        foreach (var panel in tops)
            if (panel.Camera is not null == isInWorld && IsSeen(panel) && !IsHidden(panel)) panel.Draw(painter, new Sight(panel), Screen);
        painter.Matrix = Matrix3x2.Identity;
    }

    /// <summary>The topmost widget that takes a touch at a place of the screen, in pixels from the lower left corner.</summary>
    public static Widget? Touched(Vector2 pixel) => TouchedAt(FromPixels(pixel));

    /// <summary>From pixels, counted from the lower left corner, to interface units.</summary>
    public static Vector2 FromPixels(Vector2 pixel) =>
        (pixel - new Vector2(Engine.Screen.Width, Engine.Screen.Height) / 2) / Engine.Screen.Scale;

    public static Vector2 ToPixels(Vector2 units) =>
        units * Engine.Screen.Scale + new Vector2(Engine.Screen.Width, Engine.Screen.Height) / 2;

    internal static Widget? TouchedAt(Vector2 point)
    {
        Arrange();
        for (var i = tops.Count - 1; i >= 0; i--)
            if (IsSeen(tops[i]) && tops[i].Touched(point, new Sight(tops[i])) is { } found) return found;
        return null;
    }

    /// <summary>Whether something on this node can be seen without a camera.</summary>
    internal static bool Shows(Node node) => TopOf(node) is { Camera: null } top && !IsHidden(top);

    /// <summary>Whether a node lies on the screen below the window behind which the world is still.</summary>
    internal static bool IsBehindWindow(Node node) => World.IsStill && TopOf(node) is { } top && IsBelow(top, World.StillBehind!);

    static bool IsHidden(Panel top) => IsCovered && IsBelow(top, Cover!.Node);

    static bool IsBelow(Panel top, Node node) => top.Camera is not null || top.Depth < TopOf(node)!.Depth;

    /// <summary>The panel around all others in which a node stands.</summary>
    static Panel? TopOf(Node node)
    {
        Panel? top = null;
        for (var at = node; at is not null; at = at.Parent) top = at.RunningPanel() ?? top;
        return top;
    }

    internal static void Join(Panel panel) => panels.Add(panel);

    internal static void Leave(Panel panel) => panels.Remove(panel);

    /// <summary>From coordinates that come out as interface units (y up) to the painter's pixels, for things drawn y down.</summary>
    internal static Matrix3x2 ToPainter(in Matrix3x2 place)
    {
        var scale = Engine.Screen.Scale;
        return new Matrix3x2(
            place.M11 * scale, -place.M12 * scale,
            -place.M21 * scale, place.M22 * scale,
            place.M31 * scale + Engine.Screen.Width / 2f, Engine.Screen.Height / 2f - place.M32 * scale);
    }

    /// <summary>The same box counted y down.</summary>
    internal static Box Down(in Box box) => box with { Y = -box.Top };

    /// <summary>Finds the panels that no other panel holds, in the order they are drawn.</summary>
    static void Arrange()
    {
        if (root == Game.Root && shape == root.Shape) return;
        root = Game.Root;
        shape = root.Shape;
        tops.Clear();
        foreach (var panel in panels)
        {
            if (panel.Node.Parent?.PanelAbove() is not null) continue;
            panel.Join(null, null);
            tops.Add(panel);
        }
        tops.Sort(static (a, b) =>
            a.Camera is null != b.Camera is null ? (a.Camera is null ? 1 : -1)
            : a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth)
            : a.Node.CompareOrder(b.Node));
    }

    static bool IsSeen(Panel panel) => panel.Camera is not { IsRunning: false };

    static void AnchorAll()
    {
        Arrange();
        foreach (var panel in tops.ToArray()) panel.AreaAboveChanged();
    }
}
