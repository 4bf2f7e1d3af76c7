using Engine;

namespace Brindlecove.App;

/// <summary>The first picture, before anything is loaded.</summary>
static class SplashPage
{
    public static Node Make() => new Panel
    {
        Name = "Splash",
        Children = { new Sprite("splashbg") { Inset = 0 } },
    }.Node;
}
