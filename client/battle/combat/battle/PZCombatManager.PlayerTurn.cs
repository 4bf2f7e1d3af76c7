using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// The player's turn: three moves gather what the attack deals.
public sealed partial class PZCombatManager
{
    bool isMoveDone;

    /// <summary>The battle waits for the player, who may also swap or run away.</summary>
    bool isPlayersChoice;

    /// <summary>The board has settled after a move of the player.</summary>
    /// <param name="gemsBroken">Of each colour.</param>
    /// <param name="isFree">An item did it: the damage counts, but it costs no move.</param>
    public void OnBreakGems(int[] gemsBroken, int combo, bool isFree = false)
    {
        for (var i = 0; i < gemsBroken.Length; i++) battleStats.orbs[i] += gemsBroken[i];
        battleStats.combos += combo;
        activePlayer.DealDamage(gemsBroken, out var damage, out _);
        currPlayerDamage += damage;
        activePlayer.ShowPower(AttackScore.Of(currPlayerDamage, activePlayer.monster!));
        if (isFree)
        {
            // The item is gone already, so what it did has to last as well.
            SaveWithBoardSnapshot();
            return;
        }
        currTurn++;
        // Nothing is moved while the skills have their say.
        HoldBoard();
        isMoveDone = true;
        TQActionManager.Puzzle.OnTurnChange?.Invoke(playerTurns - currTurn);
    }

    IEnumerator<Wait> PlayerTurn()
    {
        StartPlayerTurn();
        return PlayMoves();
    }

    IEnumerator<Wait> PlayMoves()
    {
        while (currTurn < playerTurns)
        {
            yield return Wait.For(PlayersChoice());
            if (!isMoveDone)
            {
                if (deployed is not null) yield return Wait.For(SwapCharacters(deployed));
                yield break;
            }
            isMoveDone = false;
            yield return Wait.For(AfterBreakGems());
            if (!BothStand) yield break;
            if (currTurn == playerTurns) break;
            GiveBoardBack();
        }
        // A turn may have been spent without a match.
        TQActionManager.Puzzle.ForceHideSwap?.Invoke();
        yield return Wait.For(PlayerAttack());
        currPlayerDamage = currTurn = 0;
    }

    /// <summary>A move, somebody else for the field, or to run away. There is nothing to choose when one of the two falls meanwhile.</summary>
    IEnumerator<Wait> PlayersChoice()
    {
        isPlayersChoice = true;
        while (!isMoveDone && deployed is null && !isRunningAway && BothStand) yield return Wait.Frame;
        isPlayersChoice = false;
    }

    IEnumerator<Wait> AfterBreakGems()
    {
        if (playerSkillReady && playerOffSkill!.ActivationType == SkillActivationType.AutoActivated) yield return Wait.For(PlayerSkill());
        yield return Wait.For(EnemySkillAfterPlayerTurn());
        while (strikes > 0) yield return Wait.Frame;
        if (BothStand) SaveWithBoardSnapshot();
    }

    IEnumerator<Wait> PlayerSkill()
    {
        playerSkillIndicator?.SetPoints(playerSkillPoints);
        TogglePlayerSkillLock(true);
        View.Flare(activePlayer);
        if (skills.ActivatePlayerSkill() is { } running) yield return running;
    }

    /// <summary>The attack that follows the last move.</summary>
    IEnumerator<Wait> PlayerAttack()
    {
        if (!TQTutorialManager.IsOn && skills.IsInConfusedList(ActiveUuid, out var entry))
        {
            entry.TickConfusion();
            if (entry.probability >= TQUtil.GetRandom())
            {
                yield return activePlayer.DoConfusion(currPlayerDamage, isPlayer: true);
                yield break;
            }
        }
        yield return Wait.For(PlayerAttackAnimationSequence(currPlayerDamage, activePlayer.monster!.monster.MonsterElement, isOutOfTurn: false));
        if (activePlayer.alive) yield return Wait.For(Trigger(SkillTriggerPoint.PLAYER_TURN_END));
    }
}
