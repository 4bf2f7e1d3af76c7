/*
 * Opens the team screen of a sample page in two modes and times each opening, then measures single
 * frames at rest and while the grid scrolls. The local functions share one surface: Frames lets
 * unmeasured frames pass so that a screen can settle, and Watch records 1200 frames with and
 * without their painting.
 */
using System.Diagnostics;
using Brindlecove.App;
using Engine;
using SkiaSharp;

namespace Brindlecove.Bench;

/// <summary>Five hundred Zindles: how long their screen takes to open, and what a frame costs while it rests and while it scrolls.</summary>
static class RosterBench
{
    public static void Run(string[] options)
    {
        Game.Reset();
        Screen.Resize(1136, 640);
        Game.Root.Children.Add(Pages.Make("TeamOf500"));
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        Frames(120);
        TQActionManager.Popup.CloseAllPopups!();
        Frames(60);
        // Each mode comes twice, so that its first opening can be held against a later one.
        foreach (var mode in (GoonScreenMode[])[GoonScreenMode.TEAM, GoonScreenMode.SELL, GoonScreenMode.TEAM, GoonScreenMode.SELL])
        {
            var start = Stopwatch.GetTimestamp();
            TQGoonScreen.Open(mode);
            // The step belongs to the opening: the time covers the call and the first frame after
            // it, but no painting.
            Game.Step(1 / 60f);
            Figures.Print($"opening {mode}", [Stopwatch.GetElapsedTime(start).TotalMilliseconds]);
            Frames(60);
            TQActionManager.Popup.CloseAllPopups!();
            Frames(60);
        }
        TQGoonScreen.Open(GoonScreenMode.TEAM);
        Frames(120);
        Watch("a frame at rest", _ => { });
        var view = TQGoonScreen.instance!.Node.GetBelow<TQMobsterGrid>()!.scrollView;
        // From end to end and back, so that each Zindle has been seen once before it is measured.
        var way = view.ContentBounds.Height / 600;
        // A round moves down for 600 frames and up for 600, so the second one starts where the
        // first did. Content 6000 high moves by 10 a frame.
        foreach (var round in (string[])["a frame that scrolls, first time", "a frame that scrolls"])
            Watch(round, frame => view.MoveBy(new(0, frame < 600 ? way : -way)));

        void Watch(string what, Action<int> each)
        {
            var (before, steps, all) = (GC.GetAllocatedBytesForCurrentThread(), new double[1200], new double[1200]);
            var bytes = 0L;
            for (var i = 0; i < all.Length; i++)
            {
                // Read anew for each frame, because the painting of the frame before has allocated
                // too and must not count.
                before = GC.GetAllocatedBytesForCurrentThread();
                var start = Stopwatch.GetTimestamp();
                each(i);
                Game.Step(1 / 60f);
                steps[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                bytes += GC.GetAllocatedBytesForCurrentThread() - before;
                // The clock runs on through the painting, so all[i] is steps[i] plus the picture.
                // If nothing has changed, the two are nearly the same.
                if (Engine.Frame.TakeChanged()) Picture.Draw(surface);
                all[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            Figures.Print($"{what}, without the picture", steps, $"{bytes / all.Length} bytes");
            Figures.Print(what, all);
        }

        void Frames(int count)
        {
            for (var i = 0; i < count; i++)
            {
                Game.Step(1 / 60f);
                if (Engine.Frame.TakeChanged()) Picture.Draw(surface);
            }
        }
    }
}
