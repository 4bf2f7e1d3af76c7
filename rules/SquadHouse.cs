using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>The house that lets a player join a squad, ask for help and borrow Zindles.</summary>
public static class SquadHouse
{
    /// <summary>What it can do now. The first one counts from the moment it is begun.</summary>
    public static ClanHouseProto? Of(IPlayerRecords player) =>
        player.Working<ClanHouseProto>() ?? player.Buildings.Select(building => player.Level(building)?.Kind).OfType<ClanHouseProto>().FirstOrDefault();
}
