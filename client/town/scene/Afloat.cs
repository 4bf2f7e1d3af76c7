using Engine;

namespace Brindlecove;

/// <summary>Rocks on the waves.</summary>
sealed class Afloat : Component, IUpdate
{
    const float Height = 0.05f, Lean = 1.5f;

    readonly float phase = Chance.Next() * MathF.Tau;

    void IUpdate.Update()
    {
        var time = (float)(Time.Now % 3600) + phase;
        Node.Position = Node.Position with { Y = MathF.Sin(time * 1.3f) * Height };
        Node.Get<Visual>()!.Turn = MathF.Sin(time * 0.9f) * Lean;
    }
}
