using Engine;

namespace Brindlecove;

/// <summary>Runs something that takes its time when it is tapped; until that is done, its lock keeps the player from other things.</summary>
public sealed class TQWaitButton : Component, IClick
{
    WaitFunction? func;
    TQLoadLock? loadLock;

    public void Init(WaitFunction? function) => func = function;

    public void OnClick()
    {
        if (func is not null && loadLock is not { locked: true }) Run(Steps(func));
    }

    protected override void OnCreate() => loadLock = Node.Get<TQLoadLock>();

    IEnumerator<Wait> Steps(WaitFunction function)
    {
        loadLock?.Lock();
        yield return Wait.For(function());
        loadLock?.Unlock();
    }
}
