using Engine;

namespace Brindlecove;

/// <summary>The bubble around a fighter with a shield.</summary>
[Pending("its looks")]
public sealed class PZTweenShield : Component
{
    public Routine BringIn() => Run(Nothing());

    public Routine BounceShield() => Run(Nothing());

    public Routine DestroyShield() => Run(Nothing());

    static IEnumerator<Wait> Nothing() { yield break; }
}
