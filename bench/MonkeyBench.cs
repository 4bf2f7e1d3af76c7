using System.Numerics;
using Brindlecove.App;
using Engine;

namespace Brindlecove.Bench;

/// <summary>Somebody who taps, drags and turns whatever there is, as fast as he can: <c>monkey SEED MINUTES</c>.</summary>
static class MonkeyBench
{
    static Random lots = null!;
    static readonly Queue<string> last = [];
    static int faults;
    static string known = "";

    public static void Run(string[] arguments)
    {
        var seed = arguments is [var text, ..] ? int.Parse(text) : 1;
        var rounds = arguments is [_, var many, ..] ? int.Parse(many) : 60;
        lots = new(seed);
        Life.Begin(hasStory: false, seed);
        // Something to play with.
        Life.Do(turn =>
        {
            var player = turn.PlayerOf(Life.Me);
            JourneyBench.Grow(player, turn.Now);
            foreach (var building in player.Town.OwnerNormStructs)
                for (var i = 0; i < 4 && turn.Content.Building(building.StructId)?.Info.SuccessorStructId is > 0 and var next; i++) building.StructId = next;
            (player.User.Cash, player.User.Oil, player.User.Gems, player.User.GachaCredits, player.User.Level) = (30000, 30000, 3000, 3000, 12);
            foreach (var zindle in player.Roster.UsersMonsters) (zindle.CurrentExp, zindle.CurrentHealth, zindle.CurrentLvl) = (0, 10, 1);
            foreach (var item in turn.Content.Data.Items.Take(40).Where(item => player.Items.UserItems.All(own => own.ItemId != item.ItemId))) player.Items.UserItems.Add(new Com.Sorvik.Proto.UserItemProto { ItemId = item.ItemId, Quantity = 3, UserUuid = player.Id });
            for (var i = 2; i < 40; i += 2) player.Campaign.CompletedTasks.Add(new Com.Sorvik.Proto.UserTaskCompletedProto { TaskId = i });
        });
        Life.Reopen();
        for (var round = 0; round < rounds; round++)
        {
            var errors = Life.Errors.Count;
            try
            {
                for (var i = 0; i < 60; i++)
                {
                    Play();
                    if (arguments.Length > 2 && PZCombatManager.instance is not { combatActive: true } && UWSNetworkManager.Instance.connectionReady && string.Join("\n  ", Holdings.Compare()) is { Length: > 0 } now && now != known) { known = now; Report($"closely: {now}"); }
                }
                ComeHome();
            }
            catch (RobotException error)
            {
                Report($"stuck: {error.Message}");
                Life.Reopen();
            }
            if (Life.Errors.Count > errors) Report($"errors: {string.Join("\n", Life.Errors.Skip(errors).Take(3))}");
            var differences = string.Join("\n  ", Holdings.Compare());
            if (differences != known && differences.Length > 0 && differences != "- achievement 1000: 1 done") Report($"the game (-) and the server (+) differ:\n  {differences}");
            known = differences;
            if (lots.Next(4) == 0) Life.Pass(TimeSpan.FromHours(lots.Next(1, 12)));
            Resident.Harvest();
        }
        Console.WriteLine($"{faults} faults; hall {TQBuildingManager.currTownHall!.StructInfo.Level}, level {TQWhiteboard.localUser!.Level}, {Resident.Levels} levels won, {TQMonsterManager.instance!.userMonsters.Count} Zindles");
        Life.End();
    }

    static void Play()
    {
        switch (lots.Next(20))
        {
            case 0: Do("escape", () => Robot.Press(Key.Escape)); break;
            case 1: Do("drag", () => Robot.Drag(Anywhere(), Anywhere(), 0.2f)); break;
            case 2: Do("wheel", () => Robot.Wheel(Anywhere(), lots.Next(-3, 4))); break;
            case 3: Do("type", () => Robot.Type("Quack [ff0000] {0} 🦆")); break;
            case 4 when PZCombatManager.instance is { combatActive: true }: Do("move", () => BoardRobot.Plays(PZCombatManager.instance!)); break;
            case 5: Do("wait", () => Robot.Run(2)); break;
            default:
                var place = Button();
                Do($"tap {Ui.Touched(new(place.X, Screen.Height - place.Y))?.Node}", () => Robot.Tap(place));
                break;
        }
        Robot.Run(lots.NextSingle() * 0.6f);
        Robot.Stage.Rest(isLate: false);
    }

    static void Do(string what, Action act)
    {
        last.Enqueue(what);
        if (last.Count > 40) last.Dequeue();
        act();
    }

    static Vector2 Anywhere() => new(lots.Next(Screen.Width), lots.Next(Screen.Height));

    // Most taps find something.
    static Vector2 Button()
    {
        for (var i = 0; i < 60; i++)
        {
            var place = Anywhere();
            if (Ui.Touched(new(place.X, Screen.Height - place.Y)) is { } widget && (widget is Engine.Button || widget.Node.Get<Engine.Button>() is not null || lots.Next(8) == 0)) return place;
        }
        return Anywhere();
    }

    static void ComeHome()
    {
        Robot.Run(1);
        for (var i = 0; i < 20 && TQTutorialManager.instance is { disableInput: true }; i++) Robot.Run(1);
        TQTutorialManager.instance?.StopGuides();
        for (var i = 0; i < 30 && (TQPopupManager.instance.topLayer > 0 || TQWhiteboard.currSceneType != SceneType.CITY); i++)
        {
            if (Robot.Sees("Reconnect")) { Robot.Tap("Reconnect"); Life.AwaitTown(); }
            else if (TQPopupManager.instance.top?.Node.Get<TQGenericPopup>() is { } question) question.buttons[lots.Next(question.buttons.Count(static b => b.gameObj.Active))].OnClick();
            else if (Robot.Sees("Attack!")) Robot.Press(Key.Escape);
            else if (PZCombatManager.instance is { combatActive: true } && TQPopupManager.instance.topLayer == 0) Resident.Follow();
            else Robot.Press(Key.Escape);
            Robot.Run(1);
        }
        if (TQPopupManager.instance.topLayer > 0) throw new RobotException($"{TQPopupManager.instance.top?.Node} does not close by Escape");
        if (TQWhiteboard.currSceneType != SceneType.CITY) throw new RobotException("no way home");
        TQBuildingManager.instance!.hoveringToBuild?.Cancel();
        TQBuildingManager.instance.FullDeselect();
        Robot.Run(1);
    }

    static void Report(string fault)
    {
        faults++;
        var picture = Path.Combine("/tmp/wt/fr", $"monkey-{Environment.ProcessId}-{faults}.png");
        Robot.Save(picture);
        var state = "";
        Life.Do(turn => state = $"duel {turn.PlayerOf(Life.Me).Get<Brindlecove.Server.Duel>().Enemy?.Defender?.UserUuid}, run {turn.PlayerOf(Life.Me).Get<Brindlecove.Server.Run>().Task?.TaskId}");
        state += $", input {(TQTutorialManager.instance?.disableInput == true ? "off" : "on")}, pointed at {TQTutorialManager.instance?.currUi}, in tutorial {TQTutorialManager.instance?.inTutorial}, layers {TQPopupManager.instance.topLayer}, top {TQPopupManager.instance.top?.Node}, loading {ZIVLoader.instance?.is_Loading}";
        Console.WriteLine($"{state}\nday {Life.Day:0.00}: {fault}\n  after {string.Join(", ", last)}\n  {picture}");
    }
}
