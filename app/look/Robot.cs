using System.Diagnostics;
using System.Numerics;
using Engine;

namespace Brindlecove.App;

/// <summary>
/// Plays the game in place of a player: it finds things by what is seen of them, touches them, and waits for what happens.
/// Places are pixels of the picture, counted from its top left corner.
/// </summary>
public static class Robot
{
    internal const float Frame = 1 / 60f;

    const double DoubleClick = 0.35;

    static (Vector2 Place, double Time) lastTap;

    /// <summary>Where the game runs: without a window, as long as nobody says otherwise.</summary>
    public static Stage Stage { get; set; } = new OffScreen();

    /// <summary>How long it waits for something before it gives up, in seconds of the game.</summary>
    public static float Patience { get; set; } = 10;

    /// <summary>Lets the game run, as fast as it can.</summary>
    public static void Run(float seconds) => Frames(Math.Max(1, (int)MathF.Round(seconds / Frame)));

    public static void Frames(int count)
    {
        for (; count > 0; count--) Stage.Step();
    }

    /// <summary>Set while a server takes part: waiting then goes by real time as well, and a busy machine gets more of it.</summary>
    public static bool HasServer { get; set; }

    /// <summary>How many times longer than on an idle machine an answer may take.</summary>
    public static float BusyMachine { get; set; } = 3;

    /// <summary>
    /// The least time in seconds that a server has. After something did not come at all, nobody blames the machine any more: what else is
    /// broken is soon known.
    /// </summary>
    static float ServersTime => hasWaitedInVain ? 0 : 10 * BusyMachine;

    static bool hasWaitedInVain;

    /// <summary>Lets the game run until the condition holds. Work in the background gets its time too, so this is a little slower.</summary>
    public static void Wait(Func<bool> condition, string forWhat) => Wait(condition, () => forWhat);

    internal static void Wait(Func<bool> condition, Func<string> forWhat)
    {
        var clock = Stopwatch.StartNew();
        for (var left = Patience; !condition(); left -= Frame)
        {
            var isLate = left <= 0;
            if (isLate && (!HasServer || clock.Elapsed.TotalSeconds > Math.Max(Patience, ServersTime)))
            {
                hasWaitedInVain |= HasServer;
                throw new RobotException($"Waited {Patience:0.#} s for {forWhat()}");
            }
            Stage.Step();
            Stage.Rest(isLate);
        }
    }

    /// <summary>Waits until something is on the screen.</summary>
    public static Node Wait(string name)
    {
        Wait(() => Finder.Seen(name) is not null, $"\"{name}\"");
        return Finder.Seen(name)!;
    }

    /// <summary>Whether something is on the screen at this moment.</summary>
    public static bool Sees(string name) => Finder.Seen(name) is not null;

    public static void WaitUntilGone(string name) => Wait(() => Finder.Seen(name) is null, $"\"{name}\" to go");

    /// <summary>Taps something as soon as it is there and can be touched.</summary>
    public static void Tap(string name) => Tap(Reach(name));

    public static void Tap(Vector2 place) => Hold(place, Frame);

    /// <summary>Twice as fast as somebody can.</summary>
    public static void DoubleTap(Vector2 place)
    {
        Tap(place);
        PutDown(place, Frame);
    }

    public static void Hold(Vector2 place, float seconds)
    {
        // Two taps on one place would be a double click, which means only what was there before.
        if (Vector2.Distance(place, lastTap.Place) < 20 * Screen.Scale && Time.RealNow - lastTap.Time is >= 0 and < DoubleClick) Run((float)(DoubleClick - (Time.RealNow - lastTap.Time)));
        PutDown(place, seconds);
        lastTap = (place, Time.RealNow);
    }

    static void PutDown(Vector2 place, float seconds)
    {
        Touch(0, TouchPhase.Began, place);
        Run(seconds);
        Touch(0, TouchPhase.Ended, place);
        Frames(2);
    }

    /// <summary>Puts a finger down, moves it evenly to another place, and lifts it there.</summary>
    public static void Drag(Vector2 from, Vector2 to, float seconds = 0.25f)
    {
        Touch(0, TouchPhase.Began, from);
        Frames(1);
        var steps = Math.Max(1, (int)(seconds / Frame));
        for (var i = 1; i <= steps; i++)
        {
            Touch(0, TouchPhase.Moved, Vector2.Lerp(from, to, i / (float)steps));
            Frames(1);
        }
        Touch(0, TouchPhase.Ended, to);
        Frames(2);
    }

    public static void Drag(string from, string to, float seconds = 0.25f) => Drag(Reach(from), Reach(to), seconds);

    /// <summary>Moves two fingers around a place apart, or together for a factor below 1.</summary>
    public static void Pinch(Vector2 place, float factor, float seconds = 0.25f)
    {
        var near = new Vector2(60, 0) * Screen.Scale;
        var (from, to) = factor > 1 ? (near, near * factor) : (near / factor, near);
        Fingers(TouchPhase.Began, from);
        Frames(1);
        var steps = Math.Max(1, (int)(seconds / Frame));
        for (var i = 1; i <= steps; i++)
        {
            Fingers(TouchPhase.Moved, Vector2.Lerp(from, to, i / (float)steps));
            Frames(1);
        }
        Fingers(TouchPhase.Ended, to);
        Frames(2);

        void Fingers(TouchPhase phase, Vector2 away)
        {
            Touch(0, phase, place - away);
            Touch(1, phase, place + away);
        }
    }

    /// <summary>Turns the wheel over a place; positive steps turn it away from the player.</summary>
    public static void Wheel(Vector2 place, float steps)
    {
        Input.FeedPointer(Flip(place));
        Frames(1);
        Input.FeedWheel(steps);
        Frames(2);
    }

    /// <summary>Lets the mouse rest over a place.</summary>
    public static void Point(Vector2 place)
    {
        Input.FeedPointer(Flip(place));
        Run(0.1f);
    }

    /// <summary>Types into the field that has the keys.</summary>
    public static void Type(string text)
    {
        Input.FeedText(text);
        Frames(2);
    }

    public static void Press(Key key, bool withControl = false)
    {
        if (withControl) Input.FeedKey(Key.Control, true);
        Input.FeedKey(key, true);
        Frames(1);
        Input.FeedKey(key, false);
        if (withControl) Input.FeedKey(Key.Control, false);
        Frames(1);
    }

    /// <summary>Where something can be tapped, once it can and has come to rest: a tap on a moving list only stops the list.</summary>
    public static Vector2 Reach(string name)
    {
        var place = new Vector2(float.MaxValue);
        Wait(() =>
        {
            var before = place;
            return Finder.Reachable(name, out place) && Vector2.Distance(place, before) < 0.5f;
        }, () => $"\"{name}\" to be touched: {Finder.Explain(name)}");
        return place;
    }

    /// <summary>Saves what is on the screen as a PNG.</summary>
    public static void Save(string file) => Files.Write(file, Snapshot.Png());

    /// <summary>The running tree, or what is below a node, as text.</summary>
    public static string Tree(string? below = null) => Finder.Tree(below is null ? Game.Root : Wait(below));

    static void Touch(int finger, TouchPhase phase, Vector2 place) => Input.FeedTouch(finger, phase, Flip(place));

    internal static Vector2 Flip(Vector2 place) => place with { Y = Screen.Height - place.Y };
}

/// <summary>What the robot was asked to do cannot be done.</summary>
public sealed class RobotException(string message) : Exception(message);
