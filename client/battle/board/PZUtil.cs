using System.Numerics;
using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>The measures of the board.</summary>
public static class PZUtil
{
    /// <summary>The middle of the board, in its own units.</summary>
    public static Vector2 BoardCenter() => PZPuzzleManager.instance is { } board
        ? new((board.boardWidth - 1) * PZPuzzleManager.SPACE_SIZE / 2f, (board.boardHeight - 1) * PZPuzzleManager.SPACE_SIZE / 2f)
        : default;

    /// <summary>A defender's obstacles as they lie on the board of a battle.</summary>
    [Pending("obstacles")]
    public static List<BoardPropertyProto> ConvertUserPvpBoardObstaclesToBoardProperty(IReadOnlyList<UserPvpBoardObstacleProto>? obstacles) => [];
}
