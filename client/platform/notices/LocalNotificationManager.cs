namespace Brindlecove;

/// <summary>Reminders that the system shows while the game is not running.</summary>
public static class LocalNotificationManager
{
    public static void ScheduleNotification(string body, double delayInSeconds) => Platform.Reminders.Schedule((int)delayInSeconds, GameConfig.APP_NAME, body);

    public static void CancelAllNotification() => Platform.Reminders.ClearAll();

    /// <summary>The reminder with which the player has opened the game.</summary>
    public static string? GetLaunchNotification() => Platform.Reminders.LaunchText;
}
