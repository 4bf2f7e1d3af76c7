using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// Sparks of broken gems that fly to the fighter, and gems that fly to a skill's meter: off to any side at first, then home. All of them
/// live in places made once.
/// </summary>
sealed class PZMatchParticle : Visual
{
    struct Flight
    {
        public Art Art;
        public Node Goal;
        public Vector2 Place, Speed;
        public Vector3 Mark;
        public float Age, Size, LastSize;
    }

    const float StartForce = 330, LerpTime = 0.3f, TotalTime = 0.75f;

    readonly Flight[] flights = new Flight[160];
    int count;

    public PZMatchParticle() => Snaps = false;

    /// <param name="mark">Where it ends, as seen from its goal.</param>
    public void Fly(Art art, Vector2 from, Node goal, Vector2 mark, float size, float lastSize)
    {
        if (count == flights.Length) return;
        var way = Chance.Range(0, MathF.Tau);
        flights[count++] = new() { Art = art, Goal = goal, Mark = new(mark, 0), Place = from, Speed = new Vector2(MathF.Cos(way), MathF.Sin(way)) * StartForce, Size = size, LastSize = lastSize };
    }

    /// <summary>One of them has come home, here.</summary>
    public Action<Vector2>? Arrived { get; set; }

    public void Clear() => count = 0;

    public void Animate(float seconds)
    {
        if (count == 0) return;
        for (var i = count - 1; i >= 0; i--)
        {
            ref var flight = ref flights[i];
            flight.Age += seconds;
            var local = Node.ToLocal(flight.Goal.ToWorld(flight.Mark));
            var goal = new Vector2(local.X, local.Y);
            if (flight.Age < LerpTime)
            {
                var home = Vector2.Normalize(goal - flight.Place) * StartForce;
                flight.Place += Vector2.Lerp(flight.Speed, home, flight.Age / LerpTime) * seconds;
            }
            else
            {
                // What is left of the way, in what is left of the time.
                var share = seconds / Math.Max(TotalTime - flight.Age + seconds, seconds);
                flight.Place = Vector2.Lerp(flight.Place, goal, share);
            }
            if (flight.Age < TotalTime && !flight.Goal.IsDestroyed) continue;
            flight = flights[--count];
            Arrived?.Invoke(goal);
        }
        Changed();
    }

    protected override float Reach => 2000;

    protected override void Paint(Painter painter, Color tint)
    {
        var outer = painter.Matrix;
        foreach (ref readonly var flight in flights.AsSpan(0, count))
        {
            var size = flight.Size + (flight.LastSize - flight.Size) * flight.Age / TotalTime;
            painter.Matrix = Matrix3x2.CreateScale(size) * Matrix3x2.CreateTranslation(flight.Place.X, -flight.Place.Y) * outer;
            painter.Draw(flight.Art, Box.Around(Vector2.Zero, flight.Art.Size), tint);
        }
        painter.Matrix = outer;
    }
}
