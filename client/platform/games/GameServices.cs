using Engine;

namespace Brindlecove;

/// <summary>The account in which a device collects the milestones of all its games. A computer has none, so they are kept beside the game's settings.</summary>
public static class GameServices
{
    public const string PvpWins = "pvp_wins", CashCollected = "cash_collected", OilCollected = "oil_collected", TeamCenter = "team_center", Campaign = "campaign";

    public static int Progress(string milestone) => Preferences.GetInt(Key(milestone));

    public static void Increment(string milestone, int steps) => Preferences.Set(Key(milestone), (int)Math.Min((long)Progress(milestone) + steps, int.MaxValue));

    public static void Unlock(string milestone) => Preferences.Set(Key(milestone), 1);

    static string Key(string milestone) => $"milestone.{milestone}";
}
