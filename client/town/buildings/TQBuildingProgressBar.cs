using Engine;

namespace Brindlecove;

/// <summary>The bar over a building site, or an obstacle that is being cleared. When that is done it runs full, and only then says so.</summary>
public sealed class TQBuildingProgressBar(TQProgressBar bar) : Component
{
    Action? ending;

    /// <summary>Something is going on here, or its end is being shown.</summary>
    public bool upgrading { get; private set; }

    public void Show(long start, Func<long> timeLeft, bool canBeFree)
    {
        (upgrading, ending) = (true, null);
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
        (upgrading, ending) = (false, null);
        bar.Active = false;
    }

    // The end may have come while the town was out of sight.
    protected override void OnEnable()
    {
        bar.Active = upgrading && ending is null;
        if (ending is not null) After(0, End);
    }

    void End()
    {
        var done = ending;
        (upgrading, ending) = (false, null);
        done?.Invoke();
    }
}
