using Engine;

namespace Brindlecove.App;

/// <summary>Puts up the first page: the game's own, or one alone.</summary>
static class Start
{
    public static void Begin(Options options) =>
        Game.Root.Children.Add(options.Page is { } page ? Pages.Make(page) : SplashPage.Make());
}
