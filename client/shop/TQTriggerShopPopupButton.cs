using Com.Sorvik.Proto;
using Engine;
using BoosterPackType = Com.Sorvik.Proto.BoosterPackProto.Types.BoosterPackType;

namespace Brindlecove;

/// <summary>
/// The town's way to the claw machines, with a badge for the goes that cost nothing. Every other way into the shop leads through here, too:
/// <c>TQTriggerShopPopupButton.GotoShortCut(TQTriggerShopPopupButton.Button.FUNDS)</c>
/// </summary>
public sealed class TQTriggerShopPopupButton : Component, IClick, IUpdate
{
    public enum Button { FUNDS, MONSTERS, BUILDING }

    const string redBadge = "badgeicon", pinkBadge = "pinknotificationbubble", blueBadge = "bluenotificationbubble";

    public static TQTriggerShopPopupButton? Instance { get; private set; }

    public required TQBadge badge { get; init; }

    bool isDailyShown;

    /// <summary>Goes that cost nothing: the one of the day, or else those with a ticket for the better machine, or for the other.</summary>
    public static (int Count, bool IsUltimate) FreeSpins() =>
        TQGachaSpinner.hasFreeGachaSpin ? (1, false) : Tickets(BoosterPackType.Ultimate) is > 0 and var best ? (best, true) : (Tickets(BoosterPackType.Basic), false);

    /// <summary>Opens the shop at a tab.</summary>
    public static void GotoShortCut(Button tab) => ShopPage.OpenAt(tab);

    // Who is still being shown around has no use for the claw machines.
    public void OnClick() => GotoShortCut(TQTutorialManager.IsFirstRun ? Button.BUILDING : Button.MONSTERS);

    // The free go of the day comes while the player is in town, too.
    void IUpdate.Update()
    {
        if (TQGachaSpinner.hasFreeGachaSpin != isDailyShown) UpdateBadge();
    }

    public void UpdateBadge()
    {
        if (TQTutorialManager.IsOn) return;
        isDailyShown = TQGachaSpinner.hasFreeGachaSpin;
        var (count, isUltimate) = FreeSpins();
        badge.SpriteName = count == 0 ? redBadge : isUltimate ? pinkBadge : blueBadge;
        if (count > badge.notifications) badge.labelTween.PlayForward();
        badge.notifications = count;
    }

    protected override void OnCreate() => Instance = this;

    protected override void OnEnable() => UpdateBadge();

    protected override void Listen()
    {
        Hear(ref TQActionManager.Loading.OnBuildingsLoaded, UpdateBadge);
        Hear(ref TQActionManager.Scene.OnCity, UpdateBadge);
        Hear(ref TQActionManager.Gacha.OnPurchaseBoosterSucces, UpdateBadge);
        Hear(ref TQActionManager.Items.OnUserItemsUpdated, CountTickets);
    }

    void CountTickets(IEnumerable<UserItemProto> items) => UpdateBadge();

    static int Tickets(BoosterPackType type) =>
        TQDataManager.instance.GetAll<BoosterPackProto>().Values.LastOrDefault(machine => machine.Type == type) is { } machine ? TQWhiteboard.noOfFreeSpinsForBoosterPack(machine.BoosterPackId) : 0;
}
