/*
 * Works out how many obstacles are due, proposes a random kind and a free place for each, and
 * sends all proposals in one request. Only what the server's answer contains is really made,
 * through MakeObstacle. Between proposal and answer the cells are blocked in the grid, so whoever
 * calls CreateNewObstacle has to call ClearBlocks afterwards.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Trees grow and boots wash ashore while the player is away. The game proposes where; the server agrees.
public sealed partial class TQBuildingManager
{
    IEnumerator<Wait> SpawnObstacles()
    {
        var due = TQWhiteboard.localUser is { } user ? TownLimits.ObstaclesDue(TQWhiteboard.constants!, user.LastObstacleSpawnedTime, obstacles.Count, TQUtil.timeNowMillis) : 0;
        var request = new SpawnObstacleRequestProto { Sender = TQWhiteboard.localMup, CurTime = TQUtil.timeNowMillis };
        // A proposal that finds no kind or no room still uses up its turn, so fewer than were due
        // may be sent.
        for (; due > 0; due--)
            if (CreateNewObstacle() is { } proposal) request.ProspectiveObstacles.Add(proposal);
        if (request.ProspectiveObstacles.Count == 0) yield break;

        yield return UWSNetworkManager.Instance.Ask(request, out Answer<SpawnObstacleResponseProto> answer);
        var reply = answer.Reply;
        // The blocks go whatever the answer was, and before the agreed obstacles take their cells.
        grid.ClearBlocks();
        if (reply?.Status != ResponseStatus.Success) TQUtil.LogError($"Problem spawning new obstacles: {reply?.Status}");
        else foreach (var obstacle in reply.SpawnedObstacles) MakeObstacle(obstacle);
    }

    /// <summary>An obstacle of some kind somewhere, whose cells are kept for it; none when there is no room.</summary>
    public MinimumObstacleProto? CreateNewObstacle()
    {
        if (RandomObstacle() is not { } kind) return null;
        var start = new TQGridNode(Chance.Range(0, grid.gridSize), Chance.Range(0, grid.gridSize));
        if (FindSpaceInRange(kind.Width, kind.Height, start) is not { } cell) return null;
        // Blocked at once, so that the next proposal of the same request cannot choose these
        // cells.
        for (var i = 0; i < kind.Width; i++)
            for (var j = 0; j < kind.Height; j++) grid.BlockSpace(cell.x + i, cell.z + j);
        return new MinimumObstacleProto
        {
            ObstacleId = kind.ObstacleId,
            Coordinate = cell.ToCoordinates(),
            Orientation = Chance.Next() > 0.5f ? StructOrientation.Position1 : StructOrientation.Position2,
        };
    }

    public static ObstacleProto? RandomObstacle()
    {
        var kinds = TQDataManager.instance.GetAll<ObstacleProto>().Values;
        // Picks by weight. With chances 2, 3 and 5 a random 0.4 gives a draw of 4: the first kind
        // leaves 2, the second brings it to -1 and is chosen. A kind with chance 0 is never
        // chosen.
        var draw = Chance.Next() * kinds.Sum(kind => kind.ChanceToAppear);
        foreach (var kind in kinds)
            if ((draw -= kind.ChanceToAppear) < 0) return kind;
        // Reached when there are no kinds, or when their chances are all 0.
        return null;
    }
}
