using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Soup among the gems: breaking it hurts once the board has settled. What is left turns back when its turns are over.</summary>
public sealed class PZSkillPoison : PZSkillController
{
    /// <summary>What has been swallowed since the board settled last.</summary>
    public int Damage;

    protected override void SetUp() => Points(PLAYER_TURN_START, ENEMY_TURN_END);

    public override IEnumerator<Wait> SkillApply()
    {
        yield return Wait.For(base.SkillApply());
        if (isActive) yield break;
        isActive = true;
        EffectDuration = skillData.SkillEffectDuration;
        Register();
        LockMeter(true);
        yield return Wait.For(EnterWith(PlaceInColor(Whole("NUM_ORBS_TO_SPAWN"), gem => gem.MakePoison(Forever))));
    }

    public override void GemRemoved(PZGem gem)
    {
        if (specialGems.Remove(gem)) Damage += Whole("ORB_DAMAGE");
    }

    public override IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        if (triggerPoint == UpdateSkillTriggerPoint) yield return Wait.For(base.SkillUpdate(triggerPoint));
        if (triggerPoint == GEM_STOP_MOVING && Damage > 0) yield return Wait.For(Hurt());
        if (triggerPoint is PLAYER_TURN_END or ENEMY_TURN_END && EffectDuration < 1) yield return Wait.For(SkillDeactivate());
    }

    IEnumerator<Wait> Hurt()
    {
        var damage = Damage;
        Damage = 0;
        yield return Announce(Manager?.playerSkillAnimator, ownerUnit, SkillUpdateText = $"{damage} Poison Damage", skillData.Name);
        if (CurrentPlayer is { } player) yield return player.TakePoisonDamage(true, damage);
    }

    protected override void End()
    {
        base.End();
        Unregister();
        LockMeter(false);
        ReturnOrbs();
    }

    // Its orbs are seen on their way to the board.
    protected override PZCombatUnit? Target => null;
}
