/*
 * Waits through the opponent's turn and then, if its owner still lives and the draw succeeds,
 * announces itself and strikes for a fixed damage.
 */
using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>May answer an attack with one of its own.</summary>
public sealed class PZSkillCounterStrike : PZBlanlkSkill
{
    protected override void SetUp()
    {
        shouldPersist = false;
        if (IsEnemys) Points(PLAYER_TURN_END, ENEMY_TURN_START);
        else Points(ENEMY_TURN_END, PLAYER_TURN_START);
    }

    protected override IEnumerator<Wait> Act()
    {
        // A draw above CHANCE gives no answer: with 0.25, a draw of 0.4 ends here.
        if (EffectDuration < 1 || ownerUnit is not { alive: true } || TQUtil.GetRandom() > GetSkillPropertyValue("CHANCE")) yield break;
        yield return Announce(SkillUpdateText);
        yield return Strike(Whole("DAMAGE"));
    }
}
