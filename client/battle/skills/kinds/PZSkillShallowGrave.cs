using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Cannot be beaten: the player's Zindle for some turns, an enemy until its excuses have been dropped off the board.</summary>
public sealed class PZSkillShallowGrave : PZBlanlkSkill
{
    protected override void SetUp()
    {
        if (IsEnemys) Points(GEM_STOP_MOVING, GEM_STOP_MOVING);
        else Points(PLAYER_TURN_END, PLAYER_TURN_END);
    }

    // An enemy's turns do not count, only its orbs.
    protected override int Turns => IsEnemys ? Forever : base.Turns;

    public override IEnumerator<Wait> SkillApply()
    {
        var begins = !isActive;
        yield return Wait.For(base.SkillApply());
        if (begins && IsEnemys) yield return Wait.For(PlaceToDrop(Whole("NUM_ORBS_TO_SPAWN"), gem => gem.MakeGraveOrb(Forever)));
    }

    public override IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        if (IsEnemys && triggerPoint == UpdateSkillTriggerPoint) EffectDuration = specialGems.Count > 0 ? Forever : 1;
        return base.SkillUpdate(triggerPoint);
    }

    public override int ModifyDamage(int damage, bool isPlayer)
    {
        if (!isActive || !OwnerIsHit(isPlayer) || ownerUnit is not { } unit || damage < unit.health) return damage;
        Announce(SkillUpdateText = "Death Avoided");
        return unit.health - Whole("MIN_HP_ALLOWED");
    }

    protected override void End()
    {
        if (IsEnemys) Board?.DeActivateDropIcon();
        ReturnOrbs();
        base.End();
    }
}
