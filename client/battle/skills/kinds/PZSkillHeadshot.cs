using Engine;

namespace Brindlecove;

/// <summary>Aims at the player's hat with orbs of the enemy's colour.</summary>
public sealed class PZSkillHeadshot : PZFuseSkill
{
    protected override string Orb => InOwnerColor("headshot");

    protected override IEnumerator<Wait> PlaceOrbs() => PlaceInColor(Whole("NUM_ORBS_TO_SPAWN"), gem => gem.MakeHeadshot(Countdown));

    protected override IEnumerator<Wait> GoOff()
    {
        yield return Announce(Manager?.playerSkillAnimator, ownerUnit, SkillUpdateText, skillData.Name);
        yield return Strike(Whole("FIXED_DAMAGE_RECEIVED"));
    }
}
