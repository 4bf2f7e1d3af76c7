using Engine;

namespace Brindlecove;

/// <summary>Goes back to the same tab each time the page is shown.</summary>
public sealed class TQResetTabAdvanced : Component
{
    public TQTabAdvanced? defaultTab;

    protected override void OnEnable() => defaultTab?.OnClick();
}
