/*
 * Checks the figures a building level reports and the rules that decide which hall allows it. Each
 * test first fills the static data through Load with a few hand-made levels, since Level and the
 * managers look ids up there. The tests on halls and storages then put buildings in the town with
 * Build and set TQBuildingManager.townHall before they question the manager. The expected values
 * follow from the numbers given to Load, so a change to those must be carried into the asserts.
 */
using Brindlecove.Tests.Core;
using Com.Sorvik.Proto;
using Property = Brindlecove.TQFullBuildingProto.Properties;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove.Tests;

/// <summary>What a level brings, and which town hall allows it.</summary>
public class LevelTests : GameFixture
{
    static TQFullBuildingProto Level(int structId) => TQDataManager.instance.Get<TQFullBuildingProto>(structId)!;

    /// <summary>
    /// A level tells its gain over the one before: storage 2 holds 1200 and storage 1 holds 500, so
    /// level 2 says +700, while level 1 has nothing before it and says its full +500. The money
    /// tree's 2.5 becomes 60 a day by 24 hours, and a property that the kind lacks, such as
    /// QueueSize on a storage, gives an empty text.
    /// </summary>
    [Fact]
    public void A_level_tells_what_it_adds()
    {
        Load(new()
        {
            AllStorages = { new ResourceStorageProto { StructInfo = Info(StructType.ResourceStorage, 1, 1, 2), Capacity = 500 }, new ResourceStorageProto { StructInfo = Info(StructType.ResourceStorage, 2, 2, 2), Capacity = 1200 } },
            AllHospitals = { new HospitalProto { StructInfo = Info(StructType.Hospital, 11, 1, 2), SecsToFullyHealMultiplier = 1 }, new HospitalProto { StructInfo = Info(StructType.Hospital, 12, 2, 2), SecsToFullyHealMultiplier = 1.15f } },
            AllLabs = { new LabProto { StructInfo = Info(StructType.Lab, 825, 1, 2), PointsMultiplier = 1 }, new LabProto { StructInfo = Info(StructType.Lab, 826, 2, 2), PointsMultiplier = 1.5f } },
            AllMoneyTrees = { new MoneyTreeProto { StructInfo = Info(StructType.MoneyTree, 31), ProductionRate = 2.5f, Capacity = 40 } },
            AllEvoChambers = { new EvoChamberProto { StructInfo = Info(StructType.Evo, 41), EvoTierUnlocked = 1 } },
        });
        (int Level, Property Property, string Text)[] cases =
        [
            (1, Property.Capacity, "+500"), (2, Property.Capacity, "+700"), (12, Property.SecsToFullyHealMultiplier, "+15%"), (826, Property.PointsMultiplier, "+0%"),
            (31, Property.ProductionRate, "+60 Per Day"), (31, Property.Capacity, "+40"), (41, Property.QualityUnlocked, "Common Evo 1"), (1, Property.QueueSize, ""),
        ];
        Assert.All(cases, one => Assert.Equal(one.Text, Level(one.Level).GetPropertyString(one.Property)));
        // The sum up to level 2 is 500 + 700, which is its own capacity again, not 500 + 1200.
        Assert.Equal(1200, Level(2).PropertySumTillThisUpgrade(Property.Capacity));
    }

    [Fact]
    public void A_generator_makes_whole_units_until_it_is_full()
    {
        Load(new() { AllGenerators = { new ResourceGeneratorProto { StructInfo = Info(StructType.ResourceGenerator, 1), ResourceType = ResourceType.Cash, ProductionRate = 3600, Capacity = 20 } } });
        var now = TQUtil.timeNowMillis;
        // A rate of 3600 an hour is one unit a second, so ten seconds make 10. The clock runs on
        // between reading now and the call, hence the room up to 11.
        Assert.InRange(Level(1).numResourcesAvailable(now - 10_000), 10, 11);
        // Sixty seconds would make 60, but the capacity stops it at 20.
        Assert.Equal(20, Level(1).numResourcesAvailable(now - 60_000));
    }

    [Fact]
    public void The_town_hall_behind_a_chain_of_requirements_is_found()
    {
        Load(new()
        {
            AllTownHalls = { Hall(101, 1, residences: 1), Hall(102, 2, residences: 1), Hall(103, 3, residences: 2), Hall(104, 4, residences: 2) },
            AllResidences = { new ResidenceProto { StructInfo = Info(StructType.Residence, 1) } },
            AllClanHouses = { new ClanHouseProto { StructInfo = Info(StructType.Clan, 2) } },
            Prereqs = { Needs(1, 1, 103), Needs(2, 2, 1) },
        });
        // Structure 1 needs hall 103, which is level 3. Structure 2 names no hall, only structure
        // 1, so its answer comes through that one.
        Assert.Equal((3, 3), (Level(1).GetMinimumTownHallLevel(), Level(2).GetMinimumTownHallLevel()));

        TQBuildingManager.townHall = Build(101);
        var town = TQBuildingManager.instance!;
        // The number is how many stand already. With one residence the second is wanted, and hall
        // 3 is the first with room for 2; no hall has room for a third, which gives -1.
        Assert.Equal((3, -1), (town.LowestRequiredHall(StructType.Residence, 1), town.LowestRequiredHall(StructType.Residence, 2)));
        // The hall that stands has room for one residence, so the check passes with none built and
        // gives -1 with one.
        Assert.Equal((1, -1), (town.CurrentTownHallLevelCheck(StructType.Residence, 0), town.CurrentTownHallLevelCheck(StructType.Residence, 1)));
        // No hall here sets a number for clan houses, so the 3 comes from the chain of
        // requirements, and a second house is refused.
        Assert.Equal((3, -1), (town.LowestRequiredHall(StructType.Clan, 0), town.LowestRequiredHall(StructType.Clan, 1)));

        TownHallProto Hall(int id, int level, int residences) => new() { StructInfo = Info(StructType.TownHall, id, level, 4), NumResidences = residences };

        PrereqProto Needs(int id, int structId, int needed) => new()
        {
            PrereqId = id, GameType = GameType.Structure, GameEntityId = structId, PrereqGameType = GameType.Structure, PrereqGameEntityId = needed, Quantity = 1,
        };
    }

    /// <summary>
    /// The hall allows 2 storages of one resource and 3 of the other. Cash goes by the 2: a single
    /// storage at its top leaves room for another, a second at level 1 can still grow, and only two
    /// at level 2 end it.
    /// </summary>
    [Fact]
    public void There_is_more_to_store_until_every_storage_is_at_its_top_and_no_other_allowed()
    {
        Load(new()
        {
            AllTownHalls = { new TownHallProto { StructInfo = Info(StructType.TownHall, 101), NumResourceOneStorages = 2, NumResourceTwoStorages = 3 } },
            AllStorages = { Vault(1), Vault(2) },
        });
        TQBuildingManager.townHall = Build(101);
        Assert.True(CanStoreMore());
        Build(2);
        Assert.True(CanStoreMore());
        var last = Build(1);
        Assert.True(CanStoreMore());
        // Setting the level directly skips the upgrade and its timer; only the level matters to
        // the question.
        last.combinedProto = Level(2);
        Assert.False(CanStoreMore());

        static bool CanStoreMore() => TQBuildingManager.instance!.CanStoreMore(ResourceType.Cash);

        static ResourceStorageProto Vault(int level) => new() { StructInfo = Info(StructType.ResourceStorage, level, level, 2), ResourceType = ResourceType.Cash };
    }
}
