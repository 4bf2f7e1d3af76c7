/*
 * Acts in two ways, depending on who owns the skill. An enemy's chill spends the player's moves,
 * in Begin for a turn already under way and in Act by setting the move counter, and keeps the
 * player flagged as chilled until End. The player's own chill leaves the moves alone and scales
 * down damage in ModifyDamage instead.
 */
using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>The player's Zindle loses moves; an enemy deals less damage.</summary>
public sealed class PZSkillChill : PZAfflictingSkill
{
    const string Header = "CHILLED";

    int MovesLost => Whole("MOVES_SKIPPED");
    float Factor => GetSkillPropertyValue("OFF_DAMAGE_MULTIPLIER");

    protected override void SetUp()
    {
        if (IsEnemys) Points(PLAYER_TURN_START, PLAYER_TURN_END);
        else Points(ENEMY_TURN_START, ENEMY_TURN_END);
        SkillUpdateText = IsEnemys ? $"{MovesLost} MOVE LOST" : $"{SkillTexts.Number(Factor)}x DMG";
    }

    protected override void Begin()
    {
        if (!IsEnemys || cachedCombatManager is not { } combat) return;
        CurrentPlayer?.isChill = true;
        if (combat.currTurn == combat.playerTurns) return;
        // With 5 turns, 1 of them used and 2 to lose, currTurn becomes 3 and listeners are told
        // that 2 are left. The running turn then counts as one of the effect's turns.
        combat.currTurn += MovesLost;
        TQActionManager.Puzzle.OnTurnChange?.Invoke(combat.playerTurns - combat.currTurn);
        EffectDuration--;
    }

    protected override IEnumerator<Wait> Act()
    {
        if (!IsEnemys) yield break;
        yield return Announce(Manager?.playerSkillAnimator, CurrentPlayer, SkillUpdateText, Header);
        // Set, not added as in Begin: the count starts over with these moves already spent.
        cachedCombatManager?.currTurn = MovesLost;
    }

    public override int ModifyDamage(int damage, bool isPlayer)
    {
        if (!isActive || IsEnemys || !isPlayer) return damage;
        Announce(Manager?.enemySkillAnimator, CurrentEnemy, SkillUpdateText, Header);
        return Times(Factor, damage);
    }

    public override void DoSkillSpecificTasksOnLoad()
    {
        if (IsEnemys && isActive) CurrentPlayer?.isChill = true;
    }

    public override void Resume(int turns)
    {
        if (IsEnemys) CurrentPlayer?.isChill = true;
        base.Resume(turns);
    }

    protected override void End()
    {
        if (IsEnemys) CurrentPlayer?.isChill = false;
        base.End();
    }
}
