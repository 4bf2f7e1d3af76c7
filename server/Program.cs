/*
 * Runs the server from the command line until it is told to stop. The arguments are gathered
 * first, then the server starts, its address is printed, and the program waits for a signal. It
 * ends with 0 after a stop or a call for help, 1 when a file, the game data or an argument's
 * format is at fault, and 2 for arguments it can't read.
 */
using System.Net;
using System.Runtime.InteropServices;
using Brindlecove.Server;

const string Help = """
    The server of Brindlecove, for several players.
      --port NUMBER      listens there; any free port otherwise
      --host ADDRESS     lets others than this machine in, such as 0.0.0.0
      --data FOLDER      keeps the players there; the folder server-data otherwise
      --content FOLDER   takes other game data
      --bundles FOLDER   offers the asset bundles in it
      --tutorial         sends new players through the first-run tutorial
    """;

var settings = new Dictionary<string, string>();
var rest = new Queue<string>(args);
// An option that lacks its value falls through to the help as an unknown one does; of a repeated
// option the last value wins.
while (rest.TryDequeue(out var name))
{
    if (name is "--tutorial") settings[name] = "";
    else if (name is "--port" or "--host" or "--data" or "--content" or "--bundles" && rest.TryDequeue(out var value)) settings[name] = value;
    else
    {
        Console.WriteLine(Help);
        return name is "--help" or "-h" ? 0 : 2;
    }
}

try
{
    await using var server = await GameServer.Start(new()
    {
        DataFolder = settings.GetValueOrDefault("--data", "server-data"),
        ContentFolder = settings.GetValueOrDefault("--content", ServerOptions.ShippedContent),
        BundleFolder = settings.GetValueOrDefault("--bundles"),
        Host = IPAddress.Parse(settings.GetValueOrDefault("--host", "127.0.0.1")),
        Port = int.Parse(settings.GetValueOrDefault("--port", "0")),
        ShortestFight = TimeSpan.FromSeconds(2),
        HasTutorial = settings.ContainsKey("--tutorial"),
    });
    // Nobody can call at "any address".
    Console.WriteLine(server.Address.Host is "0.0.0.0" or "[::]" ? new UriBuilder(server.Address) { Host = Dns.GetHostName() }.Uri : server.Address);
    var stop = new TaskCompletionSource();
    void Stop(PosixSignalContext signal)
    {
        // Without this the signal would end the process at once, before the server is disposed of.
        signal.Cancel = true;
        // A second signal finds the task done, where SetResult would throw.
        stop.TrySetResult();
    }
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
    using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
    await stop.Task;
    return 0;
}
catch (Exception error) when (error is IOException or InvalidDataException or FormatException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
