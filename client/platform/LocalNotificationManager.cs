namespace Brindlecove;

/// <summary>Reminders that the system shows while the game is not running.</summary>
[Pending("everything")]
public static class LocalNotificationManager
{
    public static void CancelAllNotification() { }
}
