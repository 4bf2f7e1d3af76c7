using Engine;

namespace Brindlecove.App;

/// <summary>The first picture, there before anything else is loaded.</summary>
static class SplashPage
{
    [Page("Splash")]
    public static Node Make() => new Panel
    {
        Name = "Splash",
        Children =
        {
            TQSplashBg.Make(),
            new Sprite("marblewick") { Place = new(0, 190), Components = { new ShrinkToScreen(640) } },
        },
    }.Node;
}
