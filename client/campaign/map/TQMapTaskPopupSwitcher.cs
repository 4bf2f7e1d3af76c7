/*
 * Keeps two level popups and the events in one place beside the map and shows at most one of them
 * as current. A tap on a level arrives through the map's click event, fills the popup that is not
 * current and hands it to Show. Show records the new state, tells Covers, and slides the others
 * out and the new one in.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The room beside the map: two popups take turns, so that one slides out while the other slides in.</summary>
public sealed class TQMapTaskPopupSwitcher : Widget
{
    public enum Popup { NONE, A, B, EVO, ENHANCE }

    const float SlideSeconds = 0.3f;

    public TQMapTaskPopupSwitcher()
    {
        (Right, Top, Bottom) = (0, MapPopup.Head, 0);
        foreach (var popup in All)
        {
            popup.Active = false;
            Children.Add(popup);
        }
        mapTaskA.OnClose = mapTaskB.OnClose = events.OnClose = Close;
    }

    IEnumerable<Widget> All => [mapTaskA, mapTaskB, events];

    public TQMapTaskPopup mapTaskA { get; } = new();
    public TQMapTaskPopup mapTaskB { get; } = new();

    /// <summary>Today's events.</summary>
    public TQFeederUI events { get; } = new();

    public Popup curPopup { get; private set; }

    public Popup GetActivePopup() => curPopup;

    /// <summary>The level that is open.</summary>
    public TQMapTaskPopup? Shown => curPopup switch { Popup.A => mapTaskA, Popup.B => mapTaskB, _ => null };

    public void clickedMapTask(TaskMapElementProto task, TQMapTaskButton.TaskStatusType status)
    {
        // From A comes B, and from anything else comes A, so taps in a row give A, B, A. The popup
        // in view is never refilled while it slides out.
        var comes = curPopup == Popup.A ? mapTaskB : mapTaskA;
        comes.init(task, status);
        Show(comes, curPopup == Popup.A ? Popup.B : Popup.A);
    }

    public void ShowEvents()
    {
        if (curPopup != Popup.EVO) Show(events, Popup.EVO);
    }

    public void Close() => Show(null, Popup.NONE);

    /// <summary>Hears whether something is shown.</summary>
    public Action<bool>? Covers { get; set; }

    void Show(Widget? comes, Popup popup)
    {
        curPopup = popup;
        Covers?.Invoke(comes is not null);
        foreach (var other in All)
            if (other != comes) Slide(other, isIn: false);
        if (comes is not null) Slide(comes, isIn: true);
    }

    protected override void Listen() => Hear(ref TQActionManager.Map.OnMapTaskClicked, clickedMapTask);

    protected override void OnDisable()
    {
        base.OnDisable();
        // Slides are cut short and all is hidden at once, so the next opening starts from NONE
        // with popup A.
        curPopup = Popup.NONE;
        foreach (var popup in All)
        {
            popup.Node.StopTweens();
            popup.Active = false;
        }
    }

    static void Slide(Widget popup, bool isIn)
    {
        if (!isIn && !popup.Active) return;
        var away = new System.Numerics.Vector2(MapPopup.Room + 40, 0);
        if (isIn)
        {
            // The popup may still be on its way out from an earlier tap, and the end of that slide
            // would switch it off again while it is shown.
            popup.Node.StopTweens();
            (popup.Active, popup.Place) = (true, away);
        }
        var slide = popup.Node.MoveTo(isIn ? default : away, SlideSeconds).With(isIn ? Ease.OutBack : Ease.InQuad);
        // It is switched off only after the slide, or nobody would see it leave.
        if (!isIn) slide.Then(() => popup.Active = false);
    }
}
