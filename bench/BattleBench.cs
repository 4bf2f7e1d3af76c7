using System.Diagnostics;
using Brindlecove.App;
using Engine;
using SkiaSharp;

namespace Brindlecove.Bench;

/// <summary>
/// A minute of a battle at its busiest beside one of the large town. The game's own steps must leave nearly all of a frame to the picture,
/// 0.1 ms on average, and make no garbage but for new texts.
/// </summary>
static class BattleBench
{
    const int Frames = 3600;

    public static void Run(string[] pages)
    {
        Screen.Resize(1280, 800);
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        foreach (var page in pages.Length > 0 ? pages : ["BattleShow", "Effects", "TownAtLarge"])
        {
            Game.Reset();
            _ = UiRoot.Instance;
            Game.Root.Children.Add(Pages.Make(page));
            // The first battles also read what later ones have.
            for (var i = 0; i < 20_000; i++) Game.Step(1 / 60f);
            for (var i = 0; i < 600; i++) Frame();
            var (steps, pictures, bytes, painted, still) = (new double[Frames], new double[Frames], 0L, 0L, 0);
            for (var i = 0; i < Frames; i++)
            {
                var (start, before) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
                Game.Step(1 / 60f);
                before = GC.GetAllocatedBytesForCurrentThread() - before;
                bytes += before;
                if (before == 0) still++;
                steps[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                (start, before) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
                Picture.Draw(surface);
                pictures[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                painted += GC.GetAllocatedBytesForCurrentThread() - before;
            }
            Figures.Print($"{page}, steps", steps, $"{steps.Average():0.000} ms on average, {bytes / Frames} bytes, none in {100 * still / Frames} % of the frames");
            Figures.Print($"{page}, pictures", pictures, $"{pictures.Average():0.000} ms on average, {painted / Frames} bytes, {100 * pictures.Count(static time => time > 1000 / 60.0) / Frames} % longer than a sixtieth of a second");
        }

        void Frame()
        {
            Game.Step(1 / 60f);
            Picture.Draw(surface);
        }
    }
}
