using Brindlecove;

namespace GameHub;

/// <summary>The accounts that the game knows; there is one.</summary>
public static class GameHubManager
{
    static GooglePlayGame? google;

    static GameHubManager() => GameState.Resetting += Init;

    public static IGameHub GooglePlay => google ??= new();

    public static IGameHub? Facebook => null;
    public static IGameHub? GameCircle => null;

    /// <summary>Begins anew, with the services that are there now.</summary>
    public static void Init()
    {
        google?.Dispose();
        google = null;
    }

    public static void Logout() => GooglePlay.Logout();
    public static void UnlockAchievement(string achievementId) => GooglePlay.UnlockAchievement(achievementId);
    public static void IncrementAchievment(string achievementId, int count) => GooglePlay.UpdateAchievement(achievementId, count);
}
