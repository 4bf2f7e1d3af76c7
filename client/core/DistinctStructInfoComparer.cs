using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>Two building levels are one when their id, their level and their neighbours are the same.</summary>
public sealed class DistinctStructInfoComparer : IEqualityComparer<StructureInfoProto>
{
    public bool Equals(StructureInfoProto? a, StructureInfoProto? b) =>
        a is null || b is null ? a == b : Identity(a) == Identity(b);

    public int GetHashCode(StructureInfoProto info) =>
        info.StructId ^ info.Level ^ info.PredecessorStructId ^ info.SuccessorStructId;

    static (int, int, int, int) Identity(StructureInfoProto info) =>
        (info.StructId, info.Level, info.PredecessorStructId, info.SuccessorStructId);
}

/// <summary>The same over whole building levels.</summary>
public sealed class DistinctBuildingComparer : IEqualityComparer<TQFullBuildingProto>
{
    static readonly DistinctStructInfoComparer infos = new();

    public bool Equals(TQFullBuildingProto? a, TQFullBuildingProto? b) => infos.Equals(a?.structInfo, b?.structInfo);

    public int GetHashCode(TQFullBuildingProto level) => infos.GetHashCode(level.structInfo);
}
