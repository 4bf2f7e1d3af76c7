/*
 * Runs for a single turn, at whose end Act shows the hammer over the opponent and passes on a
 * chance and length of stun.
 */
using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Lifts a hammer that falls at the end of the turn; the opponent may sleep.</summary>
public sealed class PZSkillHammerTime : PZBlanlkSkill
{
    protected override int Turns => 1;

    protected override void SetUp()
    {
        if (IsEnemys) Points(ENEMY_TURN_END, ENEMY_TURN_END);
        else Points(PLAYER_TURN_END, PLAYER_TURN_END);
    }

    protected override IEnumerator<Wait> Act()
    {
        // A hit in the same turn may already have beaten the opponent, which leaves nobody to
        // stun.
        if (Opponent is not { alive: true }) yield break;
        ShowItself(Opponent);
        // The emblem has to arrive before the stun takes hold.
        yield return Wait.Seconds(SkillEmblem.Arrival);
        var (chance, turns) = (GetSkillPropertyValue("CHANCE"), Whole("STUN_TURNS"));
        if (IsEnemys) Manager?.AddToStunnedPlayer(opponentUUid, chance, turns, Stun);
        else CurrentEnemy?.SetStunnedInfo(turns, chance);
    }
}
