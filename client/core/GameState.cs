namespace Brindlecove;

/// <summary>
/// Where whoever keeps something in a static place says how to forget it, once, in its static constructor:
/// <c>static TQChat() => GameState.Reloading += messages.Clear;</c>
/// </summary>
public static class GameState
{
    /// <summary>The game starts over in the same process, as after a lost connection: what belongs to one run goes.</summary>
    public static event Action? Reloading;

    /// <summary>Also what outlives a reload goes.</summary>
    public static event Action? Resetting;

    public static void Reload() => Reloading?.Invoke();

    /// <summary>Everything is as right after the start of the program.</summary>
    public static void Reset()
    {
        Reload();
        TQActionManager.Clear();
        Resetting?.Invoke();
    }
}
