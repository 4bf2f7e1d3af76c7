using Engine;

namespace Brindlecove;

/// <summary>Lets the particles of its node begin anew, or run out.</summary>
public sealed class ParticleController : Component
{
    Particles? sys;
    Effect? source;

    public bool sysOn => sys?.Source is not null;

    public void Play()
    {
        sys?.Clear();
        sys?.Source = source;
    }

    public void Stop() => sys?.Source = null;

    protected override void OnCreate()
    {
        sys = Node.Get<Particles>();
        source = sys?.Source;
    }
}
