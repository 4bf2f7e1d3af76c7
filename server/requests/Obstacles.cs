/*
 * Lets obstacles appear in a player's town and takes them away again for a price and some time.
 * Spawn checks the game's proposals against the number due and the free space. BeginRemoval needs
 * a builder, takes the payment and sets RemovalStartTime, which FinishRemoval requires before it
 * removes the obstacle. LastObstacleSpawnedTime is shared: Spawn measures what is due from it, and
 * both Spawn and FinishRemoval can move it on.
 */
using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What grows in a town, and clearing it away.</summary>
static class Obstacles
{
    /// <summary>The game proposes what has grown since the last time. What does not fit after all does not appear.</summary>
    public static SpawnObstacleResponseProto Spawn(Turn turn, SpawnObstacleRequestProto request)
    {
        var (user, town, constants) = (turn.Player.User, new Town(turn), turn.Content.Constants);
        var all = turn.Player.Town.Obstacles;
        // Counts the proposals, not what will fit: one too many and the whole request is refused
        // before anything is placed.
        Refusal.If(request.ProspectiveObstacles.Count > TownLimits.ObstaclesDue(constants, user.LastObstacleSpawnedTime, all.Count, turn.Now + Timers.Grace), ResponseStatus.FailNotExpiredYet);
        var reply = new SpawnObstacleResponseProto { Status = ResponseStatus.Success };
        foreach (var proposed in request.ProspectiveObstacles)
        {
            if (!turn.Content.Obstacles.TryGetValue(proposed.ObstacleId, out var kind)) throw new Refusal(ResponseStatus.FailDoesntExist);
            // Only this proposal is dropped; the reply lists those that were really placed.
            if (!town.HasSpace(proposed.Coordinate, kind.Width, kind.Height)) continue;
            var obstacle = new UserObstacleProto
            {
                UserObstacleUuid = $"{Guid.NewGuid()}",
                UserUuid = user.UserUuid,
                ObstacleId = kind.ObstacleId,
                Coordinates = Town.Cell(proposed.Coordinate),
                Orientation = proposed.Orientation,
            };
            all.Add(obstacle);
            reply.SpawnedObstacles.Add(obstacle);
        }
        // Set even if nothing found space, so the time that was used up does not count again.
        user.LastObstacleSpawnedTime = turn.Now;
        return reply;
    }

    public static BeginObstacleRemovalResponseProto BeginRemoval(Turn turn, BeginObstacleRemovalRequestProto request)
    {
        var town = new Town(turn);
        var obstacle = town.Obstacle(request.UserObstacleUuid);
        Refusal.If(obstacle.RemovalStartTime > 0, ResponseStatus.FailAlreadyStarted);
        town.NeedBuilder();
        var kind = town.Kind(obstacle);
        // The checks come first, so a refusal there costs nothing. The function passed along
        // prices missing resources in gems at the plain rate.
        turn.Player.Pay(kind.RemovalCostType, kind.Cost, request.GemsSpent, missing => GemPrices.AtPlainRate(turn.Content.Constants, missing));
        obstacle.RemovalStartTime = turn.Now;
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>A removal that is paid is never free.</summary>
    public static ObstacleRemovalCompleteResponseProto FinishRemoval(Turn turn, ObstacleRemovalCompleteRequestProto request)
    {
        var (player, town) = (turn.Player, new Town(turn));
        var obstacle = town.Obstacle(request.UserObstacleUuid);
        Refusal.If(obstacle.RemovalStartTime <= 0, ResponseStatus.FailNotComplete);
        var left = town.TimeLeft(obstacle);
        if (request.SpeedUp)
        {
            // While time is left, a speed-up must cover its price; without one, the removal has to
            // have run its full time.
            Refusal.If(left > 0 && request.GemsSpent < GemPrices.ForTime(turn.Content.Constants, left, canBeFree: false), ResponseStatus.FailInsufficientGems);
            player.Spend(ResourceType.Gems, request.GemsSpent);
        }
        else Refusal.If(left > 0, ResponseStatus.FailNotComplete);

        // In a full town nothing grows: the next one takes its whole time from now.
        if (player.Town.Obstacles.Count >= turn.Content.Constants.MaxObstacles) player.User.LastObstacleSpawnedTime = turn.Now;
        // Must follow the count above: in a town with exactly the maximum, say 40 of 40, removing
        // first would leave 39 and the clock would not restart.
        player.Town.Obstacles.Remove(obstacle);
        Running.Ended(turn, player, GameActionType.RemoveObstacle, obstacle.UserObstacleUuid);
        player.User.NumObstaclesRemoved++;
        new Deeds(turn).Cleared();
        return new() { Status = ResponseStatus.Success };
    }
}
