using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.App;

/// <summary>What the player is offered who does not want to wait, or lacks something.</summary>
static class ItemPages
{
    static Node Town()
    {
        var town = SampleTown.Make();
        foreach (var (id, count) in new[] { (1, 3), (2, 1), (11, 2), (5, 1), (41, 3), (43, 1), (30, 1), (51, 2) }) TQItemManager.instance!.AddItem(id, count);
        return town;
    }

    [Page("SpeedUp")]
    public static Node SpeedUp()
    {
        var town = Town();
        TQItemManager.instance!.Init(GameActionType.UpgradeStruct, new TQTimer(GameActionType.UpgradeStruct, "me", 1, TQUtil.timeNowMillis - 900_000, 2_200_000), "me", null, () => { });
        return town;
    }

    [Page("MissingCash")]
    public static Node MissingCash()
    {
        var town = Town();
        TQResourceManager.instance!.Spend(ResourceType.Cash, 55_000, () => TQActionManager.Popup.DisplayGreenError?.Invoke("Enough"));
        return town;
    }

    [Page("FillOil")]
    public static Node FillOil()
    {
        var town = Town();
        TQItemSelectionPopup.Instance.Init(ResourceType.Oil, 60_000, fillToMax: true, "", null, null, null);
        return town;
    }

    [Page("MoreTokens")]
    public static Node MoreTokens()
    {
        var town = Town();
        TQItemSelectionPopup.Instance.Init(ResourceType.GachaCredits, 50, fillToMax: false, "", null, null, null);
        return town;
    }
}
