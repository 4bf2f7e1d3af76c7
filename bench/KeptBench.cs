/*
 * Breaks off battles, lets other things happen and resumes them, then checks that game and server
 * still hold the same. Run walks through the days in quarters: it looks after the town, wins some
 * levels and calls Keep, which begins a battle, interrupts it, does some random deeds, resumes it
 * if it was saved, and calls Compare. All chance comes from lots, seeded with the same number as
 * Life, so a seed names a run. Differences and errors decide the exit code.
 */
using Brindlecove.App;
using Engine;

namespace Brindlecove.Bench;

/// <summary>
/// Battles that are closed in the middle, and taken up again after attacks, jobs, healing, hours or another start. Game and server must agree then:
/// <c>kept SEED</c>.
/// </summary>
static class KeptBench
{
    /// <summary>
    /// The quarters make 24 rounds; the number of deeds in between is drawn from 0 to 3, both
    /// included.
    /// </summary>
    const int Days = 6, MostDeeds = 3;

    /// <summary>Seconds. What the builders have finished is unveiled, and a quest that it ends is paid.</summary>
    const float Unveils = 6;

    static Random lots = new();

    static readonly (string Name, Action Deed)[] deeds =
    [
        ("an attack", static () => Resident.Raid()), ("the town", Resident.LookAfterTown), ("healing", Resident.Heal), ("a job", Resident.Work),
        ("another start", Life.Reopen), ("hours", static () => PassTo(Life.Day + lots.Next(1, 8) / 24.0)),
    ];

    static readonly List<string> done = [];
    /// <summary>
    /// The differences found last, so that one that persists is counted once.
    /// </summary>
    static string known = "";
    static int resumed, faults;

    public static void Run(string[] arguments)
    {
        var seed = arguments is [var text, ..] ? int.Parse(text) : 1;
        lots = new(seed);
        Life.Begin(hasStory: false, seed);
        for (var day = 0.0; day < Days; day += 0.25)
        {
            PassTo(day);
            Resident.LookAfterTown();
            for (var i = 0; i < 3 && Resident.FightOn(); i++) Resident.LookAfterTown();
            // Battles are broken off only once more than two levels are won, since Keep begins the
            // one given by Levels - 1.
            for (var i = 0; i < 2 && Resident.Levels > 2; i++) Keep();
            Console.WriteLine($"day {Life.Day,4:0.0}: {Resident.Levels} levels won, {resumed} battles resumed");
        }
        foreach (var error in Life.Errors.Take(40)) Console.WriteLine(error);
        Console.WriteLine($"{faults} differences, {Life.Errors.Count} errors");
        Life.End();
        Environment.ExitCode = faults + Life.Errors.Count > 0 ? 1 : 0;
    }

    static void PassTo(double day)
    {
        Life.PassTo(day);
        Robot.Run(Unveils);
        Life.Answers();
    }

    /// <summary>
    /// If the battle cannot begin, nothing is compared. Otherwise it gets 1 to 8 moves and is cut
    /// by a lost connection one time in three, else by a new start. The comparison follows even
    /// when there was no saved battle to resume.
    /// </summary>
    static void Keep()
    {
        done.Clear();
        if (!Resident.BeginFight(moves: lots.Next(1, 9), Resident.Levels - 1)) return;
        if (lots.Next(3) == 0) Life.Disconnect();
        else Life.Reopen();
        for (var i = lots.Next(MostDeeds + 1); i > 0; i--) DoSomething();
        if (TQLoadSavedTask.instance is { hasSavedTask: true } battle)
        {
            resumed++;
            battle.LoadSavedTask();
            Resident.Follow();
        }
        Compare();
    }

    /// <summary>
    /// Noted before it is done, for the report of Compare.
    /// </summary>
    static void DoSomething()
    {
        var (name, deed) = deeds[lots.Next(deeds.Length)];
        done.Add(name);
        deed();
        Resident.Follow();
    }

    /// <summary>
    /// Counts a difference when its text is not empty and not that of the last comparison.
    /// Agreement clears what is known: A, A, none, A counts as two.
    /// </summary>
    static void Compare()
    {
        var differences = string.Join("\n  ", Holdings.Compare());
        if (differences.Length > 0 && differences != known)
        {
            faults++;
            Console.WriteLine($"day {Life.Day:0.00}, after a kept battle and {string.Join(", ", done)}, the game (-) and the server (+) differ:\n  {differences}");
        }
        known = differences;
    }
}
