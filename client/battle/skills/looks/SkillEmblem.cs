using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// The skill itself, as its icon: it jumps up over the Zindle that has it, turns once in its own light, and goes where it works, where it bursts.
/// </summary>
sealed class SkillEmblem : Visual, IUpdate
{
    const float RiseTime = 0.3f, ShowTime = 0.45f, FlyTime = 0.32f, BurstTime = 0.35f, Arc = 90;
    const int Specks = 10;

    static readonly TQPrefab Emblem = new(static () => new Node("SkillEmblem") { Components = { new SkillEmblem() } });
    static readonly Lazy<Art> rays = new(() => Art.Find("lightrays")), hit = new(() => Art.Find("hit2")), spark = new(() => Art.Find("spark2"));

    Vector3 from, to;
    Art icon = rays.Value;
    float age, size, showTime;
    bool flies;

    SkillEmblem() => Snaps = false;

    /// <summary>Seconds until it sets off, and until it arrives.</summary>
    public const float ShownFor = RiseTime + ShowTime, Arrival = ShownFor + FlyTime;

    /// <param name="above">The place in the world where it shows itself.</param>
    /// <param name="target">Where it goes then.</param>
    /// <param name="size">Against the picture's own.</param>
    /// <param name="isQuick">It goes at once, with a strike that does not wait for it.</param>
    public static void Show(string icon, Node parent, Vector3 above, Vector3 target, float delay = 0, float size = 1.9f, bool isQuick = false)
    {
        if (!Art.Has(icon)) return;
        var emblem = TQPoolManager.instance.Get<SkillEmblem>(Emblem, parent);
        (emblem.icon, emblem.from, emblem.to, emblem.age, emblem.size, emblem.showTime) = (Art.Find(icon), above, target, -delay, size, isQuick ? 0 : ShowTime);
        emblem.flies = Vector3.DistanceSquared(above, target) > 1;
        emblem.Node.WorldPosition = above;
    }

    void IUpdate.Update()
    {
        age += Time.Delta;
        if (age >= Arrives + BurstTime) this.Pool();
        else Node.WorldPosition = Vector3.Lerp(from, to, Flown) + new Vector3(0, flies ? Arc * MathF.Sin(Flown * MathF.PI) : 0, 0);
        Changed();
    }

    float Flown => Ease.InQuad(Math.Clamp((age - RiseTime - showTime) / FlyTime, 0, 1));

    float Arrives => RiseTime + showTime + FlyTime;

    protected override float Reach => 320;

    protected override void Paint(Painter painter, Color tint)
    {
        if (age <= 0) return;
        var outer = painter.Matrix;
        var risen = Ease.OutBack(Math.Min(1, age / RiseTime));
        if (age < Arrives)
        {
            Draw(rays.Value, 0.22f * size * risen * (1 - Flown), age * 50, 0.9f);
            Draw(icon, size * risen * (1 - 0.45f * Flown), Flown * 360 + 8 * MathF.Sin(age * 14) * (1 - Flown), 1);
        }
        else
        {
            var burst = (age - Arrives) / BurstTime;
            Draw(hit.Value, 0.8f + 1.4f * Ease.OutQuad(burst), 20, 1 - burst);
            for (var i = 0; i < Specks; i++)
            {
                var way = i * MathF.Tau / Specks;
                Draw(spark.Value, 0.9f * (1 - burst), burst * 180, 1, new Vector2(MathF.Cos(way), MathF.Sin(way)) * (30 + 120 * Ease.OutQuad(burst)));
            }
        }
        painter.Matrix = outer;

        void Draw(Art art, float size, float angle, float alpha, Vector2 at = default)
        {
            if (size <= 0) return;
            painter.Matrix = Matrix3x2.CreateScale(size) * Matrix3x2.CreateRotation(angle * MathF.PI / 180) * Matrix3x2.CreateTranslation(at) * outer;
            painter.Draw(art, Box.Around(Vector2.Zero, art.Size), tint.WithAlpha(tint.A * alpha));
        }
    }
}
