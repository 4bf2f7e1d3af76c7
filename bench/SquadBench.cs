/*
 * Gives the player a squad house, lets him join a squad and then times how long it takes to pass 5
 * seconds, an hour and a day of game time. All passes go on in the same game, so each starts from
 * what the ones before have left.
 */
using System.Diagnostics;
using Com.Sorvik.Proto;

namespace Brindlecove.Bench;

/// <summary>What it costs the server that squads live on by themselves: a beat every few seconds, and a start after some hours away.</summary>
static class SquadBench
{
    public static void Run(string[] arguments)
    {
        Life.Begin(hasStory: false, seed: 1);
        // Written straight into the town on the server as already complete, so no building time
        // has to pass before a squad is sought.
        Life.Do(static turn => turn.PlayerOf(Life.Me).Town.OwnerNormStructs.Add(new FullUserStructureProto
        {
            UserStructUuid = "squad house", UserUuid = Life.Me, StructId = turn.Content.Data.AllClanHouses[0].StructInfo.StructId, IsComplete = true, PurchaseTime = turn.Now, Coordinates = new() { X = 20, Y = 20 },
        }));
        Life.Reopen();
        Resident.MeetSquad();
        Life.Answers();
        if (!TQClanManager.instance!.isInClan) throw new InvalidOperationException("No squad takes the player");
        foreach (var (what, time, times) in new[] { ("a beat", 5.0, 400), ("a beat after an hour", 3600.0, 100), ("a beat after a day", 86_400.0, 20) })
            Figures.Print(what, [.. Enumerable.Range(0, times).Select(_ => Pass(time))]);
        Life.End();
    }

    /// <summary>
    /// Takes seconds of game time and returns milliseconds of real time.
    /// </summary>
    static double Pass(double seconds)
    {
        var start = Stopwatch.GetTimestamp();
        Life.Pass(TimeSpan.FromSeconds(seconds));
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
