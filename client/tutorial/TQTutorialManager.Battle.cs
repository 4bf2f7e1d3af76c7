using Com.Sorvik.Proto;
using Engine;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

// How the story of the first battle follows the fight: it says what may be moved, and waits for what the battle tells.
public sealed partial class TQTutorialManager
{
    /// <summary>Outside of every board, so that nothing can be moved.</summary>
    static readonly Vector2Int Nowhere = new(10, 10);

    PZCombatUnit userCombatant = null!, enemyOneCombatant = null!, enemyTwoCombatant = null!, bossCombatant = null!;

    bool waitingForTurn, hijackFlinch;

    /// <summary>The enemies of the first battle have not walked in yet.</summary>
    public bool firstCombat = true;

    /// <summary>The one cell of the board whose gem may be moved in the first battle; any of them without one.</summary>
    public Vector2Int? GemToMovePos;

    static PZCombatManager Battle => PZCombatManager.instance!;
    static PZPuzzleManager Board => PZPuzzleManager.instance!;

    IEnumerator<Wait> Combat_MainTutorial()
    {
        TQWhiteboard.currSceneType = SceneType.PUZZLE;
        yield return Wait.For(Combat_Setup());
        yield return Wait.For(Combat_IntroFirstEnemy());
        yield return Wait.For(Combat_FirstFight());
        yield return Wait.For(Combat_IntroSecondFight());
        yield return Wait.For(Combat_SecondFightPartOne());
        yield return Wait.For(Combat_BringInZiro());
        yield return Wait.For(Combat_ZiroFights());
    }

    IEnumerator<Wait> Combat_Setup()
    {
        (firstCombat, GemToMovePos) = (true, Nowhere);
        TQActionManager.Scene.OnPuzzle?.Invoke();
        // The board comes to life with the view.
        yield return Wait.Until(static () => PZPuzzleManager.instance is not null);
        Battle.InitTutorial(enemyBoss, enemyOne, enemyTwo);
        (userCombatant, bossCombatant) = (Battle.activePlayer, Battle.activeEnemy);
        (enemyOneCombatant, enemyTwoCombatant) = (Battle.backupPvPEnemies[1], Battle.backupPvPEnemies[0]);
        foreach (var enemy in (PZCombatUnit[])[bossCombatant, enemyTwoCombatant, enemyOneCombatant]) enemy.unit!.direction = Direction.WEST;
        Board.InitBoard(6, 6, "Tutorial/TutorialBattle1Layout");
        if (TutorialUI.hintHand.Node.Parent is null) Board.Effects.Over.Children.Add(TutorialUI.hintHand);
    }

    /// <summary>Darkens all but the gems of a move, shows it, and lets the player make it.</summary>
    IEnumerator<Wait> Move(TutorialMove move)
    {
        // The new gems come to rest first.
        yield return Wait.Until(static () => Board.Puzzle.IsResting);
        Board.BlockBoard(move.Cells, 0);
        Board.CustomHintGems(move.Cells);
        Board.StartHint();
        TutorialUI.hintHand.Init(move.From, move.To);
        GemToMovePos = move.HintStart;
        yield return Wait.For(WaitForTurn());
        GemToMovePos = Nowhere;
    }

    /// <summary>Until the player may move again, or somebody has fallen.</summary>
    IEnumerator<Wait> WaitForTurn()
    {
        waitingForTurn = true;
        TQActionManager.Puzzle.OnTurnChange += TurnHappen;
        try { yield return Wait.Until(() => !waitingForTurn); }
        finally { TQActionManager.Puzzle.OnTurnChange -= TurnHappen; }
    }

    /// <summary>The player has so many moves left, or somebody has fallen.</summary>
    public void TurnHappen(int turnsLeft)
    {
        if (turnsLeft >= 1) waitingForTurn = false;
    }

    /// <summary>Until a blow lands that the story itself deals.</summary>
    IEnumerator<Wait> WaitForFlinch(PZCombatUnit striker)
    {
        hijackFlinch = true;
        Battle.hijackPlayerFlinch = HijackFlinch;
        yield return Wait.For(Battle.PlayBlow(striker));
        yield return Wait.Until(() => !hijackFlinch);
    }

    public void HijackFlinch() => hijackFlinch = false;

    /// <summary>The battle has its fighters back as they were.</summary>
    void GiveFightersBack()
    {
        if (bossCombatant is not null) Battle.BringForward(bossCombatant);
    }
}
