using Engine;

namespace Brindlecove;

/// <summary>Puts its scroll bar back to the start each time it appears.</summary>
public sealed class TQResetScrollBar : Component
{
    protected override void OnEnable() => Node.Get<ScrollBar>()?.Value = 0;
}
