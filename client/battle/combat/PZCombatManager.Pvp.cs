using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Battles against a player's team.
public sealed partial class PZCombatManager
{
    PvpProto? _defender;

    /// <summary>The opponent.</summary>
    public PvpProto? defender { get => _defender; set => TQWhiteboard.loadedPvPUser = _defender = value; }

    /// <summary>Opponents that were offered since the search began.</summary>
    public readonly List<string> playersSeen = [];

    /// <summary>Which of the offered opponents comes next.</summary>
    public int nextPvpDefenderIndex;

    /// <summary>What the server said to the end of the last battle against a player.</summary>
    public EndPvpBattleResponseProto? endPvPBattleResponse;

    /// <summary>How often each battle item was used in this battle.</summary>
    public readonly Dictionary<int, int> itemUsedInPvP = [];

    /// <summary>The price of a search.</summary>
    public int pvpMatchCost => TQBuildingManager.currTownHall?.PvpQueueCashCost ?? 0;

    /// <param name="cash">What the search has cost.</param>
    [Pending("battles against players")]
    public void InitPvp(int cash, int gems) { }

    /// <summary>Pays for another opponent, and brings him in.</summary>
    [Pending("battles against players")]
    public void SpawnNextPvp() { }

    [Pending("battles against players")]
    public void SpawnNextPvpWithGems() { }

    /// <summary>The fight against the opponent that is shown.</summary>
    [Pending("battles against players")]
    public void StartPvp() { }

    [Pending("battles against players")]
    public Routine RevengeClicked(string uuid) => Run(Nothing());

    [Pending("battles against players")]
    public Routine AvengeClicked(string uuid) => Run(Nothing());
}
