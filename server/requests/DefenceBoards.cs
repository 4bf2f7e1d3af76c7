using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>The obstacles that attackers find on a player's board.</summary>
static class DefenceBoards
{
    /// <summary>The game names what has changed. What it removes later it names by the numbers that it gives here.</summary>
    public static CustomizePvpBoardObstacleResponseProto Change(Turn turn, CustomizePvpBoardObstacleRequestProto request)
    {
        var (player, board) = (turn.Player, turn.Player.Pvp.UserPvpBoardObstacles);
        var limit = turn.Records.Working<PvpBoardHouseProto>()?.PvpBoardPowerLimit ?? throw new Refusal(ResponseStatus.FailNotEnabled);
        var before = DefenceBoard.Power(turn.Content, board);
        var removed = request.RemoveUpboIds.Concat(request.NuOrUpdatedObstacles.Select(obstacle => obstacle.UserPvpBoardObstacleId)).ToHashSet();
        foreach (var obstacle in board.Where(obstacle => removed.Contains(obstacle.UserPvpBoardObstacleId)).ToList()) board.Remove(obstacle);
        foreach (var obstacle in request.NuOrUpdatedObstacles)
        {
            var kind = turn.Content.Find<PvpBoardObstacleProto>(obstacle.ObstacleId) ?? throw new Refusal(ResponseStatus.FailDoesntExist);
            Refusal.If(!kind.InitiallyAvailable && !Requirements.AreMet(turn.Records, GameType.BoardObstacle, kind.PvpBoardId), ResponseStatus.FailNotEnabled);
            Refusal.If(obstacle.PosX is < 0 or >= DefenceBoard.Size || obstacle.PosY is < 0 or >= DefenceBoard.Size, ResponseStatus.FailOther);
            Refusal.If(board.Any(other => other.PosX == obstacle.PosX && other.PosY == obstacle.PosY), ResponseStatus.FailOther);
            board.Add(new UserPvpBoardObstacleProto(obstacle) { UserUuid = player.Id });
        }
        // A board may have been built at a higher limit.
        Refusal.If(DefenceBoard.Power(turn.Content, board) > Math.Max(limit, before), ResponseStatus.FailOther);
        return new() { Status = ResponseStatus.Success };
    }
}
