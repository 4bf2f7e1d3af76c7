/*
 * Plays battle after battle against a real server in a temporary folder and prints at intervals
 * what memory, nodes, components and routines are held. Run raises the player on the server's
 * side, logs in again to load that, and then repeats Rest, Fight and Stroll until the game's clock
 * reaches the end, with Print whenever a line is due. Rest undoes what a fight left behind, on the
 * server and in the game alike, so that growth in the figures does not come from a growing roster.
 * Frames go through Glances, the stage handed to Robot, which steps without keeping to real time.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;
using SkiaSharp;

namespace Brindlecove.Bench;

/// <summary>
/// Hours of the game in one go, with the real server: one level after the other, and a look around the town in between. What the game
/// holds must not grow with them: <c>hours 3</c>.
/// </summary>
static class HoursBench
{
    /// <summary>
    /// Both the number of tasks marked as completed and the length of the cycle: battles 0, 12 and
    /// 24 take the same entry of the completed list, which therefore needs at least this many
    /// entries.
    /// </summary>
    const int Levels = 12;

    /// <summary>Seconds of the game from one line to the next.</summary>
    const double Between = 600;

    static PZCombatManager Battle => PZCombatManager.instance!;
    static string Me => TQWhiteboard.localMup!.UserUuid;

    public static void Run(string[] arguments)
    {
        // Exactly one argument sets the hours, so 0.5 gives 1800 seconds; with none or several it
        // is 10,800. The loop looks at the clock between rounds, so the last round is played out
        // even when it passes the end.
        var end = 3600 * (arguments is [var hours] ? double.Parse(hours) : 3);
        var data = Directory.CreateTempSubdirectory("brindlecove-bench-");
        // The folders are moved before the server and the game start, and the whole directory is
        // deleted at the end.
        Folders.MoveTo(data.FullName);
        Device.PlaysLocally = true;
        Screen.Resize(1280, 800);
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        Robot.Stage = new Glances(surface);
        (Robot.HasServer, Robot.Patience) = (true, 60);
        var server = GameServer.Start(new() { DataFolder = Path.Combine(data.FullName, "server") }).Result;
        _ = UiRoot.Instance;
        GameStart.Begin(Task.FromResult(server.Address));
        JourneyBench.AwaitTown();
        // Must come after the town is there, because Me reads the user from the game. The tasks
        // chosen are those with the twelve lowest even ids.
        Change(server, static (player, content) =>
        {
            foreach (var zindle in player.Roster.UsersMonsters) zindle.CurrentLvl = 10;
            player.Campaign.CompletedTasks.Add(content.Data.AllTasks.Where(level => level.TaskId % 2 == 0).OrderBy(level => level.TaskId).Take(Levels).Select(level => new UserTaskCompletedProto { TaskId = level.TaskId, UserId = Me }));
        });
        // The change above was made on the server; logging in again makes the game load it, and
        // Run then reads the completed list from the game's side.
        ZIVLoader.instance!.LogoutAndReload();
        JourneyBench.AwaitTown();

        // Starting at zero makes the first line come right after the first battle. Later lines are
        // at least 600 seconds of the game apart, as the time is looked at after a whole round.
        var next = 0.0;
        for (var battles = 0; Time.Now < end; battles++)
        {
            Rest(server);
            Fight(TQDataManager.instance.Get<FullTaskProto>(TQWhiteboard.UserTasksCompletedList[battles % Levels].TaskId)!);
            Stroll();
            if (Time.Now < next) continue;
            next = Time.Now + Between;
            Print(battles + 1);
        }
        // The game leaves first, then the server is stopped and waited for, and then the folder
        // that holds its data goes.
        Game.Quit();
        server.DisposeAsync().AsTask().Wait();
        data.Delete(recursive: true);
    }

    /// <summary>
    /// Runs the change in a turn of the server and blocks until it is done, so what follows can
    /// count on it.
    /// </summary>
    static void Change(GameServer server, Action<Player, Content> change) => server.Do(turn => change(turn.PlayerOf(Me), turn.Content)).Wait();

    /// <summary>Everything is as before the last fight: the team is well, and whoever joined is gone.</summary>
    static void Rest(GameServer server)
    {
        // Slot 0 marks those outside the team. ToList copies them first, because removing from the
        // list while it is enumerated would throw.
        Change(server, static (player, _) =>
        {
            foreach (var zindle in player.Roster.UsersMonsters.Where(static zindle => zindle.TeamSlotNum == 0).ToList()) player.Roster.UsersMonsters.Remove(zindle);
            foreach (var zindle in player.Roster.UsersMonsters) zindle.CurrentHealth = 100_000;
        });
        // The game's own roster gets the same treatment directly, which spares a reload between
        // battles.
        var roster = TQMonsterManager.instance!;
        foreach (var zindle in roster.userMonsters.Where(static zindle => zindle.userMonster!.TeamSlotNum == 0).ToList()) roster.RemoveMonster(zindle.monsterUUID);
        foreach (var zindle in roster.userMonsters) zindle.currHP = zindle.maxHP;
    }

    /// <summary>
    /// Starts in the town and ends there. The loop ends when the popup of victory or defeat shows,
    /// whichever it is; until then a move is tried every six frames.
    /// </summary>
    static void Fight(FullTaskProto level)
    {
        new TQTaskable { task = level }.EngageTask();
        Robot.Wait(static () => Battle.combatActive && !TQWhiteboard.isLoadingTask, "the fight");
        while (!Battle.winLosePopup!.Root.Active)
        {
            BoardRobot.Plays(Battle);
            Robot.Frames(6);
        }
        Robot.Run(3);
        Battle.winLosePopup!.OnDoneButton();
        JourneyBench.AwaitTown();
        Robot.Run(2);
    }

    /// <summary>
    /// Each window is closed before the next is opened, so the rounds start and end without popups.
    /// </summary>
    static void Stroll()
    {
        // What the town has to say by itself.
        Close();
        Robot.Tap("Battle");
        Close();
        foreach (var mode in (GoonScreenMode[])[GoonScreenMode.TEAM, GoonScreenMode.HEAL, GoonScreenMode.SELL])
        {
            TQGoonScreen.Open(mode);
            Close();
        }
    }

    /// <summary>
    /// The second before lets popups that are on their way appear, so that they are closed too; the
    /// second after lets the closing finish.
    /// </summary>
    static void Close()
    {
        Robot.Run(1);
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        Robot.Run(1);
    }

    static void Print(int battles)
    {
        // Objects with finalizers survive the first collection, so they are finalized and a
        // second, full one follows. The figure is then what is still held, not what waits to be
        // collected.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        var managed = GC.GetTotalMemory(forceFullCollection: true);
        var (nodes, components) = Count(Game.Root);
        Console.WriteLine($"{Time.Now / 3600,5:0.00} h, {battles,4} battles: {managed / 1e6,6:0.0} MB managed, {Environment.WorkingSet / 1e6,5:0} MB in all, {nodes} nodes, {components} components, {Game.RoutineCount} routines");
    }

    /// <summary>
    /// Counts the node itself and everything below it: a node with two components and one child
    /// with three gives 2 nodes and 5 components.
    /// </summary>
    static (int Nodes, int Components) Count(Node node)
    {
        var (nodes, components) = (1, node.Components.Count);
        foreach (var child in node.Children)
        {
            var below = Count(child);
            (nodes, components) = (nodes + below.Nodes, components + below.Components);
        }
        return (nodes, components);
    }

    /// <summary>As fast as it can be reckoned; only some frames are painted.</summary>
    sealed class Glances(SKSurface surface) : Stage
    {
        /// <summary>
        /// At sixty steps to a second of the game, one picture for each half second.
        /// </summary>
        const int Every = 30;

        public override SKImage Capture() => surface.Snapshot();

        /// <summary>
        /// A short sleep in real time, longer when something is late, which leaves the processor to
        /// the server's threads.
        /// </summary>
        public override void Rest(bool isLate) => Thread.Sleep(isLate ? 16 : 1);

        public override void Step()
        {
            Game.Step(1 / 60f);
            if (Time.Frames % Every == 0) Picture.Draw(surface);
        }
    }
}
