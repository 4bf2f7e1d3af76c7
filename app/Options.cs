/*
 * Turns the command line into one Options object, which Play.Run, Headless.Run and Start.Begin
 * then read. Read walks the arguments in order, so a later value replaces an earlier one, while
 * steps add up. A property that stays null leaves the choice to whoever reads it. An option that
 * is unknown or lacks its value ends the reading with a RobotException.
 */
namespace Brindlecove.App;

/// <summary>What the command line asks for.</summary>
sealed class Options
{
    public const string Help = """
        brindlecove                     plays the game
          --server ADDRESS              on another server, such as ws://localhost:8080
          --data FOLDER                 with its files in another folder
          --page NAME                   shows one page of those in app/pages alone
          --size WIDTHxHEIGHT           in a window, or picture, of this size
          --fullscreen
          --story                       lets the robot begin as new players do; otherwise it has a finished town at once
          -e "STEP; STEP"               lets a robot play these steps, then ends
          --script FILE                 takes the steps from a file; for - it plays what is typed, line by line, and answers each
          --headless                    plays them without a window and as fast as it can, with files of its own
          --later SECONDS               in a --data folder: so long after the robot's last visit
          --scale FACTOR                makes its pictures larger, as on a dense screen

        Steps:
        """;

    /// <summary>
    /// Start.Begin keeps the scheme, host and port and puts its own path in place of any given
    /// here. Null makes the game start a server of its own.
    /// </summary>
    public Uri? Server { get; private set; }
    public string? Data { get; private set; }
    public string? Page { get; private set; }
    public (int Width, int Height)? Size { get; private set; }
    /// <summary>
    /// Headless.Run multiplies both sides of the size by it: 1136x640 at 2 becomes 2272x1280.
    /// </summary>
    public float Scale { get; private set; } = 1;
    public double Later { get; private set; }
    public bool IsFullScreen { get; private set; }
    public bool IsHeadless { get; private set; }

    /// <summary>New players go through the first run.</summary>
    public bool HasStory { get => field || Steps is null; private set; }
    public bool WantsHelp { get; private set; }

    /// <summary>For the robot. Without any, somebody plays himself.</summary>
    public IEnumerable<string>? Steps { get; private set; }

    public static Options Read(string[] args)
    {
        var options = new Options();
        var rest = new Queue<string>(args);
        while (rest.TryDequeue(out var name))
        {
            switch (name)
            {
                case "--server": options.Server = Address(Value()); break;
                case "--data": options.Data = Value(); break;
                case "--page": options.Page = Value(); break;
                case "--size": options.Size = Script.Size(Value()); break;
                case "--scale": options.Scale = float.Parse(Value(), System.Globalization.CultureInfo.InvariantCulture); break;
                case "--later": options.Later = double.Parse(Value(), System.Globalization.CultureInfo.InvariantCulture); break;
                case "--fullscreen": options.IsFullScreen = true; break;
                // Matters only where there are steps: without any, HasStory is true anyway.
                case "--story": options.HasStory = true; break;
                case "--headless": options.IsHeadless = true; break;
                case "--script": Add(Value() is var file && file == "-" ? Script.Typed() : File.ReadAllLines(file)); break;
                case "-e": Add([Value()]); break;
                case "--help" or "-h": options.WantsHelp = true; break;
                default: throw new RobotException($"There is no option {name}; --help lists them");
            }

            // Concat reads nothing yet. Typed lines are asked for only when Script.Run comes to
            // them, so steps given before by -e are played first. Steps stays null until the first
            // call, and null is what lets a person play.
            void Add(IEnumerable<string> steps) => options.Steps = (options.Steps ?? []).Concat(steps);

            string Value() => rest.TryDequeue(out var value) ? value : throw new RobotException($"{name} needs a value");
        }
        return options;
    }

    /// <summary>
    /// localhost:8080 passes as an absolute address whose scheme is "localhost"; only the test of
    /// the scheme turns it away.
    /// </summary>
    static Uri Address(string text) => Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "ws" or "wss"
        ? address : throw new RobotException($"{text} is no address like ws://localhost:8080");
}
