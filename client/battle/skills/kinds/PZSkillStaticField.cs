using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Answers every skill that the opponent starts.</summary>
public sealed class PZSkillStaticField : PZBlanlkSkill
{
    protected override void Listen() => Hear(ref TQActionManager.Skill.OnSkillApplied, OnSkillActivated);

    protected override void SetUp()
    {
        if (IsEnemys) Points(ENEMY_TURN_END, ENEMY_TURN_END);
        else Points(PLAYER_TURN_END, PLAYER_TURN_END);
    }

    /// <summary>A share of the health that the opponent has left.</summary>
    public int DamageNow => Times(GetSkillPropertyValue("TARGET_HP_PERC_AS_DAMAGE"), Opponent?.health ?? 0);

    void OnSkillActivated(bool isPlayer)
    {
        if (!isActive || isPlayer != IsEnemys) return;
        // The other banner is about to tell of that skill.
        Announce(SkillUpdateText);
        Strike(DamageNow);
    }
}
