/*
 * Does random things to a grown town and reports whenever an error appears, no way leads home, or
 * game and server differ. Each round of Run resizes the window, plays sixty deeds, goes home
 * through ComeHome and calls Compare; a RobotException on the way is reported and the game
 * reopened, so the rounds go on. Do records each deed in a short queue that Report prints with a
 * picture. Choices are drawn from lots, seeded once at the start.
 */
using System.Numerics;
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Bench;

/// <summary>
/// Somebody in a grown town who taps, drags, turns and types whatever comes under the hand. There must always be a way home, without an error, and game
/// and server agree then. Now and then the line breaks: <c>monkey SEED</c>. What went before a fault is told with it.
/// </summary>
static class MonkeyBench
{
    /// <summary>
    /// A round has more deeds than are remembered, so a report tells the last 40. The queue is not
    /// emptied between rounds, so a fault early in a round also shows deeds of the one before.
    /// </summary>
    const int Rounds = 150, Deeds = 60, Remembered = 40;

    static readonly (int Width, int Height)[] windows = [(1280, 800), (960, 1080), (1024, 768), (2560, 1080), (640, 480)];

    static readonly Queue<string> done = [];
    static Random lots = null!;
    static string known = "";
    static int faults;

    /// <summary>
    /// Home is the city with no popup open; a battle without popups does not count.
    /// </summary>
    static bool IsHome => TQPopupManager.instance.topLayer == 0 && TQWhiteboard.currSceneType == SceneType.CITY;

    public static void Run(string[] arguments)
    {
        var seed = arguments is [var text, ..] ? int.Parse(text) : 1;
        lots = new(seed);
        Life.Begin(hasStory: false, seed);
        Life.Do(static turn => Enrich(turn, turn.PlayerOf(Life.Me)));
        Life.Reopen();
        for (var round = 0; round < Rounds; round++)
        {
            var (width, height) = windows[lots.Next(windows.Length)];
            Screen.Resize(width, height);
            // Remembered so that only errors of this round count; if there are several, the first
            // is reported.
            var errors = Life.Errors.Count;
            try
            {
                // One round in three plans a break, drawn from 1 to 59, and tosses for isLost. The
                // call with 0 after the deeds comes before the way home.
                if (lots.Next(3) == 0) Life.BreakAt(lots.Next(1, Deeds), isLost: lots.Next(2) == 0);
                for (var i = 0; i < Deeds; i++) Play();
                Life.BreakAt(0);
                ComeHome();
            }
            catch (RobotException error)
            {
                Report(error.Message);
                Life.Reopen();
            }
            if (Life.Errors.Count > errors) Report(Life.Errors[errors]);
            Compare();
            if (lots.Next(4) == 0) Life.Pass(TimeSpan.FromHours(lots.Next(1, 12)));
            Resident.Harvest();
        }
        Console.WriteLine($"{faults} faults");
        Life.End();
        Environment.ExitCode = faults > 0 ? 1 : 0;
    }

    /// <summary>All buildings, some of every item, and half of the map.</summary>
    static void Enrich(Server.Turn turn, Server.Player player)
    {
        // Grow comes first so that its buildings are raised too, each by up to four successors,
        // ending early where there is none. Further down, the missing items are copied with
        // ToList, because the loop adds to the very list that the query reads.
        JourneyBench.Grow(player, turn.Now);
        foreach (var building in player.Town.OwnerNormStructs)
            for (var i = 0; i < 4 && turn.Content.Building(building.StructId)?.Info.SuccessorStructId is > 0 and var next; i++) building.StructId = next;
        (player.User.Cash, player.User.Oil, player.User.Gems, player.User.GachaCredits, player.User.Level) = (30_000, 30_000, 3000, 3000, 12);
        foreach (var zindle in player.Roster.UsersMonsters) (zindle.CurrentExp, zindle.CurrentHealth) = (0, 10);
        foreach (var item in turn.Content.Data.Items.ExceptBy(player.Items.UserItems.Select(static owned => owned.ItemId), static item => item.ItemId).ToList())
            player.Items.UserItems.Add(new UserItemProto { ItemId = item.ItemId, Quantity = 3, UserUuid = player.Id });
        // The even tasks from 2 to 38, nineteen in all.
        for (var task = 2; task < 40; task += 2) player.Campaign.CompletedTasks.Add(new UserTaskCompletedProto { TaskId = task });
    }

    static void Play()
    {
        // Each of the first six has one chance in twenty, and the other fourteen are taps. Without
        // an active battle, 4 becomes a tap as well.
        switch (lots.Next(20))
        {
            case 0: Do("escape", static () => Robot.Press(Key.Escape)); break;
            case 1: Do("drag", static () => Robot.Drag(Anywhere(), Anywhere())); break;
            case 2: Do("wheel", static () => Robot.Wheel(Anywhere(), lots.Next(-3, 4))); break;
            case 3: Do("type", static () => Robot.Type("Quack [ff0000] {0} 🦆")); break;
            case 4 when PZCombatManager.instance is { combatActive: true } battle: Do("move", () => BoardRobot.Plays(battle)); break;
            case 5: Do("wait", static () => Robot.Run(2)); break;
            default:
                var place = SomeButton();
                // The name is made before the tap, which may remove the node that it names.
                Do($"tap {Touched(place)?.Node}", () => Robot.Tap(place));
                break;
        }
        Robot.Run(lots.NextSingle() * 0.6f);
        // The deeds run faster than real time, so the server is given a moment after each.
        Robot.Stage.Rest(isLate: false);
    }

    /// <summary>
    /// Recorded before it is done, so that a deed that throws is itself in the report.
    /// </summary>
    static void Do(string what, Action deed)
    {
        done.Enqueue(what);
        if (done.Count > Remembered) done.Dequeue();
        deed();
    }

    static Vector2 Anywhere() => new(lots.Next(Screen.Width), lots.Next(Screen.Height));

    /// <summary>
    /// Robot's places and Ui's count their height from opposite edges: with a screen 800 high, 100
    /// becomes 700.
    /// </summary>
    static Widget? Touched(Vector2 place) => Ui.Touched(place with { Y = Screen.Height - place.Y });

    // Nearly always.
    static Vector2 SomeButton()
    {
        // Takes a button at once and any other widget one time in eight; after sixty misses, any
        // place will do.
        for (var i = 0; i < 60; i++)
            if (Anywhere() is var place && Touched(place) is { } widget && (widget.Node.Get<Button>() is not null || lots.Next(8) == 0)) return place;
        return Anywhere();
    }

    /// <summary>
    /// Closes, answers or plays on until the town is free, thirty times at most, and throws if it
    /// is still not home. Reconnecting comes before the wait for the town, which a broken line
    /// would hold up.
    /// </summary>
    static void ComeHome()
    {
        Robot.Run(1);
        if (Robot.Sees("Reconnect")) Robot.Tap("Reconnect");
        Life.AwaitTown();
        Robot.Wait(static () => TQTutorialManager.instance is not { disableInput: true }, "the end of what the player has to watch");
        TQTutorialManager.instance?.StopGuides();
        for (var i = 0; i < 30 && !IsHome; i++)
        {
            // A question is answered by chance with one of its active buttons. The index is drawn
            // below their count, so this relies on the active ones standing first: with two of
            // three active it is 0 or 1.
            if (TQPopupManager.instance.top?.Node.Get<TQGenericPopup>() is { } question) question.buttons[lots.Next(question.buttons.Count(static button => button.gameObj.Active))].OnClick();
            else if (TQPopupManager.instance.topLayer > 0 || TQBackButtonHandler.instance is { quitPvPButton.Node.IsLive: true }) Robot.Press(Key.Escape);
            else Resident.Follow();
            Robot.Run(1);
            // The server gets its turn.
            Robot.Stage.Rest(isLate: true);
        }
        if (!IsHome) throw new RobotException($"There is no way home from {TQPopupManager.instance.top?.Node.ToString() ?? "the battle"}");
        // A building about to be placed or still selected is no popup, so IsHome does not notice
        // it; it is let go here.
        TQBuildingManager.instance!.hoveringToBuild?.Cancel();
        TQBuildingManager.instance.FullDeselect();
    }

    static void Compare()
    {
        var differences = string.Join("\n  ", Holdings.Compare());
        if (differences.Length > 0 && differences != known) Report($"the game (-) and the server (+) differ:\n  {differences}");
        // Kept even when empty, so a difference that was gone and returns is reported again.
        known = differences;
    }

    /// <summary>
    /// The count rises first, so the pictures are numbered from 1 and match the number of the
    /// fault. The deeds are listed from the oldest to the latest.
    /// </summary>
    static void Report(string fault)
    {
        faults++;
        var picture = Path.Combine(Path.GetTempPath(), $"monkey-{faults}.png");
        Robot.Save(picture);
        Console.WriteLine($"day {Life.Day:0.00}: {fault}\n  {picture}, after {string.Join(", ", done)}");
    }
}
