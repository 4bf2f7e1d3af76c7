using Com.Sorvik.Proto;
using Engine;
using AnimationType = Brindlecove.TQUnit.AnimationType;

namespace Brindlecove;

// The one chain of turns: each step ends before the next begins, and what comes next is told from who still stands.
public sealed partial class PZCombatManager
{
    Routine? fight;

    /// <summary>The strip of turns has moved on to the one that is taken next.</summary>
    bool isStripAhead;

    bool isBoardHeld;

    bool BothStand => activePlayer.alive && activeEnemy.alive;

    PZMonster? Lent => TQMonsterManager.instance?.clanDonatedMonster;

    bool HasReserve => playerGoonies.Exists(zindle => zindle.currHP > 0) || Lent is { currHP: > 0 };

    /// <summary>Takes the next turn, and goes on from there.</summary>
    public Routine RunPickNextTurn(bool shiftTurnDisplay)
    {
        isStripAhead = !shiftTurnDisplay;
        return Begin(PickNextTurn());
    }

    /// <summary>Brings in the next enemy, and fights it.</summary>
    public Routine RunScrollToNextEnemy(bool fromLoad) => TQTutorialManager.IsOn ? Run(WalkInForTutorial()) : Begin(ScrollToNextEnemy(fromLoad));

    /// <summary>The chain begins here, in place of the one that ran.</summary>
    Routine Begin(IEnumerator<Wait> step)
    {
        StopFight();
        return fight = Run(Fight(step));
    }

    void StopFight()
    {
        fight?.Stop();
        fight = null;
        (deployed, isRunningAway, isMoveDone) = (null, false, false);
        (currInterruptingGoon, strikes) = (null, 0);
        isBoardHeld = false;
    }

    IEnumerator<Wait> Fight(IEnumerator<Wait> step)
    {
        yield return Wait.For(step);
        while (combatActive && !isOver)
        {
            // Whoever is falling has to be down, and whoever strikes back has to be done.
            do yield return Wait.Frame;
            while (strikes > 0 || activePlayer.takingDamage || activeEnemy.takingDamage);
            if (TQTutorialManager.IsOn && !BothStand)
            {
                TQTutorialManager.instance!.TurnHappen(playerTurns);
                yield break;
            }
            yield return Wait.For(NextStep());
        }
    }

    IEnumerator<Wait> NextStep() => BattleCourse.Next(activePlayer.alive, HasReserve, activeEnemy.alive, enemies.Count > 0) switch
    {
        BattleNeed.Victory => Win(),
        BattleNeed.Defeat => ActivateLoseMenu(blackOut: true),
        _ when isRunningAway => OnPlayerForfeit(),
        BattleNeed.Fighter => ReplaceFallen(),
        BattleNeed.Enemy => ScrollToNextEnemy(fromLoad: false),
        _ => PickNextTurn(),
    };

    // A turn

    IEnumerator<Wait> PickNextTurn()
    {
        HoldBoard();
        if (!isStripAhead && turnDisplay is not null) yield return turnDisplay.RunOnNextTurn();
        isStripAhead = false;
        yield return Wait.For(Poison());
        if (!BothStand) yield break;
        var isPlayers = scheduler.GetNextMove() == CombatTurn.PLAYER;
        yield return Wait.For(Trigger(isPlayers ? SkillTriggerPoint.PLAYER_TURN_START : SkillTriggerPoint.ENEMY_TURN_START));
        if (!BothStand) yield break;
        if (isPlayers ? SkipPlayerTurn() : SkipEnemyTurn()) yield return Wait.For(SleepThrough(isPlayers));
        else
        {
            SaveWithBoardSnapshot();
            yield return Wait.For(isPlayers ? PlayerTurn() : EnemyAttack(0));
        }
    }

    // Poison hurts after the turn of whoever has it.
    IEnumerator<Wait> Poison()
    {
        if (TQTutorialManager.IsOn || scheduler.currInd == 0) yield break;
        if (scheduler.GetCurrentMove() == CombatTurn.PLAYER)
        {
            if (!skills.IsInPoisonedList(ActiveUuid, out var entry)) yield break;
            entry.TickPoison();
            if (entry.probability < TQUtil.GetRandom()) yield break;
            var amount = entry.TotalDamage();
            yield return PlayerBanner($"{amount} DMG", "Poisoned");
            yield return activePlayer.TakePoisonDamage(isPlayer: true, amount);
        }
        else if (activeEnemy.ShouldDoPoison(out var amount))
        {
            yield return EnemyBanner($"{amount} DMG", "Poisoned");
            yield return activeEnemy.TakePoisonDamage(isPlayer: false, 0);
        }
    }

    public bool SkipPlayerTurn()
    {
        if (TQTutorialManager.IsOn || !skills.IsInStunnedList(ActiveUuid, out var entry)) return false;
        entry.TickStunned();
        return entry.probability >= TQUtil.GetRandom();
    }

    public bool SkipEnemyTurn() => activeEnemy.ShouldSkipTurn();

    IEnumerator<Wait> SleepThrough(bool isPlayers)
    {
        (isPlayers ? activePlayer : activeEnemy).TakeStunnedEffect(isPlayers);
        yield return isPlayers ? PlayerBanner("Turn lost", "Stunned") : EnemyBanner("Turn lost", "Stunned");
        yield return Wait.Seconds(1);
    }

    /// <summary>The skills do what they do at this point; with what they start out of turn.</summary>
    IEnumerator<Wait> Trigger(SkillTriggerPoint point)
    {
        if (TQTutorialManager.IsOn) yield break;
        yield return skills.UpdateSkills(point, ActiveUuid);
        while (strikes > 0) yield return Wait.Frame;
    }

    Wait PlayerBanner(string text, string header) => Banner(playerSkillAnimator, activePlayer, playerOffSkill, text, header);

    Wait EnemyBanner(string text, string header) => Banner(enemySkillAnimator, activeEnemy, enemyDefSkill, text, header);

    static Wait Banner(PZSkillAnimator? banner, PZCombatUnit fighter, SkillProto? skill, string text, string header) =>
        banner is null || fighter.monster is null ? Wait.Frame : banner.Animate(fighter.monster.monster, skill, text, header);

    // The board belongs to the player only in his own turn.

    void HoldBoard()
    {
        if (isBoardHeld) return;
        isBoardHeld = true;
        board.swapLock++;
    }

    void ReleaseBoard()
    {
        if (!isBoardHeld) return;
        isBoardHeld = false;
        board.swapLock--;
    }

    /// <summary>The player goes on in his turn. A skill may have taken his last move.</summary>
    void GiveBoardBack()
    {
        ReleaseBoard();
        UntintBoard();
        board.Puzzle.EnsureMove();
    }

    public void StartPlayerTurn()
    {
        if (currTurn == playerTurns) currTurn = 0;
        // A move that ended in between has been counted, and is over.
        isMoveDone = false;
        TQActionManager.Puzzle.OnTurnChange?.Invoke(playerTurns - currTurn);
        TQActionManager.Puzzle.OnNewPlayerRound?.Invoke();
        TQActionManager.Puzzle.ForceShowSwap?.Invoke();
        if (!TQTutorialManager.IsOn) UntintBoard();
        isBoardHeld = false;
        board.swapLock = 0;
        if (!pvpMode) TQAdditionalTutorial.Instance?.CheckElementalTut();
    }

    /// <summary>Darkens the board while the player cannot move.</summary>
    public Routine TintBoard() => Run(DoTintBoard());

    public Routine UntintBoard() => Run(DoUntintBoard());

    IEnumerator<Wait> DoTintBoard()
    {
        board.FadeInAllGems();
        yield return Wait.Seconds(BattleView.TintTakes);
    }

    IEnumerator<Wait> DoUntintBoard()
    {
        board.FadeOutAllGems();
        yield return Wait.Seconds(BattleView.TintTakes);
    }
}
