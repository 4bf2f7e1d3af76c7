/*
 * Breaks the connection at one chosen request, reconnects, and compares what the player owns
 * before and after. The table deeds holds the request, the action that leads to it, and the
 * expected change in words. Each row runs through Cut twice: first the request is lost, then only
 * its answer. Begin puts the same belongings into the server and reloads, so that the differences
 * come out the same each time. Belongings turns everything that matters into named numbers, which
 * Cut subtracts and writes out.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using static Com.Sorvik.Proto.EventProtocolRequest;

namespace Brindlecove.Tests.Items;

/// <summary>The connection breaks while the server is asked for something that has to do with items: nothing is lost, and nothing paid or given twice.</summary>
public class LostConnectionTests : TownGame
{
    /// <summary>
    /// Items and battle items are numbered separately, so ShortNap and Plaster can both be 1.
    /// </summary>
    const int ShortNap = 1, CoffeeBreak = 2, PicnicBasket = 30, PocketMoney = 41, HandfulOfTokens = 51, Plaster = 1, Soup = 2, FizzyTonic = 3, SoupRecipe = 1301;

    static BattleItemsManager Factory => BattleItemsManager.instance!;

    /// <summary>What is asked, what the player does for it, and what has changed afterwards: when the request was lost, and when only the answer was.</summary>
    static readonly (EventProtocolRequest Code, Action Deed, string Lost, string Done)[] deeds =
    [
        (CTradeItemForSpeedUpsEvent, () => SpeedUp("Short Nap/Use"), "", "Short Nap -1, minutes -5"),
        (CTradeItemForSpeedUpsEvent, () => SpeedUp("Coffee Break/(g) 3", "GenericPopup/3"), "", "gems -3, minutes -15"),
        (CTradeItemForResourcesEvent, FillVault, "", "Pocket Money -1, cash +1000"),
        (CTradeItemForResourcesEvent, FillPurse, "", "Handful of Tokens -1, tokens +5"),
        (CTradeItemForResourcesEvent, BuyWithToken, "", "Meadow Picnic Basket -1, cash +2000"),
        (CCreateBattleItemEvent, BuyWithToken, "Meadow Picnic Basket -1, cash +2000", "Meadow Picnic Basket -1, cash -500, minutes +8, queued +1"),
        (CRedeemSecretGiftEvent, () => TQItemManager.instance!.DoRedeemSecretGift(null), "", "Short Nap +2, gifts -1"),
        (CCreateBattleItemEvent, () => ChangeQueue(() => Factory.BuyBattleItem(Kind(Plaster))), "", "cash -300, minutes +2, queued +1"),
        (CCreateBattleItemEvent, () => ChangeQueue(() => Factory.removeBattleQueueObject(Factory.battleItemQueue[1])), "", "cash +300, minutes -2, queued -1"),
        (CRemoveUserItemUsedEvent, () => Factory.removeBattleQueueObject(Factory.battleItemQueue[0]), "", ""),
        (CCompleteBattleItemEvent, () => Factory.SpeedUpBattleItemQueueWithGems(), "", "Fizzy Tonic +1, Plaster +1, gems -5, minutes -27, queued -2"),
        (CDiscardBattleItemEvent, UsePlaster, "", "Plaster -1"),
        (CUpdateUserCurrencyEvent, () => TQResourceManager.instance!.TrySendUpdateUserCurrencySpend(0, 0, 3, "Purchased in battle"), "", "gems -3"),
    ];

    [Fact]
    public void Whatever_is_asked_happens_once_or_not_at_all()
    {
        // The request code stands on both sides of the comparisons, so that a failure tells which
        // row it was.
        foreach (var (code, deed, lost, done) in deeds)
        {
            Begin();
            Assert.Equal((code, lost), (code, Cut(code, deed, isLost: true)));
            // A lost request mostly changes nothing, and the second run can go on from the same
            // state. Where something did change, the player has to be set up again first.
            if (lost != "") Begin();
            Assert.Equal((code, done), (code, Cut(code, deed, isLost: false)));
        }
    }

    /// <summary>Does something while the connection breaks, comes back, and tells what has changed.</summary>
    string Cut(EventProtocolRequest code, Action deed, bool isLost)
    {
        var before = Belongings();
        // Set before the deed, because the deed itself sends the request at which the connection
        // breaks.
        Server.Faults.Disconnect(code, isLost);
        deed();
        Robot.Tap("Reconnect");
        AwaitLoading();
        // Makes sure the client has the server's numbers before they are read, not its own
        // guesses.
        Hear();
        var after = Belongings();
        // Takes the names of both sides, so that something wholly used up or newly gained counts
        // from or to zero. Ordinal order puts capitals first: "Plaster -1" comes before "gems -5".
        // What has not changed is left out, so no change at all gives an empty text.
        return string.Join(", ", from name in after.Keys.Union(before.Keys).Order(StringComparer.Ordinal)
            let change = after.GetValueOrDefault(name) - before.GetValueOrDefault(name)
            where change != 0
            select $"{name} {change:+0;-0}");
    }

    /// <summary>The server tells the wallet anew, as it does after every change.</summary>
    void Hear()
    {
        var (me, isTold) = (TQWhiteboard.localMup!.UserUuid, false);
        // Listens before the server speaks, so the message cannot be missed.
        TQActionManager.ResponseHandlers.OnUpdateUserClient += _ => isTold = true;
        Server.Do(turn => turn.Tell(turn.PlayerOf(me))).Wait();
        Robot.Wait(() => isTold, "the wallet");
        AwaitAnswers();
    }

    /// <summary>A player with a bit of everything, the same every time. The vault holds 2,500.</summary>
    void Begin()
    {
        var me = TQWhiteboard.localMup!.UserUuid;
        // Runs many times on the same player, so lists are cleared before they are filled. The
        // last gift was collected ten minutes ago: the first one here needs five minutes and is
        // ready, the next needs fifteen and is not, which makes "gifts -1" after collecting.
        Server.Do(turn =>
        {
            var player = turn.PlayerOf(me);
            (player.User.Cash, player.User.Gems, player.User.LastSecretGiftCollectTime) = (1500, 100, turn.Now - 600_000);
            player.Items.Gifts[0].Reward = new() { Typ = RewardProto.Types.RewardType.Item, StaticDataId = ShortNap, Amt = 2 };
            (player.Items.Gifts[0].SecsTillCollection, player.Items.Gifts[1].SecsTillCollection) = (300, 900);
            player.Items.UserItems.Clear();
            // There are no Coffee Breaks, so that one has to be bought with gems. Pocket Money
            // takes the 1500 Cash to 2500, just what the vault holds.
            foreach (var (id, count) in new[] { (ShortNap, 3), (CoffeeBreak, 0), (PicnicBasket, 1), (PocketMoney, 2), (HandfulOfTokens, 1) }) player.Items.UserItems.Add(new UserItemProto { ItemId = id, Quantity = count });
            player.Items.ItemsInUse.Clear();
            player.Items.ItemsInUse.Add(new UserItemUsageProto { UsageUuid = "nap", ItemId = ShortNap, UserDataUuid = "1", ActionType = GameActionType.CreateBattleItem, TimeOfEntry = turn.Now });
            // The works and the recipe stay from one round to the next; adding them again would
            // double them.
            if (player.Town.OwnerNormStructs.All(building => building.UserStructUuid != "works"))
            {
                player.Town.OwnerNormStructs.Add(new FullUserStructureProto { UserStructUuid = "works", UserUuid = me, StructId = 1400, IsComplete = true, PurchaseTime = turn.Now, Coordinates = new() { X = 1, Y = 1 } });
                player.Research.UserResearchs.Add(new UserResearchProto { UserResearchUuid = "soup", UserUuid = me, ResearchId = SoupRecipe, Complete = true });
            }
            player.BattleItems.BattleItemQueue.Clear();
            player.BattleItems.BattleItemQueue.Add(new BattleItemQueueForUserProto { Priority = 1, UserUuid = me, BattleItemId = FizzyTonic, ExpectedStartTime = turn.Now });
            player.BattleItems.BattleItemQueue.Add(new BattleItemQueueForUserProto { Priority = 2, UserUuid = me, BattleItemId = Plaster, ExpectedStartTime = turn.Now + 25 * 60_000 });
            player.BattleItems.BattleItem.Clear();
            player.BattleItems.BattleItem.Add(new UserBattleItemProto { UserUuid = me, BattleItemId = Plaster, Quantity = 1 });
        }).Wait();
        // Nothing of the above has reached the client yet; loading anew brings it over.
        ZIVLoader.instance!.LogoutAndReload();
        AwaitLoading();
    }

    static Dictionary<string, int> Belongings()
    {
        // Minutes are rounded, so the seconds spent on reconnecting do not show as a change.
        // Without a timer the queue is empty and counts as 0.
        var all = new Dictionary<string, int>
        {
            ["cash"] = Cash, ["gems"] = Gems, ["tokens"] = TQResourceManager.resources[ResourceType.GachaCredits], ["queued"] = Factory.battleItemQueue.Count, ["minutes"] = (int)Math.Round((Factory.battleItemTimer?.timeLeft ?? 0) / 60_000f),
            ["gifts"] = TQItemManager.instance!.CanGiftBeRedeemed ? 1 : 0,
        };
        foreach (var owned in TQItemManager.instance.currUserItems.Values) all[TQDataManager.instance.Get<ItemProto>(owned.ItemId)!.Name] = TQItemManager.instance.GetUsableCount(owned.ItemId);
        foreach (var owned in Factory.userBattleItems) all[owned.staticBattleItem!.Name] = owned.quantity;
        return all;
    }

    static BattleItemProto Kind(int id) => TQDataManager.instance.Get<BattleItemProto>(id)!;

    /// <summary>
    /// The second button is for what costs gems, where a popup asks before they are spent.
    /// </summary>
    static void SpeedUp(string button, string? agree = null)
    {
        Factory.SpeedUpCurrentBattleItemQueue();
        Robot.Tap(button);
        if (agree is not null) Robot.Tap(agree);
    }

    static void FillVault()
    {
        TQItemSelectionPopup.Instance.Init(ResourceType.Cash, 0, fillToMax: true);
        Robot.Tap("Pocket Money/Use");
    }

    static void FillPurse()
    {
        TQItemSelectionPopup.Instance.Init(ResourceType.GachaCredits, 0, fillToMax: false);
        Robot.Tap("Handful of Tokens/Use");
    }

    /// <summary>
    /// Soup costs 2500 and there are only 1500, so ordering it opens the offer of items. Using the
    /// basket closes the gap, and the order then goes on by itself.
    /// </summary>
    static void BuyWithToken()
    {
        Factory.BuyBattleItem(Kind(Soup));
        Robot.Tap("Meadow Picnic Basket/Use");
    }

    /// <summary>
    /// A change to the queue stays with the client until it is sent. Sending at once makes the
    /// request go out while the connection is set to break.
    /// </summary>
    static void ChangeQueue(Action change)
    {
        change();
        Factory.sendBattleItemQueueMessage();
    }

    /// <summary>
    /// Like ChangeQueue: the use is counted on the client first, and the second call tells the
    /// server.
    /// </summary>
    static void UsePlaster()
    {
        Factory.UpdateBattleItemQuantity(Plaster);
        Factory.sendDiscardBattleItemsMessage();
    }
}
