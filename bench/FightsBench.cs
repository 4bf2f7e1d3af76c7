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

    public static void Run(string[] args)
    {
        var (taskId, times) = (int.Parse(args[0]), int.Parse(args[1]));
        var team = args[2..].Select(zindle => zindle.Split('x')).Select((zindle, i) => Zindle(int.Parse(zindle[0]), int.Parse(zindle[1]), i + 1)).ToArray();
        var stages = Content.Load(ServerOptions.ShippedContent).Own.TaskStages.Where(stage => stage.TaskId == taskId).Select(stage => Quiet(stage.Stage)).ToArray();
        Game.Reset();
        Screen.Resize(1136, 640);
        _ = UiRoot.Instance;
        Game.Root.Children.Add(BattlePages.Make([1], [(1, 1)]));
        Frames(30);
        var (won, frames, moves, down, lost) = (0, 0, 0, 0, 0f);
        for (var i = 0; i < times; i++)
        {
            TQMonsterManager.instance!.Init(team.Select(zindle => zindle.Clone()));
            BattlePages.Enter(taskId, stages.Select(stage => stage.Clone()));
            var battle = PZCombatManager.instance!;
            var start = frames;
            for (; !battle.winLosePopup!.Root.Active && frames - start < Longest; frames++)
            {
                Frames(1);
                if (battle is { activePlayer.alive: true, activeEnemy.alive: true })
                    moves += PZCombatScheduler.instance!.GetCurrentMove() == CombatTurn.PLAYER && BoardRobot.Move(Chance.Next() < 0.5f) ? 1 : 0;
                else if (!battle.activePlayer.alive && battle.playerGoonies.Find(zindle => zindle.currHP > 0) is { } next) TQActionManager.Puzzle.OnDeploy?.Invoke(next);
            }
            var fighters = battle.playerGoonies;
            won += fighters.Exists(zindle => zindle.currHP > 0) ? 1 : 0;
            down += fighters.Count(zindle => zindle.currHP <= 0);
            lost += 1 - (float)fighters.Sum(zindle => zindle.currHP) / fighters.Sum(zindle => zindle.maxHP);
        }
        Console.WriteLine($"task {taskId}, {string.Join(' ', args[2..])}: won {won} of {times}, {frames / 60f / times:0} s without thinking, {(float)moves / times:0} moves, {(float)down / times:0.0} down, {lost / times:P0} of the health lost");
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
