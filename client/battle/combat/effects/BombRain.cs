/*
 * Drops bombs on a fighter, singly through Drop or four in a row from a plane through Over. Both
 * end in Fall, which moves a pooled bomb to the ground and then sets off blast, flinch, sound and
 * shake. The routines share the counter behind IsFalling, which each raises at its start and
 * lowers when its part is done.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Bombs that fall on a fighter, by themselves or out of a plane.</summary>
public sealed class BombRain(BattleView view, Particles over) : Component
{
    const float Height = 620, Falls = 0.45f, PlaneHeight = 250, FallsFromPlane = 0.3f, Spacing = 26, PlaneTakes = 1.1f;
    const int Bombs = 4;

    static readonly TQPrefab bombTemplate = new(() => new Node("Bomb") { Components = { new WorldSprite("bombdrop") } });

    readonly Node plane = new("Plane") { Active = false, Scale = new(-1.5f, 1.5f, 1), Components = { new WorldSprite("plane") } };
    int falling;

    public bool IsFalling => falling > 0;

    protected override void OnCreate() => Node.Children.Add(plane);

    protected override void OnDisable()
    {
        // A routine that is cut off does not reach its own decrement, so the count is cleared
        // here.
        falling = 0;
        plane.Active = false;
    }

    public void Over(PZCombatUnit target) => Run(Fly(target));

    public void Drop(PZCombatUnit target, bool isFirst) => Run(Fall(target, target.Node.Position + new Vector3(Chance.Range(-20f, 20f), 10, 0), isFirst, Height, Falls));

    IEnumerator<Wait> Fly(PZCombatUnit target)
    {
        falling++;
        var place = target.Node.Position;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.plane);
        plane.Active = true;
        plane.Position = place + new Vector3(-900, PlaneHeight - 20, 0);
        plane.MoveTo(place + new Vector3(900, PlaneHeight + 20, 0), PlaneTakes * 2);
        // The whole flight lasts 2.2 seconds; the first bomb leaves at 0.95, shortly before its
        // half.
        yield return Wait.Seconds(PlaneTakes - 0.15f);
        for (var i = 0; i < Bombs; i++)
        {
            // The offsets are -52, -26, 0 and 26, so the third bomb lands level with the target.
            Run(Fall(target, place + new Vector3(-2 * Spacing + Spacing * i, 10, 0), i == 0, PlaneHeight, FallsFromPlane));
            yield return Wait.Seconds(0.08f);
        }
        // Until here the plane's own count bridges the gaps between bombs; its flight out of sight
        // no longer counts.
        falling--;
        yield return Wait.Seconds(PlaneTakes);
        plane.Active = false;
    }

    IEnumerator<Wait> Fall(PZCombatUnit target, Vector3 ground, bool isFirst, float height, float seconds)
    {
        falling++;
        var bomb = TQPoolManager.instance.Get(bombTemplate, Node).Node;
        bomb.Position = ground + new Vector3(0, height, 0);
        yield return bomb.MoveTo(ground, seconds).With(Ease.InQuad);
        bomb.Get<WorldSprite>()!.Pool();
        Bang.Show("explosion", Node, new(ground.X, ground.Y + 50), 2);
        over.Burst(Effects.Shatter(Element.Fire), new Vector2(ground.X, ground.Y + 50), 10);
        // The target may have died while the bomb was in the air.
        if (target.alive) target.Run(target.PlayFlinchAndReturnToIdle());
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.gemExplode);
        view.Shake(isFirst ? 0.8f : 0.5f, 0);
        falling--;
    }
}
