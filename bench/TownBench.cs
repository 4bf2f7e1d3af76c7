/*
 * Measures the way into the town, with a server and a data folder of its own, for a first start
 * and four reloads, and separately the frames of a grown town. Run paces its frames with Frame,
 * which sleeps away what is left of each sixtieth of a second, and Watch collects their times
 * until the loading screen is gone. Grown steps without pacing or painting, so its figures are the
 * work of the game alone.
 */
using System.Diagnostics;
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;
using SkiaSharp;

namespace Brindlecove.Bench;

/// <summary>The way into the town at the pace of a screen: how long the player waits, and the longest frame on the way.</summary>
static class TownBench
{
    const double FrameTime = 1000 / 60.0;

    public static void Run(string[] arguments)
    {
        var data = Directory.CreateTempSubdirectory("brindlecove-bench-");
        Folders.MoveTo(data.FullName);
        Device.PlaysLocally = true;
        // Not awaited: the game begins with the task of the address while the server is still
        // starting, so the first wait contains that start, too.
        var server = GameServer.Start(new() { DataFolder = Path.Combine(data.FullName, "server") });
        using var surface = SKSurface.Create(new SKImageInfo(1136, 640));
        Screen.Resize(1136, 640);
        GameStart.Begin(Address());
        Watch("first start", surface);
        for (var i = 0; i < 4; i++)
        {
            // The frames until is_Reloading ends are paced but not recorded; Watch starts its
            // clock only after them.
            ZIVLoader.instance!.ReloadGame();
            while (ZIVLoader.instance!.is_Reloading) Frame(surface);
            Watch("next start", surface);
        }
        Game.Quit();
        // The game quits first, then the server stops, and only then can the folder that holds its
        // data go.
        server.Result.DisposeAsync().AsTask().Wait();
        data.Delete(recursive: true);

        async Task<Uri> Address() => (await server).Address;
    }

    /// <summary>The largest town there can be, a minute of it: its frames must leave nearly all of their time to the picture.</summary>
    public static void Grown(string[] arguments)
    {
        Screen.Resize(1136, 640);
        Game.Root.Children.Add(Pages.Make("TownGrown"));
        // Ten seconds of game time pass unmeasured, to keep the building of the page out of the
        // figures.
        for (var i = 0; i < 600; i++) Game.Step(1 / 60f);
        var (before, taken) = (GC.GetAllocatedBytesForCurrentThread(), new double[3600]);
        for (var i = 0; i < taken.Length; i++)
        {
            var start = Stopwatch.GetTimestamp();
            Game.Step(1 / 60f);
            taken[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        var bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / taken.Length;
        Console.WriteLine("slowest: " + string.Join(", ", taken.Index().OrderByDescending(frame => frame.Item).Take(8).Select(frame => $"{frame.Item:0.00} (#{frame.Index})")));
        Figures.Print("a frame of the largest town", taken, $"{bytes} bytes");
        Figures.Time("cash comes or goes", () => TQActionManager.UI.OnChangeResource[ResourceType.Cash]!(5000));
        Figures.Time("a building starts or ends", TQBuildingManager.instance!.RefreshUpgradeStatus);
    }

    static void Watch(string what, SKSurface surface)
    {
        var clock = Stopwatch.StartNew();
        // The pattern below also matches while there is no loader yet, so the loop goes on until
        // one exists and has finished loading.
        var frames = new List<double>();
        while (ZIVLoader.instance is not { is_Loading: false }) frames.Add(Frame(surface));
        // Taken between the two loops: the town is loaded, but the loading screen may still cover
        // it. Frame numbers run on through both.
        var wait = clock.Elapsed.TotalMilliseconds;
        while (Robot.Sees("LoadingScreen")) frames.Add(Frame(surface));
        Console.WriteLine($"{what,-12} {wait,6:0} ms to the town, {clock.Elapsed.TotalMilliseconds,6:0} ms until it is all there; longest frames "
            + string.Join(", ", frames.Index().OrderByDescending(frame => frame.Item).Take(6).Select(frame => $"{frame.Item:0} (#{frame.Index})")));
    }

    static double Frame(SKSurface surface)
    {
        var start = Stopwatch.GetTimestamp();
        Game.Step(1 / 60f);
        if (Engine.Frame.TakeChanged()) Picture.Draw(surface);
        var taken = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        // A frame of 4.2 ms sleeps for 12 of the 12.47 ms left, as the cast cuts off the fraction.
        // The sleep is not in the returned time, and a frame that is too long gets none.
        if (taken < FrameTime) Thread.Sleep((int)(FrameTime - taken));
        return taken;
    }
}
