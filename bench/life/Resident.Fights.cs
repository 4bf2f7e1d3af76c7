using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Bench;

// The campaign, the events of the day, and other players.
static partial class Resident
{
    /// <summary>Seconds. Nobody fights for so long.</summary>
    const double Longest = 3600;

    const double LooksForMove = 2.5;

    static double lostWith;

    static PZCombatManager Battle => PZCombatManager.instance!;

    public static int Levels => TQWhiteboard.UserTasksCompletedList.Count(static task => task.TaskId % 2 == 0);

    /// <summary>The next level of the map, or an earlier one after a defeat. Tells whether there was a fight.</summary>
    public static bool FightOn()
    {
        // A lesson lets nobody leave the town.
        Follow();
        Heal();
        ChooseTeam();
        Sell();
        if (!TQUtil.PreBattleCheck())
        {
            CloseAll();
            return false;
        }
        var levels = TQDataManager.instance.GetAll<FullTaskProto>().Values.Where(static task => task.TaskId % 2 == 0).OrderBy(static task => task.TaskId).ToList();
        var isNext = TeamPower > lostWith * 1.15 && Levels < levels.Count;
        var level = levels[isNext || Levels == 0 ? Levels : Math.Max(0, Levels - 1 - Chance.Range(0, 3))];
        var weekly = TQEventManager.IsUnlocked && !isNext ? TQEventManager.instance!.GetActiveEvents().FirstOrDefault(static weekly => !TQEventManager.instance.IsOnCooldown(weekly)) : null;
        if (weekly is not null) level = TQDataManager.instance.Get<FullTaskProto>(weekly.TaskId)!;
        new TQTaskable { task = level, isEvent = weekly is not null }.EngageTask();
        var hasWon = Fight();
        // Whoever cannot grow any more tries again after a while.
        lostWith = isNext ? hasWon ? 0 : TeamPower : lostWith * 0.95;
        Done(weekly is not null ? "event" : hasWon ? "victory" : "defeat");
        return true;
    }

    /// <summary>Looks for somebody to attack, and does.</summary>
    public static bool Raid()
    {
        if (!TQUtil.PreBattleCheck() || !Has(ResourceType.Cash, 4 * Battle.pvpMatchCost))
        {
            CloseAll();
            return false;
        }
        TQPvpBeginButton.Begin();
        Robot.Wait("Attack!");
        Robot.Run(1);
        Robot.Tap("Attack!");
        Done(Fight() ? "raid won" : "raid lost");
        return true;
    }

    /// <summary>Every other move is a good one.</summary>
    static bool Fight()
    {
        Robot.Wait(static () => Battle.combatActive && !TQWhiteboard.isLoadingTask, "the fight");
        for (var began = Time.Now; !Battle.winLosePopup!.Root.Active; Move())
            if (Time.Now - began > Longest) throw new RobotException($"A fight does not end: {Battle.activePlayer?.Node}, {Battle.activeEnemy?.Node}, {PZCombatScheduler.instance!.GetCurrentMove()}");
        Robot.Run(4);
        var hasWon = Battle.playerGoonies.Exists(static zindle => zindle.currHP > 0);
        Battle.winLosePopup.OnDoneButton();
        Life.AwaitTown();
        return hasWon;
    }

    /// <summary>Some moves, and no end. The first two levels are lessons, which are not kept.</summary>
    public static bool BeginFight(int moves, int level = 0)
    {
        ChooseTeam();
        if (!TQUtil.PreBattleCheck())
        {
            CloseAll();
            return false;
        }
        new TQTaskable { task = TQDataManager.instance.GetAll<FullTaskProto>().Values.Where(static task => task.TaskId % 2 == 0).OrderBy(static task => task.TaskId).ElementAt(level) }.EngageTask();
        Robot.Wait(static () => Battle.combatActive && !TQWhiteboard.isLoadingTask, "the fight");
        for (var i = 0; i < moves * 10 && !Battle.winLosePopup!.Root.Active; i++) Move();
        return true;
    }

    static void Move()
    {
        if (!TQTutorialManager.IsOn || !Pupil.Act())
            if (BoardRobot.Plays(Battle, isGood: Chance.Next() < 0.5f)) Life.Think(LooksForMove);
        Robot.Frames(6);
        // The server gets its turn.
        Robot.Stage.Rest(isLate: false);
    }
}
