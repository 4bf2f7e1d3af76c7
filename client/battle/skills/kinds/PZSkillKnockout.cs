using Engine;

namespace Brindlecove;

/// <summary>A strike that sends the weak to bed. An enemy needs orbs for it.</summary>
public sealed class PZSkillKnockout : PZFuseSkill
{
    /// <summary>It strikes to end the fight: only who cannot be beaten survives the hit.</summary>
    public bool IsExecuting { get; private set; }

    protected override string Orb => InOwnerColor("headshot");

    protected override IEnumerator<Wait> PlaceOrbs() => PlaceInColor(Whole("NUM_ORBS_TO_SPAWN"), gem => gem.MakeHeadshot(Countdown));

    /// <summary>Whether somebody with this health is sent to bed.</summary>
    public bool Ends(int health) => health <= Whole("ENEMY_HP_THRESHOLD");

    protected override IEnumerator<Wait> GoOff()
    {
        var health = Opponent?.health ?? 0;
        IsExecuting = Ends(health);
        var damage = IsExecuting ? health + 1 : Whole(IsEnemys ? "FIXED_DAMAGE_RECEIVED" : "FIXED_DAMAGE_DONE");
        yield return Enter(SkillUpdateText = IsExecuting ? "executed" : $"{damage} atk");
        yield return Strike(damage);
        IsExecuting = false;
    }
}
