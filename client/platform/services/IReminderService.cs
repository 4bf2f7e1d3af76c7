namespace Brindlecove;

/// <summary>Shows a text at a later time, also when the game does not run.</summary>
public interface IReminderService
{
    /// <summary>Whether it will be shown.</summary>
    bool Schedule(int delayInSeconds, string title, string text) => false;

    void ClearAll() { }

    /// <summary>The reminder with which the player has opened the game; none when they just came.</summary>
    string? LaunchText => null;
}
