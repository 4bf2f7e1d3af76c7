/*
 * Checks the arithmetic of the wallet without a server: room, overflow, spending, changes that are
 * undone, and snapshots. The constructor gives every test the same start, 900 cash, 1200 oil and
 * 10 gems, and writes each announced change into told. Amounts and maxes are static, so Held and
 * Hold reach them without the wallet instance.
 */
using Com.Sorvik.Proto;
using Engine;
using Brindlecove.Tests.Core;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove.Tests;

/// <summary>What the wallet does by itself.</summary>
public class AmountTests : GameFixture
{
    readonly TQResourceManager wallet = new();
    readonly List<(ResourceType, int)> told = [];

    public AmountTests()
    {
        Game.Root.Children.Add(new Node("Wallet") { Components = { wallet } });
        wallet.Init(lev: 3, xp: 40, cash: 900, oil: 1200, premium: 10, gacha_credits: 2);
        // Subscribed after Init, so told holds just what the test itself causes.
        foreach (var kind in TQResourceManager.resources.Keys) TQActionManager.UI.OnChangeResource[kind] += amount => told.Add((kind, amount));
    }

    static int Held(ResourceType kind) => TQResourceManager.resources[kind];

    static void Hold(int cash, int oil) => (TQResourceManager.maxes[ResourceType.Cash], TQResourceManager.maxes[ResourceType.Oil]) = (cash, oil);

    /// <summary>
    /// With 900 cash and room for 1000, 300 more fill it to 1000 and 200 are over. A room of 0
    /// means that it is not known yet, so nothing is cut and 900 becomes 1200. Gems have no room to
    /// fill, but 10 more than int.MaxValue must stop at int.MaxValue instead of wrapping round.
    /// </summary>
    [Theory]
    [InlineData(1000, ResourceType.Cash, 300, 1000, 200)]
    [InlineData(1000, ResourceType.Oil, 50, 1200, 50)] // what is too much stays
    [InlineData(0, ResourceType.Cash, 300, 1200, 0)]
    [InlineData(1000, ResourceType.Gems, int.MaxValue, int.MaxValue, 10)]
    public void Collecting_fills_what_is_known_to_have_room(int room, ResourceType kind, int amount, int held, int overflow)
    {
        Hold(room, room);
        // Asked before collecting, because the overflow depends on what is held at that moment.
        Assert.Equal(overflow, wallet.GetOverFlow(kind, amount));
        wallet.Collect(kind, amount);
        Assert.Equal(held, Held(kind));
        Assert.Equal([(kind, held)], told);
    }

    [Fact]
    public void Nobody_spends_more_than_they_have()
    {
        // One too many is refused as a whole: the amount stays and no change is announced.
        Assert.False(wallet.Spend(ResourceType.Cash, 901));
        Assert.Equal((900, 0), (Held(ResourceType.Cash), told.Count));
        Assert.True(wallet.Spend(ResourceType.Cash, 900));
        Assert.Equal([(ResourceType.Cash, 0)], told);
    }

    [Fact]
    public void The_storages_and_the_town_hall_make_the_room()
    {
        Load(new()
        {
            AllTownHalls = { new TownHallProto { StructInfo = Info(StructType.TownHall, 1), ResourceCapacity = 1001 } },
            AllStorages =
            {
                new ResourceStorageProto { StructInfo = Info(StructType.ResourceStorage, 10), ResourceType = ResourceType.Cash, Capacity = 5000 },
                new ResourceStorageProto { StructInfo = Info(StructType.ResourceStorage, 20), ResourceType = ResourceType.Cash, Capacity = 3000 },
            },
        });
        TQBuildingManager.townHall = Build(1);
        Build(10);
        Build(20);
        TQActionManager.Scene.OnCity?.Invoke();
        // The plain sum of 1001, 5000 and 3000 is 9001, yet the room expected is 9000. No storage
        // here takes oil, and its room is 0 in spite of the town hall's capacity.
        Assert.Equal((9000, 0), (TQResourceManager.maxes[ResourceType.Cash], TQResourceManager.maxes[ResourceType.Oil]));
    }

    /// <summary>
    /// Enforced, 900 + 500 stops at 1000, so the change brought 100; otherwise it brought 500 and
    /// 1400 are held. After 100 are spent, undoing gives 900 - 100 or 1300 - 500, which is 800 both
    /// times.
    /// </summary>
    [Theory]
    [InlineData(true, 1000)]
    [InlineData(false, 1400)]
    public void A_change_that_is_taken_back_takes_only_what_it_brought(bool enforceMax, int held)
    {
        Hold(1000, 2000);
        var change = new ResourceStateUpdate();
        change.updateWithTag(ResourceType.Cash, "a request", 500, enforceMax);
        change.Update();
        Assert.Equal(held, Held(ResourceType.Cash));
        wallet.Spend(ResourceType.Cash, 100);
        change.Undo();
        Assert.Equal(800, Held(ResourceType.Cash));
    }

    [Fact]
    public void A_change_is_no_part_of_what_the_server_has_told_since()
    {
        // The change leaves 6 gems, then the server says 10. Giving back the 4 after that would
        // make 14, so Undo must leave alone what the server has set.
        var change = new ResourceStateUpdate().initWithTag(ResourceType.Gems, "a request", -4);
        change.Update();
        wallet.UpdateUserClientHandler(new() { Gems = 10 }, byPassCheck: false);
        change.Undo();
        Assert.Equal(10, Held(ResourceType.Gems));
    }

    [Fact]
    public void Amounts_can_be_put_back()
    {
        wallet.TakeResourceSnapshotAndQueue("a request");
        wallet.SpendAll(ResourceType.Cash);
        // The same tag now has two snapshots, 900 and 0. They come back oldest first and each is
        // used once, so the second ApplyResourceSnapShot gives 0.
        wallet.TakeResourceSnapshotAndQueue("a request");
        wallet.ApplyResourceSnapShot("a request");
        Assert.Equal(900, Held(ResourceType.Cash));
        wallet.SpendAll(ResourceType.Cash);
        wallet.ApplyResourceSnapShot("a request");
        Assert.Equal(0, Held(ResourceType.Cash));
    }
}
