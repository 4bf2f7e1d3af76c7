/*
 * Releases specks of two kinds along straight lines on the country's picture, with one instance
 * for each kind. Make builds both, and each shares its node with the Particles it feeds. Update
 * adds to a running sum and, when that reaches one, drops a single speck at a random point of the
 * line, shifted up or down by at most half the breadth.
 */
using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Moving water: light that comes and goes on the river, and drops that run down the fall.</summary>
sealed class Waters : Component, IUpdate
{
    static readonly Effect
        light = new("glint") { Rate = 7, Life = new(1.6f, 2.6f), Speed = new(14, 22), Directions = new(200, 212), Gravity = 0, Spin = 0, Bearing = Bearing.Upright, Sizes = new(0.6f, 1.1f), Growth = Swelling, Fading = Swelling },
        drops = new("spray") { Rate = 14, Life = new(0.95f, 1.05f), Speed = new(150, 170), Directions = new(270, 270), Gravity = 120, Spin = 0, Bearing = Bearing.Upright, Sizes = new(0.6f, 1.2f), Fading = Curve.Through((0, 0), (0.1f, 0.9f), (0.85f, 0.9f), (1, 0)) };

    static Curve Swelling => Curve.Through((0, 0), (0.5f, 1), (1, 0));

    readonly Particles specks;
    readonly Effect effect;
    readonly Vector2 from, to;
    readonly float breadth;
    float due;

    Waters(Effect effect, Vector2 from, Vector2 to, float breadth)
    {
        (this.effect, this.from, this.to, this.breadth) = (effect, from, to, breadth);
        specks = new Particles(32) { Order = TownGround.Floors, Range = Vector2.Distance(from, to) + breadth };
    }

    /// <summary>Lies over the town's middle: places are those of the country's picture, y up.</summary>
    public static Node Make() => new("Waters")
    {
        Position = TownScene.middle,
        Children = { At(new Waters(light, new(100, -950), new(2900, 380), 170)), At(new Waters(drops, new(-1742, 790), new(-1686, 797), 0)) },
    };

    static Node At(Waters water) => new("Water") { Components = { water.specks, water } };

    void IUpdate.Update()
    {
        due += effect.Rate * Time.Delta;
        if (due < 1) return;
        // The whole part is thrown away, so one update gives one speck at most: at rate 14, a
        // frame of 0.2 seconds brings 0 to 2.8, releases one and keeps 0.8.
        due %= 1;
        specks.Burst(effect, Vector2.Lerp(from, to, Chance.Next()) + new Vector2(0, breadth * (Chance.Next() - 0.5f)), 1);
    }
}
