using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// The running tree and its one heartbeat. A window, a test or a script calls <see cref="Step"/>; nothing moves between two calls.
/// </summary>
public static class Game
{
    static ConcurrentQueue<Action> posted = new();

    internal static Updates Updates { get; private set; } = new();
    internal static RoutineList Routines { get; private set; } = new();

    /// <summary>The top of the running tree. Nodes put straight under it outlive every scene.</summary>
    public static Node Root { get; private set; } = NewRoot();

    /// <summary>How many routines are under way.</summary>
    public static int RoutineCount => Routines.Count;

    /// <summary>Called when the game itself wants to end; the window closes then.</summary>
    public static event Action? QuitRequested;

    public static bool IsPaused { get; private set; }

    /// <summary>One frame: clock, input, touches of the interface, posted work, starts, updates, routines, late updates.</summary>
    public static void Step(float seconds)
    {
        Background.Settle();
        Time.Step(seconds);
        Input.Step();
        UiInput.Step();
        RunPosted();
        Updates.Start();
        Updates.Update();
        Routines.Advance();
        Updates.Start();
        Updates.LateUpdate();
    }

    /// <summary>Has work from any thread run on the main thread at the start of the next frame, in order.</summary>
    public static void Post(Action work) => posted.Enqueue(work);

    public static void Pause(bool paused)
    {
        if (IsPaused == paused) return;
        IsPaused = paused;
        Updates.Pause(paused);
    }

    /// <summary>Asks the window to close.</summary>
    public static void RequestQuit() => QuitRequested?.Invoke();

    /// <summary>Tells every component that the game ends, and takes the tree down.</summary>
    public static void Quit()
    {
        Updates.Quit();
        Root.Destroy();
    }

    /// <summary>A new, empty game, as right after the start of the program.</summary>
    public static void Reset()
    {
        Root.Destroy();
        // What it still does in the background, such as writing a file, belongs to the old one.
        Background.Settle();
        posted = new();
        Updates = new();
        Routines = new();
        IsPaused = false;
        QuitRequested = null;
        Time.Reset();
        Scenes.Reset();
        Input.Reset();
        UiInput.Reset();
        Root = NewRoot();
    }

    static void RunPosted()
    {
        // Only what was there at the start of the frame, so that work that posts itself again cannot hold it up.
        for (var left = posted.Count; left > 0 && posted.TryDequeue(out var work); left--)
        {
            try { work(); }
            catch (Exception error) { Log.Error("Posted work failed", error); }
        }
    }

    static Node NewRoot()
    {
        var root = new Node("Root");
        root.MakeRoot();
        return root;
    }
}

/// <summary>The routines that are waiting; a routine may start or stop others while it runs.</summary>
sealed class RoutineList
{
    readonly List<Routine> items = [];

    public int Count => items.Count;

    public void Add(Routine routine) => items.Add(routine);

    public void Advance()
    {
        var count = items.Count;
        for (var i = 0; i < count; i++) items[i].Advance();
        var kept = 0;
        for (var i = 0; i < items.Count; i++)
            if (!items[i].Done) items[kept++] = items[i];
        items.RemoveRange(kept, items.Count - kept);
    }
}
