/*
 * Holds the task buttons and the arrow flag for the selected building's bar, reachable through
 * instance after OnCreate.
 */
using Engine;

namespace Brindlecove;

[Pending("the bar of actions of the selected building")]
public sealed class TQTaskBar : Component
{
    public static TQTaskBar? instance;

    public readonly List<TQTaskButton> taskButtons = [];

    /// <summary>The next team button gets an arrow.</summary>
    public bool manageTeamNeedsArrow;

    protected override void OnCreate() => instance = this;
}
