/*
 * Turns the sprite a full 360 degrees every 1.2 seconds, looping from the moment it is built.
 */
using Engine;

namespace Brindlecove;

/// <summary>Turns while something is awaited.</summary>
public sealed class LoadingSpinner : Sprite
{
    public LoadingSpinner() : base("LoadingSpinner") =>
        Components.Add(new TweenRotation { To = new(0, 0, -360), Duration = 1.2f, Repeat = Repeat.Loop, Enabled = true });
}
