using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Shakes its node around its place for a time.</summary>
public sealed class TQShakeObject : Component
{
    public float shakeAmount = 8, shakeTime = 0.4f;

    Routine? running;
    Vector3 startPosition;

    public void Shake() => RunShake();

    /// <summary>The shake itself, for those who wait for its end.</summary>
    public Routine RunShake()
    {
        // A shake on top of another one must not take a shaken place for the real one.
        if (running is { Done: false })
        {
            running.Stop();
            Node.Position = startPosition;
        }
        return running = Run(Steps());
    }

    IEnumerator<Wait> Steps()
    {
        startPosition = Node.Position;
        if (shakeTime <= 0) yield break;
        for (var time = 0f; time < 1;)
        {
            time += Time.Delta / shakeTime;
            Node.Position = new(startPosition.X + Chance.Range(-1f, 1f) * shakeAmount, startPosition.Y + Chance.Range(-1f, 1f) * shakeAmount, 0);
            yield return Wait.Frame;
        }
        Node.Position = startPosition;
    }
}
