using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>The opponent gains no skill points.</summary>
public sealed class PZSkillCurse : PZAfflictingSkill
{
    // It silences a side, whoever fights for it.
    protected override bool ClingsToVictim => false;

    protected override void SetUp()
    {
        if (IsEnemys) Points(PLAYER_TURN_START, PLAYER_TURN_END);
        else Points(PLAYER_TURN_END, PLAYER_TURN_END);
    }

    public override IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        if (isActive && !IsEnemys && triggerPoint == PLAYER_TURN_START) yield return Announce(SkillUpdateText);
        // Something else may have opened the meter meanwhile.
        if (isActive && triggerPoint == UpdateSkillTriggerPoint) Silence(true);
        yield return Wait.For(base.SkillUpdate(triggerPoint));
    }

    // Whoever comes next does not know what to say either.
    public override void RestoreVisual()
    {
        base.RestoreVisual();
        Silence(true);
    }

    protected override void Rest()
    {
        Silence(false);
        base.Rest();
    }

    protected override void End()
    {
        Silence(false);
        base.End();
    }

    /// <summary>Afterwards the other side may earn again, unless its own running skill keeps its meter shut.</summary>
    void Silence(bool isSilent)
    {
        if (cachedCombatManager is not { } combat) return;
        if (IsEnemys) combat.b_CanUpdatePlayerSkillPoints = !isSilent && Manager?.playerController is not { KeepsMeterShut: true };
        else combat.b_CanUpdateEnemySkillPoints = !isSilent && Manager?.enemyController is not { KeepsMeterShut: true };
    }
}
