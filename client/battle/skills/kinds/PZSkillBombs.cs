using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Bombs among the gems. Those that run out together fall on the player's Zindle together; each start brings more of them.</summary>
public sealed class PZSkillBombs : PZSkillController
{
    protected override void SetUp() => Points(GEM_STOP_MOVING, NONE);

    public int DamageOf(int bombs) => (int)(GetSkillPropertyValue("BOMB_DAMAGE") * bombs);

    public override IEnumerator<Wait> SkillApply()
    {
        yield return Wait.For(base.SkillApply());
        EffectDuration = skillData.SkillEffectDuration;
        Register();
        yield return Wait.For(EnterWith(PlaceInColor(OrbsToPlace, gem => gem.MakeBomb(Countdown))));
        LockMeter(false);
    }

    public override IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        if (triggerPoint != UpdateSkillTriggerPoint || TickOrbs() is not (> 0 and var bombs)) yield break;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.gemExplode);
        Board?.swapLock += 1;
        var damage = DamageOf(bombs);
        yield return Announce(SkillUpdateText = $"{damage} DMG");
        if (cachedCombatManager is { } combat) yield return Wait.For(combat.EnemyDropBombsAnimation(bombs));
        if (CurrentPlayer is { } player) yield return Wait.For(player.TakeDamage(damage, Com.Sorvik.Proto.Element.NoElement, true));
        Board?.swapLock -= 1;
    }

    protected override void End()
    {
        base.End();
        Unregister();
        ReturnOrbs();
    }

    // Its orbs are seen on their way to the board.
    protected override PZCombatUnit? Target => null;
}
