/*
 * Shows one of three states of an event: locked by the laboratory, resting after a visit, or free
 * to enter. Init stores the event, hands its task to the taskable behind the button and calls
 * Refresh. Refresh works out the state anew from TQEventManager, so the owner has to call it again
 * and again to keep the countdown moving.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>How long an event still runs, and the way into it. While the player rests from it: how long, and what it costs to enter at once. Before that: what opens it.</summary>
public sealed class EventEntry : Widget
{
    readonly Label timeLabel = new("", Styles.White(22)) { Top = 0, Width = 200 }, time = new("", Styles.White(22)) { Place = new(12, 1), Width = 128 };
    readonly Sprite timer = new() { Top = 30, Size = new(184, 40) };
    readonly MenuButton enterButton = new("green", "Enter") { Bottom = 0, Size = new(200, 72), Style = Styles.White(32) };
    readonly TQTaskable taskable = new() { isEvent = true };
    PersistentEventProto? shown;

    public EventEntry()
    {
        Size = new(200, 162);
        timer.Children.Add(time);
        enterButton.Components.Add(taskable);
        enterButton.OnClick = () =>
        {
            // CheckLaboratory shows its own banner when it refuses, so nothing more is needed
            // here.
            if (TQEventManager.CheckLaboratory()) taskable.OnClick();
        };
        foreach (var part in (Widget[])[timeLabel, timer, enterButton]) Children.Add(part);
    }

    public void Init(PersistentEventProto running)
    {
        // Set before Refresh, which returns at once while no event is stored.
        shown = running;
        taskable.Init(TQDataManager.instance.Get<FullTaskProto>(running.TaskId)!, running.EventId);
        timer.SpriteName = $"{running.Look}eventtimer";
        Refresh();
    }

    public void Refresh()
    {
        if (shown is null || TQEventManager.instance is not { } events) return;
        var (rest, price, isOpen) = (events.GetRemainingCoolDown(shown), events.PriceToEnter(shown), TQEventManager.IsUnlocked);
        // A locked entry hides the timer, so this line then moves down to 54 and turns red.
        timeLabel.Text = !isOpen ? $"Needs Laboratory Level {TQEventManager.REQ_LVL}" : rest > 0 ? "REENTER IN:" : "ENDS IN:";
        (timeLabel.Style, timeLabel.Top) = isOpen ? (Styles.White(22), 0) : (Styles.Dark(22).In(Styles.Red), 54);
        timer.Active = isOpen;
        time.Text = rest > 0 ? TQUtil.TimeStringShort(rest) : TQEventManager.TimeLeft(shown);
        enterButton.Tone = !isOpen ? "grey" : rest > 0 ? "purple" : "green";
        enterButton.Icon = !isOpen ? "icon-lock" : price > 0 ? "gemicon" : "";
        // The price goes first. A rest that still runs but costs nothing reads "Free!", and
        // without a rest or a price it is "Enter".
        enterButton.Text = price > 0 ? $"{price}" : rest > 0 ? "Free!" : "Enter";
    }
}
