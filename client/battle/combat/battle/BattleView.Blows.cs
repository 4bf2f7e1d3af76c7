using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using AnimationType = Brindlecove.TQUnit.AnimationType;

namespace Brindlecove;

// What blows look like. All of it goes by their force, so that a small one is over in a blink and a huge one shakes the field.
public sealed partial class BattleView
{
    /// <summary>How long everything holds its breath, how far one is thrown, how large the star is: for the weakest and for the hardest blow.</summary>
    static readonly Vector2 holds = new(0.05f, 0.2f), thrown = new(14, 72), stars = new(1.2f, 3.4f), sparks = new(5, 26), shardsOf = new(2, 16);

    const float KnockTakes = 0.1f, RecoversIn = 0.3f, Trembles = 4, ShotHeight = 0.45f;

    /// <summary>The pause of a blow that beats somebody.</summary>
    const float LastHold = 0.32f;

    /// <summary>From this force on a blow takes the light off everything else.</summary>
    const float Heavy = 0.95f;

    static float By(float force, Vector2 bounds) => float.Lerp(bounds.X, bounds.Y, force);

    /// <summary>An orb on its way to the other one.</summary>
    public IEnumerator<Wait> Shoot(PZCombatUnit striker, PZCombatUnit target, float force)
    {
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.pistol);
        var element = striker.monster!.monster.MonsterElement;
        var muzzle = Chest(striker) + new Vector2(Ahead(striker) * 0.5f * striker.Room.X * striker.Depth, 0);
        over.Burst(Effects.Shatter(element), muzzle, 5);
        return PZShot.Fly(element, bangs, muzzle, Meets(target), 0.7f + 0.9f * force);
    }

    /// <summary>
    /// A blow lands: light, a star, sparks and shards of its element, while both stand still for a moment; then the one who was hit is thrown
    /// back, or off his feet if it was his last.
    /// </summary>
    public IEnumerator<Wait> Blow(PZCombatUnit striker, PZCombatUnit target, float force)
    {
        var (place, way) = (target.isEnemy ? EnemySpot : PlayerSpot, Ahead(striker));
        // The next blow takes over from this one.
        var number = ++target.Blows;
        target.Node.Get<TweenPosition>()?.Stop();
        target.unit!.animat = AnimationType.FLINCH;
        target.Shine(0.4f + 0.6f * force);
        Impact(Meets(target), striker.monster!.monster.MonsterElement, force, way);
        var (first, second) = (striker.unit!.sprite.Animator, target.unit.sprite.Animator);
        (first.Speed, second.Speed) = (0, 0);
        if (force > Heavy) heavy.Show(OnScene(Meets(target)), By(force, holds));
        for (var time = 0f; time < (target.alive ? By(force, holds) : LastHold); time += Time.Delta)
        {
            target.Node.Position = place + new Vector3(way * Trembles * (1 + force) * MathF.Cos(time * 110), 0, 0);
            yield return Wait.Frame;
        }
        (first.Speed, second.Speed) = (TQUnit.Pace, TQUnit.Pace);
        if (number != target.Blows) yield break;
        if (!target.alive)
        {
            target.Node.Position = place;
            yield return Wait.For(KnockOut(target));
            yield break;
        }
        var knock = target.Node.MoveTo(place + new Vector3(way * By(force, thrown), 0, 0), KnockTakes * (1 + force));
        knock.Height = 34 * force * force;
        yield return knock.With(Ease.OutQuad);
        if (number != target.Blows) yield break;
        if (force > 0.3f) over.Burst(Effects.Dust, target.Node, (int)(10 * force));
        if (!target.alive) yield break;
        yield return target.Node.MoveTo(place, RecoversIn).With(Ease.InOutQuad);
        if (number == target.Blows && target.alive && !target.moving) target.unit.animat = AnimationType.IDLE;
    }

    /// <param name="way">In which direction it goes: 1 to the right, -1 to the left.</param>
    public void Impact(Vector2 place, Element element, float force, float way)
    {
        Bang.Show("hit", bangs, place, By(force, stars));
        over.Burst(Effects.Sparks, place, (int)By(force, sparks));
        over.Burst(Effects.Shatter(element), place, (int)By(force, shardsOf));
        Shake(force, way);
    }

    public void Shake(float force, float way) => jolt.Hit(force, way);

    Vector2 OnScene(Vector2 place)
    {
        var at = scene.ToLocal(field.Node.ToWorld(new(place, 0)));
        return new(at.X, at.Y);
    }

    /// <summary>A skill breaks out of somebody.</summary>
    public void Flare(PZCombatUnit fighter)
    {
        if (!fighter.alive) return;
        fighter.Shine(0.8f);
        over.Burst(Effects.Shatter(fighter.monster!.monster.MonsterElement), Chest(fighter), 18);
        over.Burst(Effects.Sparks, Chest(fighter), 8);
        Shake(0.25f, 0);
    }

    // Falling

    const float FliesFor = 0.36f;

    /// <summary>Thrown off his feet.</summary>
    IEnumerator<Wait> KnockOut(PZCombatUnit fighter)
    {
        var figure = fighter.unit!.sprite.Animator;
        figure["Defeat"] = true;
        if (figure.Controller is CreatureController creature)
        {
            // The largest would lie half outside.
            var hidden = Math.Abs(fighter.Node.Position.X) + creature.Lying * fighter.unit.unitSize * fighter.Depth - reach;
            if (hidden > 0) fighter.Node.MoveTo(fighter.Node.Position + new Vector3(Ahead(fighter) * hidden, 0, 0), FliesFor).With(Ease.InOutQuad);
        }
        yield return Wait.Seconds(FliesFor);
        over.Burst(Effects.Dust, fighter.Node, 12);
        Shake(0.5f, 0);
        foreach (var one in Fighters)
            if (one.alive && one.isEnemy != fighter.isEnemy) one.unit!.Cheer();
    }

    /// <summary>Lies there for a moment, and goes up in smoke. Who still stands falls over first.</summary>
    public IEnumerator<Wait> Fall(PZCombatUnit fighter)
    {
        var anim = fighter.unit!.sprite.Animator;
        if (!anim["Defeat"]) yield return Wait.For(KnockOut(fighter));
        yield return Wait.Seconds(0.4f);
        over.Burst(Effects.Poof, fighter.Node.Place + new Vector2(0, 40 * fighter.Depth));
        yield return Wait.For(fighter.unit.Fade(fadeIn: false, 0.15f));
        anim["Defeat"] = anim["Flinch"] = false;
    }

    public void Explode(PZCombatUnit fighter)
    {
        Bang.Show("explosion", bangs, Chest(fighter), 3.4f);
        over.Burst(Effects.Shatter(Element.Fire), Chest(fighter), 24);
        over.Burst(Effects.Poof, Chest(fighter));
        Shake(1, 0);
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.gemExplode);
    }

    /// <summary>Says how strong an attack is, and nobody looks at anything else.</summary>
    public IEnumerator<Wait> SayAttackWords()
    {
        heavy.Dim();
        yield return Wait.For(AttackWords.Play());
        heavy.Clear();
    }

    public void Dust(PZCombatUnit fighter) => over.Burst(Effects.Dust, fighter.Node, 5);

    // Where

    static float Ahead(PZCombatUnit fighter) => fighter.isEnemy ? -1 : 1;

    static Vector2 Chest(PZCombatUnit fighter) => fighter.Node.Place + new Vector2(0, fighter.Room.Y * ShotHeight * fighter.Depth);

    /// <summary>Where blows meet him: on the side of the other one.</summary>
    static Vector2 Meets(PZCombatUnit target) => Chest(target) + new Vector2(Ahead(target) * 0.1f * target.Room.X * target.Depth, 0);
}
