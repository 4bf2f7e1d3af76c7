using Engine;

namespace Brindlecove.App;

/// <summary>How far the robot's clocks are ahead in a folder that it plays in, so that its next visit there comes after the last one.</summary>
public static class KeptTime
{
    const string Key = "RobotIsAhead";

    public static TimeSpan Read() => TimeSpan.FromSeconds(Preferences.GetInt(Key));

    public static void Save(TimeSpan ahead)
    {
        if (ahead != Read()) Preferences.Set(Key, (int)ahead.TotalSeconds);
    }
}
