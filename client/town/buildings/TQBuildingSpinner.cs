/*
 * Fades a sprite of rays in and out behind a building while turning it, one step a frame, for
 * `time` seconds.
 */
using Engine;

namespace Brindlecove;

/// <summary>Rays that turn behind a building for a moment when it is done.</summary>
public sealed class TQBuildingSpinner : Component
{
    public float time = 1;

    WorldSprite? rays;

    public void FinishSpinnerAnimation() => Run(PlayAnimations());

    IEnumerator<Wait> PlayAnimations()
    {
        rays ??= Node.Add(new WorldSprite("lightrays") { Nearer = -0.02f, Snaps = false });
        rays.Enabled = true;
        var ramp = time / 10;
        for (var curr = 0f; curr < time; curr += Time.Delta)
        {
            // With `time` at 1 the ramp is 0.1, so alpha is 0.5 at 0.05 and again at 0.95.
            rays.Alpha = Math.Min(1, Math.Min(curr, time - curr) / ramp);
            rays.Turn = -90 * curr / time;
            yield return Wait.Frame;
        }
        rays.Enabled = false;
    }
}
