using Engine;

namespace Brindlecove;

public enum NotificationType { Basic }

/// <summary>Reminders that the system shows while the game is not running.</summary>
public static class LocalNotificationManager
{
    public const int SECOND = 1, MINUTE = 60, HOUR = 3600, DAY = 86400;

    public static void ScheduleNotification(string body, int delayInSeconds) => GCM.ScheduleLocalNotification(delayInSeconds, GameConfig.APP_NAME, body);

    /// <param name="alertTime">By the clock of this device.</param>
    public static void ScheduleNotification(string body, DateTime alertTime) => ScheduleNotification(body, (int)(alertTime - DateTime.Now).TotalSeconds);

    /// <summary>A single one cannot be taken back.</summary>
    public static void CancelNotification(string body) { }

    public static void CancelAllNotification() => GCM.ClearAllNotifications();

    public static void SetupLocalNotifications() => CancelAllNotification();

    /// <summary>The reminder with which the player has opened the game; none when they just came.</summary>
    public static string? GetLaunchNotification() => Etcetera.GetLaunchNotificationData();

    /// <summary>One reminder in several wordings.</summary>
    public sealed class LocalNotificationItems(string[] _msg, DateTime alertTime, NotificationType _type)
    {
        public LocalNotificationItems(string _msg, DateTime alertTime, NotificationType _type) : this([_msg], alertTime, _type) { }

        public string[] messages => _msg;
        public DateTime scheduleTime => alertTime;
        public NotificationType type => _type;

        public void Schedule() => ScheduleNotification(messages[Chance.Range(0, messages.Length)], scheduleTime);
    }
}
