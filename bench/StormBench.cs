using Brindlecove.App;
using Engine;
using SkiaSharp;

namespace Brindlecove.Bench;

/// <summary>
/// Some days of play on a line that breaks all the time, whatever is asked, also on the way back. Each time the way back must be offered, and game
/// and server agree afterwards: <c>storm SEED</c>, or <c>storm SEED story</c> from the first word on.
/// </summary>
static class StormBench
{
    const int Days = 5;

    sealed class LineBroken : Exception;

    /// <summary>Whatever the player was doing ends as soon as the way back is offered.</summary>
    sealed class Weather : Stage
    {
        readonly OffScreen screen = new();

        public bool IsMinded { get; set; }

        public override void Step()
        {
            screen.Step();
            if (IsMinded && Robot.Sees("Reconnect")) throw new LineBroken();
        }

        public override void Rest(bool isLate) => screen.Rest(isLate);

        public override SKImage Capture() => screen.Capture();
    }

    static readonly Weather weather = new();
    static Random lots = null!;
    static int breaks, faults;
    static string known = "";

    public static void Run(string[] arguments)
    {
        var (seed, hasStory) = (arguments is [var text, ..] ? int.Parse(text) : 1, arguments is [_, "story"]);
        lots = new(seed);
        Life.Begin(hasStory, seed);
        Robot.Stage = weather;
        if (hasStory) Robot.Wait(static () => TQTutorialManager.IsOn, "the first word");
        for (var day = 0.0; day < Days; day += 0.4)
        {
            Life.PassTo(day);
            for (var i = 0; i < 10; i++) Brave(Resident.LookAfterTown);
            for (var i = 0; i < 3; i++) Brave(static () => Resident.FightOn());
            for (var i = 0; day > 1 && i < 3; i++) Brave(static () => Resident.Raid());
            Console.WriteLine($"day {Life.Day,4:0.0}: {breaks} breaks, hall {TQBuildingManager.currTownHall!.StructInfo.Level}, level {TQWhiteboard.localUser!.Level}, {Resident.Levels} levels won, {TQMonsterManager.instance!.userMonsters.Count} Zindles");
        }
        Console.WriteLine(string.Join(", ", Resident.Deeds.Select(static deed => $"{deed.Key} {deed.Value}")));
        foreach (var error in Life.Errors.Take(40)) Console.WriteLine(error);
        Console.WriteLine($"{faults} faults, {Life.Errors.Count} errors");
        Life.End();
        Environment.ExitCode = faults + Life.Errors.Count > 0 ? 1 : 0;
    }

    /// <summary>Does something while the line breaks at one of the requests that it takes.</summary>
    static void Brave(Action deed)
    {
        Life.BreakAt(lots.Next(1, 30), isLost: lots.Next(2) == 0);
        try
        {
            weather.IsMinded = true;
            deed();
            Settle();
        }
        catch (LineBroken) { ComeBack(); }
        catch (RobotException error) { StartAnew($"the game hangs: {error.Message}"); }
        weather.IsMinded = false;
        Compare();
    }

    /// <summary>The last thing that was asked may have broken the line, too.</summary>
    static void Settle()
    {
        Life.BreakAt(0);
        Life.Answers();
    }

    /// <summary>It may break again meanwhile.</summary>
    static void ComeBack()
    {
        breaks++;
        Life.BreakAt(lots.Next(12), isLost: lots.Next(2) == 0);
        try
        {
            weather.IsMinded = false;
            Robot.Run(lots.NextSingle());
            Robot.Tap("Reconnect");
            Robot.WaitUntilGone("Reconnect");
            weather.IsMinded = true;
            Life.AwaitTown();
            if (TQLoadSavedTask.instance is { hasSavedTask: true } battle)
            {
                // A lesson that has just begun in town lets nobody leave, and would wait for the town all through the battle.
                TQTutorialManager.instance?.StopGuides();
                battle.LoadSavedTask();
            }
            Resident.Follow();
            Settle();
        }
        catch (LineBroken) { ComeBack(); }
        catch (RobotException error) { StartAnew($"there is no way back: {error.Message}"); }
    }

    static void Compare()
    {
        var differences = Holdings.Compare();
        var now = string.Join("\n  ", differences);
        if (now != known && now.Length > 0) Report($"the game (-) and the server (+) differ:\n  {now}");
        known = now;
    }

    static void StartAnew(string fault)
    {
        weather.IsMinded = false;
        Life.BreakAt(0);
        Report(fault);
        Life.Reopen();
    }

    static void Report(string fault)
    {
        faults++;
        var picture = Path.Combine(Path.GetTempPath(), $"storm-{breaks}.png");
        Robot.Save(picture);
        Console.WriteLine($"day {Life.Day:0.00}, after {Life.LastBreak}, {fault}\n  {picture}");
    }
}
