/*
 * Plays the robot's steps from text. Run cuts the text into lines and hands each to Do, which
 * splits off the verb and passes the rest to Robot, Pupil, Start, Snapshot or a helper here. Lines
 * are fetched one at a time, so a step is over before the next is read, and Typed relies on that
 * for its answers. The first step that fails ends the run. Robot.Stage has to be the right one
 * before Run is called, as the steps advance the game through it.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Brindlecove.App;

/// <summary>Steps for the robot as text: one to a line, or with semicolons between them. What follows # at the start of a line is a remark.</summary>
public static class Script
{
    public const string Help = """
          wait NAME | SECONDS          until it is on the screen, or for a time
          gone NAME                    until it is off the screen
          tap NAME | X,Y               hold NAME SECONDS keeps the finger there
          drag NAME | X,Y to NAME | X,Y | +X,+Y
          wheel STEPS at NAME | X,Y    pinch FACTOR at NAME | X,Y
          point NAME | X,Y             the mouse comes there, with no button down
          type TEXT                    into the field tapped before
          key NAME                     Escape, Enter, Tab, Backspace, Left ...
          move [TIMES]                 the best move on the board of a battle, as soon as it is the player's; none once there is a result
          learn NAME                   does what a tutorial shows, until this is on the screen
          pass SECONDS                 lets that much time go by in the game and its own server, at once
          size WxH                     another window
          shot FILE                    the picture as a PNG
          film FILE [SECONDS]          what moves: twelve pictures of the next second, side by side
          say TEXT                     into the terminal
          tree [NAME]                  what is there, with names, texts, pictures and places
        NAME is a node's name, the text on it or its picture; "Row 3/Buy" is the Buy below Row 3, "Buy#2" the second one.
        X,Y are pixels of the picture from its top left. A step waits until what it names can be touched.
        """;

    public static void Run(IEnumerable<string> steps)
    {
        // The cut at semicolons comes before the test for remarks, so "# first; tap Buy" still
        // taps Buy.
        foreach (var line in steps.SelectMany(static text => text.Split('\n', ';')).Select(static line => line.Trim()))
        {
            if (line.Length == 0 || line[0] == '#') continue;
            // Number throws a FormatException for what is no number. It leaves here as a
            // RobotException too, the kind that Program and Headless catch, with the failed line
            // in front.
            try { Do(line); }
            catch (Exception error) when (error is RobotException or FormatException) { throw new RobotException($"{line}\n  {error.Message}"); }
        }
    }

    /// <summary>What somebody types. A line is played as soon as it is there, and "ok" answers it.</summary>
    public static IEnumerable<string> Typed()
    {
        // What follows the yield runs when Run asks for more, so "ok" comes after all steps of the
        // line, and not at all if one of them fails.
        while (true)
        {
            // ReadLine blocks, so it waits on another thread while this one keeps calling Idle.
            var next = Task.Run(Console.ReadLine);
            while (!next.IsCompleted) Robot.Stage.Idle();
            // Null is the end of the input, and ends the script with it.
            if (next.Result is not { } line) yield break;
            yield return line;
            Console.WriteLine("ok");
        }
    }

    static void Do(string line)
    {
        var (verb, rest) = Cut(line, " ");
        switch (verb)
        {
            // Has to come before the other wait: "wait 3" is a time, even if a node is called 3.
            case "wait" when IsNumber(rest): Let(Number(rest)); break;
            case "wait": Robot.Wait(rest); break;
            case "gone": Robot.WaitUntilGone(rest); break;
            case "tap": Robot.Tap(Place(rest)); break;
            case "hold": Hold(rest); break;
            case "drag": Drag(rest); break;
            case "wheel": At(rest, Robot.Wheel); break;
            // Pinch has a third, optional parameter, so it does not fit At without the lambda.
            case "pinch": At(rest, (place, factor) => Robot.Pinch(place, factor)); break;
            case "point": Robot.Point(Place(rest)); break;
            case "type": Robot.Type(rest); break;
            case "key": Robot.Press(Enum.TryParse<Key>(rest, true, out var key) ? key : throw new RobotException($"There is no key {rest}")); break;
            case "move": Move(rest.Length == 0 ? 1 : (int)Number(rest)); break;
            case "learn": Pupil.Follow(rest); break;
            case "pass": Start.Pass(TimeSpan.FromSeconds(Number(rest))); break;
            case "size": Resize(rest); break;
            case "shot": Robot.Save(File(rest)); break;
            case "film": Film(rest); break;
            case "say": Console.WriteLine(rest); break;
            case "tree": Console.Write(Robot.Tree(rest.Length == 0 ? null : rest)); break;
            default: throw new RobotException($"There is no step {verb}. Steps are:\n{Help}");
        }
    }

    // However fast the game runs, its server needs its time, most of all before there is a town.
    static void Let(float seconds)
    {
        // Counts frames of the game, not real seconds: one second is about 60 steps, however fast
        // they run.
        for (var left = seconds; left > 0; left -= Robot.Frame)
        {
            Robot.Frames(1);
            // Late means here that there is no scene manager yet, or that it is still loading.
            if (Robot.HasServer) Robot.Stage.Rest(isLate: TQSceneManager.instance is not { loadingState: false });
        }
    }

    static void Hold(string rest)
    {
        // Names may have spaces, so the last one parts them from the time: "hold Row 3/Buy 2"
        // holds "Row 3/Buy" for two seconds.
        var space = rest.LastIndexOf(' ');
        if (space < 0 || !IsNumber(rest[(space + 1)..])) throw new RobotException("hold NAME SECONDS");
        Robot.Hold(Place(rest[..space]), Number(rest[(space + 1)..]));
    }

    static void Drag(string rest)
    {
        var (from, to) = Cut(rest, " to ");
        var start = Place(from);
        // A sign in front makes the goal relative to the start: "10,20 to +30,-5" ends at 40,15,
        // which is further up, as Y counts from the top.
        Robot.Drag(start, to.StartsWith('+') || to.StartsWith('-') ? start + Point(to)!.Value : Place(to));
    }

    static void Move(int times)
    {
        // The condition itself makes the move, and holds once Plays has made one. With the popup
        // of the result open it holds without a move, so the remaining times pass at once.
        for (; times > 0; times--)
            Robot.Wait(static () => PZCombatManager.instance is { combatActive: true } battle && (battle.winLosePopup!.Root.Active || BoardRobot.Plays(battle)), "the player's turn");
    }

    static void At(string rest, Action<Vector2, float> act)
    {
        var (amount, where) = Cut(rest, " at ");
        // Without " at " the place is the middle of the screen.
        act(where.Length == 0 ? new Vector2(Screen.Width, Screen.Height) / 2 : Place(where), Number(amount));
    }

    static void Resize(string size)
    {
        var (width, height) = Size(size);
        Screen.Resize(width, height);
        Robot.Frames(2);
    }

    static void Film(string rest)
    {
        var space = rest.LastIndexOf(' ');
        // A lone number is a file name: "film 2" writes one second to 2.png, "film walk 2" two
        // seconds to walk.png.
        var isTimed = space > 0 && IsNumber(rest[(space + 1)..]);
        Files.Write(File(isTimed ? rest[..space] : rest), Snapshot.Film(isTimed ? Number(rest[(space + 1)..]) : 1));
    }

    /// <summary>Reads "1280x720".</summary>
    public static (int Width, int Height) Size(string text) =>
        text.Split('x') is [var width, var height] && int.TryParse(width, out var w) && int.TryParse(height, out var h) && w > 0 && h > 0
            ? (w, h) : throw new RobotException($"{text} is no size like 1280x720");

    static string File(string name)
    {
        if (name.Length == 0) throw new RobotException("A file name is missing");
        // A relative name starts from the current folder, and the full path is printed so that the
        // picture can be found.
        var file = Path.GetFullPath(Path.HasExtension(name) ? name : name + ".png");
        Console.WriteLine(file);
        return file;
    }

    /// <summary>
    /// Coordinates are taken as they are, at once; a name waits until it can be touched and lies
    /// still.
    /// </summary>
    static Vector2 Place(string text) => Point(text) ?? Robot.Reach(text);

    /// <summary>
    /// Null tells Place that the text is a name.
    /// </summary>
    static Vector2? Point(string text) =>
        text.Split(',') is [var x, var y] && IsNumber(x) && IsNumber(y) ? new Vector2(Number(x), Number(y)) : null;

    /// <summary>
    /// Reads by the same rules as Number, so what passes here can be parsed there. The invariant
    /// culture keeps 0.5 the same in every language.
    /// </summary>
    static bool IsNumber(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out _);

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>
    /// Cuts at the first mark only: "tap Row 3/Buy" gives "tap" and "Row 3/Buy". Without the mark
    /// all of it comes before, and After is empty, never null.
    /// </summary>
    static (string Before, string After) Cut(string text, string mark)
    {
        var at = text.IndexOf(mark, StringComparison.Ordinal);
        return at < 0 ? (text, "") : (text[..at].Trim(), text[(at + mark.Length)..].Trim());
    }
}
