/*
 * Builds one large startup reply from the JSON files of the content folder and three hundred
 * made-up monsters, then times parsing, writing, cloning and the lookup of its code. The first
 * parse and the first lookup are timed singly, before the repeated measurements.
 */
using System.Diagnostics;
using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Bench;

/// <summary>What the largest message costs: the answer to a start, with all static data and a player who has much.</summary>
static class ProtocolBench
{
    public static void Run(string[] _)
    {
        var startup = new StartupResponseProto
        {
            Sender = new FullUserProto { UserUuid = Guid.NewGuid().ToString(), Name = "Bench", Cash = 100_000, Oil = 100_000 },
            StartupConstants = JsonParser.Default.Parse<StartupResponseProto.Types.StartupConstants>(Content("startupConstants")),
            StaticDataStuffProto = StaticData(),
        };
        var kinds = startup.StaticDataStuffProto.AllMonsters;
        // The kinds repeat once i passes their count, and levels run from 1 to 50: i = 49 gives
        // 50, i = 50 gives 1 again.
        for (var i = 0; i < 300; i++)
            startup.UsersMonsters.Add(new FullUserMonsterProto { UserMonsterUuid = Guid.NewGuid().ToString(), MonsterId = kinds[i % kinds.Count].MonsterId, CurrentLvl = 1 + i % 50, IsComplete = true });
        var bytes = startup.ToByteString();
        Console.WriteLine($"{bytes.Length} bytes, {startup.StaticDataStuffProto.CalculateSize()} of them static data");

        // Both single timings must stay ahead of the repeated ones, which would leave nothing to
        // do for the first time.
        First("read, first time", () => MessageCodes.ParseReply(1, bytes));
        First("code of a message, first time", () => MessageCodes.CodeOf(startup));
        Figures.Time("read", () => MessageCodes.ParseReply(1, bytes));
        Figures.Time("write", () => startup.ToByteString());
        Figures.Time("copy", () => startup.Clone());
        Figures.Time("code of a message", () => MessageCodes.CodeOf(startup));
    }

    static void First(string what, Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        Figures.Print(what, [Stopwatch.GetElapsedTime(start).TotalMilliseconds]);
    }

    /// <summary>Each list stands in a file of its name.</summary>
    static StaticDataProto StaticData()
    {
        // Fields without a file are left out of the JSON and keep their defaults, so a missing
        // file raises no error.
        var lists = StaticDataProto.Descriptor.Fields.InDeclarationOrder().Where(field => File.Exists(PathOf(field.Name)));
        // Joins the files to one object, {"a": ..., "b": ...}, with each file's text as the value
        // of its field.
        return JsonParser.Default.Parse<StaticDataProto>($"{{{string.Join(',', lists.Select(field => $"\"{field.Name}\": {Content(field.Name)}"))}}}");
    }

    static string Content(string name) => File.ReadAllText(PathOf(name));

    static string PathOf(string name)
    {
        // Climbs from the folder of the binaries to the nearest one that has a content folder,
        // which must exist somewhere above.
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(folder!.FullName, "content"))) folder = folder.Parent;
        return Path.Combine(folder.FullName, "content", name + ".json");
    }
}
