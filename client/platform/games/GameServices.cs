using Engine;
using GameHub;

namespace Brindlecove;

/// <summary>Milestones, for the account in which a device collects those of all its games. A computer has none, so they are kept beside the game's settings as well.</summary>
public static class GameServices
{
    public const string PvpWins = "pvp_wins", CashCollected = "cash_collected", OilCollected = "oil_collected", TeamCenter = "team_center", Campaign = "campaign";

    public static int Progress(string milestone) => Preferences.GetInt(Key(milestone));

    public static void Increment(string milestone, int steps)
    {
        Preferences.Set(Key(milestone), (int)Math.Min((long)Progress(milestone) + steps, int.MaxValue));
        GameHubManager.IncrementAchievment(Achievement(milestone), steps);
    }

    public static void Unlock(string milestone)
    {
        Preferences.Set(Key(milestone), 1);
        GameHubManager.UnlockAchievement(Achievement(milestone));
    }

    static string Key(string milestone) => $"milestone.{milestone}";

    // What the account calls it.
    static string Achievement(string milestone) => milestone switch
    {
        CashCollected => GameConfig.MoneyMakerId,
        OilCollected => GameConfig.OilTycoonId,
        TeamCenter => GameConfig.MakeOverId,
        Campaign => GameConfig.HalfwayThereId,
        _ => GameConfig.ExplorerId,
    };
}
