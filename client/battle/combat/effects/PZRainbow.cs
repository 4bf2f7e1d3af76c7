using Engine;

namespace Brindlecove;

/// <summary>Lets all colours run through what is on its node.</summary>
public sealed class PZRainbow : Component
{
    /// <summary>Seconds in which a colour comes up. It then stays as long, and begins anew.</summary>
    public float time = 0.2f;

    Routine? running;

    public void Play()
    {
        Stop();
        running = Run(Rainbowify());
    }

    public void Stop()
    {
        running?.Stop();
    }

    IEnumerator<Wait> Rainbowify()
    {
        var shown = Node.Get<IColored>()!;
        for (var curr = 0f; ; curr += Time.Delta)
        {
            shown.Color = new Color(Full(curr), Full(curr - time / 2), Full(curr - time), shown.Color.A);
            yield return Wait.Frame;
        }
    }

    float Full(float at) => Math.Min(1, PingPong(at));

    /// <summary>Up to 1 in the first stretch of time, beyond it in the second.</summary>
    public float PingPong(float curr)
    {
        if (curr < 0) return 0;
        var (rest, isOdd) = (curr % time, (int)(curr / time) % 2 == 1);
        return (isOdd ? 1 - rest : rest) / time;
    }
}
