namespace Brindlecove;

/// <summary>Where a notice is shown: a strip at the top or bottom, or a popup.</summary>
public enum NotificationLocationType { Top = 1, Bot, FullScreen }

/// <summary>The most urgent first.</summary>
public enum NotificationPriority { Immediate = 1, First, Regular }

/// <summary>A notice that comes by itself and waits for its turn.</summary>
public interface TQHudNotification
{
    NotificationLocationType locationType { get; }
    NotificationPriority priority { get; }

    /// <summary>For the log.</summary>
    string Name { get; }

    /// <summary>Shows it now. The callback runs once, when it has gone.</summary>
    void Show(Action done);

    /// <summary>Takes it off the screen at once.</summary>
    void EndAbruptly();
}
