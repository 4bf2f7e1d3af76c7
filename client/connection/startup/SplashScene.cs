using Engine;

namespace Brindlecove;

/// <summary>The scene that the game starts in: the loading screen, and what connects and loads behind it.</summary>
static class SplashScene
{
    public static Node Make()
    {
        var view = new LoadingView();
        return new Node(TQSceneManager.SplashSceneName) { Components = { new Beginning(view) }, Children = { view } };
    }

    /// <summary>All that is not seen comes after the first picture.</summary>
    sealed class Beginning(LoadingView view) : Component
    {
        protected override void OnStart() =>
            Node.Children.Add(new Node("Loaders") { Components = { new TQGameInitializer(), new UWSNetworkManager(), new TQTermsViewPopup(view), new ZIVLoader(view) } });
    }
}
