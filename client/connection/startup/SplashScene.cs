using Engine;

namespace Brindlecove;

/// <summary>The scene that the game starts in: the loading screen, and what connects and loads behind it.</summary>
static class SplashScene
{
    public static Node Make()
    {
        var view = new LoadingView();
        return new Node(TQSceneManager.SplashSceneName)
        {
            Children =
            {
                new Node("Loaders") { Components = { new TQGameInitializer(), new UWSNetworkManager(), new ZIVLoader(view) } },
                view,
            },
        };
    }
}
