using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>
/// A strike with something to it. The player's Zindle strikes at once; an enemy lays orbs with one fuse: when the first of them runs out, all go,
/// and it strikes once. Without its orbs the skill is over.
/// </summary>
public abstract class PZFuseSkill : PZSkillController
{
    protected override void SetUp()
    {
        if (IsEnemys) Points(GEM_STOP_MOVING, NONE);
    }

    /// <summary>Lays its orbs.</summary>
    protected abstract IEnumerator<Wait> PlaceOrbs();

    /// <summary>The strike.</summary>
    protected abstract IEnumerator<Wait> GoOff();

    /// <summary>The picture of its orbs.</summary>
    protected abstract string Orb { get; }

    IEnumerator<Wait> Lay()
    {
        EffectDuration = skillData.SkillEffectDuration;
        LockMeter(true);
        isActive = true;
        Register();
        yield return Wait.For(EnterWith(PlaceOrbs()));
    }

    public override IEnumerator<Wait> SkillApply()
    {
        yield return Wait.For(base.SkillApply());
        if (isActive) yield break;
        if (IsEnemys) yield return Wait.For(Lay());
        else
        {
            yield return Wait.For(GoOff());
            LockMeter(false);
        }
    }

    public override IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        if (triggerPoint != UpdateSkillTriggerPoint || !isActive) yield break;
        if (TickOrbs() > 0)
        {
            Board?.swapLock += 1;
            ShowOrbsRunOut(Orb);
            ReturnOrbs();
            yield return Wait.For(GoOff());
            Board?.swapLock -= 1;
        }
        yield return Wait.For(base.SkillUpdate(triggerPoint));
        if (isActive && specialGems.Count == 0) yield return Wait.For(SkillDeactivate());
    }

    protected override void End()
    {
        base.End();
        ReturnOrbs();
        if (!IsEnemys) return;
        Unregister();
        LockMeter(false);
    }

    // An enemy's orbs are seen on their way to the board.
    protected override PZCombatUnit? Target => IsEnemys && specialGems.Count == 0 && isActive ? null : Opponent;
}
