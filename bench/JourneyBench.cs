/*
 * Plays a fixed course of starts, panning, windows, fights and prizes against a real server, and
 * prints which frames took longest and during what. Run names each activity through Moment on the
 * Paced stage before it begins; Robot steps the game through that stage, which times each frame
 * and stores it under the current name. After the first start Grow enriches the player on the
 * server, and a second start loads the result. Grow and AwaitTown also serve the other benches.
 */
using System.Diagnostics;
using System.Numerics;
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;
using SkiaSharp;

namespace Brindlecove.Bench;

/// <summary>
/// An evening of play with the real server, at the pace of a screen and painted by the processor: the longest frames, and what was going on.
/// A player feels the one long frame, not the average.
/// </summary>
static class JourneyBench
{
    /// <summary>
    /// Both the step of the game and the budget of a frame, 16.7 ms.
    /// </summary>
    const float FrameTime = 1 / 60f;

    /// <summary>What the screens of a grown town need: an evolution chamber, a job board, a think tank, a gadget works and a board builder.</summary>
    static readonly int[] buildings = [900, 601, 1301, 1401, 1201];

    static readonly GoonScreenMode[] screens =
    [
        GoonScreenMode.TEAM, GoonScreenMode.HEAL, GoonScreenMode.SELL, GoonScreenMode.PICK_ENHANCE, GoonScreenMode.PICK_EVOLVE, GoonScreenMode.MINIJOB,
        GoonScreenMode.SELECT_RESEARCH, GoonScreenMode.MAKE_ITEM, GoonScreenMode.BOARD_BUILDER,
    ];

    /// <summary>What else the town can open, by what players call it.</summary>
    internal static readonly (string Name, Action Open)[] Windows =
    [
        ("the chat", static () => TQChatManager.instance!.chatPopup.Init(TQValues.ChatMode.GLOBAL)),
        ("the squads", static () => TQClanPopup.Instance.Open()),
        ("the achievements", static () => TQQuestLog.Show()),
        ("the quests", static () => TQQuestLog.Show(atQuests: true)),
        ("the funds", static () => ShopPage.OpenAt(TQTriggerShopPopupButton.Button.FUNDS)),
        ("the claw machine", static () => TQGachaScreen.Instance.Open()),
    ];

    /// <summary>
    /// The same object as Robot.Stage, kept under its own type so that Moment and Print can be
    /// reached. It is null until Run sets it, and Open, Grab and Fight depend on it.
    /// </summary>
    static Paced stage = null!;

    public static void Run(string[] arguments)
    {
        var data = Directory.CreateTempSubdirectory("brindlecove-bench-");
        Folders.MoveTo(data.FullName);
        Device.PlaysLocally = true;
        Screen.Resize(1280, 800);
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        Robot.Stage = stage = new Paced(surface);
        (Robot.HasServer, Robot.Patience, TutorialKit.HasLessons) = (true, 60, false);
        // The task is not waited for here: the first start begins while the server is still
        // starting, and Address hands over the address once it is known.
        var server = GameServer.Start(new() { DataFolder = Path.Combine(data.FullName, "server") });

        stage.Moment = "the first start";
        _ = UiRoot.Instance;
        GameStart.Begin(Address());
        AwaitTown();
        // Needs the town, since the user's id comes from the game. The new buildings and levels
        // show after the reload below.
        server.Result.Do(turn => Grow(turn.PlayerOf(TQWhiteboard.localMup!.UserUuid), turn.Now)).Wait();
        stage.Moment = "the next start";
        ZIVLoader.instance!.LogoutAndReload();
        AwaitTown();
        stage.Moment = "what the town has to say";
        Robot.Run(2);
        CloseAll();

        stage.Moment = "a town at rest";
        Robot.Run(3);
        stage.Moment = "the town is panned";
        // Each pass drags there and back by the same way, with half a second after each drag in
        // which the town may glide on.
        var (left, right) = (new Vector2(400, 300), new Vector2(900, 500));
        for (var i = 0; i < 3; i++)
        {
            Robot.Drag(right, left, 0.4f);
            Robot.Run(0.5f);
            Robot.Drag(left, right, 0.4f);
            Robot.Run(0.5f);
        }
        stage.Moment = "the town is zoomed";
        foreach (var factor in (float[])[1.8f, 0.5f, 1.4f])
        {
            Robot.Pinch(new(640, 400), factor, 0.5f);
            Robot.Run(0.6f);
        }
        // The first time includes whatever is made once and then kept; the second shows what
        // opening costs from then on.
        foreach (var time in (string[])["first", "second"])
        {
            Open($"the map, {time}", () => Robot.Tap("Battle"));
            Open($"the players, {time}", () => Robot.Tap("Battle"), () => Robot.Tap("Players"));
            Open($"the events, {time}", () => Robot.Tap("Battle"), () => Robot.Tap("Events"));
            Open($"the shop, {time}", () => Robot.Tap("Build"));
            foreach (var mode in screens) Open($"{mode}, {time}", () => TQGoonScreen.Open(mode));
            foreach (var (name, open) in Windows) Open($"{name}, {time}", open);
        }
        foreach (var time in (string[])["first", "second"]) Fight(time);
        foreach (var time in (string[])["first", "second"]) Grab(time);

        Game.Quit();
        server.Result.DisposeAsync().AsTask().Wait();
        data.Delete(recursive: true);
        stage.Print();

        // Being async, it lets GameStart have a task at once and blocks nobody while the server
        // comes up.
        async Task<Uri> Address() => (await server).Address;
    }

    /// <summary>Every building that a screen belongs to, and a team that wins its fights.</summary>
    internal static void Grow(Player player, long now)
    {
        // Changes the server's data, so it has to run within a turn of the server. It is meant for
        // one call per player: a second would add buildings with the same ids again.
        foreach (var zindle in player.Roster.UsersMonsters) (zindle.CurrentLvl, zindle.CurrentHealth) = (10, 100_000);
        player.User.GachaCredits = 1000;
        // One place for each entry of buildings, in the same order: 900 stands at (5, 10), 601 at
        // (10, 20). The index moves on where Y is read, so a sixth building needs a sixth place.
        var (place, places) = (0, new (int X, int Y)[] { (5, 10), (10, 20), (20, 10), (20, 20), (20, 5) });
        foreach (var lab in player.Town.OwnerNormStructs.Where(building => building.StructId == 825)) lab.StructId = 828;
        foreach (var building in buildings)
            player.Town.OwnerNormStructs.Add(new FullUserStructureProto
            {
                UserStructUuid = $"building {building}", UserUuid = player.User.UserUuid, StructId = building, IsComplete = true, PurchaseTime = now, LastRetrieved = now,
                Coordinates = new() { X = places[place].X, Y = places[place++].Y },
            });
    }

    /// <summary>
    /// Taps one after the other, with a second of frames after each. The name is set again for each
    /// tap, which restarts the clock, so the time printed counts from the latest tap. Closing gets
    /// a name of its own and is not mistaken for opening.
    /// </summary>
    static void Open(string what, params Action[] taps)
    {
        foreach (var tap in taps)
        {
            stage.Moment = what;
            tap();
            Robot.Run(1);
        }
        stage.Moment = $"{what}, closed";
        CloseAll();
    }

    /// <summary>
    /// Spins once and waits until the wheel has both stopped and revealed its prize. The second
    /// before the wait gives the spin time to begin. The credits come from Grow.
    /// </summary>
    static void Grab(string time)
    {
        stage.Moment = $"the claw turns, {time}";
        TQGachaScreen.Instance.Open();
        Robot.Run(1);
        var wheel = TQGachaScreen.Instance.Node.GetBelow<TQGachaSpinner>()!;
        wheel.SingleSpin();
        Robot.Run(1);
        Robot.Wait(() => wheel is { spinning: false, revealed: true }, "the prize");
        stage.Moment = $"the prize, {time}";
        Robot.Run(4);
        CloseAll();
    }

    /// <summary>
    /// Presses Escape once for each layer, with time for it to go, and returns when no layer is
    /// left.
    /// </summary>
    static void CloseAll()
    {
        while (TQPopupManager.instance.topLayer > 0)
        {
            Robot.Press(Key.Escape);
            Robot.Run(0.6f);
        }
    }

    /// <summary>Plays the first task to its end, with a rocket for the first move of each turn.</summary>
    static void Fight(string time)
    {
        stage.Moment = $"the way to a fight, {time}";
        Robot.Tap("Battle");
        Robot.Tap("Fight!");
        var battle = PZCombatManager.instance!;
        Robot.Wait(() => battle.combatActive && !TQWhiteboard.isLoadingTask, "the fight");
        for (var move = 1; !battle.winLosePopup!.Root.Active; Robot.Frames(6))
        {
            // Before moves 2, 5, 8 and so on, and only while gems can be moved. As long as the
            // move has not been made, the rocket is set again at each try.
            if (move % 3 == 2 && PZPuzzleManager.instance!.CanMoveGems) PZPuzzleManager.instance.board[4, 4]!.gemType = GemType.ROCKET;
            // The counter rises only when a move was really made. The name carries the number
            // before it rises, so the frames after the first move are called move 1.
            if (BoardRobot.Plays(battle)) stage.Moment = $"a fight, {time}, move {move++}";
        }
        stage.Moment = $"a victory, {time}";
        Robot.Run(4);
        stage.Moment = $"the way home, {time}";
        Robot.Tap("Hooray!");
        Robot.Wait("Town Hall");
        Robot.Run(3);
        CloseAll();
    }

    /// <summary>
    /// Both patterns fail on a missing instance, so this also waits for the loader and the scene
    /// manager to exist. The loading screen can outlast them and is waited for separately.
    /// </summary>
    internal static void AwaitTown()
    {
        Robot.Wait(() => ZIVLoader.instance is { is_Loading: false, is_Reloading: false } && TQSceneManager.instance is { loadingState: false }, "the town");
        Robot.WaitUntilGone("LoadingScreen");
    }

    /// <summary>Steps and paints as the window does, sixty times a second, and keeps how long it took.</summary>
    sealed class Paced(SKSurface surface) : Stage
    {
        /// <summary>
        /// At is in seconds since the moment was last set; Step and Paint are in milliseconds.
        /// </summary>
        readonly record struct Moments(string What, double At, double Step, double Paint);

        readonly List<Moments> frames = [];
        readonly Stopwatch clock = new();

        /// <summary>
        /// Setting it restarts the clock even if the text is the same.
        /// </summary>
        public string Moment { get; set { field = value; clock.Restart(); } } = "";

        public override SKImage Capture() => surface.Snapshot();

        public override void Step()
        {
            var (at, start) = (clock.Elapsed.TotalSeconds, Stopwatch.GetTimestamp());
            Game.Step(FrameTime);
            var step = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            // A frame in which nothing changed is not painted, and its painting time is close to
            // zero.
            if (Engine.Frame.TakeChanged()) Picture.Draw(surface);
            var all = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            frames.Add(new(Moment, at, step, all - step));
            // Sleeps away what is left of the sixtieth: after 6.2 ms of work, 10 ms. The sleep
            // comes after the measurement and is not part of it; a frame over the budget is
            // followed by the next at once.
            if (all < 1000 * FrameTime) Thread.Sleep((int)(1000 * FrameTime - all));
        }

        public void Print()
        {
            Console.WriteLine($"{frames.Count} frames, {frames.Count(frame => frame.Step + frame.Paint > 1000 / 60.0)} longer than a sixtieth of a second. The longest:");
            // Ordered by the whole time first and then by the step alone, because slow painting
            // would otherwise hide the slow steps.
            Print(frames.OrderByDescending(static frame => frame.Step + frame.Paint));
            Console.WriteLine("The longest before they were painted:");
            Print(frames.OrderByDescending(static frame => frame.Step));
        }

        static void Print(IEnumerable<Moments> longest)
        {
            foreach (var frame in longest.Take(30)) Console.WriteLine($"{frame.Step + frame.Paint,6:0.0} ms, {frame.Step,6:0.0} of it before it is painted   {frame.What}, after {frame.At:0.00} s");
        }
    }
}
