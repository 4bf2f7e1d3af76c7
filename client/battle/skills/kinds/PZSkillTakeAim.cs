/*
 * Multiplies its owner's hits by chance. SkillApply switches it on and raises what CritChance
 * counts: stackUps for the player, orbs on the board for an enemy. ModifyDamage then draws against
 * that chance at each hit, and End clears stacks, orbs and look together.
 */
using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Critical hits: likelier with each start of the player's Zindle, and with each target orb that an enemy has on the board.</summary>
public sealed class PZSkillTakeAim : PZSkillController
{
    protected override void SetUp()
    {
        shouldBeLocked = false;
        if (IsEnemys) Points(GEM_STOP_MOVING, NONE);
        else Points(PLAYER_TURN_END, PLAYER_TURN_END);
    }

    /// <summary>
    /// With PLAYER_CRIT_CHANCE at 0.2, three starts give 0.6; no stacks or no orbs give 0.
    /// </summary>
    public float CritChance => IsEnemys ? GetSkillPropertyValue("CHANCE_PER_ORB") * specialGems.Count : GetSkillPropertyValue("PLAYER_CRIT_CHANCE") * stackUps;

    public override IEnumerator<Wait> SkillApply()
    {
        yield return Wait.For(base.SkillApply());
        // A start while it is active skips this, so it registers once and only the stack or the
        // orbs grow.
        if (!isActive)
        {
            isActive = true;
            EffectDuration = skillData.SkillEffectDuration;
            Register();
        }
        if (!IsEnemys) stackUps++;
        RestoreVisual();
        if (IsEnemys) yield return Wait.For(EnterWith(PlaceInColor(OrbsToPlace, gem => gem.MakeHeadshot(Forever))));
        else yield return Enter(SkillApplyText, stackUps);
        LockMeter(false);
    }

    public override IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        // Only the player's runs out by turns here; an enemy's leaves before the base can count.
        if (IsEnemys || triggerPoint != UpdateSkillTriggerPoint) yield break;
        yield return Wait.For(base.SkillUpdate(triggerPoint));
        if (EffectDuration < 1) yield return Wait.For(SkillDeactivate());
        else RestoreVisual();
    }

    public override int ModifyDamage(int damage, bool isPlayer)
    {
        // The draw must fall below CritChance; otherwise the damage passes unchanged.
        if (!OwnerHits(isPlayer) || TQUtil.GetRandom() >= CritChance) return damage;
        var factor = GetSkillPropertyValue("CRIT_DAMAGE_MULTIPLIER");
        Announce(SkillUpdateText = $"{SkillTexts.Number(factor)}x DMG", stackUps);
        return Times(factor, damage);
    }

    // The one who is aimed at sees it.
    protected override PZCombatUnit? Wearer => IsEnemys ? null : Opponent;

    public override void RestoreVisual() => ShowSkillApplyFX(Wearer);

    protected override void End()
    {
        base.End();
        stackUps = 0;
        HideSkillFX(Wearer);
        ReturnOrbs();
        Unregister();
    }

    protected override PZCombatUnit? Target => Opponent;
}
