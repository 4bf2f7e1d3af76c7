using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Shakes the camera it is on, less and less.</summary>
public sealed class TQCameraShake : Component
{
    /// <summary>The farthest it goes, and for how many seconds.</summary>
    public float shakeAmount = 0.25f, shakeTime = 0.5f;

    public void Shake() => RunShake();

    public Routine RunShake() => Run(Steps());

    IEnumerator<Wait> Steps()
    {
        if (shakeTime <= 0) yield break;
        for (var t = 0f; t < 1;)
        {
            t += Time.Delta / shakeTime;
            Node.Position = new Vector3(Chance.Next(), Chance.Next(), 0) * ((1 - t) * shakeAmount);
            yield return Wait.Frame;
        }
        Node.Position = default;
    }
}
