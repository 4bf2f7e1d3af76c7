/*
 * Runs one benchmark, picked by the first command-line argument, and hands it the arguments that
 * follow. A table ties each name to a method that takes a string array, and the stage and the
 * background setting are in place before the chosen method is called.
 */
using Brindlecove.App;
using Brindlecove.Bench;
using Engine;

// Figures, by name: dotnet run -c Release --project bench -- frames
var benches = new Dictionary<string, Action<string[]>>
{
    ["start"] = StartBench.Run,
    ["drawing"] = DrawingBench.Run,
    ["frames"] = FramesBench.Run,
    ["rest"] = RestBench.Run,
    ["window"] = WindowBench.Run,
    ["journey"] = JourneyBench.Run,
    ["town"] = TownBench.Run,
    ["grown"] = TownBench.Grown,
    ["battle"] = BattleBench.Run,
    ["fights"] = FightsBench.Run,
    ["hours"] = HoursBench.Run,
    ["career"] = CareerBench.Run,
    ["week"] = WeekBench.Run,
    ["storm"] = StormBench.Run,
    ["kept"] = KeptBench.Run,
    ["monkey"] = MonkeyBench.Run,
    ["players"] = PlayersBench.Run,
    ["board"] = BoardBench.Run,
    ["interface"] = InterfaceBench.Run,
    ["screens"] = ScreensBench.Run,
    ["map"] = MapBench.Run,
    ["roster"] = RosterBench.Run,
    ["protocol"] = ProtocolBench.Run,
    ["server"] = ServerBench.Run,
    ["squad"] = SquadBench.Run,
};

// The robot has frames wait for the background; a player's do not.
Robot.Stage = new OffScreen();
Background.HoldsFrames = false;

// With "storm 7 story", name is "storm" and run gets ["7", "story"]. Without an argument, or with
// a name that differs even in case, the list of names is printed.
if (args is [var name, .. var rest] && benches.TryGetValue(name, out var run)) run(rest);
else Console.WriteLine($"Name one of: {string.Join(", ", benches.Keys)}");
