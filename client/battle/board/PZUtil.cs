using Com.Sorvik.Proto;

namespace Brindlecove;

[Pending("the board's measures")]
public static class PZUtil
{
    [Pending("an opponent's obstacles")]
    public static List<BoardPropertyProto> ConvertUserPvpBoardObstaclesToBoardProperty(IReadOnlyList<UserPvpBoardObstacleProto> obstacles) => [];
}
