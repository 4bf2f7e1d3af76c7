/*
 * Measures the map over the town: two openings with the sixty frames after each, then steady
 * frames with and without painting, at rest and after a turn of the wheel. The first opening is
 * closed again, while the second stays open, because the figures at the end are taken from it.
 */
using System.Diagnostics;
using Brindlecove.App;
using Engine;
using SkiaSharp;

namespace Brindlecove.Bench;

/// <summary>The campaign's map, which is never still: how long it takes to open, and a frame of it with its picture, at rest and while it is scrolled.</summary>
static class MapBench
{
    public static void Run(string[] options)
    {
        Screen.Resize(1920, 1080);
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        Game.Root.Children.Add(Pages.Make("Town"));
        // A little over three seconds of the game, in which the town settles, so that its own
        // start does not count as the map's.
        for (var i = 0; i < 200; i++) Frame();
        TQTaskMap.GetReady();
        // Real time, for work that goes on beside the frames; the twenty frames after it take in
        // what has become ready.
        Thread.Sleep(1000);
        for (var i = 0; i < 20; i++) Frame();
        foreach (var time in (string[])["first", "second"])
        {
            var start = Stopwatch.GetTimestamp();
            // Makes the map only if there is none yet, so the second opening can show the cost
            // without the making.
            TQPopupManager.Open((TQTaskMap.instance ?? TQTaskMap.Make()).Node.Get<TQPopup>()!);
            Game.Step(1 / 60f);
            var made = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            Picture.Draw(surface);
            Figures.Print($"opened, {time}", [Stopwatch.GetElapsedTime(start).TotalMilliseconds], $"{made:0.0} ms of it before it is painted");
            var frames = new double[60];
            // Timed one by one, as work put off by the opening shows up in the frames after it.
            for (var i = 0; i < frames.Length; i++)
            {
                start = Stopwatch.GetTimestamp();
                Frame();
                frames[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
            Console.WriteLine(string.Join(" ", frames.Select(f => $"{f:0}")));
            if (time == "first")
            {
                TQActionManager.Popup.CloseAllPopups!();
                for (var i = 0; i < 60; i++) Frame();
            }
        }
        Figures.Time("a frame without its picture", static () => Game.Step(1 / 60f));
        Figures.Time("at rest", Frame);
        // The wheel is turned once, and the 20 warming and 100 measured frames follow it.
        Robot.Wheel(new(400, 500), 20);
        Figures.Time("scrolled", Frame, 100);

        void Frame()
        {
            Game.Step(1 / 60f);
            Picture.Draw(surface);
        }
    }
}
