namespace Brindlecove;

/// <summary>Shows notices one at a time, the urgent ones first. Tutorials hold it while they guide the player.</summary>
public sealed class TQHudNotificationManager
{
    static TQHudNotificationManager? _Instance;

    readonly List<TQHudNotification> notifications = [], currentNotifications = [];
    bool _isPaused;

    static TQHudNotificationManager() => GameState.Resetting += static () => _Instance = null;

    public static TQHudNotificationManager Instance => _Instance ??= new();

    public bool IsPaused => _isPaused;

    public void AddNotification(TQHudNotification notification)
    {
        // Urgent ones go first, the last of them before all; the others keep their order.
        if (notification.priority < NotificationPriority.Regular) notifications.Insert(0, notification);
        else notifications.Add(notification);

        if (notification.priority != NotificationPriority.Immediate)
        {
            ShowNextIfFree();
            return;
        }
        ShowNext();
        End(shown => shown != notification && shown.locationType == notification.locationType);
    }

    /// <summary>Takes what is shown off the screen; what waits goes on waiting.</summary>
    public void PauseNotifications()
    {
        _isPaused = true;
        End(static _ => true);
    }

    public void ResumeNotifications()
    {
        _isPaused = false;
        ShowNextIfFree();
    }

    /// <summary>Shows the next notice only when another one comes or goes.</summary>
    public void SoftResumeNotifications() => _isPaused = false;

    public void ClearAll()
    {
        notifications.Clear();
        End(static _ => true);
        currentNotifications.Clear();
    }

    void ShowNextIfFree()
    {
        if (!_isPaused && currentNotifications.Count == 0) ShowNext();
    }

    void ShowNext()
    {
        if (notifications.Count == 0) return;
        var next = notifications[0];
        notifications.RemoveAt(0);
        currentNotifications.Add(next);
        next.Show(() =>
        {
            if (currentNotifications.Remove(next)) ShowNextIfFree();
        });
    }

    // One that is ended may call back at once, which takes it off the list.
    void End(Func<TQHudNotification, bool> which)
    {
        foreach (var notification in currentNotifications.Where(which).ToArray()) notification.EndAbruptly();
    }
}
