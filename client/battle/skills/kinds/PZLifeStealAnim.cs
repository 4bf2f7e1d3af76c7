/*
 * Flies a pooled orb sprite to a fighter in two stages. Fly takes an orb from the pool, sets its
 * place and goal and calls Init, which starts LerpVelocity; that moves the orb each frame and
 * hands it back to the pool at the end.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>An orb's picture on its way from the board to a fighter: it flies off anywhere, and then finds him.</summary>
public sealed class PZLifeStealAnim : Component
{
    /// <summary>
    /// startForce is a speed per second. lerpTime has to stay below totalTime, since their
    /// difference is the length of the second stage.
    /// </summary>
    public float startForce = 420, lerpTime = 0.35f, totalTime = 0.7f;
    public required Sprite orbSprite { get; init; }

    /// <summary>
    /// dest is in the coordinates of the parent node, like Node.Place.
    /// </summary>
    Vector2 velocity, dest;

    public static Node Make()
    {
        var orb = new Sprite { Size = new(44, 44) };
        return new Node("LifeStealParticle") { Components = { new PZLifeStealAnim { orbSprite = orb } }, Children = { orb } };
    }

    /// <param name="over">Where it is drawn.</param>
    public static void Fly(PZGem gem, PZCombatUnit to, Node over)
    {
        // A pooled orb still has the values of its last flight, so place, dest and sprite are all
        // set before it starts.
        var drop = TQPoolManager.instance.Get<PZLifeStealAnim>(TQPrefabList.lifeStealParticle, over);
        drop.Node.WorldPosition = gem.Node.WorldPosition;
        // Read once, so the orb does not follow a fighter who moves meanwhile.
        var chest = over.ToLocal(SkillAuras.On(to).Chest);
        drop.dest = new(chest.X, chest.Y);
        drop.Init(gem.gemSprite.GetSpriteName());
    }

    public Routine Init(string spriteName)
    {
        orbSprite.SpriteName = spriteName;
        return Run(LerpVelocity());
    }

    IEnumerator<Wait> LerpVelocity()
    {
        // The second number is at least 0.1, so the vector is never zero and can be normalised.
        var start = Vector2.Normalize(new(Chance.Range(-1f, 1f), Chance.Range(0.1f, 1f))) * startForce;
        var time = 0f;
        while (time < lerpTime)
        {
            time += Time.Delta;
            var way = dest - Node.Place;
            // Normalising a zero vector would give NaN, so an orb that is already at its goal gets
            // no speed.
            var home = way == Vector2.Zero ? way : Vector2.Normalize(way) * startForce;
            velocity = Vector2.Lerp(start, home, Math.Min(time / lerpTime, 1));
            Node.Place += velocity * Time.Delta;
            yield return Wait.Frame;
        }
        for (var from = Node.Place; time < totalTime;)
        {
            time += Time.Delta;
            // Starts where the first stage ended. At 0.525 seconds it is (0.525 - 0.35) / 0.35, or
            // half of the way.
            Node.Place = Vector2.Lerp(from, dest, Math.Min((time - lerpTime) / (totalTime - lerpTime), 1));
            yield return Wait.Frame;
        }
        this.Pool();
    }
}
