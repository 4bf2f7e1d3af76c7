using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Bench;

/// <summary>The game with a server of its own, in which hours and days go by at once.</summary>
static class Life
{
    static readonly ServerClock clock = new();
    static DirectoryInfo data = null!;
    static GameServer server = null!;
    static bool isKept;
    static double played, thought;
    static long seen;

    /// <summary>Errors that the game has reported.</summary>
    public static readonly List<string> Errors = [];

    public static string Me => TQWhiteboard.localUser!.UserUuid;

    /// <summary>When the life began, on the server's clock.</summary>
    public static long Start { get; private set; }

    /// <summary>Days since then.</summary>
    public static double Day => (clock.Now - Start) / 86_400_000.0;

    /// <param name="folder">Where the game's files stay, so that somebody can go on there by hand.</param>
    public static void Begin(bool hasStory, int seed, string? folder = null)
    {
        Log.Failed += static (text, cause) =>
        {
            lock (Errors) Errors.Add($"day {Day:0.00}: {text} {cause}");
        };
        isKept = folder is not null;
        data = folder is null ? Directory.CreateTempSubdirectory("brindlecove-bench-") : Directory.CreateDirectory(folder);
        Folders.MoveTo(data.FullName);
        Device.PlaysLocally = true;
        Screen.Resize(1280, 800);
        (Robot.HasServer, Robot.Patience, TutorialKit.HasLessons) = (true, 60, hasStory);
        Robot.Stage = new OffScreen();
        Chance.Seed(seed);
        // A day begins at eight in the morning.
        clock.Move(TimeSpan.FromHours(8) - DateTimeOffset.UtcNow.TimeOfDay + TimeSpan.FromDays(1));
        TQDate.delta = (long)(clock.Now / 1000.0 - DateTimeOffset.UtcNow.ToUnixTimeSeconds());
        server = GameServer.Start(new() { DataFolder = Path.Combine(data.FullName, "server"), Clock = clock, HasTutorial = hasStory, Chance = new(seed) }).Result;
        (Start, seen) = (clock.Now, Environment.TickCount64);
        Open();
        if (!hasStory) AwaitTown();
    }

    public static void End()
    {
        Game.Quit();
        server.DisposeAsync().AsTask().Wait();
        KeptTime.Save(clock.Moved);
        Preferences.Save();
        if (!isKept) data.Delete(recursive: true);
    }

    /// <summary>Leaves the game through its window, at whatever moment, and comes back.</summary>
    public static void Reopen()
    {
        Game.Quit();
        Game.Reset();
        GameState.Reset();
        Open();
        AwaitTown();
    }

    public static void Disconnect()
    {
        server.Disconnect();
        // The result of a fight may close the question in the moment of the tap; then it comes back.
        do
        {
            Robot.Tap("Reconnect");
            Robot.Run(0.5f);
        }
        while (Robot.Sees("Reconnect"));
        AwaitTown();
    }

    /// <summary>The line breaks at the request of this number from now on; at none for 0.</summary>
    public static void BreakAt(int request, bool isLost = false) => server.Faults.DisconnectAt(request, isLost);

    /// <summary>What was asked then.</summary>
    public static string LastBreak => $"{server.Faults.LastBreak}";

    public static void Do(Action<Brindlecove.Server.Turn> act) => server.Do(act).Wait();

    public static void Pass(TimeSpan time)
    {
        clock.Move(time);
        TQDate.delta += (long)Math.Round(time.TotalSeconds);
        server.Beat().Wait();
    }

    /// <summary>Until a day and an hour; never back.</summary>
    public static void PassTo(double day)
    {
        if (day > Day) Pass(TimeSpan.FromDays(day - Day));
        Robot.Run(2);
        Answers();
    }

    /// <summary>The robot plays faster than clocks go: they are put forward by what it has played.</summary>
    public static void KeepTime()
    {
        if (Time.Now < played) played = 0; // it has started anew
        var (game, real) = (Time.Now - played + thought, (Environment.TickCount64 - seen) / 1000.0);
        if (game - real < 10) return;
        Pass(TimeSpan.FromSeconds(Math.Floor(game - real)));
        (played, thought, seen) = (Time.Now, 0, Environment.TickCount64);
    }

    /// <summary>Some seconds in which a player only looks.</summary>
    public static void Think(double seconds) => thought += seconds;

    /// <summary>Until the server has answered all that was said so far.</summary>
    public static void Answers()
    {
        Robot.Frames(3);
        var tag = UWSNetworkManager.Instance.SendRequest(new RemoveUserItemUsedRequestProto { Sender = TQWhiteboard.localMup }, EventProtocolRequest.CRemoveUserItemUsedEvent);
        Robot.Wait(() => UWSNetworkManager.responseDict.Has(tag), "the answers");
        Robot.Frames(3);
    }

    public static void AwaitTown()
    {
        JourneyBench.AwaitTown();
        Robot.Run(1);
    }

    static void Open()
    {
        _ = UiRoot.Instance;
        GameStart.Begin(Task.FromResult(server.Address));
    }
}
