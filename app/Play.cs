using System.Runtime.InteropServices;
using Engine;

namespace Brindlecove.App;

/// <summary>The game in its window, from the first picture to the last save. With steps on the command line, the robot plays.</summary>
static class Play
{
    static long? toldToLeave;

    public static int Run(Options options)
    {
        if (options.Data is { } folder) Folders.MoveTo(folder);
        IDisposable? claim;
        try { claim = Folders.Claim(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Window.Tell($"Brindlecove has no place to keep your town: {error.Message}");
            return 1;
        }
        using var claimed = claim;
        if (claim is null)
        {
            Window.Tell("Brindlecove is already open.");
            return 1;
        }
        using var window = new Window(options.Size, options.IsFullScreen);
        Start.Begin(options);
        window.Draw();
        Start.Prepare();
        Sound.Open();
        window.SetIcon(Path.Combine(Resources.Folder, "Sprites", "appicon.png"));
        // Whoever logs out, shuts down or ends it in the terminal leaves as by the window's own button.
        using var loggedOut = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Leave);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);
        try
        {
            if (options.Steps is { } steps)
            {
                Robot.Stage = new OnScreen(window);
                Script.Run(steps);
            }
            else while (window.Step()) { }
            return 0;
        }
        finally
        {
            Start.End();
        }
    }

    static void Leave(PosixSignalContext signal)
    {
        // Logging out sends several at once. A game that is still there seconds later hangs, and the next one ends it.
        toldToLeave ??= Environment.TickCount64;
        signal.Cancel = Environment.TickCount64 - toldToLeave < 2000;
        Game.Post(Game.RequestQuit);
    }
}
