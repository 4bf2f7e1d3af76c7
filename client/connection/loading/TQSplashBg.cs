using Engine;

namespace Brindlecove;

/// <summary>Shows another one of the loading pictures each time. High windows see more of its sky, so that nobody is cut in half.</summary>
public sealed class TQSplashBg : Component
{
    const string splashSpriteSuffix = "splashbg", skySuffix = "splashsky";

    /// <summary>All who stand in the pictures have room in this width.</summary>
    const float Crowd = 1030, High = 640;

    readonly Sprite sky = new() { Pivot = Pivots.Bottom, Place = new(0, High) };

    public int numBgs = 7;

    public static Sprite Make() => new()
    {
        Name = "Background", Solid = true, Pivot = Pivots.Bottom, Bottom = 0, Components = { new TQSplashBg(), new CoverScreen { Middle = Crowd, Above = High } },
    };

    protected override void OnCreate() => Node.Children.Add(sky);

    protected override void OnEnable()
    {
        var number = Chance.Range(1, numBgs + 1);
        (Node.Get<Sprite>()!.SpriteName, sky.SpriteName) = (number + splashSpriteSuffix, number + skySuffix);
    }
}
