using Engine;

namespace Brindlecove;

/// <summary>
/// Shows notices one at a time, the urgent ones first. Those that fill the screen wait until the town has been seen for a moment, so that
/// nobody is torn from a battle, and the player comes home before anybody wants something. Tutorials hold it while they guide the player.
/// </summary>
public sealed class TQHudNotificationManager
{
    /// <summary>How long the player looks at the town before the first one, and between two of them.</summary>
    const float Breath = 0.8f;

    static TQHudNotificationManager? _Instance;

    readonly List<TQHudNotification> notifications = [], currentNotifications = [];
    bool _isPaused;
    Routine? waiting;

    static TQHudNotificationManager() => GameState.Resetting += static () => _Instance = null;

    public static TQHudNotificationManager Instance => _Instance ??= new();

    public bool IsPaused => _isPaused;

    /// <summary>Something is shown, or about to be.</summary>
    public bool IsBusy => !_isPaused && notifications.Count + currentNotifications.Count > 0;

    /// <summary>A window is open that came by itself, or will open in a moment over a town that is in sight.</summary>
    public bool IsFillingScreen => currentNotifications.Exists(static shown => shown.locationType == NotificationLocationType.FullScreen)
        || waiting is { Done: false } && TQSceneManager.HasRoomForNotices;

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

    bool IsFree => !_isPaused && currentNotifications.Count == 0;

    void ShowNextIfFree()
    {
        if (!IsFree || notifications.Count == 0 || waiting is { Done: false }) return;
        if (notifications[0].locationType != NotificationLocationType.FullScreen || TQSceneManager.instance is not { IsRunning: true } scenes) ShowNext();
        // Which one is the most urgent is decided then.
        else waiting = scenes.WhenTownIsOpen(() =>
        {
            if (IsFree) ShowNext();
        }, Breath);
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
