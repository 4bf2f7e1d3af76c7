using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Who is free to build, what is being built, and at which level the others work meanwhile.
public sealed partial class TQBuildingManager
{
    readonly List<TQBuilding> underConstructionlist = [];

    /// <summary>Everything that builders are at, the shortest first.</summary>
    public IReadOnlyList<TQBuilding> underConstruction => underConstructionlist;

    public int noOfbuildingsUnderConstruction => UserStructsList.Count(record => !record.IsComplete);

    public int buildersAvailable =>
        Math.Max(0, TQWhiteboard.NumberOfBuilders - noOfbuildingsUnderConstruction - obstacles.Count(place => place.obstacle is { isRemoving: true }));

    public bool isBuilderAvailable => buildersAvailable > 0;

    /// <summary>What ends first. Setting it adds to what is being built.</summary>
    public TQBuilding? currentUnderConstruction
    {
        get
        {
            // Speed-ups may have changed the order.
            underConstructionlist.Sort(static (a, b) => a.timeLeft.CompareTo(b.timeLeft));
            return underConstructionlist.FirstOrDefault();
        }
        set
        {
            if (value is not null && !underConstructionlist.Exists(building => building.structUUID == value.structUUID)) underConstructionlist.Add(value);
        }
    }

    public void RemoveFromCurrentConstructionList(TQBuilding buildingToRemove) =>
        underConstructionlist.RemoveAll(building => building.structUUID == buildingToRemove.structUUID);

    /// <summary>All builders are at work: offers to finish what ends first, or just does so where that is free.</summary>
    /// <param name="purpose">What the player wanted: "build this structure".</param>
    /// <param name="finishAndGoOn">Frees a builder and begins again.</param>
    /// <param name="priceOnButton">The price stands on the button as well.</param>
    public void OfferBusyBuilder(string purpose, Component owner, WaitFunction finishAndGoOn, bool priceOnButton = false)
    {
        if (currentUnderConstruction is not { } first) return;
        var gems = TQMath.GemsForTime(first.timeLeft, first.timerCanBeFree);
        if (gems < 1 || first.isEnding)
        {
            owner.Run(finishAndGoOn());
            return;
        }
        TQAnalyticsManager.instance?.LogBusyBuilderAlertShown();
        TQPopupManager.Ask("Builder Busy!", $"Speed him up for (g) {gems} and {purpose}?", priceOnButton ? $"(g) {gems}" : "Speed Up", () => owner.Run(finishAndGoOn()), tone: "purple");
    }

    /// <summary>
    /// Finishes what ends first, for gems, unless a builder has become free while the player was asked. There is none afterwards when the
    /// player could not pay.
    /// </summary>
    public IEnumerator<Wait> FreeBuilder()
    {
        if (isBuilderAvailable || currentUnderConstruction is not { } first) yield break;
        if (!first.isEnding && !first.CompleteWithGems(withItems: false)) yield break;
        yield return Wait.Until(() => isBuilderAvailable || !first.isEnding);
    }

    public static TownHallUnlocks townHallUnlocks { get; } = new();

    // While a building is upgraded it works on at its old level.
    public static TownHallProto? currTownHall => Working(townHall)?.townHall;
    public static TeamCenterProto? currTeamCenter => Working(teamCenter)?.teamCenter;
    public static ClanHouseProto? currClanHouse => (Working(clanHouse) ?? clanHouse?.combinedProto)?.clanHouse;
    public static ResearchHouseProto? currResearchHouse => Working(researchHouse)?.researchHouse;
    public static LabProto? currLaboratory => Working(enhanceLabs.FirstOrDefault())?.lab;
    public static PvpBoardHouseProto? currBoardBuilder => Working(boardBuilder)?.pvpBoardBuilder;
    public static EvoChamberProto? currEvoChamber => Working(evoChamber)?.evoChamber;

    static TQFullBuildingProto? Working(TQBuilding? building) =>
        building?.userStructProto is { IsComplete: false } ? building.combinedProto?.predecessor : building?.combinedProto;
}
