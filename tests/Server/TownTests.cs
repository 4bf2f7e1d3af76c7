/*
 * Sends one player's town requests to the server, from buying and upgrading to collecting,
 * clearing, exchanging and levelling, and checks each status against what the server then holds.
 * InitializeAsync provides the player, the request helpers speak through game.Ask as a client
 * would, and Change and Kept reach the server's own record in a turn. Waiting is replaced by
 * moving Options.Clock. Many expected numbers follow from the starting amounts and from earlier
 * steps of the same test, so the order of the steps matters.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.EventProtocolRequest;

namespace Brindlecove.Tests.Server;

/// <summary>What the town asks for, against the shipped game data: a player starts with 1000 cash, 1000 oil, 100 gems and two builders.</summary>
public class TownTests : ServerTest
{
    /// <summary>
    /// Ids from the game data. The next level of a building has the next id: Printer + 1 is a
    /// second-level printer, and a finished upgrade turns TownHall into TownHall + 1.
    /// </summary>
    const int Printer = 1, Vault = 200, TownHall = 500, Laboratory = 825, SquadHouse = 1100, GemMine = 10_000;

    /// <summary>
    /// Filled by InitializeAsync before a test body runs. xUnit makes a new instance for each case,
    /// so no case sees the town that another has changed.
    /// </summary>
    RawGame game = null!;

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        game = await Play();
    }

    string Owned(int structId) => game.Town.OwnerNormStructs.First(building => building.StructId == structId).UserStructUuid;

    /// <summary>
    /// Serves for setting up a state as well as for asserting on it, since both need the server's
    /// player inside a turn.
    /// </summary>
    Task Change(Action<Player> change) => Server.Do(turn => change(turn.PlayerOf(game.User.UserUuid)));

    async Task<FullUserStructureProto> Kept(string id)
    {
        FullUserStructureProto? kept = null;
        // Cloned inside the turn, so that the result can be read afterwards without following
        // later changes to the stored building.
        await Change(player => kept = player.Town.OwnerNormStructs.Single(building => building.UserStructUuid == id).Clone());
        return kept!;
    }

    /// <summary>
    /// gems is what the game offers for resources that are missing; at 0 the price has to be
    /// covered by the resources alone.
    /// </summary>
    async Task<PurchaseNormStructureResponseProto> Buy(int structId, float x, float y, int gems = 0) =>
        await game.Ask<PurchaseNormStructureResponseProto>(CPurchaseNormStructureEvent, new PurchaseNormStructureRequestProto
        {
            Sender = game.Sender, StructId = structId, StructCoordinates = new() { X = x, Y = y }, GemsSpent = gems,
        });

    async Task<ResponseStatus> Upgrade(string id, int gems = 0) => (await game.Ask<UpgradeNormStructureResponseProto>(CUpgradeNormStructureEvent,
        new UpgradeNormStructureRequestProto { Sender = game.Sender, UserStructUuid = id, GemsSpent = gems })).Status;

    async Task<ResponseStatus> FinishNow(string id, int gems) => (await game.Ask<FinishNormStructWaittimeWithDiamondsResponseProto>(
        CFinishNormStructWaittimeWithDiamondsEvent, new FinishNormStructWaittimeWithDiamondsRequestProto { Sender = game.Sender, UserStructUuid = id, GemCostToSpeedup = gems })).Status;

    async Task<NormStructWaitCompleteResponseProto> FinishWaiting(string id) => await game.Ask<NormStructWaitCompleteResponseProto>(
        CNormStructWaitCompleteEvent, new NormStructWaitCompleteRequestProto { Sender = game.Sender, UserStructUuid = { id } });

    [Fact]
    public async Task A_building_is_paid_built_and_finished()
    {
        var bought = await Buy(Printer, 4, 9);
        Assert.Equal(ResponseStatus.Success, bought.Status);
        // A printer costs 60 oil of the 1000 at the start. It takes a minute to build, so
        // finishing is refused until the clock has moved.
        Assert.Equal(940, (await game.Take<UpdateClientUserResponseProto>()).Sender.Oil);
        Assert.False((await Kept(bought.UserStructUuid)).IsComplete);

        Assert.Equal(ResponseStatus.FailNotComplete, (await FinishWaiting(bought.UserStructUuid)).Status);
        Options.Clock.Move(TimeSpan.FromMinutes(1));
        var finished = await FinishWaiting(bought.UserStructUuid);
        Assert.Equal(ResponseStatus.Success, finished.Status);
        Assert.True(finished.UserStruct.Single().IsComplete);
        Assert.Equal(finished.UserStruct.Single(), await Kept(bought.UserStructUuid));
        Assert.InRange(Options.Clock.Now - finished.UserStruct.Single().LastRetrieved, 0, 30_000); // has made nothing yet
    }

    [Fact]
    public async Task The_first_town_stands_on_free_ground() => await Server.Do(turn =>
    {
        var player = turn.PlayerOf(game.User.UserUuid);
        var town = new Town(turn, player);
        // The building itself is handed over too, because it already stands on the ground that is
        // being checked.
        Assert.All(player.Town.OwnerNormStructs, building => Assert.True(town.HasSpace(building.Coordinates, town.Level(building).Info.Width, town.Level(building).Info.Height, building)));
    });

    /// <summary>
    /// Each row breaks a single rule of buying. float.MaxValue is a coordinate that no whole number
    /// type of ordinary size can hold, and the vault is refused because the first town already has
    /// one.
    /// </summary>
    [Theory]
    [InlineData(Printer, 9, 9, ResponseStatus.FailOther)] // on the town hall
    [InlineData(Printer, 7, 4, ResponseStatus.FailOther)] // on a road
    [InlineData(Printer, 25, 4, ResponseStatus.FailOther)] // over the edge
    [InlineData(Printer, float.MaxValue, 4, ResponseStatus.FailOther)]
    [InlineData(Printer + 1, 4, 4, ResponseStatus.FailDoesntExist)] // a second level
    [InlineData(GemMine, 4, 4, ResponseStatus.FailDoesntExist)]
    [InlineData(-1, 4, 4, ResponseStatus.FailDoesntExist)]
    [InlineData(Vault, 4, 4, ResponseStatus.FailAtMaxLevelAlready)]
    [InlineData(SquadHouse, 4, 4, ResponseStatus.FailNotEnabled)]
    public async Task A_building_is_refused(int structId, float x, float y, ResponseStatus status)
    {
        Assert.Equal(status, (await Buy(structId, x, y)).Status);
        Assert.Equal(1000, (await game.Take<UpdateClientUserResponseProto>()).Sender.Oil); // the game has taken the price already
        // Compares the whole town, so a refused purchase may leave no trace in it, not even an
        // unfinished building.
        await Change(player => Assert.Equal(game.Town, player.Town));
    }

    [Fact]
    public async Task Gems_pay_for_what_is_missing()
    {
        await Change(player => player.User.Oil = 10);
        await game.Take<UpdateClientUserResponseProto>();
        Assert.Equal(ResponseStatus.FailInsufficientOil, (await Buy(Printer, 4, 9)).Status);
        // With 10 of 60 oil at hand, 50 are missing: 50 * 0.002 = 0.1, which makes 1 gem. The oil
        // goes down to 0 and the gems from 100 to 99.
        Assert.Equal(ResponseStatus.Success, (await Buy(Printer, 4, 9, gems: 1)).Status); // 50 oil at 0.002 gems, rounded up
        // The refused purchase is followed by an update as well, so two are taken before game.User
        // shows the state after the second purchase.
        await game.Take<UpdateClientUserResponseProto>();
        await game.Take<UpdateClientUserResponseProto>();
        Assert.Equal((0, 99), (game.User.Oil, game.User.Gems));
    }

    [Fact]
    public async Task An_upgrade_takes_a_builder_and_its_time()
    {
        var (hall, vault) = (Owned(TownHall), Owned(Vault));
        await Buy(Printer, 4, 9); // takes the other of two builders
        Assert.Equal(ResponseStatus.Success, await Upgrade(hall));
        // The first upgrade of the hall costs 600 of the 1000 cash.
        await Change(player => Assert.Equal(400, player.User.Cash));
        // Both builders are busy now, yet the hall answers that it is not built: the state of the
        // building is judged before the builders. The vault is complete, so there the lack of a
        // builder decides.
        Assert.Equal(ResponseStatus.FailNotBuiltYet, await Upgrade(hall));
        Assert.Equal(ResponseStatus.FailAlreadyStarted, await Upgrade(vault));
        Assert.Equal(ResponseStatus.FailNotUsersStruct, await Upgrade("somebody else's"));

        Assert.Equal(ResponseStatus.Success, await FinishNow(hall, 0)); // the last minutes are free
        Assert.Equal(ResponseStatus.FailAlreadyFulfilled, await FinishNow(hall, 0));
        Assert.Equal((TownHall + 1, true), ((await Kept(hall)).StructId, (await Kept(hall)).IsComplete));
        // The 400 cash left over do not reach for the next level, although finishing the hall has
        // freed a builder.
        Assert.Equal(ResponseStatus.FailInsufficientCash, await Upgrade(hall));
        Assert.Equal(ResponseStatus.FailNotEnabled, await Upgrade(Owned(Laboratory)));
    }

    [Fact]
    public async Task Finishing_early_has_the_price_that_the_game_shows()
    {
        await Change(player => player.User.Cash = 10_000);
        var hall = Owned(TownHall);
        // Lifts the hall to its second level directly, since the upgrade from there takes long
        // enough to cost gems. The id was looked up before, because Owned searches by the level's
        // struct id.
        await Change(player => player.Town.OwnerNormStructs.First(building => building.StructId == TownHall).StructId++);
        Assert.Equal(ResponseStatus.Success, await Upgrade(hall)); // a quarter of an hour
        var price = GemPrices.ForTime(Content.Constants, 15 * 60_000, canBeFree: true);
        // One gem below the computed price has to fail and the exact price has to pass, which pins
        // the server to the same formula that GemPrices gives.
        Assert.Equal(ResponseStatus.FailInsufficientGems, await FinishNow(hall, price - 1));
        Assert.Equal(ResponseStatus.Success, await FinishNow(hall, price));
        await Change(player => Assert.Equal(100 - price, player.User.Gems));
    }

    [Fact]
    public async Task Items_in_use_make_a_construction_shorter()
    {
        var bought = await Buy(Printer, 4, 9);
        // The clock does not move here. The printer still needs its minute, so it can only be
        // finished because the item's use, tied to it by UserDataUuid, counts towards that time.
        await Change(player => player.Items.ItemsInUse.Add(new UserItemUsageProto
        {
            ActionType = GameActionType.UpgradeStruct, ItemId = 1, UserDataUuid = bought.UserStructUuid, TimeOfEntry = Options.Clock.Now,
        }));
        Assert.Equal(ResponseStatus.Success, (await FinishWaiting(bought.UserStructUuid)).Status);
    }

    [Fact]
    public async Task A_building_moves_to_free_ground()
    {
        async Task<ResponseStatus> Move(float x, float y) => (await game.Ask<MoveOrRotateNormStructureResponseProto>(CMoveOrRotateNormStructureEvent,
            new MoveOrRotateNormStructureRequestProto { Sender = game.Sender, UserStructUuid = Owned(TownHall), CurStructCoordinates = new() { X = x, Y = y } })).Status;

        // The new place overlaps the old one, so the hall must not block itself. The refused move
        // after it has to leave the hall at 10, 10.
        Assert.Equal(ResponseStatus.Success, await Move(10, 10)); // over itself
        Assert.Equal(ResponseStatus.FailOther, await Move(13, 9));
        Assert.Equal(new() { X = 10, Y = 10 }, (await Kept(Owned(TownHall))).Coordinates);
    }

    [Fact]
    public async Task A_printer_gives_what_it_has_made_once()
    {
        // amount is only what the game claims to have collected. The server works out for itself
        // what the printer holds, so a claim that is too high still succeeds but brings no more
        // than is there.
        async Task<ResponseStatus> Collect(int amount, long time) => (await game.Ask<RetrieveCurrencyFromNormStructureResponseProto>(
            CRetrieveCurrencyFromNormStructureEvent, new RetrieveCurrencyFromNormStructureRequestProto
            {
                Sender = game.SenderWithCaps,
                StructRetrievals = { new RetrieveCurrencyFromNormStructureRequestProto.Types.StructRetrieval { UserStructUuid = Owned(Printer), AmountCollected = amount, TimeOfRetrieval = time } },
            })).Status;

        Assert.Equal(ResponseStatus.Success, await Collect(600, Options.Clock.Now)); // a new town's is full
        await Change(player => player.User.Cash = 0);
        Assert.Equal(ResponseStatus.Success, await Collect(100, Options.Clock.Now)); // as if robbed meanwhile: it gives what is there
        await Change(player => Assert.Equal(0, player.User.Cash));
        // An hour makes 200 cash. A claim of 300 therefore brings 200, and the claim of 100 right
        // after it brings nothing.
        Options.Clock.Move(TimeSpan.FromHours(1));
        Assert.Equal(ResponseStatus.FailOther, await Collect(-5, Options.Clock.Now));
        Assert.Equal(ResponseStatus.Success, await Collect(300, Options.Clock.Now));
        // Earlier changes have sent updates too, so these are taken until the one with the 200
        // cash arrives.
        while ((await game.Take<UpdateClientUserResponseProto>()).Sender.Cash != 200) { }
        Assert.Equal(ResponseStatus.Success, await Collect(100, Options.Clock.Now));
        await Change(player => Assert.Equal(200, player.User.Cash));

        Options.Clock.Move(TimeSpan.FromDays(1)); // it holds 600, and keeps what does not fit
        var capacity = 0;
        // Leaves room for just 100 cash. Of the 600 in the printer, 500 stay behind, and at 200 an
        // hour they stand for 2.5 hours of production.
        await Change(player => player.User.Cash = (capacity = Content.Data.AllStorages[0].Capacity + 1000) - 100);
        var hoursFor500 = 2.5 * 3_600_000;
        Assert.Equal(ResponseStatus.Success, await Collect(601, Options.Clock.Now - (long)hoursFor500));
        await Change(player => Assert.Equal(capacity, player.User.Cash));
        // What stays in the printer is kept as time: LastRetrieved is set back by the 2.5 hours
        // that make 500. The extra minute allows for the time the test itself takes.
        Assert.InRange(Options.Clock.Now - (await Kept(Owned(Printer))).LastRetrieved, hoursFor500, hoursFor500 + 60_000);
    }

    [Fact]
    public async Task Obstacles_are_cleared_and_grow_again()
    {
        async Task<ResponseStatus> Finish(string id, int gems) => (await game.Ask<ObstacleRemovalCompleteResponseProto>(CObstacleRemovalCompleteEvent,
            new ObstacleRemovalCompleteRequestProto { Sender = game.Sender, UserObstacleUuid = id, GemsSpent = gems, SpeedUp = gems > 0 })).Status;
        async Task<ResponseStatus> Begin(string id) => (await game.Ask<BeginObstacleRemovalResponseProto>(CBeginObstacleRemovalEvent,
            new BeginObstacleRemovalRequestProto { Sender = game.Sender, UserObstacleUuid = id })).Status;
        async Task<SpawnObstacleResponseProto> Spawn(params (int X, int Y)[] places) => await game.Ask<SpawnObstacleResponseProto>(CSpawnObstacleEvent,
            new SpawnObstacleRequestProto { Sender = game.Sender, ProspectiveObstacles = { places.Select(place => new MinimumObstacleProto { ObstacleId = 1, Coordinate = new() { X = place.X, Y = place.Y } }) } });

        var (bush, other) = (game.Town.Obstacles.First(obstacle => obstacle.ObstacleId == 1), game.Town.Obstacles[1]);
        Assert.Equal(ResponseStatus.FailNotComplete, await Finish(bush.UserObstacleUuid, 0));
        Assert.Equal(ResponseStatus.Success, await Begin(bush.UserObstacleUuid));
        // Clearing the bush costs 50 cash. The next obstacle takes the second builder, which is
        // why the third is refused.
        await Change(player => Assert.Equal(950, player.User.Cash));
        Assert.Equal(ResponseStatus.Success, await Begin(game.Town.Obstacles[0].UserObstacleUuid));
        Assert.Equal(ResponseStatus.FailAlreadyStarted, await Begin(other.UserObstacleUuid)); // both builders are busy
        Assert.Equal(ResponseStatus.FailNotComplete, await Finish(bush.UserObstacleUuid, 0));
        Assert.Equal(ResponseStatus.Success, await Finish(bush.UserObstacleUuid, 1));
        Assert.Equal(ResponseStatus.FailDoesntExist, await Finish(bush.UserObstacleUuid, 1));

        Assert.Equal(ResponseStatus.FailNotExpiredYet, (await Spawn((4, 4))).Status);
        Options.Clock.Move(TimeSpan.FromHours(8));
        // Eight hours are enough for two new obstacles but not for three, and a request for too
        // many is refused as a whole. A place that is taken is merely left out, as the next
        // request shows.
        Assert.Equal(ResponseStatus.FailNotExpiredYet, (await Spawn((4, 4), (5, 4), (6, 4))).Status);
        var grown = await Spawn((4, 9), (9, 9)); // the second on the town hall
        Assert.Equal(new() { X = 4, Y = 9 }, grown.SpawnedObstacles.Single().Coordinates);
        // One obstacle was cleared and one has grown, so the count is back where it began. The one
        // at index 0 is still being cleared and counts as well.
        await Change(player => Assert.Equal(game.Town.Obstacles.Count, player.Town.Obstacles.Count));
    }

    [Fact]
    public async Task Gems_buy_resources_at_the_price_that_the_game_shows()
    {
        async Task<ResponseStatus> Exchange(ResourceType type, int amount, int gems) => (await game.Ask<ExchangeGemsForResourcesResponseProto>(CExchangeGemsForResourcesEvent,
            new ExchangeGemsForResourcesRequestProto { Sender = game.SenderWithCaps, ResourceType = type, NumResources = amount, NumGems = gems })).Status;

        var price = GemPrices.ForResource(Content.Constants, ResourceType.Oil, 500);
        Assert.Equal(ResponseStatus.FailInsufficientGems, await Exchange(ResourceType.Oil, 500, price - 1));
        Assert.Equal(ResponseStatus.FailOther, await Exchange(ResourceType.Gems, 500, 1));
        Assert.Equal(ResponseStatus.Success, await Exchange(ResourceType.Oil, 500, price));
        await Change(player => Assert.Equal((1500, 100 - price), (player.User.Oil, player.User.Gems)));
        // Far above the 2500 oil that the storages hold, so nothing more fits and the exchange is
        // refused. With some room left it succeeds and fills them up to 2500.
        await Change(player => player.User.Oil = player.User.Gems = 1_000_000);
        Assert.Equal(ResponseStatus.FailOther, await Exchange(ResourceType.Oil, 500, price)); // the storages are full
        await Change(player => player.User.Oil = 0);
        Assert.Equal(ResponseStatus.Success, await Exchange(ResourceType.Oil, 100_000, 10_000));
        await Change(player => Assert.Equal(2500, player.User.Oil)); // what does not fit is lost
        Assert.Equal(ResponseStatus.FailInsufficientGems, await Exchange(ResourceType.GachaCredits, 1000, 2999)); // much is hardly cheaper
        Assert.Equal(ResponseStatus.Success, await Exchange(ResourceType.GachaCredits, 1000, 3000));
        Assert.Equal(ResponseStatus.FailOther, await Exchange(ResourceType.GachaCredits, 100_000, 800_000)); // beyond the price list

        async Task<ResponseStatus> GiveUp(int cash) => (await game.Ask<UpdateUserCurrencyResponseProto>(CUpdateUserCurrencyEvent,
            new UpdateUserCurrencyRequestProto { Sender = game.Sender, CashSpent = cash, Reason = "Resources over max" })).Status;
        Assert.Equal(ResponseStatus.Success, await GiveUp(400));
        // A negative amount would add cash instead of giving it up. After the 400 there are 600
        // left, so 601 is one too many.
        Assert.Equal(ResponseStatus.FailOther, await GiveUp(-400));
        Assert.Equal(ResponseStatus.FailInsufficientCash, await GiveUp(601));
        await Change(player => Assert.Equal(600, player.User.Cash));
    }

    [Fact]
    public async Task Levels_follow_experience()
    {
        async Task<ResponseStatus> LevelUp(int next) => (await game.Ask<LevelUpResponseProto>(CLevelUpEvent, new LevelUpRequestProto { Sender = game.Sender, NextLevel = next })).Status;

        Assert.Equal(ResponseStatus.FailNotComplete, await LevelUp(2));
        await Change(player => player.User.Experience = 25);
        // 25 experience is enough for level 2, but asking for level 3 straight away is refused and
        // leaves the way to level 2 open.
        Assert.Equal(ResponseStatus.FailNotComplete, await LevelUp(3));
        Assert.Equal(ResponseStatus.Success, await LevelUp(2));
        await Change(player => Assert.Equal(2, player.User.Level));
    }
}
