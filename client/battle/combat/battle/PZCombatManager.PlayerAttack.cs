using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using AnimationType = Brindlecove.TQUnit.AnimationType;
using Direction = Brindlecove.TQValues.Direction;

namespace Brindlecove;

// How the player's Zindle strikes.
public sealed partial class PZCombatManager
{
    /// <summary>Against the ground's own speed.</summary>
    const float Dash = 7;

    /// <summary>Harder blows boom.</summary>
    const float Heavy = 0.75f;

    /// <summary>How far one lunges who strikes at arm's length.</summary>
    const float MELEE_ATTACK_DISTANCE = 60;

    IEnumerator<Wait> PlayerAttackAnimationSequence(int damage, Element element, bool isOutOfTurn)
    {
        TintBoard();
        if (riggedAttacks is not null) damage = Rigged(damage);
        var score = AttackScore.Of(damage, activePlayer.monster!);
        damage = (int)(damage * activePlayer.damageMultiplier);
        if (!TQTutorialManager.IsOn && !isOutOfTurn) yield return Wait.For(ShowAttackWords(score));
        if (!TQTutorialManager.IsOn && activePlayer.alive) yield return skills.UpdateSkills(SkillTriggerPoint.PLAYER_ATTACK_BEGIN, ActiveUuid);
        yield return Wait.For(Strike(activePlayer, activeEnemy, isOutOfTurn, () => PlayerShoot(score, damage, element)));
        if (isOutOfTurn) quickAttackEnemyDeath = !activeEnemy.alive;
    }

    int Rigged(int damage) =>
        riggedAttacks!.TryDequeue(out var rigged) ? rigged : damage < activeEnemy.health ? (int)(activeEnemy.health * 1.2f) : damage;

    IEnumerator<Wait> PlayerShoot(float score, int damage, Element element)
    {
        var isMelee = IsMelee(activePlayer);
        var isMissing = activePlayer.shouldMiss;
        while (View.Rain.IsFalling) yield return Wait.Frame;
        if (isMelee) yield return Wait.For(activePlayer.Charge(NextTo(activePlayer, activeEnemy), background.scrollSpeed * Dash));
        if (isMissing)
        {
            PlayerBanner("MISS", "");
            activePlayer.IsMirrored = true;
            damage = 0;
        }
        if (activeEnemy.shouldEvade)
        {
            EnemyBanner("Evade", "EVASION");
            activeEnemy.EvadeIncomingAttack();
            damage = 0;
        }
        var hit = new Hit(damage, element, IsPlayer: false);
        yield return Wait.For(Blows(activePlayer, activeEnemy, AttackScore.Shots(score, isMelee), hit));
        activePlayer.IsMirrored = false;
        if (isMelee) yield return Wait.For(activePlayer.MoveTo(View.PlayerSpot, background.scrollSpeed * Dash, idleAfter: true));
        activePlayer.unit!.direction = Direction.EAST;
        while (activeEnemy.takingDamage) yield return Wait.Frame;
    }

    readonly record struct Hit(int Damage, Element Element, bool IsPlayer);

    /// <summary>The blows of one attack. Each makes the other one wince; the last one brings the hit.</summary>
    IEnumerator<Wait> Blows(PZCombatUnit striker, PZCombatUnit target, int shots, Hit hit)
    {
        var events = striker.events;
        striker.ShowPower(0);
        events.totalAttacks = shots;
        striker.unit!.animat = AnimationType.ATTACK;
        var arriving = target.CalculateDamage(hit.Damage, hit.Element);
        var force = arriving >= target.health ? 1 : HitForce.Of(arriving, target.monster!.maxHP);
        for (var shot = 1; shot <= shots; shot++)
        {
            yield return events.Shot(shot);
            if (hit.Damage > 0)
            {
                var part = force * (0.5f + 0.5f * shot / shots);
                if (!IsMelee(striker)) yield return Wait.For(View.Shoot(striker, target, part));
                View.Run(Flinch(striker, target, part));
            }
            if (shot == shots) View.Run(target.TakeDamage(hit.Damage, hit.Element, hit.IsPlayer));
        }
        yield return events.EndOfAttack;
        striker.unit.animat = AnimationType.IDLE;
    }

    /// <summary>What one blow does to the one it meets.</summary>
    IEnumerator<Wait> Flinch(PZCombatUnit striker, PZCombatUnit target, float force)
    {
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.meleeHit, IsMelee(striker) ? 0.6f + 0.4f * force : 0.5f * force);
        if (force > Heavy) TQSoundManager.instance?.PlayOneShot(TQSoundManager.gemExplode, 0.6f * force);
        if (!target.isEnemy && hijackPlayerFlinch is { } instead)
        {
            hijackPlayerFlinch = null;
            instead();
            yield break;
        }
        yield return Wait.For(View.Blow(striker, target, force));
    }

    /// <summary>Takes the place of the next wince of the player's Zindle.</summary>
    public Action? hijackPlayerFlinch;

    public static bool IsMelee(PZCombatUnit fighter) => fighter.monster!.monster.AttackAnimationType == MonsterProto.Types.AnimationType.Melee;

    /// <summary>Just out of reach of the other one, and not in front of him.</summary>
    static Vector3 NextTo(PZCombatUnit striker, PZCombatUnit target)
    {
        var apart = MELEE_ATTACK_DISTANCE + 0.3f * (striker.Room.X * striker.Depth + target.Room.X * target.Depth);
        return target.Node.Position + (target.isEnemy ? new Vector3(-apart, -36, 0) : new Vector3(apart, 36, 0));
    }

    // Words

    IEnumerator<Wait> ShowAttackWords(float score)
    {
        if (score <= AttackScore.Ballin) yield break;
        var words = View.AttackWords;
        if (score > AttackScore.MakeItRain)
        {
            words.MakeItRain();
            TQSoundManager.instance?.PlayOneShot(TQSoundManager.makeItRain);
            MakeItRain();
        }
        else if (score > AttackScore.HammerTime) words.HammerTime();
        else if (score > AttackScore.CantTouchThis) words.CantTouchThis();
        else words.Ballin();
        yield return Wait.For(View.SayAttackWords());
    }

    /// <summary>Tells between the two what their elements have made of a hit.</summary>
    public void EffectiveAttack(bool reduced, bool isPlayer) => View.ShowEffectiveness(reduced ? "noteffective" : "supereffective", isPlayer);

    /// <summary>A plane comes over and drops its bombs on the enemy.</summary>
    public void MakeItRain() => View.Rain.Over(activeEnemy);

    // The looks of some skills

    /// <summary>The fighter grows and glows for as long as it is <see cref="PZCombatUnit.roiding"/>.</summary>
    public Routine StartGainRage(PZCombatUnit fighter, float damageBonus, float scale) => View.Run(GainRage(fighter, scale));

    static IEnumerator<Wait> GainRage(PZCombatUnit fighter, float scale)
    {
        fighter.roiding = true;
        fighter.Grow(scale);
        while (fighter.roiding && fighter.alive)
        {
            yield return fighter.TweenSpriteColor(BattleView.RageColor, 0.5f, keepOriginalAlpha: true);
            yield return fighter.TweenSpriteColor(Color.White, 0.5f, keepOriginalAlpha: true);
        }
        if (fighter.alive) fighter.Grow(1);
    }

    // Low health reddens the edge of the screen: once below a half, for as long as it lasts below a third.

    const float BLEED_ONCE_THRESH = 0.5f, BLEED_CONT_THRESH = 0.3f;

    public void CheckBleed(PZCombatUnit fighter)
    {
        if (fighter != activePlayer || fighter.monster is null) return;
        var share = (float)fighter.health / fighter.monster.maxHP;
        if (share is > 0 and < BLEED_CONT_THRESH) View.Blood.Bleed();
        else if (share < BLEED_ONCE_THRESH) View.Blood.BleedOnce();
        else StopBleeding();
    }

    public void StopBleeding() => View.Blood.Stop();
}
