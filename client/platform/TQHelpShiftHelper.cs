/*
 * Publishes the component created last; the spending amount it is given has no effect, and
 * IsVisible starts false.
 */
using Engine;

namespace Brindlecove;

[Pending("the support desk")]
public sealed class TQHelpShiftHelper : Component
{
    public static TQHelpShiftHelper? instance;

    /// <summary>Whether its window is open.</summary>
    public bool IsVisible;

    public void SetSpendingTag(float dollars) { }

    protected override void OnCreate() => instance = this;
}
