using System.Numerics;

namespace Engine;

/// <summary>All that stands in the world, drawn camera by camera, from far to near.</summary>
public static class World
{
    static readonly List<Visual> visuals = [];

    /// <summary>
    /// A window that leaves little of the world to be seen. As long as it is there, the world stays behind it as it was when it came, and
    /// costs nothing.
    /// </summary>
    public static Node? StillBehind
    {
        get;
        set
        {
            field = value;
            Frame.Changed();
        }
    }

    internal static bool IsStill => StillBehind is { IsLive: true };

    /// <summary>Draws what the cameras see; to call before the interface is drawn.</summary>
    public static void Draw(Painter painter)
    {
        for (var i = 0; i < Camera.All.Count; i++) Draw(painter, Camera.All[i]);
        (painter.Matrix, painter.Snaps) = (Matrix3x2.Identity, true);
    }

    static void Draw(Painter painter, Camera camera)
    {
        var view = camera.View();
        foreach (var visual in visuals) visual.Distance = Vector3.Dot(visual.Node.WorldPosition, view.Forward) - visual.Nearer;
        Sort();
        var middle = new Vector2(Screen.Width / 2, Screen.Height / 2);
        foreach (var visual in visuals)
            if ((camera.Mask & 1 << visual.Node.Layer) != 0) visual.Draw(painter, view, middle);
    }

    // Little changes its place from one frame to the next, and equal ones must keep theirs.
    static void Sort()
    {
        for (var i = 1; i < visuals.Count; i++)
        {
            var visual = visuals[i];
            var to = i;
            for (; to > 0 && IsBefore(visual, visuals[to - 1]); to--) visuals[to] = visuals[to - 1];
            visuals[to] = visual;
        }
    }

    static bool IsBefore(Visual a, Visual b) => a.Order != b.Order ? a.Order < b.Order : a.Distance > b.Distance + 1e-4f;

    internal static void Join(Visual visual)
    {
        visuals.Add(visual);
        Frame.Changed();
    }

    internal static void Leave(Visual visual)
    {
        visuals.Remove(visual);
        Frame.Changed();
    }
}
