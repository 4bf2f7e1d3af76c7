/*
 * Sets up the moments in which items, speed-ups, gifts or prizes are shown to the player. Each
 * page first makes a sample town or battle, then changes the state in the shared managers, then
 * opens the popup or screen, and returns the town or battle as its root. The order matters, since
 * the managers are reached through static instances. Town serves the pages that need a stock of
 * items.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>What the player is offered who does not want to wait, or lacks something.</summary>
static class ItemPages
{
    static Node Town()
    {
        var town = SampleTown.Make();
        // Pairs of item id and count; the counts differ, with single items among them.
        foreach (var (id, count) in new[] { (1, 3), (2, 1), (11, 2), (5, 1), (41, 3), (43, 1), (30, 1), (51, 2) }) TQItemManager.instance!.AddItem(id, count);
        return town;
    }

    [Page("SpeedUp")]
    public static Node SpeedUp()
    {
        var town = Town();
        // The start lies 900 seconds before now, so the wait appears as one already under way.
        TQItemManager.instance!.Init(new TQTimer(GameActionType.UpgradeStruct, "me", 1, TQUtil.timeNowMillis - 900_000, 2_200_000), () => { });
        return town;
    }

    [Page("MissingCash")]
    public static Node MissingCash()
    {
        var town = Town();
        // "Enough" appears only if the callback runs, which tells a payment that went through from
        // an offer to make up the lack.
        TQResourceManager.instance!.Spend(ResourceType.Cash, 55_000, () => TQActionManager.Popup.DisplayGreenError?.Invoke("Enough"));
        return town;
    }

    [Page("FillOil")]
    public static Node FillOil()
    {
        var town = Town();
        TQItemSelectionPopup.Instance.Init(ResourceType.Oil, 60_000, fillToMax: true);
        return town;
    }

    [Page("MoreTokens")]
    public static Node MoreTokens()
    {
        var town = Town();
        TQItemSelectionPopup.Instance.Init(ResourceType.GachaCredits, 50, fillToMax: false);
        return town;
    }

    [Page("Factory")]
    public static Node Factory()
    {
        var town = SamplePlayer.Make();
        // Ids below 3 get one piece and the others none, so the screen shows owned and missing
        // items together.
        foreach (var owned in BattleItemsManager.instance!.userBattleItems) owned.quantity = owned.battleItemId < 3 ? 1 : 0;
        TQGoonScreen.Open(GoonScreenMode.MAKE_ITEM);
        return town;
    }

    [Page("BattleItems")]
    public static Node InBattle()
    {
        var battle = BattlePages.Make([14, 3, 30], [(21, 5), (9, 4)]);
        BattleItemsManager.instance!.Init(SamplePlayer.Startup());
        // Must follow Init, which is given the sample startup: removing first would leave ids 3
        // and 8 to be loaded again.
        BattleItemsManager.instance.userBattleItems.RemoveAll(static owned => owned.battleItemId is 3 or 8);
        return battle;
    }

    [Page("MyItems")]
    public static Node MyItems()
    {
        var town = SamplePlayer.Make();
        ItemSelectionPopup.Instance.InitWithBattleItems();
        return town;
    }

    [Page("SecretGift")]
    public static Node SecretGift()
    {
        var town = SamplePlayer.Make();
        // The town's interface is added before the gift is loaded, so it is in the tree by then.
        town.Children.Add(new Panel { Name = "TownUi", Children = { TownHud.Make() } }.Node);
        // A last collection at 1 and a wait of 1 second lie far in the past, so the gift is
        // already due.
        var startup = new StartupResponseProto { Sender = new() { LastSecretGiftCollectTime = 1 } };
        startup.Gifts.Add(new UserSecretGiftProto { SecsTillCollection = 1, Reward = new() { Typ = RewardProto.Types.RewardType.Item, StaticDataId = 1, Amt = 2 } });
        TQItemManager.instance!.Init(startup);
        return town;
    }

    [Page("Prize")]
    public static Node Prize()
    {
        var town = SamplePlayer.Make();
        new TQItemPopup().OpenWithItemProto(new BoosterItemProto { Reward = new() { Typ = RewardProto.Types.RewardType.Oil, Amt = 1500 } });
        return town;
    }
}
