/*
 * Stands a town from SamplePlayer.Make up first and then opens a claw machine, the reveal of won
 * Zindles or the shop over it. The town has to come first because the steps after it lean on
 * shared state: the machine is looked up in TQDataManager, and OpenStore writes to
 * TQWhiteboard.localUser.
 */
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>The shop and the claw machines, for somebody who has played for some weeks.</summary>
static class ShopPages
{
    [Page("Claw", 2)]
    [Page("ClawBasic", 1)]
    static Node Claw(int machine)
    {
        var town = SamplePlayer.Make();
        TQGachaScreen.Instance.Open(TQDataManager.instance.Get<BoosterPackProto>(machine));
        return town;
    }

    [Page("Reveal", 30)]
    [Page("RevealMany", 30, 2, 14, 69, 5, 8, 11, 17, 20, 23, 26)]
    static Node Reveal(params int[] kinds)
    {
        var town = SamplePlayer.Make();
        // Kind 69 is marked incomplete, so RevealMany has one such Zindle among finished ones.
        new TQGachaReveal().Show([.. kinds.Select(kind => new FullUserMonsterProto { UserMonsterUuid = $"won {kind}", MonsterId = kind, IsComplete = kind != 69, CurrentLvl = 1 })], kinds.Length > 1);
        return town;
    }

    [Page("ShopFunds", TQTriggerShopPopupButton.Button.FUNDS)]
    [Page("ShopGrabs", TQTriggerShopPopupButton.Button.MONSTERS)]
    static Node Shop(TQTriggerShopPopupButton.Button tab)
    {
        var town = SamplePlayer.Make();
        OpenStore();
        ShopPage.OpenAt(tab);
        return town;
    }

    static void OpenStore()
    {
        TQWhiteboard.localUser!.CreateTime = TQUtil.timeNowMillis;
        // Copies the offers to give them an id and an end here; the ends lie 100,000,000 ms, about
        // 28 hours, apart, counted from now.
        TQWhiteboard.SalesPackageList = [.. Content.Load(ServerOptions.ShippedContent).Own.SalesPackages.Select((offer, i) => new SalesPackageProto(offer) { Uuid = $"{i}", TimeEnd = TQUtil.timeNowMillis + i * 100_000_000L })];
        TQIAPManager.Billing = new PlayMoneyStore();
        TQIAPManager.RequestProductData(TQWhiteboard.InAppProductList!);
    }
}
