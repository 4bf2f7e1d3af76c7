/*
 * Checks how TQDataManager stores the bundles that it is given and finds records again by type and
 * id. Loading adds to what is there: records with a new id join the table, and records with a
 * known id replace the old one. Item prices and the isComplete flag of building levels follow
 * rules of their own, and looking up must not allocate.
 */
using Com.Sorvik.Proto;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove.Tests.Core;

public class StaticDataTests : GameFixture
{
    static TQDataManager Store => TQDataManager.instance;

    [Fact]
    public void A_later_record_takes_the_place_of_the_earlier_one()
    {
        // Quest 1 is in three lists with different rewards. The 3 that stays comes from
        // AvailableQuests, so that list has to be taken after the other two.
        Load(new()
        {
            AvailableQuests = { new FullQuestProto { QuestId = 1, CashReward = 3 } },
            InProgressQuests = { new FullQuestProto { QuestId = 1, CashReward = 1 }, new FullQuestProto { QuestId = 2 } },
            UnredeemedQuests = { new FullQuestProto { QuestId = 1, CashReward = 2 }, new FullQuestProto { QuestId = 3 } },
        });
        Load(new() { AvailableQuests = { new FullQuestProto { QuestId = 4 } } });
        Assert.Equal([1, 2, 3, 4], Store.GetList<FullQuestProto>().Select(quest => quest.QuestId));
        Assert.Equal(3, Store.Get<FullQuestProto>(1)!.CashReward);
    }

    [Fact]
    public void Building_levels_of_all_kinds_share_a_table_in_the_order_of_the_kinds()
    {
        // The bundle names the kinds in another order than the table gives them: generator, town
        // hall, evo chamber, money tree. The generator without StructInfo gets no row.
        Load(new()
        {
            AllMoneyTrees = { new MoneyTreeProto { StructInfo = Info(StructType.MoneyTree, 1) } },
            AllTownHalls = { new TownHallProto { StructInfo = Info(StructType.TownHall, 2) } },
            AllGenerators = { new ResourceGeneratorProto { StructInfo = Info(StructType.ResourceGenerator, 3) }, new ResourceGeneratorProto() },
            AllEvoChambers = { new EvoChamberProto { StructInfo = Info(StructType.Evo, 4) } },
        });
        Assert.Equal([3, 2, 4, 1], Store.GetList<TQFullBuildingProto>().Select(level => level.structId));
        Assert.Equal(Quality.Common, Store.Get<TQFullBuildingProto>(4)!.evoChamber!.QualityUnlocked);
    }

    [Fact]
    public void New_prices_replace_the_old_ones_of_the_same_item()
    {
        Load(new() { StructureItemPrices = { Price(1, 10), Price(1, 11), Price(2, 20) } });
        // The new list for item 1 drops both old prices, 10 and 11, not just one. Item 2 is not in
        // this bundle and keeps its price.
        Load(new() { StructureItemPrices = { Price(1, 5) } });
        Assert.Equal([5], Store.staticItemPrices[1].Select(price => price.GemPrice));
        Assert.Equal([20], Store.staticItemPrices[2].Select(price => price.GemPrice));

        static ItemGemPriceProto Price(int item, int gems) => new() { ItemId = item, GemPrice = gems };
    }

    [Fact]
    public void A_pushed_bundle_keeps_the_levels_that_the_player_has_reached()
    {
        var bundle = new StaticDataProto { AllLabs = { new LabProto { StructInfo = Info(StructType.Lab, 1) } } };
        Load(bundle);
        Store.Get<TQFullBuildingProto>(1)!.isComplete = true;
        // A response without a bundle has to be accepted and leave the table as it is.
        Store.LoadStaticData(new PurgeClientStaticDataResponseProto());
        Store.LoadStaticData(new PurgeClientStaticDataResponseProto { StaticDataStuff = bundle.Clone() });
        Assert.True(Store.Get<TQFullBuildingProto>(1)!.isComplete);
        // The same data loaded directly, not as a push, starts the level afresh as not reached.
        Load(bundle);
        Assert.False(Store.Get<TQFullBuildingProto>(1)!.isComplete);
    }

    [Fact]
    public void Looking_up_costs_no_memory()
    {
        Load(new() { Items = { new ItemProto { ItemId = 5 } } });
        // 5 is found, 6 is not, Has says yes, and the loop adds 5 / 5 = 1, which makes 3. This
        // call also gets one-time work done before the memory is measured.
        Assert.Equal(3, LookUp());
        // The static lambda captures nothing, so the measured call brings no closure of its own.
        Assert.Equal(0, Garbage.Of(static () => LookUp()));

        static int LookUp()
        {
            var found = 0;
            if (Store.Get<ItemProto>(5) is not null) found++;
            if (Store.Get<ItemProto>(6) is not null) found++;
            if (Store.Has<ItemProto>(5)) found++;
            foreach (var item in Store.GetAll<ItemProto>().Values) found += item.ItemId / 5;
            return found;
        }
    }
}
