/*
 * Checks the formulas of TQWhiteboard for the town: storage capacity, working times and costs,
 * places for Zindles, and strength. The constructor loads the building levels; each test then adds
 * buildings and research in steps and reads the result again, as the values are worked out from
 * the current state. A level under construction mostly counts as the level before it, and a first
 * level under construction as nothing.
 */
using Com.Sorvik.Proto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove.Tests.Core;

public class TownFormulaTests : GameFixture
{
    /// <summary>
    /// Storage and residence have two levels each, so an unfinished second level has a first one to
    /// fall back on.
    /// </summary>
    public TownFormulaTests() => Load(new()
    {
        AllStorages =
        {
            new ResourceStorageProto { StructInfo = Info(StructType.ResourceStorage, 1, 1, 2, 10), ResourceType = ResourceType.Cash, Capacity = 5000 },
            new ResourceStorageProto { StructInfo = Info(StructType.ResourceStorage, 2, 2, 2, 25), ResourceType = ResourceType.Cash, Capacity = 8000 },
        },
        AllTownHalls = { new TownHallProto { StructInfo = Info(StructType.TownHall, 3), ResourceCapacity = 3001, NumMonsterSlots = 5 } },
        AllResidences =
        {
            new ResidenceProto { StructInfo = Info(StructType.Residence, 4, 1, 2), NumMonsterSlots = 10 },
            new ResidenceProto { StructInfo = Info(StructType.Residence, 5, 2, 2), NumMonsterSlots = 15 },
        },
        AllResearchHouses = { new ResearchHouseProto { StructInfo = Info(StructType.ResearchHouse, 6), ResearchSpeedMultiplier = 0.25f } },
    });

    static int Capacity => TQWhiteboard.calculateStorageCapacity(TQDataManager.instance.Get<TQFullBuildingProto>(1)!);

    [Fact]
    public void Storages_share_what_the_town_hall_holds()
    {
        Assert.Equal(6000, Capacity); // no town hall, and the first storage is still to come
        TQBuildingManager.townHall = Build(3);
        Build(1);
        Build(2, complete: false);
        Build(1, complete: false); // a first level under construction does not share yet
        // Two storages share the 3001 of the town hall, and the half is cut to 1500: 5000 + 1500.
        // The storage on its way to level 2 still takes its share.
        Assert.Equal(6500, Capacity);
        Research(ResearchType.ResourceStorage, 0.1f);
        // Research raises the 5000 of the storage to 5500 but not the share of 1500.
        Assert.Equal(7000, Capacity);
    }

    [Fact]
    public void Research_makes_work_shorter()
    {
        Research(ResearchType.IncreaseConstructionSpeed, 0.25f);
        Research(ResearchType.ItemProductionSpeed, 1);
        Research(ResearchType.ItemProductionCost, 0.25f);
        // A bonus divides by one plus itself and is not subtracted: 60,000 / 1.25 = 48,000. So a
        // bonus of 1 halves the time and does not bring it to zero.
        Assert.Equal(48_000, TQWhiteboard.calculateMilliSecondsBuild(new() { MinutesToBuild = 1 }));
        Assert.Equal(30, TQWhiteboard.calculateSecondsToCreateBattleItem(new() { MinutesToCreate = 1 }));
        Assert.Equal(80, TQWhiteboard.calculateCostToCreateBattleItem(new() { CreateCost = 100, CreateResourceType = ResourceType.Oil }));
        Assert.Equal(600, TQWhiteboard.calculateSecondsToResearch(new() { DurationMin = 10 }));
        // The multiplier of the research house works in the same way: 600 / 1.25 = 480.
        TQBuildingManager.researchHouse = Build(6);
        Assert.Equal(480, TQWhiteboard.calculateSecondsToResearch(new() { DurationMin = 10 }));
    }

    [Fact]
    public void Places_of_the_last_finished_level_count()
    {
        TQBuildingManager.townHall = Build(3);
        Build(4);
        Build(5, complete: false);
        Build(4, complete: false);
        // Town hall 5, finished residence 10, and 10 for the one on its way from level 1 to 2. The
        // new residence brings nothing yet.
        Assert.Equal(5 + 10 + 10, TQWhiteboard.maxInventorySlots);
    }

    [Fact]
    public void Zindles_that_are_fed_or_evolved_need_no_place()
    {
        TQDataManager.instance.Load(new MonsterProto { MonsterId = 1, MaxLevel = 1, LvlInfo = { new MonsterLevelInfoProto { Lvl = 1, Hp = 1 } } }, 1);
        for (var i = 0; i < 20; i++) Own();
        // Picking feeders frees no place while no enhancement is under way.
        TQEnhancementManager.instance!.feeders.AddRange(TQMonsterManager.instance!.userMonsters.Take(3));
        Assert.Equal(20, TQWhiteboard.currentlyUsedInventorySlots); // picked, not fed yet
        // The uuids are those that Own made from the count. Enhancement and evolution together
        // free five places.
        TQEnhancementManager.instance.currEnhancement = new() { BaseMonster = new() { UserMonsterUuid = "zindle 9" } };
        TQEvolutionManager.instance!.Init(new() { UserMonsterUuids = { "zindle 7", "zindle 6" }, CatalystUserMonsterUuid = "zindle 5", StartTime = 1 });
        Assert.Equal(15, TQWhiteboard.currentlyUsedInventorySlots);
    }

    [Fact]
    public void What_is_under_way_counts_as_the_level_before()
    {
        Build(2);
        Build(2, complete: false);
        Build(1, complete: false);
        // 25 for the finished level 2, 10 for the one on its way there, nothing for the unfinished
        // first level.
        Assert.Equal(25 + 10, TQWhiteboard.BuildingStrength);

        TQDataManager.instance.Load(new ResearchProto { ResearchId = 1, Strength = 7 }, 1);
        TQDataManager.instance.Load(new ResearchProto { ResearchId = 2, PredId = 1, Strength = 9 }, 2);
        // Unfinished research 2 counts as its predecessor with 7, unfinished research 1 has none
        // and gives 0, and finished research 2 gives 9.
        TQResearchManager.Instance!.AllUserResearchList.AddRange([new() { ResearchId = 2 }, new() { ResearchId = 1 }, new() { ResearchId = 2, Complete = true }]);
        Assert.Equal(7 + 9, TQWhiteboard.ResearchStrength);
    }
}
