using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>A drop of health on its way from an orb to a fighter: it flies off anywhere, and then finds him.</summary>
public sealed class PZLifeStealAnim : Component
{
    public float startForce = 420, lerpTime = 0.35f, totalTime = 0.7f;
    public required Sprite orbSprite { get; init; }

    Vector2 velocity;

    public static void Fly(PZGem gem, PZCombatUnit to)
    {
        var drop = TQPoolManager.instance.Get<PZLifeStealAnim>(TQPrefabList.lifeStealParticle, to.Node);
        drop.Node.WorldPosition = gem.Node.WorldPosition;
        drop.Init(gem.gemSprite.GetSpriteName());
    }

    public Routine Init(string spriteName)
    {
        orbSprite.SpriteName = spriteName;
        return Run(LerpVelocity());
    }

    IEnumerator<Wait> LerpVelocity()
    {
        var start = Vector2.Normalize(new(Chance.Range(-1f, 1f), Chance.Range(0.1f, 1f))) * startForce;
        var time = 0f;
        while (time < lerpTime)
        {
            time += Time.Delta;
            var home = Node.Place == Vector2.Zero ? Vector2.Zero : -Vector2.Normalize(Node.Place) * startForce;
            velocity = Vector2.Lerp(start, home, Math.Min(time / lerpTime, 1));
            Node.Place += velocity * Time.Delta;
            yield return Wait.Frame;
        }
        for (var from = Node.Place; time < totalTime;)
        {
            time += Time.Delta;
            Node.Place = Vector2.Lerp(from, Vector2.Zero, Math.Min((time - lerpTime) / (totalTime - lerpTime), 1));
            yield return Wait.Frame;
        }
        this.Pool();
    }
}
