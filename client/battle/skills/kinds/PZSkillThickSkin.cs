using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Blocks a share of all damage.</summary>
public sealed class PZSkillThickSkin : PZBlanlkSkill
{
    /// <summary>Whoever comes back to the field has it on again from the enemy's next turn on.</summary>
    bool isPuttingOn;

    protected override void SetUp()
    {
        if (IsEnemys) Points(PLAYER_TURN_END, PLAYER_TURN_END);
        else Points(ENEMY_TURN_START, ENEMY_TURN_END);
    }

    // So much padding counts twice with whoever minds skills.
    public override IEnumerator<Wait> SkillApply()
    {
        if (!isActive) TQActionManager.Skill.OnSkillApplied?.Invoke(!IsEnemys);
        return base.SkillApply();
    }

    public override void Resume(int turns)
    {
        base.Resume(turns);
        isPuttingOn = !IsEnemys;
    }

    public override IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        if (triggerPoint == UpdateSkillTriggerPoint) isPuttingOn = false;
        return base.SkillUpdate(triggerPoint);
    }

    public override int ModifyDamage(int damage, bool isPlayer)
    {
        if (!isActive || isPuttingOn || !OwnerIsHit(isPlayer)) return damage;
        var blocked = Times(GetSkillPropertyValue("BONUS_RESISTANCE"), damage);
        Announce(SkillUpdateText = $"{blocked} DMG BLOCKED");
        return damage - blocked;
    }
}
