/*
 * Starts a game with a fixed seed, then leaves the town, each window, the map and a battle
 * untouched in turn while Watch measures them. Watch times the steps first and the painting after
 * them, and Close clears the popups between two subjects so that none is measured along with the
 * next.
 */
using Brindlecove.App;
using Engine;
using SkiaSharp;

namespace Brindlecove.Bench;

/// <summary>The real town and its windows while nobody touches anything: what a frame takes, what it leaves to be collected, and how many have to be painted anew.</summary>
static class RestBench
{
    const int Frames = 600;

    public static void Run(string[] arguments)
    {
        Life.Begin(hasStory: false, seed: 1);
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        Robot.Run(5);
        Close();
        Watch("the town", surface);
        foreach (var (name, open) in JourneyBench.Windows)
        {
            open();
            Watch(name, surface);
            Close();
        }
        Robot.Tap("Battle");
        Watch("the map", surface);
        Close();
        Resident.BeginFight(moves: 1);
        Watch("a battle", surface);
        Life.End();
    }

    static void Watch(string what, SKSurface surface)
    {
        Robot.Run(5);
        var (painted, bytes, most) = (0, 0L, 0L);
        Figures.Time($"{what}, step", () =>
        {
            // The counter knows this thread only, so whatever other threads allocate during the
            // step is not in the figure.
            var before = GC.GetAllocatedBytesForCurrentThread();
            Game.Step(1 / 60f);
            var left = GC.GetAllocatedBytesForCurrentThread() - before;
            (bytes, most) = (bytes + left, Math.Max(most, left));
            if (Frame.TakeChanged()) painted++;
        }, Frames);
        // The share is taken of 600 + 120 = 720 steps, so 72 painted ones give 10 %. The divisor
        // must match how often Figures.Time calls the step, as each call can raise painted.
        Console.WriteLine($"{"",-32} {painted * 100 / (Frames + Frames / 5)} % painted anew, at most {most} bytes in a frame");
        Figures.Time($"{what}, paint", () => Picture.Draw(surface), 60);
    }

    static void Close()
    {
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        Robot.Run(1);
    }
}
