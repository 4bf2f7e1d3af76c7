using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One offer, when the game starts for the first time on a day.</summary>
public sealed class TQSoloSalePackAlertPopup : PopupWindow, TQHudNotification
{
    const string SeenOnDay = "OfferSeenOnDay";

    readonly TQSalesPackCard salesPackCard = new() { Place = new(0, -8), Scale = 1.25f };
    Action? completion;

    public TQSoloSalePackAlertPopup(SalesPackageProto offer) : base("Special Offer", new(TQSalesPackCard.Wide * 1.25f + 56, TQSalesPackCard.High * 1.25f + 88))
    {
        salesPackProto = offer;
        Children.Add(salesPackCard);
    }

    public SalesPackageProto salesPackProto { get; }

    /// <summary>The player was not told today. The button in town leads to the offers at any time.</summary>
    public static bool IsNews => Preferences.GetInt(SeenOnDay) != Today;

    static int Today => (int)(TQUtil.timeNowMillis / TQUtil.MinToMilliseconds(24 * 60));

    public NotificationLocationType locationType => NotificationLocationType.FullScreen;
    public NotificationPriority priority => NotificationPriority.First;
    string TQHudNotification.Name => "Solo Sales Pack";

    public void Show(Action done)
    {
        completion = done;
        Preferences.Set(SeenOnDay, Today);
        TQAnalyticsManager.instance?.inAppLocation = "popup";
        TQAnalyticsManager.instance?.LogStartupPackShown();
        Open();
        salesPackCard.InitSalesPackCardWithProto(salesPackProto);
    }

    public void EndAbruptly() => TQPopupManager.instance.ClosePopupIfTop(Popup);

    // However it was closed. Whoever has bought it is thanked before the next notice comes.
    protected override void OnDisable()
    {
        base.OnDisable();
        salesPackCard.Reset();
        if (completion is not { } done) return;
        completion = null;
        UiRoot.Instance.Run(GoOn(done));
    }

    static IEnumerator<Wait> GoOn(Action done)
    {
        yield return Wait.Frame;
        yield return Wait.Until(static () => !TQIAPManager.IsDoingInApp && TQPopupManager.instance.topLayer == 0);
        done();
    }
}
