/*
 * Shows one sales pack in an enlarged card as a step of the start, and calls done when the next
 * step may follow. Show skips an offer that has left the list, and otherwise fills the card, which
 * OnDisable empties again. After the window, GoOn holds done back until no purchase runs and no
 * other window is open.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One offer, when the game starts.</summary>
public sealed class TQSoloSalePackAlertPopup : NoticeWindow
{
    readonly TQSalesPackCard salesPackCard = new() { Place = new(0, -8), Scale = 1.25f };

    public TQSoloSalePackAlertPopup(SalesPackageProto offer) : base("Solo Sales Pack", "Special Offer", new(TQSalesPackCard.Wide * 1.25f + 56, TQSalesPackCard.High * 1.25f + 88))
    {
        salesPackProto = offer;
        Children.Add(salesPackCard);
    }

    public SalesPackageProto salesPackProto { get; }

    public override void Show(Action done)
    {
        // Paid for before the start, it has been handed out since.
        if (!TQWhiteboard.SalesPackageList.Contains(salesPackProto))
        {
            // The caller waits for done, so a skipped offer has to report at once, or the start
            // would stop here.
            done();
            return;
        }
        TQAnalyticsManager.instance?.inAppLocation = "popup";
        TQAnalyticsManager.instance?.LogStartupPackShown();
        base.Show(done);
        salesPackCard.InitSalesPackCardWithProto(salesPackProto);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        salesPackCard.Reset();
    }

    // Whoever has bought it is thanked first.
    protected override void GoOn(Action done) => UiRoot.Instance.Run(AfterThanks(done));

    /// <summary>
    /// UiRoot runs this, not the window, so the wait does not depend on a window that is being
    /// left.
    /// </summary>
    static IEnumerator<Wait> AfterThanks(Action done)
    {
        yield return Wait.Frame;
        // Both must hold in the same moment: a purchase may be over while its window is still
        // open.
        yield return Wait.Until(static () => !TQIAPManager.IsDoingInApp && TQPopupManager.instance.topLayer == 0);
        done();
    }
}
