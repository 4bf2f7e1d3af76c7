/*
 * Publishes itself as the static instance when created, null before that.
 */
using Engine;

namespace Brindlecove;

[Pending("the team's screen")]
public sealed class TQTeamScreen : Component
{
    public static TQTeamScreen? instance;

    public void UpdateTeamSlotViews(bool all) { }

    protected override void OnCreate() => instance = this;
}
