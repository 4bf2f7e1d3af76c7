using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

/// <summary>A robot that plays whatever comes, to the end.</summary>
public class BattleRobotTests : BattleGame
{
    /// <summary>So long in the game's own time; nothing in a battle takes longer.</summary>
    const float Longest = 60;

    /// <summary>A few each time. In the environment, BATTLES=1000 plays that many, and BATTLE=31 plays one of them alone.</summary>
    public static TheoryData<int> Seeds => Number("BATTLE") is { } one ? [one] : [.. Enumerable.Range(1, Number("BATTLES") ?? 4)];

    static int? Number(string name) => int.TryParse(Environment.GetEnvironmentVariable(name), out var number) ? number : null;

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Every_battle_has_one_end(int seed) => Play(seed);

    void Play(int seed)
    {
        Chance.Seed(seed);
        var kinds = Brindlecove.Server.Content.Load(Brindlecove.Server.ServerOptions.ShippedContent).Data.AllMonsters;
        int Kind() => kinds[Chance.Range(0, kinds.Count)].MonsterId;
        Begin([.. Enumerable.Range(0, Chance.Range(1, 4)).Select(_ => Kind())], [.. Enumerable.Range(0, Chance.Range(1, 4)).Select(_ => (Kind(), Chance.Range(1, 10)))]);
        var quiet = 0f;
        // Every third battle is closed somewhere in the middle, and taken up again.
        var closing = seed % 3 == 0 ? Chance.Range(0, 200) : -1;
        while (battle.winLosePopup!.Root is not { Active: true })
        {
            var before = (battle.currTurn, scheduler.currInd, battle.activeEnemy.health, battle.activePlayer.health, battle.defeatedEnemies.Count);
            if (closing-- == 0) CloseAndResume();
            else Step();
            Robot.Frames(6);
            quiet = before == (battle.currTurn, scheduler.currInd, battle.activeEnemy.health, battle.activePlayer.health, battle.defeatedEnemies.Count) ? quiet + 0.1f : 0;
            Assert.True(quiet < Longest, "nothing happens any more");
        }
        Robot.Run(3);
        var isLost = battle.winLosePopup.CanRevive;
        if (isLost) battle.winLosePopup.OnDoneButton();
        Assert.Equal(1, results);
    }

    static void CloseAndResume()
    {
        if (battle.savedState is not { } save) return;
        var (stages, stage, packed) = (TQWhiteboard.currTaskStages!.ToList(), battle.totalEnemies - battle.enemies.Count, save.Pack());
        TQActionManager.Scene.OnCity!();
        battle.RunInitLoadedTask(new() { TaskId = 6, UserTaskUuid = "run", CurTaskStageId = stage, ClientState = Google.Protobuf.ByteString.CopyFrom(packed) }, stages);
    }

    static void Step()
    {
        if (Robot.Sees("PZDeployPopup"))
        {
            if (battle.playerGoonies.Find(zindle => zindle.currHP > 0) is { } next) TQActionManager.Puzzle.OnDeploy?.Invoke(next);
        }
        else if (IsPlayersTurn)
        {
            if (battle.currTurn == 0 && Chance.Next() < 0.05f && battle.playerGoonies.Find(zindle => zindle.currHP > 0 && zindle != battle.activePlayer.monster) is { } other) TQActionManager.Puzzle.OnDeploy?.Invoke(other);
            else BoardRobot.Move(isGood: Chance.Next() < 0.5f);
        }
    }
}
