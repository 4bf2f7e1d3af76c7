/*
 * Supplies the fuse skill with its orbs and with the fixed damage dealt when it goes off.
 */
using Engine;

namespace Brindlecove;

/// <summary>Hot potatoes that have to be dropped off the board.</summary>
public sealed class PZSkillHellFire : PZFuseSkill
{
    protected override string Orb => "hellfireorb";

    protected override IEnumerator<Wait> PlaceOrbs() => PlaceToDrop(Whole("NUM_ORBS_TO_SPAWN"), gem => gem.MakeHellFire(Countdown));

    protected override IEnumerator<Wait> GoOff()
    {
        yield return Announce(SkillUpdateText);
        yield return Strike(Whole("FIXED_DAMAGE_RECEIVED"));
    }

    protected override void End()
    {
        // These orbs leave by being dropped, so the drop icon goes out together with the skill.
        Board?.DeActivateDropIcon();
        base.End();
    }
}
