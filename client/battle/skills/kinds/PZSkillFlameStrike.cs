/*
 * Counts matching gems in GemRemoved, turns the count into extra damage in ModifyDamage, and
 * clears it in Act so that the next turn starts from zero.
 */
using Com.Sorvik.Proto;
using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Gems of the owner's colour add to its strikes. Only the player's Zindles have it.</summary>
public sealed class PZSkillFlameStrike : PZBlanlkSkill
{
    int gemDestroyed;

    protected override void SetUp()
    {
        gemDestroyed = 0;
        Points(PLAYER_TURN_END, PLAYER_TURN_END);
    }

    public override void GemRemoved(PZGem gem)
    {
        // Gems at or above boardHeight do not count, nor does anything while there is no board.
        if (gem.gemType == GemType.NORMAL && gem.colorIndex == OwnerColor && gem.boardY < Board?.boardHeight) gemDestroyed++;
    }

    public override int ModifyDamage(int damage, bool isPlayer)
    {
        if (!isActive || isPlayer || gemDestroyed < 1) return damage;
        // The attack loses its fraction first: 12.7 with 3 gems and a multiplier of 2 gives 12 * 3
        // * 2 = 72.
        var bonus = (int)AttackOf(ownerUnit?.monster) * gemDestroyed * Whole("DAMAGE_MULTIPLIER");
        Announce(SkillUpdateText = $"{bonus} {OwnerElement} DAMAGE");
        return damage + bonus;
    }

    protected override IEnumerator<Wait> Act()
    {
        gemDestroyed = 0;
        yield break;
    }

    /// <summary>
    /// Without a monster, or with an element outside Fire to Rock, the attack is 0 and so is the
    /// bonus.
    /// </summary>
    static float AttackOf(PZMonster? zindle) =>
        zindle?.monster.MonsterElement is { } element and >= Element.Fire and <= Element.Rock ? zindle.attackDamages[(int)element - 1] : 0;
}
