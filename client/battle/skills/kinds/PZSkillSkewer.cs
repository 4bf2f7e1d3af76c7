/*
 * Rolls one of two damages, puts it on the banner and strikes the opponent with that same number.
 */
using Engine;

namespace Brindlecove;

/// <summary>Hits at once, with one of two ends.</summary>
public sealed class PZSkillSkewer : PZSkillController
{
    /// <summary>
    /// LOW_DAMAGE wins when CHANCE exceeds the draw, so a higher CHANCE makes HIGH_DAMAGE rarer.
    /// </summary>
    public int DrawDamage() => Whole(GetSkillPropertyValue("CHANCE") > TQUtil.GetRandom() ? "LOW_DAMAGE" : "HIGH_DAMAGE");

    public override IEnumerator<Wait> SkillApply()
    {
        yield return Wait.For(base.SkillApply());
        var damage = DrawDamage();
        Enter(SkillApplyText = $"{damage} DMG");
        yield return Strike(damage);
        LockMeter(false);
    }

    protected override PZCombatUnit? Target => Opponent;

    protected override bool IsQuick => true;
}
