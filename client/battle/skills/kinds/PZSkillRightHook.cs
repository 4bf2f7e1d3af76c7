using Engine;

namespace Brindlecove;

/// <summary>A strike that makes dizzy. An enemy needs gloves on the board for it.</summary>
public sealed class PZSkillRightHook : PZFuseSkill
{
    protected override string Orb => InOwnerColor("glove");

    protected override IEnumerator<Wait> PlaceOrbs() => PlaceInColor(Whole("NUM_ORBS_TO_SPAWN"), gem => gem.MakeGlove(Countdown));

    protected override IEnumerator<Wait> GoOff()
    {
        yield return Enter(SkillUpdateText);
        yield return Strike(Whole("FIXED_DAMAGE_DONE"));
        if (Opponent is not { alive: true }) yield break;
        // An enemy is sure to hit itself.
        if (IsEnemys) Manager?.AddToConfusedPlayer(opponentUUid, GetSkillPropertyValue("TARGET_CHANCE_TO_HIT_SELF"), skillData.SkillEffectDuration, Skill_FX_Name);
        else ConfuseEnemy(skillData.SkillEffectDuration, 1);
    }
}
