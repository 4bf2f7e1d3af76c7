using Engine;

namespace Brindlecove;

/// <summary>
/// The bar over a building site, or an obstacle that is being cleared. When that is done it runs full, and only then says so.
/// The town may be out of sight meanwhile: the bar goes on when it is back.
/// </summary>
public sealed class TQBuildingProgressBar(TQProgressBar bar) : Component
{
    long start;
    Func<long>? timeLeft;
    bool canBeFree;
    Action? ending;

    /// <summary>Something is going on here, or its end is being shown.</summary>
    public bool upgrading => timeLeft is not null;

    public void Show(long start, Func<long> timeLeft, bool canBeFree)
    {
        (this.start, this.timeLeft, this.canBeFree, ending) = (start, timeLeft, canBeFree, null);
        bar.init(start, timeLeft, canBeFree);
    }

    /// <summary>Fills the bar, and calls this once.</summary>
    public void Complete(Action done)
    {
        ending = done;
        if (!IsRunning) return;
        bar.Active = true;
        bar.BarCompleted += End;
        bar.FastComplete();
    }

    public void Hide()
    {
        (timeLeft, ending) = (null, null);
        bar.Active = false;
    }

    protected override void OnEnable()
    {
        if (ending is not null) After(0, End);
        else if (timeLeft is not null) bar.init(start, timeLeft, canBeFree);
    }

    void End()
    {
        var done = ending;
        (timeLeft, ending) = (null, null);
        done?.Invoke();
    }
}
