/*
 * Shows the running event of one type beside the map, with a button that swaps to the other type.
 * Init looks the event up and fills the popup, or shows a locked banner if none runs. Opening the
 * popup and swapping call Init at once; after that Count compares once a second and calls Init
 * only if the event has changed. Otherwise it refreshes just the entry.
 */
using Com.Sorvik.Proto;
using Engine;
using EventType = Com.Sorvik.Proto.PersistentEventProto.Types.EventType;

namespace Brindlecove;

/// <summary>Today's two events beside the map, one at a time.</summary>
public sealed class TQFeederUI : MapPopup
{
    readonly Label eventName = new("", Styles.White(28)) { Left = 40, Top = 22, Width = 290, Align = TextAlign.Left, Pivot = Pivots.TopLeft }, note = new("", Styles.Body) { Top = 350, Width = 340, Wraps = true, Align = TextAlign.Center };
    readonly EventEntry entry = new() { Bottom = 24 };
    readonly IconButton swapButton = new("swapicon") { Name = "SwapEvent", Right = 44, Top = 278 };
    EventType currEventType = EventType.Evolution;
    PersistentEventProto? shown;

    public TQFeederUI()
    {
        swapButton.OnClick = SwitchEventType;
        Make(eventName, note, entry, swapButton);
    }

    public void SwitchEventType()
    {
        currEventType = currEventType == EventType.Evolution ? EventType.Enhance : EventType.Evolution;
        // Called directly, so that the swap doesn't wait for the next second.
        Init();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // The popup opens with the Enhance event, even if the other one was shown when it was
        // closed.
        currEventType = EventType.Enhance;
        Init();
        Run(Count());
    }

    void Init()
    {
        shown = TQEventManager.instance?.GetActiveEvent(currEventType);
        banner.SpriteName = shown is null ? "lockeddailylab" : $"{shown.Look}dailylab";
        eventName.Text = shown?.Title ?? "No event right now";
        figure.Active = shown is not null;
        if (shown?.Prize is { } kind) figure.Show(kind);
        note.Text = currEventType == EventType.Enhance ? "Cakes are the best food there is for Zindles." : "Scientists help Zindles to evolve.";
        entry.Active = shown is not null;
        // The entry takes no null. Without an event it is only made inactive.
        if (shown is not null) entry.Init(shown);
    }

    // At midnight another event takes its place.
    IEnumerator<Wait> Count()
    {
        while (true)
        {
            // Init has just run in OnEnable, so the first look can wait a second.
            yield return Wait.Seconds(1);
            // Null counts here too: an event that ends without a successor brings the locked
            // banner, and one that begins replaces it.
            if (TQEventManager.instance?.GetActiveEvent(currEventType) != shown) Init();
            else entry.Refresh();
        }
    }
}
