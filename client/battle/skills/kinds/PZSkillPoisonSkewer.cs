/*
 * Does all its work in SkillApply: it strikes, poisons a survivor by chance, and reopens the
 * meter.
 */
using Engine;

namespace Brindlecove;

/// <summary>Hits at once, and who survives it is poisoned.</summary>
public sealed class PZSkillPoisonSkewer : PZSkillController
{
    /// <summary>Below 1 it is a share of the health.</summary>
    public float PoisonPerTurn => GetSkillPropertyValue("MIN_DAMAGE") is var fixedDamage and not 0 ? fixedDamage : GetSkillPropertyValue("MIN_PERCENT");

    public override IEnumerator<Wait> SkillApply()
    {
        yield return Wait.For(base.SkillApply());
        ShowItself(Opponent);
        yield return Strike(Whole("INITIAL_DAMAGE"));
        // Asked again after the strike, because only now is it known whether the opponent
        // survived.
        if (Opponent is { alive: true })
        {
            Poison();
            yield return Announce(SkillApplyText);
        }
        // Outside the condition, so that the meter opens even when the strike ends the fight.
        LockMeter(false);
    }

    protected override bool IsQuick => true;

    void Poison()
    {
        // The chance is only passed on here, and the announcement follows whatever comes of it.
        var (chance, turns) = (GetSkillPropertyValue("POISON_CHANCE"), skillData.SkillEffectDuration);
        if (IsEnemys) Manager?.AddToPoisonedPlayer(opponentUUid, chance, turns, PoisonPerTurn, Skill_FX_Name);
        else PoisonEnemy(PoisonPerTurn, turns, chance);
    }
}
