/*
 * SkillApply puts straws among the gems, and a further start adds more to those in specialGems. At
 * the end of the player's turn SkillUpdate plays the flight from them, hurts the player and heals
 * the enemy by the same amount. The meter is reopened after every start, and End gives the orbs
 * back.
 */
using Engine;
using static Brindlecove.SkillTriggerPoint;

namespace Brindlecove;

/// <summary>Straws in the gems: after the player's turn each of them drinks health, and the enemy gets it.</summary>
public sealed class PZSkillLifeSteal : PZSkillController
{
    protected override void SetUp()
    {
        shouldBeLocked = false;
        Points(PLAYER_TURN_END, NONE);
    }

    /// <summary>
    /// Grows with the straws still on the board: 4 straws at 5 health drain 20.
    /// </summary>
    public int Drain => specialGems.Count * Whole("LIFE_STEAL_AMOUNT");

    public override IEnumerator<Wait> SkillApply()
    {
        yield return Wait.For(base.SkillApply());
        if (!isActive) Register();
        isActive = true;
        yield return Wait.For(EnterWith(PlaceInColor(OrbsToPlace, gem => gem.MakeLifeSteal(OwnerColor))));
        LockMeter(false);
    }

    public override IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint)
    {
        if (triggerPoint != UpdateSkillTriggerPoint || CurrentEnemy is not { } enemy || CurrentPlayer is not { } player) yield break;
        // The enemy may still be taking the turn's last hit, so whether it lives is known only
        // after this wait.
        yield return Wait.Until(() => !enemy.takingDamage);
        if (!enemy.alive || !player.alive) yield break;
        if (Manager is { } manager)
            foreach (var gem in specialGems) PZLifeStealAnim.Fly(gem, player, manager.Node);
        yield return Wait.Seconds(0.5f);
        // Read once, so that the text, the damage and the healing agree even if the straws change
        // during the waits.
        var drain = Drain;
        Announce(SkillUpdateText = $"Steal {drain} Health");
        player.unit?.animat = TQUnit.AnimationType.FLINCH;
        yield return Wait.For(player.TakeDamage(drain, Com.Sorvik.Proto.Element.NoElement, true));
        player.unit?.animat = TQUnit.AnimationType.IDLE;
        if (!enemy.alive || drain == 0) yield break;
        enemy.IncreaseCurrentHP(drain);
        ShowOn(enemy, "healplus");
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
