using System.Numerics;

namespace Engine;

/// <summary>
/// Shows effects: bursts of any kind and anywhere, or one that goes on and on. All specks live in places made once, so that one of these
/// over a whole board serves all that happens there.
/// </summary>
public sealed class Particles : Visual, IUpdate
{
    struct Speck
    {
        public Effect Effect;
        public Art Art;
        public Vector2 Place, Speed;
        public float Age, Life, Turn, Spin, Size;
    }

    readonly Speck[] specks;
    int count;
    float due;

    public Particles(int most = 64)
    {
        specks = new Speck[most];
        Snaps = false;
    }

    /// <summary>What comes out of its place for as long as this is set.</summary>
    public Effect? Source { get; set; }

    /// <summary>Where that comes out instead: what a flying thing gives off stays behind it.</summary>
    public Node? Outlet { get; set; }

    /// <summary>Lets an effect fly up around a place in the node's own coordinates, y up. What there is no room for is left out.</summary>
    /// <param name="number">How many; the effect's own count if not told otherwise.</param>
    public void Burst(Effect effect, Vector2 at = default, int number = -1)
    {
        if (number < 0) number = effect.Count;
        for (; number > 0 && count < specks.Length; number--) specks[count++] = Start(effect, at with { Y = -at.Y });
        Changed();
    }

    /// <summary>The same around another node.</summary>
    public void Burst(Effect effect, Node at, int number = -1)
    {
        var place = Node.ToLocal(at.WorldPosition);
        Burst(effect, new Vector2(place.X, place.Y), number);
    }

    public void Clear() => count = 0;

    static Speck Start(Effect effect, Vector2 at)
    {
        var way = Chance.Range(effect.Directions.X, effect.Directions.Y) * MathF.PI / 180;
        var ahead = new Vector2(MathF.Cos(way), -MathF.Sin(way));
        return new Speck
        {
            Effect = effect, Art = effect.Art[Chance.Range(0, effect.Art.Length)],
            Place = at + ahead * (effect.Spread * Chance.Next()), Speed = ahead * Between(effect.Speed),
            Life = Between(effect.Life), Size = Between(effect.Sizes),
            Turn = effect.Bearing == Bearing.Any ? Chance.Range(0, MathF.Tau) : 0, Spin = Chance.Range(-effect.Spin, effect.Spin) * MathF.PI / 180,
        };
    }

    static float Between(Vector2 bounds) => Chance.Range(bounds.X, bounds.Y);

    void IUpdate.Update()
    {
        if (Source is { } source)
        {
            due += source.Rate * Time.Delta;
            if (due >= 1) Burst(source, Outlet ?? Node, (int)due);
            due %= 1;
        }
        if (count == 0) return;
        for (var i = count - 1; i >= 0; i--)
        {
            ref var speck = ref specks[i];
            speck.Age += Time.Delta;
            speck.Speed.Y += speck.Effect.Gravity * Time.Delta;
            speck.Speed /= 1 + speck.Effect.Drag * Time.Delta;
            speck.Place += speck.Speed * Time.Delta;
            speck.Turn += speck.Spin * Time.Delta;
            if (speck.Age >= speck.Life) speck = specks[--count];
        }
        Changed();
    }

    /// <summary>How far from its node anything flies.</summary>
    public float Range { get; init; } = 600;

    protected override float Reach => Range;

    protected override void Paint(Painter painter, Color tint)
    {
        var outer = painter.Matrix;
        foreach (ref readonly var speck in specks.AsSpan(0, count))
        {
            var (effect, age) = (speck.Effect, speck.Age / speck.Life);
            var turn = effect.Bearing == Bearing.Ahead ? MathF.Atan2(speck.Speed.Y, speck.Speed.X) : speck.Turn;
            painter.Matrix = Matrix3x2.CreateScale(speck.Size * effect.Growth.At(age)) * Matrix3x2.CreateRotation(turn)
                * Matrix3x2.CreateTranslation(speck.Place) * outer;
            painter.Draw(speck.Art, Box.Around(Vector2.Zero, speck.Art.Size), tint.WithAlpha(tint.A * effect.Fading.At(age)));
        }
        painter.Matrix = outer;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Clear();
    }
}
