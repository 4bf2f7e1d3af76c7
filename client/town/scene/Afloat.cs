using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Rocks on the waves, and sails up the river now and then, out of sight and back again.</summary>
sealed class Afloat(Vector3 way) : Component, IUpdate
{
    const float Height = 0.05f, Lean = 1.5f, Seconds = 75, Rests = 50, Turns = 0.8f;

    readonly float phase = Chance.Next() * MathF.Tau;
    Vector3 home;

    protected override void OnCreate() => home = Node.Position;

    void IUpdate.Update()
    {
        var time = (float)(Time.Now % 3600) + phase;
        var sailing = (float)(Time.Now % (Rests + Seconds)) - Rests;
        Node.Position = home + way * Share(sailing) + new Vector3(0, MathF.Sin(time * 1.3f) * Height, 0);
        Node.Scale = new Vector3(Bow(sailing), 1, 1);
        Node.Get<Visual>()!.Turn = MathF.Sin(time * 0.9f) * Lean;
    }

    static float Share(float sailing) => sailing < 0 ? 0 : (1 - MathF.Cos(sailing / Seconds * MathF.Tau)) / 2;

    /// <summary>Where it looks: up the river, or on its way back down. It comes about where it stands still.</summary>
    static float Bow(float sailing) => Math.Clamp(sailing < 0 ? 2 * (sailing + Rests) / Turns - 1 : (Seconds / 2 - sailing) / Turns, -1, 1);
}
