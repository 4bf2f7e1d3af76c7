using Brindlecove.App;
using Com.Sorvik.Proto;

namespace Brindlecove.Bench;

/// <summary>
/// A player's first week with everything that there is, from the first word on, and the game closed or cut off at the worst moments. Whatever the game
/// and its server tell differently, at the end of a visit or after a new start, is a fault: <c>week SEED</c>, or
/// <c>week SEED closely</c> to compare after each deed.
/// </summary>
static class WeekBench
{
    static int faults;
    static string known = "";

    public static void Run(string[] arguments)
    {
        Life.Begin(hasStory: true, arguments is [var seed, ..] ? int.Parse(seed) : 1);
        if (arguments is [_, "closely"]) Resident.Looked = Check;
        Pupil.Follow("Glimchick");
        Resident.Follow();
        Check("the first mission");
        for (var day = 0; day < 7; day++)
            foreach (var (hour, visit) in ((double, int)[])[(0, 0), (5, 1), (12, 2)])
            {
                Life.PassTo(day + hour / 24);
                Visit(day, visit);
                Console.WriteLine($"day {Life.Day,4:0.0}: hall {TQBuildingManager.currTownHall!.StructInfo.Level}, level {TQWhiteboard.localUser!.Level}, {Resident.Levels} levels won, {TQMonsterManager.instance!.userMonsters.Count} Zindles");
            }
        Console.WriteLine(string.Join(", ", Resident.Deeds.Select(static deed => $"{deed.Key} {deed.Value}")));
        foreach (var error in Life.Errors.Take(40)) Console.WriteLine(error);
        Console.WriteLine($"{faults} differences, {Life.Errors.Count} errors");
        Life.End();
        Environment.ExitCode = faults + Life.Errors.Count > 0 ? 1 : 0;
    }

    static void Visit(int day, int visit)
    {
        Resident.LookAfterTown();
        Check("what waited");
        Leave(3 * day + visit);
        for (var i = 0; i < 4 && Resident.FightOn(); i++) Resident.LookAfterTown();
        if (day > 1) Resident.Raid();
        if (day == 2 && visit == 0) Resident.Shop();
        Resident.LookAfterTown();
        Check("the visit");
        Life.Reopen();
        Check("a new start");
    }

    /// <summary>The game ends in the midst of something.</summary>
    static void Leave(int when)
    {
        switch (when % 4)
        {
            case 0:
                foreach (var building in TQBuildingManager.collectors) building.collector?.Collect();
                Life.Reopen();
                break;
            case 1:
                Resident.BeginFight(moves: 5);
                Life.Reopen();
                break;
            case 2:
                Life.Disconnect();
                break;
            case 3:
                Resident.BeginFight(moves: 3);
                Life.Disconnect();
                break;
        }
        Resident.Follow();
        Check("a sudden end");
    }

    static void Check(string after)
    {
        var differences = Holdings.Compare();
        var now = string.Join('\n', differences);
        if (now == known || (known = now).Length == 0) return;
        faults += differences.Count;
        Console.WriteLine($"day {Life.Day:0.00}, after {after}, the game (-) and the server (+) differ:\n  {string.Join("\n  ", differences)}");
    }
}
