/*
 * Keeps two things apart: the cups on the board, held in specialGems, and the boost, which runs
 * while EffectDuration is above zero. SkillApply raises stackUps and either places cups for an
 * enemy or lets the player's Zindle drink. SkillUpdate ticks an enemy's cups, lets it drink when
 * some run out, and counts the boost down. The skill ends once both boost and cups are gone.
 */
using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Coffee: the player's Zindle drinks it at once, an enemy the cups on the board that run out. Each start adds to the boost.</summary>
public sealed class PZSkillEnergize : PZSkillController
{
    protected override void SetUp()
    {
        shouldBeLocked = false;
        if (IsEnemys) Points(GEM_STOP_MOVING, ENEMY_TURN_END);
        else Points(PLAYER_TURN_END, PLAYER_TURN_END);
    }

    public override IEnumerator<Wait> SkillApply()
    {
        yield return Wait.For(base.SkillApply());
        stackUps++;
        // A further start while active only adds a stack, so it must not register a second time.
        if (!isActive) Register();
        isActive = true;
        if (IsEnemys) yield return Wait.For(EnterWith(PlaceToDrop(OrbsToPlace, gem => gem.MakeEnergize(Countdown)), stackUps));
        else
        {
            yield return Enter(SkillApplyText, stackUps);
            Drink();
        }
        LockMeter(false);
    }

    public override int ModifyDamage(int damage, bool isPlayer)
    {
        // Asks for the duration, not isActive, because an enemy with undrunk cups is active but
        // has no boost yet.
        if (EffectDuration < 1 || !OwnerHits(isPlayer)) return damage;
        var factor = GetSkillPropertyValue("SPEED_INCREASE_PERC");
        Announce($"{SkillTexts.Number(factor)}x DMG", stackUps);
        // With 2 stacks, damage of 10 goes in as 20 before the factor is applied.
        return Times(factor, damage * stackUps);
    }

    public override IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        if (IsEnemys && triggerPoint == UpdateSkillTriggerPoint && TickOrbs() > 0)
        {
            ShowOrbsRunOut("energizeorb");
            Drink();
            yield return Announce(SkillUpdateText, stackUps);
        }
        if (triggerPoint == DisableSkillTriggerPoint && EffectDuration > 0 && --EffectDuration == 0) HideSkillFX(ownerUnit);
        // A boost outlives the last cup.
        if (isActive && EffectDuration < 1 && specialGems.Count == 0) yield return Wait.For(SkillDeactivate());
    }

    void Drink()
    {
        // Drinking again refills the duration instead of adding to it.
        EffectDuration = skillData.SkillEffectDuration;
        RestoreVisual();
    }

    public override void RestoreVisual()
    {
        if (EffectDuration > 0) ShowSkillApplyFX(ownerUnit);
    }

    protected override void End()
    {
        base.End();
        (stackUps, EffectDuration) = (0, 0);
        HideSkillFX(ownerUnit);
        if (IsEnemys) Board?.DeActivateDropIcon();
        ReturnOrbs();
        Unregister();
    }
}
