using System.Collections;
using Com.Sorvik.Proto;
using Google.Protobuf;

namespace Brindlecove.Server;

/// <summary>One level of one kind of building: what all have in common, and the record of its kind.</summary>
public sealed record BuildingLevel(StructureInfoProto Info, IMessage Kind)
{
    public int Id => Info.StructId;

    /// <summary>Every level there is. A list belongs to them when its records carry the common part.</summary>
    public static IEnumerable<BuildingLevel> All(StaticDataProto data) =>
        from list in StaticDataProto.Descriptor.Fields.InDeclarationOrder()
        let info = list.IsRepeated ? list.MessageType.FindFieldByName("structInfo") : null
        where info is not null
        from IMessage record in (IList)list.Accessor.GetValue(data)
        select new BuildingLevel((StructureInfoProto)info.Accessor.GetValue(record), record);
}
