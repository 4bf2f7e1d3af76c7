using System.Numerics;

namespace Engine;

/// <summary>How the nodes of a panel come to the screen: their world is the screen itself, or a camera sees the panel hanging in it.</summary>
readonly struct Sight
{
    readonly Matrix4x4 view = Matrix4x4.Identity;
    readonly bool through;
    readonly Vector2 nudge;

    public Sight(Panel? panel)
    {
        if (panel?.Camera is not { } camera) return;
        through = true;
        view = Facing(panel.Node.World, camera.View());
    }

    Sight(in Sight other, Vector2 nudge) => (view, through, this.nudge) = (other.view, other.through, nudge);

    /// <summary>The same with a node on a whole pixel. What moves with it keeps its distances: each thing rounded for itself would tremble.</summary>
    public Sight Steady(Node node)
    {
        var place = Ui.ToPainter(Of(node)).Translation;
        var away = new Vector2(MathF.Round(place.X) - place.X, place.Y - MathF.Round(place.Y)) / Screen.Scale;
        return new Sight(this, nudge + away);
    }

    /// <summary>From a node's coordinates to interface units around the middle of the screen, y up.</summary>
    public Matrix3x2 Of(Node node)
    {
        var place = through ? node.World * view : node.World;
        return new Matrix3x2(place.M11, place.M12, place.M21, place.M22, place.M41 + nudge.X, place.M42 + nudge.Y);
    }

    /// <summary>By how many pixels to the right and up a step in the world leads.</summary>
    public (Vector3 Right, Vector3 Up) Axes =>
        (new Vector3(view.M11, view.M21, view.M31) * Screen.Scale, new Vector3(view.M12, view.M22, view.M32) * Screen.Scale);

    /// <summary>From the screen back to a node's coordinates; far away for a node seen from its edge.</summary>
    public Vector2 Local(Node node, Vector2 point) =>
        Matrix3x2.Invert(Of(node), out var inverse) ? Vector2.Transform(point, inverse) : new Vector2(float.MaxValue);

    // Like all that stands in the world, the panel faces the camera and keeps to whole pixels, at the size of the pictures there.
    static Matrix4x4 Facing(in Matrix4x4 hung, in CameraView camera)
    {
        if (!Matrix4x4.Invert(hung, out var back)) return default;
        var place = camera.Flat(hung.Translation);
        place = new Vector2(MathF.Round(place.X) - MathF.Round(camera.Eye.X), MathF.Round(place.Y) - MathF.Round(camera.Eye.Y)) / Screen.Scale;
        var (width, height) = (new Vector3(hung.M11, hung.M12, hung.M13).Length(), new Vector3(hung.M21, hung.M22, hung.M23).Length());
        var zoom = camera.Zoom / Screen.Scale;
        return back * Matrix4x4.CreateScale(width * zoom, height * zoom, 1) * Matrix4x4.CreateTranslation(place.X, place.Y, 0);
    }
}
