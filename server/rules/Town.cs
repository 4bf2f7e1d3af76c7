using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>A player's town, and what may be done in it.</summary>
sealed class Town(Turn turn, Player player)
{
    public Town(Turn turn) : this(turn, turn.Player) { }

    public FullUserStructureProto Add(int structId, CoordinateProto place, bool isComplete)
    {
        var building = new FullUserStructureProto
        {
            UserStructUuid = $"{Guid.NewGuid()}",
            UserUuid = player.Id,
            StructId = structId,
            Coordinates = new(place),
            IsComplete = isComplete,
            PurchaseTime = turn.Now,
            LastRetrieved = turn.Now,
        };
        player.Town.OwnerNormStructs.Add(building);
        return building;
    }
}
