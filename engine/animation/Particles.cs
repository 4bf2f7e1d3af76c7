using System.Numerics;

namespace Engine;

/// <summary>Many small pictures that fly from one point: as a burst, or so many a second. They live in places made once.</summary>
public sealed class Particles : Visual, IUpdate
{
    struct Speck
    {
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

    public Art? Art { get; set; }

    /// <summary>New ones a second while it runs.</summary>
    public float Rate { get; set; }

    /// <summary>Shortest and longest life in seconds.</summary>
    public Vector2 Life { get; set; } = new(0.5f, 1);

    /// <summary>Slowest and fastest start, in units of the picture a second.</summary>
    public Vector2 Speed { get; set; } = new(60, 160);

    /// <summary>The directions they start in, in degrees counter-clockwise from the right.</summary>
    public Vector2 Directions { get; set; } = new(0, 360);

    public Vector2 Sizes { get; set; } = new(0.6f, 1);
    public float Gravity { get; set; } = 300;
    public float Spin { get; set; } = 180;

    /// <summary>Size and opacity over their lives.</summary>
    public Curve Growth { get; set; } = Curve.Through((0, 0.4f), (0.15f, 1), (1, 0.5f));
    public Curve Fading { get; set; } = Curve.Through((0, 1), (0.6f, 1), (1, 0));

    public bool IsEmpty => count == 0 && Rate == 0;

    public void Burst(int number)
    {
        for (; number > 0 && count < specks.Length; number--)
        {
            var way = Chance.Range(Directions.X, Directions.Y) * MathF.PI / 180;
            specks[count++] = new Speck
            {
                Speed = new Vector2(MathF.Cos(way), -MathF.Sin(way)) * Chance.Range(Speed.X, Speed.Y),
                Life = Chance.Range(Life.X, Life.Y), Size = Chance.Range(Sizes.X, Sizes.Y),
                Turn = Chance.Range(0, 360), Spin = Chance.Range(-Spin, Spin),
            };
        }
        Changed();
    }

    void IUpdate.Update()
    {
        due += Rate * Time.Delta;
        if (due >= 1)
        {
            Burst((int)due);
            due %= 1;
        }
        if (count == 0) return;
        for (var i = count - 1; i >= 0; i--)
        {
            ref var speck = ref specks[i];
            speck.Age += Time.Delta;
            speck.Speed.Y += Gravity * Time.Delta;
            speck.Place += speck.Speed * Time.Delta;
            speck.Turn += speck.Spin * Time.Delta;
            if (speck.Age >= speck.Life) speck = specks[--count];
        }
        Changed();
    }

    protected override float Reach => 600;

    protected override void Paint(Painter painter, Color tint)
    {
        if (Art is not { } art) return;
        var outer = painter.Matrix;
        var box = Box.Around(Vector2.Zero, art.Size);
        foreach (ref readonly var speck in specks.AsSpan(0, count))
        {
            var age = speck.Age / speck.Life;
            painter.Matrix = Matrix3x2.CreateScale(speck.Size * Growth.At(age)) * Matrix3x2.CreateRotation(speck.Turn * MathF.PI / 180)
                * Matrix3x2.CreateTranslation(speck.Place) * outer;
            painter.Draw(art, box, tint.WithAlpha(tint.A * Fading.At(age)));
        }
        painter.Matrix = outer;
    }
}
