using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Bench;

/// <summary>
/// Levels of the campaign in the real battle, fought by somebody who makes a good move every other time:
/// <c>fights 24 20 22x8 43x8 7x6</c> plays task 24 twenty times with these kinds at these levels.
/// </summary>
static class FightsBench
{
    const int Longest = 60 * 900;

    static ILookup<int, TaskStageProto>? stages;

    public static void Run(string[] args)
    {
        var (taskId, times) = (int.Parse(args[0]), int.Parse(args[1]));
        var team = args[2..].Select(zindle => zindle.Split('x')).Select(zindle => (int.Parse(zindle[0]), int.Parse(zindle[1]))).ToArray();
        var fights = Enumerable.Range(0, times).Select(_ => Play(taskId, team)).ToArray();
        Console.WriteLine($"task {taskId}, {string.Join(' ', args[2..])}: won {fights.Count(fight => fight.Health.Max() > 0)} of {times}, {fights.Average(fight => fight.Frames) / 60:0} s without thinking, "
            + $"{fights.Average(fight => fight.Moves):0} moves, {fights.Average(fight => fight.Health.Count(left => left <= 0)):0.0} down, {1 - fights.Average(fight => fight.Health.Average()):P0} of the health lost");
    }

    /// <summary>One fight of a healthy team, given by kind and level: what each has left of its health, and how long it took.</summary>
    public static (float[] Health, int Moves, int Frames) Play(int taskId, IEnumerable<(int Kind, int Level)> team)
    {
        stages ??= Open();
        TQMonsterManager.instance!.Init(team.Select((zindle, i) => Zindle(zindle.Kind, zindle.Level, i + 1)));
        BattlePages.Enter(taskId, stages[taskId].Select(stage => stage.Clone()));
        var battle = PZCombatManager.instance!;
        var (frames, moves) = (0, 0);
        for (; !battle.winLosePopup!.Root.Active && frames < Longest; frames++)
        {
            Frames(1);
            if (battle is { activePlayer.alive: true, activeEnemy.alive: true })
                moves += PZCombatScheduler.instance!.GetCurrentMove() == CombatTurn.PLAYER && BoardRobot.Move(Chance.Next() < 0.5f) ? 1 : 0;
            else if (!battle.activePlayer.alive && battle.playerGoonies.Find(zindle => zindle.currHP > 0) is { } next) TQActionManager.Puzzle.OnDeploy?.Invoke(next);
        }
        return ([.. battle.playerGoonies.Select(zindle => (float)zindle.currHP / zindle.maxHP)], moves, frames);
    }

    /// <summary>Makes the field ready; gives each level's enemies.</summary>
    static ILookup<int, TaskStageProto> Open()
    {
        Game.Reset();
        Screen.Resize(1136, 640);
        _ = UiRoot.Instance;
        Game.Root.Children.Add(BattlePages.Make([1], [(1, 1)]));
        Frames(30);
        return Content.Load(ServerOptions.ShippedContent).Own.TaskStages.ToLookup(stage => stage.TaskId, stage => Quiet(stage.Stage));
    }

    static void Frames(int count)
    {
        for (var i = 0; i < count; i++) Game.Step(1 / 60f);
    }

    static TaskStageProto Quiet(TaskStageProto stage)
    {
        stage = stage.Clone();
        foreach (var enemy in stage.StageMonsters) (enemy.TsfuUuid, enemy.InitialD, enemy.DefaultD) = ($"{stage.StageId}", null, null);
        return stage;
    }

    static FullUserMonsterProto Zindle(int kind, int level, int slot) => new()
    {
        UserMonsterUuid = $"zindle {slot}", MonsterId = kind, CurrentLvl = level, CurrentHealth = 100_000, IsComplete = true, TeamSlotNum = slot,
        OffensiveSkillId = Content.Load(ServerOptions.ShippedContent).Find<MonsterProto>(kind)!.BaseOffensiveSkillId,
    };
}
