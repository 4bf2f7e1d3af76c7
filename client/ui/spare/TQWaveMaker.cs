using Engine;

namespace Brindlecove;

/// <summary>Sends out one ripple after the other for as long as it is shown.</summary>
public sealed class TQWaveMaker : Component
{
    public float timeBetweenWaves = 1, timeForWaves = 2;

    /// <summary>Makes a picture with a <see cref="TQWave"/>.</summary>
    public required TQPrefab wave { get; init; }

    protected override void OnEnable() => Run(MakeWaves());

    IEnumerator<Wait> MakeWaves()
    {
        yield return Wait.Frame;
        while (true)
        {
            TQPoolManager.instance.Get<TQWave>(wave, Node).Init(timeForWaves);
            yield return Wait.Seconds(timeBetweenWaves);
        }
    }
}
