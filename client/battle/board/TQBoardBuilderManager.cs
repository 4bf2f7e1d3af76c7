/*
 * Publishes itself through a static field on creation; until then that field is null for its
 * readers.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("the board that defends the player")]
public sealed class TQBoardBuilderManager : Component
{
    public static TQBoardBuilderManager? instance;

    public void Init(List<UserPvpBoardObstacleProto> obstacles) { }

    protected override void OnCreate() => instance = this;
}
