using Engine;

namespace Brindlecove;

/// <summary>Brings what it is on back to its pool, some seconds after each time it is shown.</summary>
public sealed class PZDestroyOnTimer : Component
{
    public float seconds = 1;

    protected override void OnEnable() => After(seconds, this.Pool);
}
