using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>A picture that flies over everything to where it is used or kept: <c>Flight.Send(row.icon, clock, Landed)</c></summary>
public static class Flight
{
    public const float Seconds = 0.42f;

    const float Rise = 70, EndSize = 0.6f;

    /// <param name="landed">Called when it is there, whatever has become of the place meanwhile.</param>
    public static void Send(Sprite picture, Widget to, Action? landed = null) => Send(picture, to.Node.WorldPosition, () =>
    {
        Hop(to.Node);
        landed?.Invoke();
    });

    public static void Send(Sprite picture, Vector3 place, Action? landed = null)
    {
        var (sky, scale) = (UiRoot.Instance.FlightLayer, new Vector2(picture.Node.World.M11, picture.Node.World.M12).Length());
        var flyer = new Sprite { Art = picture.Art, Size = picture.Size, Touchable = false };
        sky.Children.Add(flyer);
        var node = flyer.Node;
        scale /= new Vector2(sky.World.M11, sky.World.M12).Length();
        node.Scale = new(scale, scale, 1);
        var (from, end) = (sky.ToLocal(picture.Node.WorldPosition), sky.ToLocal(place));
        node.Position = from;
        node.ScaleTo(scale * EndSize, Seconds).With(Ease.InQuad);
        node.MoveAlong([from, (from + end) / 2 + new Vector3(0, Rise, 0), end], Seconds).With(Ease.InQuad).Then(() =>
        {
            node.Destroy();
            landed?.Invoke();
        });
    }

    /// <summary>A tool that does its work at a place: it swings down, and is gone.</summary>
    public static void Strike(string picture, Vector3 place)
    {
        var sky = UiRoot.Instance.FlightLayer;
        var tool = new Sprite(picture) { Height = 96, Touchable = false };
        sky.Children.Add(tool);
        var node = tool.Node;
        node.Position = sky.ToLocal(place) + new Vector3(26, 22, 0);
        node.Angles = new(0, 0, -70);
        node.TurnTo(20, 0.13f).With(Ease.InQuad).Then(() => node.FadeTo(0, 0.3f).With(Ease.InQuad).Then(node.Destroy));
    }

    /// <summary>Something has arrived here.</summary>
    public static void Hop(Node node)
    {
        if (!node.IsLive) return;
        node.Scale = new(1.25f, 1.25f, 1);
        node.ScaleTo(1, 0.2f);
    }
}
