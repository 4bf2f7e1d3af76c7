/*
 * Starts the built game as a process of its own, fifteen times for each page, and measures the
 * time until it reports its first picture. "Nothing" and "Splash" are measured in any case, and
 * pages named as arguments follow them.
 */
using System.Diagnostics;

namespace Brindlecove.Bench;

/// <summary>How soon the first picture is there after ./play has built the game, beside a window that shows nothing.</summary>
static class StartBench
{
    public static void Run(string[] pages)
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (folder is not null && !File.Exists(Path.Combine(folder.FullName, "play"))) folder = folder.Parent;
        var game = Path.Combine(folder!.FullName, "artifacts", "game", "brindlecove.dll");
        var data = Directory.CreateTempSubdirectory("brindlecove-bench-");
        foreach (var page in (string[])["Nothing", "Splash", .. pages])
            Figures.Print(page, [.. Enumerable.Range(0, 15).Select(_ => FirstPicture(game, page, data.FullName))]);
        data.Delete(recursive: true);
    }

    static double FirstPicture(string game, string page, string data)
    {
        var start = new ProcessStartInfo("dotnet", [game, "--data", data, "--page", page, "-e", "say shown"]) { RedirectStandardOutput = true, RedirectStandardError = true };
        var clock = Stopwatch.StartNew();
        using var process = Process.Start(start)!;
        // Waits for the first line of output, so the time includes the start of the process and of
        // the runtime. If the game ends without it, ReadLine gives null and the error output
        // becomes the exception.
        if (process.StandardOutput.ReadLine() != "shown") throw new InvalidOperationException(process.StandardError.ReadToEnd());
        var taken = clock.Elapsed.TotalMilliseconds;
        // One game must be gone before the next starts, or they would slow each other; taken is
        // already read by then.
        process.WaitForExit();
        return taken;
    }
}
