using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>A town for pages that show its screens: the game's own data, a player with a full wallet, and these buildings.</summary>
public static class SampleTown
{
    static readonly Lazy<Content> content = new(() => Content.Load(ServerOptions.ShippedContent));

    /// <summary>What a player has who has played for a day.</summary>
    public static readonly int[] DayOld = [502, 1000, 401, 825, 701, 702, 202, 302, 2, 3, 102, 103, 600];

    /// <summary>The managers of the town, to be put among the page's children.</summary>
    public static Node Make(params int[] structIds)
    {
        TQWhiteboard.localUser = new FullUserProto { UserUuid = "me", Name = "Pickle" };
        TQWhiteboard.Init(new StartupResponseProto { StartupConstants = content.Value.Constants, StaticDataStuffProto = content.Value.Data });
        TQDataManager.instance.LoadStaticData(content.Value.Data);
        var managers = new Node("Managers")
        {
            Components =
            {
                new TQBuildingManager(), new TQResourceManager(), new TQMonsterManager(), new TQResearchManager(), new TQItemManager(), new TQTutorialManager(),
            },
        };
        Game.Root.Children.Add(managers);
        TQBuildingManager.UserStructsList = [];
        foreach (var id in structIds.Length > 0 ? structIds : DayOld) Build(id);
        (TQResourceManager.maxes[ResourceType.Cash], TQResourceManager.maxes[ResourceType.Oil]) = (60_000, 60_000);
        TQResourceManager.instance!.Init(17, 340, 48_250, 12_900, 364, 7);
        return managers;
    }

    /// <summary>One more building, finished or on its way to this level.</summary>
    public static TQBuilding Build(int structId, bool complete = true)
    {
        var record = new FullUserStructureProto { UserStructUuid = $"{structId}-{TQBuildingManager.UserStructsList.Count}", StructId = structId, IsComplete = complete };
        var building = new TQBuilding { userStructProto = record, combinedProto = TQDataManager.instance.Get<TQFullBuildingProto>(structId) };
        TQBuildingManager.instance!.Node.Children.Add(new Node("Building") { Components = { building } });
        TQBuildingManager.UserStructsList.Add(record);
        TQBuildingManager.instance.buildings.Add(record.UserStructUuid, building);
        if (building.combinedProto!.townHall is not null) TQBuildingManager.townHall = building;
        for (var level = complete ? building.combinedProto : building.combinedProto.predecessor; level is not null; level = level.predecessor) level.isComplete = true;
        return building;
    }
}
