/*
 * Offers the event that belongs to a page on a bar below it, and slides a page about that event in
 * and out. CheckEventBarAction gets the event from EventFor and hands it to both the bar and the
 * event page, so EnterEventScreen has nothing left to load. The event page never becomes
 * currentScreenComponent; that field keeps the page to return to.
 */
using Com.Sorvik.Proto;
using Engine;
using EventType = Com.Sorvik.Proto.PersistentEventProto.Types.EventType;

namespace Brindlecove;

// The bar that advertises the running event of a laboratory or an evolution chamber, and the page behind it.
public sealed partial class TQGoonScreen
{
    const float EventBarRoom = 78;

    readonly TQBarEvent barEvent = new() { Left = 16, Right = 16, Bottom = 10, Height = EventBarRoom - 14, Alpha = 0, Active = false };
    readonly TQEventScreen eventScreen = new();

    /// <summary>The name of the event, over its pages.</summary>
    public Label topEventTitle { get; } = new("", Styles.Title) { Left = 96, Top = 14, Pivot = Pivots.Left, Alpha = 0 };

    public void EnterEventScreen()
    {
        Slide(Holder(eventScreen), Holder(currentScreenComponent!), 1);
        HideEventBar();
        TopFadeOut();
        ShowBack(true);
        topEventTitle.Node.FadeTo(1, SlideSeconds);
    }

    /// <summary>A page back.</summary>
    public void ExitEventScreen()
    {
        // The event page is tested first, as currentScreenComponent still names the page it
        // covers. Otherwise this is the way back from an inner page.
        if (Holder(eventScreen).Active)
        {
            Slide(Holder(currentScreenComponent!), Holder(eventScreen), -1);
            topEventTitle.Node.FadeTo(0, SlideSeconds);
            ShowBack(false);
            TopFadeIn();
            CheckEventBarAction(currScreen);
        }
        else if (currentScreenComponent is TQDoEvolveScreen evolution) evolution.Back();
        else DoShiftLeft(doIcon: true);
    }

    /// <summary>Shows the bar on the pages that have an event now.</summary>
    public void CheckEventBarAction(GoonScreenMode nextScreen)
    {
        if (EventFor(nextScreen) is not { } running)
        {
            HideEventBar();
            return;
        }
        // Not the last word in Init and Shift: both call CheckIfBackButtonShouldBeActive
        // afterwards, which decides again.
        ShowBack(false);
        barEvent.Init(running);
        eventScreen.Init(running);
        barEvent.Active = true;
        barEvent.Node.FadeTo(1, SlideSeconds);
        pages.Bottom = EventBarRoom;
    }

    static PersistentEventProto? EventFor(GoonScreenMode screen)
    {
        var wanted = screen switch
        {
            GoonScreenMode.PICK_ENHANCE => EventType.Enhance,
            GoonScreenMode.DO_ENHANCE when TQEnhancementManager.instance is { hasEnhancement: true } => EventType.Enhance,
            GoonScreenMode.PICK_EVOLVE => EventType.Evolution,
            _ => EventType.DummyEventtype,
        };
        return wanted == EventType.DummyEventtype ? null : TQEventManager.instance?.GetActiveEvent(wanted);
    }

    void ResetEvents()
    {
        // Running fades are stopped first, or they could go on changing the alpha values set here.
        barEvent.Node.StopTweens();
        (barEvent.Alpha, barEvent.Active, pages.Bottom) = (0, false, 0);
        Holder(eventScreen).Active = false;
        topEventTitle.Node.StopTweens();
        topEventTitle.Alpha = 0;
    }

    void HideEventBar()
    {
        // The pages get their room back at once; the bar turns inactive when its fade ends.
        pages.Bottom = 0;
        if (barEvent.Active) barEvent.Node.FadeTo(0, SlideSeconds).Then(() => barEvent.Active = false);
    }

    void ShowBack(bool on) => backButton.Active = on;
}
