using Engine;

namespace Brindlecove;

/// <summary>Turns for as long as something is under way.</summary>
public sealed class Spinner : Sprite
{
    public Spinner() : base("LoadingSpinner")
    {
        Size = new(72, 72);
        Components.Add(new TweenRotation { To = new(0, 0, -360), Duration = 1.2f, Repeat = Repeat.Loop, Enabled = true });
    }
}
