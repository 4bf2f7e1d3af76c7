/*
 * Each start raises stackUps and refills the shared duration, so old and new stacks run out
 * together. ModifyDamage turns the stacks into a multiplier for the owner's hits, and End clears
 * them and restores the owner's size.
 */
using System.Numerics;
using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Hits harder with every start. The meter stays open meanwhile, and all is lost together when its turns are over.</summary>
public sealed class PZSkillMomentum : PZBlanlkSkill
{
    protected override void SetUp()
    {
        shouldBeLocked = false;
        if (IsEnemys) Points(ENEMY_TURN_START, ENEMY_TURN_END);
        else Points(PLAYER_TURN_START, PLAYER_TURN_END);
    }

    /// <summary>
    /// The bonus is added per stack, not compounded: 0.25 with 3 stacks gives 1.75.
    /// </summary>
    public float Multiplier => 1 + GetSkillPropertyValue("DAMAGE_MULTIPLIER") * stackUps;

    public override IEnumerator<Wait> SkillApply()
    {
        stackUps++;
        EffectDuration = Turns;
        // Starts overlap here, but registration is wanted once per run.
        if (!isActive) Register();
        isActive = true;
        RestoreVisual();
        yield return Enter(SkillApplyText, stackUps);
        LockMeter(false);
    }

    public override int ModifyDamage(int damage, bool isPlayer)
    {
        if (!isActive || !OwnerHits(isPlayer)) return damage;
        Announce(SkillUpdateText = $"{SkillTexts.Number(Multiplier)}x DMG", stackUps);
        return Times(Multiplier, damage);
    }

    public override void RestoreVisual()
    {
        // The size does not depend on the stacks, so repeating this call passes the same value.
        ownerUnit?.Grow(GetSkillPropertyValue("SIZE_MULTIPLIER"));
        base.RestoreVisual();
    }

    protected override void End()
    {
        stackUps = 0;
        ownerUnit?.Grow(1);
        base.End();
    }
}
