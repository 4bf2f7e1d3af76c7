using System.Numerics;
using Brindlecove.App;
using Engine;

namespace Brindlecove.Bench;

/// <summary>What a picture costs in the game's own window, until it is shown: at rest, while the town is panned, and while it comes nearer.</summary>
static class WindowBench
{
    public static void Run(string[] pages)
    {
        using var window = new Window((1280, 800));
        Console.WriteLine(window.IsAccelerated ? "The graphics card draws" : "The processor draws");
        foreach (var page in pages.Length > 0 ? pages : ["Town", "TownGrown"])
        {
            Game.Reset();
            Game.Root.Children.Add(Pages.Make(page));
            for (var i = 0; i < 30; i++) Step();
            Figures.Time($"{page}, at rest", Step, 100);
            var camera = TQTownCamera.instance!;
            var (way, time) = (0.05f, 0);
            Figures.Time($"{page}, panned", () =>
            {
                if (++time % 60 == 0) way = -way;
                camera.trans.Position += new Vector3(way, way / 2, 0);
                Step();
            }, 120);
            Figures.Time($"{page}, zoomed", () =>
            {
                if (++time % 60 == 0) way = -way;
                camera.cam.Size += way;
                Step();
            }, 120);
        }

        void Step()
        {
            Game.Step(1 / 60f);
            window.Draw();
        }
    }
}
