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

    /// <summary>A defender's obstacles as they lie on the board of a battle; at home their rows count from the top.</summary>
    public static List<BoardPropertyProto> ConvertUserPvpBoardObstaclesToBoardProperty(IReadOnlyList<UserPvpBoardObstacleProto>? obstacles)
    {
        var properties = new List<BoardPropertyProto>();
        foreach (var obstacle in obstacles ?? [])
        {
            if (TQDataManager.instance.Get<PvpBoardObstacleProto>(obstacle.ObstacleId) is not { } kind) continue;
            var property = new BoardPropertyProto
            {
                // A cloud takes this as its colour, which must not be that of a gem.
                BoardPropertyId = Engine.Chance.Range(10, 10_000), PosX = obstacle.PosX, PosY = PZPuzzleManager.PVP_BOARD_HEIGHT - 1 - obstacle.PosY,
                Name = kind.ObstacleType switch
                {
                    BoardObstacleType.Hole => PZTileProperty.HOLE,
                    BoardObstacleType.Lock => PZTileProperty.ORB_LOCKED,
                    BoardObstacleType.Cloud => PZTileProperty.ORB_SPECIAL,
                    BoardObstacleType.Vine => PZTileProperty.ORB_VINES,
                    _ => "",
                },
            };
            if (kind.ObstacleType == BoardObstacleType.Cloud) (property.Value, property.Quantity) = (PZTileProperty.CloudValue, 1);
            properties.Add(property);
        }
        return properties;
    }
}
