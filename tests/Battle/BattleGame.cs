using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests;

/// <summary>Battles in the running game, without a server; moves are told to the battle as the board tells them.</summary>
public abstract class BattleGame : GameTest
{
    /// <summary>How often quests and achievements heard of an end.</summary>
    protected int results;

    protected static PZCombatManager battle => PZCombatManager.instance!;
    protected static PZCombatScheduler scheduler => PZCombatScheduler.instance!;

    protected BattleGame()
    {
        Chance.Seed(7);
        Robot.Patience = 60;
    }

    public override void Dispose()
    {
        Robot.Patience = 10;
        base.Dispose();
    }

    protected void Begin(int[]? team = null, params (int Kind, int Level)[] enemies)
    {
        Show(BattlePages.Make(team ?? [14, 3, 30], enemies.Length > 0 ? enemies : [(21, 5), (9, 4)]));
        TQActionManager.Quest.OnBattleFinish += (_, _) => results++;
    }

    /// <summary>Until the player can move.</summary>
    protected static void AwaitTurn() => Robot.Wait(() => IsPlayersTurn, "the player's turn");

    protected static bool IsPlayersTurn => PZPuzzleManager.instance!.swapLock == 0 && battle.activePlayer.alive && battle.activeEnemy.alive && scheduler.GetCurrentMove() == CombatTurn.PLAYER;

    /// <summary>A move that breaks so many gems of each colour.</summary>
    protected static void Move(int gems = 1)
    {
        AwaitTurn();
        TQActionManager.Puzzle.OnGemMatch?.Invoke();
        battle.OnBreakGems([gems, gems, gems, gems, gems, gems], 1);
    }

    protected static void Attack(int gems = 1)
    {
        for (var move = 0; move < battle.playerTurns; move++) Move(gems);
    }

    protected static void Until(Func<bool> condition, string what) => Robot.Wait(condition, what);
}
