/*
 * Draws a random damage and stun length, strikes, and then stuns an opponent who is still alive.
 */
using Engine;

namespace Brindlecove;

/// <summary>A strike of any strength that is sure to stun. An enemy needs swords on the board for it.</summary>
public sealed class PZSkillFlameBreak : PZFuseSkill
{
    protected override string Orb => "swordorb";

    protected override IEnumerator<Wait> PlaceOrbs() => PlaceToDrop(Whole("NUM_ORBS_TO_SPAWN"), gem => gem.MakeSword(Countdown));

    public (int Damage, int Turns) Draw()
    {
        var (damage, turns) = (Whole("RAND_DAMAGE_UPPER_LIMIT"), Whole("STUN_TURNS_UPPER_LIMIT"));
        // The upper limits are themselves left out: limits of 100 and 4 give a damage of 50 to 99
        // and a stun of 1 to 3 turns.
        return (Chance.Range(damage / 2, damage), Chance.Range(1, turns));
    }

    protected override IEnumerator<Wait> GoOff()
    {
        var (damage, turns) = Draw();
        yield return Enter(SkillUpdateText = $"{damage} DMG + {turns} turns stun");
        yield return Strike(damage);
        // Checked after the strike, since that may have beaten the opponent. The 1 passed below is
        // the chance, which makes the stun certain.
        if (Opponent is not { alive: true }) yield break;
        if (IsEnemys) Manager?.AddToStunnedPlayer(opponentUUid, 1, turns, Stun);
        else CurrentEnemy?.SetStunnedInfo(turns, 1);
    }

    protected override void End()
    {
        if (IsEnemys) Board?.DeActivateDropIcon();
        base.End();
    }
}
