/*
 * One tween drives the sprite's alpha, either as an endless pulse or as a single flash, so
 * starting one takes the place of the other.
 */
using Engine;

namespace Brindlecove;

/// <summary>The edge of the screen reddens while the player's Zindle has little health left.</summary>
public sealed class BloodSplatter : Sprite
{
    readonly TweenAlpha pulse = new() { Enabled = false };

    public BloodSplatter() : base("bloodSplatter")
    {
        Inset = 0;
        Alpha = 0;
        Touchable = false;
        Components.Add(pulse);
    }

    /// <summary>For as long as it lasts.</summary>
    public void Bleed()
    {
        // A pulse already under way goes on, so repeated calls do not throw it back to 0.5.
        if (pulse is { IsPlaying: true, Repeat: Repeat.PingPong }) return;
        Play(0.5f, 1, Repeat.PingPong);
    }

    public void BleedOnce()
    {
        Play(0, 1, Repeat.Once);
        // Set after Play, which clears it; it removes itself first, so that the end of the way
        // back does not call it again.
        pulse.OnFinished = () =>
        {
            pulse.OnFinished = null;
            pulse.PlayReverse();
        };
    }

    public void FadeOut()
    {
        pulse.OnFinished = null;
        // The tween has to rest before the fade, or both would write the alpha.
        pulse.Enabled = false;
        Node.FadeTo(0, 0.3f);
    }

    public void Stop()
    {
        pulse.OnFinished = null;
        pulse.Enabled = false;
        Alpha = 0;
    }

    void Play(float from, float to, Repeat repeat)
    {
        pulse.OnFinished = null;
        (pulse.From, pulse.To, pulse.Duration, pulse.Repeat) = (from, to, repeat == Repeat.Once ? 0.5f : 1, repeat);
        pulse.ResetToBeginning();
        pulse.PlayForward();
    }
}
