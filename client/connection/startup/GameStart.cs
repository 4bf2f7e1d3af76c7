using Engine;

namespace Brindlecove;

/// <summary>Where the program hands over to the game.</summary>
public static class GameStart
{
    /// <summary>Puts the loading screen up and sets out for the town of this player.</summary>
    public static void Begin(Task<Uri> server)
    {
        UWSNetworkManager.SERVER_URL = server;
        TQIAPManager.Billing = new PlayMoneyStore();
        Scenes.Define(TQSceneManager.SplashSceneName, SplashScene.Make);
        Scenes.Define(TQSceneManager.TownSceneName, GameScene.Make);
        Scenes.Open(TQSceneManager.SplashSceneName);
    }
}
