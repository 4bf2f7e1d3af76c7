using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// Rocks on the waves at the pier. Now and then it sails up the river and out of sight, and comes home from below: it never has to turn where
/// somebody looks.
/// </summary>
/// <param name="cell">The side of a cell. All ways are told in cells.</param>
sealed class Afloat(float cell) : Component, IUpdate
{
    const float Height = 0.05f, Lean = 1.5f, Rests = 50, Sails = 100;

    /// <summary>To the ends of the land.</summary>
    const float Up = 20, Down = 42;

    readonly float phase = Chance.Next() * MathF.Tau;
    Vector3 home;

    protected override void OnCreate() => home = Node.Position;

    void IUpdate.Update()
    {
        var time = (float)(Time.Now % 3600) + phase;
        var sailing = Math.Max(0, (float)(Time.Now % (Rests + Sails)) - Rests) / Sails;
        // Slowly away from the pier, and slowly back to it.
        var way = (Up + Down) * (sailing - MathF.Sin(sailing * MathF.Tau) / MathF.Tau);
        if (way > Up) way -= Up + Down;
        Node.Position = home + new Vector3(way, 0, -Aside(way)) * cell + new Vector3(0, MathF.Sin(time * 1.3f) * Height, 0);
        Node.Get<Visual>()!.Turn = MathF.Sin(time * 0.9f) * Lean;
    }

    /// <summary>The river bends a little, and the pier reaches into it.</summary>
    static float Aside(float way)
    {
        const float Pier = 9, Berth = 1.7f;
        if (way >= 0) return way * 0.03f;
        return way * 0.09f + Berth * MathF.Pow(MathF.Sin(Math.Min(1, -way / Pier) * MathF.PI), 2);
    }
}
