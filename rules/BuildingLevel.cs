/*
 * Brings the separate lists of building records in the static data into one shape, so that code
 * can look at levels without knowing their kind. Info holds the shared part, and whoever needs
 * more tests the type of Kind, as the search for an evolution chamber's level does.
 */
using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Rules;

/// <summary>One level of one kind of building: what all have in common, and the record of its kind.</summary>
public sealed record BuildingLevel(StructureInfoProto Info, IMessage Kind)
{
    /// <summary>
    /// Names a single level, not the building through all its levels. Fails on a null Info.
    /// </summary>
    public int Id => Info.StructId;

    /// <summary>
    /// Each call walks all the lists at once and makes new wrappers, so keep the result rather than
    /// asking repeatedly. They come grouped by kind, not sorted by id or level. A kind without a
    /// line here is left out silently.
    /// </summary>
    public static IEnumerable<BuildingLevel> All(StaticDataProto data) =>
    [
        .. data.AllGenerators.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
        .. data.AllStorages.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
        .. data.AllHospitals.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
        .. data.AllResidences.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
        .. data.AllTownHalls.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
        .. data.AllLabs.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
        .. data.AllMiniJobCenters.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
        .. data.AllEvoChambers.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
        .. data.AllTeamCenters.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
        .. data.AllClanHouses.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
        .. data.AllMoneyTrees.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
        .. data.AllPvpBoardHouses.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
        .. data.AllResearchHouses.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
        .. data.AllBattleItemFactorys.Select(kind => new BuildingLevel(kind.StructInfo, kind)),
    ];
}
