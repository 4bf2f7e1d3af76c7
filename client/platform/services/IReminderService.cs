namespace Brindlecove;

/// <summary>Shows a text at a later time, also when the game does not run.</summary>
public interface IReminderService
{
    /// <summary>Whether it will be shown.</summary>
    bool Schedule(Reminder reminder) => false;

    void ClearAll() { }

    /// <summary>What it takes for running, it does not remind.</summary>
    bool IsAppRunning => false;

    void AppPaused() { }
    void AppStarted() { }
}

/// <summary>One text with all that surrounds it: alone, in a group, and opened.</summary>
/// <param name="Data">What the game gets to know when the player taps it.</param>
public sealed record Reminder(long DelayInSeconds, string Title, string Text, string TickerText, string GroupHeader, string GroupDescription,
    string ExpandedHeader, string ExpandedSummary, string Data, string LargeIcon, string SmallIcon);
