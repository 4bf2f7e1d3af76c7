using Com.Sorvik.Proto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>What the next town hall will bring.</summary>
public sealed class TownHallUnlocks
{
    /// <summary>Kinds that can be built for the first time, kinds of which there may be more, and higher levels.</summary>
    public List<StructureInfoProto> newUnlockList = [], quntityChanged = [], levelChanged = [];

    /// <summary>Counts anew if the building is a town hall.</summary>
    public void UpdateTownHallUnlocks(TQBuilding building)
    {
        if (building.combinedProto is not { townHall: { } hall } level) return;
        (newUnlockList, quntityChanged, levelChanged) = ([], [], []);
        TQWhiteboard.fillListOfChangedBuildingsWithCurrentTH(hall, level.successor?.townHall ?? hall, quntityChanged, newUnlockList, levelChanged);
        var same = new DistinctStructInfoComparer();
        (levelChanged, quntityChanged) = ([.. levelChanged.Distinct(same)], [.. quntityChanged.Distinct(same)]);
    }
}
