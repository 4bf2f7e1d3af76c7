using Engine;

namespace Brindlecove;

/// <summary>Runs something that takes its time when it is tapped, once at a time.</summary>
[Pending("blocking the screen meanwhile")]
public sealed class TQWaitButton : Component, IClick
{
    WaitFunction? func;
    Routine? running;

    public void Init(WaitFunction? function) => func = function;

    public void OnClick()
    {
        if (func is not null && running is not { Done: false }) running = Run(func());
    }
}
