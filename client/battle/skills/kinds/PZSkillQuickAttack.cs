using Engine;

namespace Brindlecove;

/// <summary>Hits at once. It is too quick for those who answer skills.</summary>
public sealed class PZSkillQuickAttack : PZSkillController
{
    public override IEnumerator<Wait> SkillApply()
    {
        if (isActive) yield break;
        isActive = true;
        Enter(SkillApplyText);
        yield return Strike(Whole("DAMAGE"));
        isActive = false;
        LockMeter(false);
    }

    protected override PZCombatUnit? Target => Opponent;

    protected override bool IsQuick => true;
}
