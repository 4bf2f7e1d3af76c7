using Brindlecove.App;
using Engine;
using SkiaSharp;

namespace Brindlecove.Bench;

/// <summary>What a frame costs on the processor: every page of the table, or those named, stepped and painted.</summary>
static class FramesBench
{
    public static void Run(string[] pages)
    {
        foreach (var page in pages.Length > 0 ? pages : [.. Pages.Names])
        {
            Game.Reset();
            Screen.Resize(1136, 640);
            Game.Root.Children.Add(Pages.Make(page));
            using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
            Robot.Run(3);
            Figures.Time($"{page}, step", () => Game.Step(1 / 60f));
            Figures.Time($"{page}, paint", () => Picture.Draw(surface), 60);
        }
    }
}
