using Engine;

namespace Brindlecove;

/// <summary>Shows on its label how many frames a second there are.</summary>
public sealed class TQFrameCounter : Component, IUpdate
{
    public float updateInterval = 0.5f;

    float accum, timeLeft = 0.5f;
    int frames;

    void IUpdate.Update()
    {
        timeLeft -= Time.Delta;
        accum += Time.Scale / Time.Delta;
        frames++;
        if (timeLeft > 0) return;
        Node.Get<Label>()?.Text = $"{accum / frames:f2}";
        (accum, frames, timeLeft) = (0, 0, updateInterval);
    }
}
