/*
 * Fills a tappable bar with the picture, title and remaining time of an event. Init writes
 * everything from the event and the state of the laboratory. From OnEnable on, Follow looks once a
 * second: it passes a new event of the same type to Init, or else calls the local Refresh, which
 * runs Init again with the old one. Both the countdown and the unlocking thus come through Init.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Advertises an event at the foot of the Zindle screen; a tap leads to its page.</summary>
public sealed class TQBarEvent : Button
{
    readonly Sprite character = new() { Left = 22, Bottom = 6, Height = 72 }, tag = new() { Left = 112, Size = new(330, 42) }, timer = new() { Right = 24, Size = new(236, 38) };
    readonly Label eventName = new("", Styles.White(24)) { Place = new(0, 1), Width = 270 }, timeLeft = new("", Styles.White(20)) { Place = new(12, 1), Width = 184 };
    readonly Label requirements = new($"Needs Laboratory Level {TQEventManager.REQ_LVL}", Styles.White(20)) { Right = 40, Pivot = Pivots.Right };
    PersistentEventProto? shown;

    public TQBarEvent()
    {
        Name = "EventBar";
        OnClick = static () =>
        {
            if (TQEventManager.CheckLaboratory()) TQGoonScreen.instance?.EnterEventScreen();
        };
        tag.Children.Add(eventName);
        timer.Children.Add(timeLeft);
        foreach (var part in (Widget[])[tag, character, timer, requirements]) Children.Add(part);
    }

    public void Init(PersistentEventProto running)
    {
        shown = running;
        var isOpen = TQEventManager.IsUnlocked;
        // A locked bar is grey whatever the element, and the line with the needed level takes the
        // place of the timer.
        var look = isOpen ? running.Look : "grey";
        (NormalSprite, tag.SpriteName, timer.SpriteName) = ($"{look}eventbg", $"{look}eventtag", $"{running.Look}eventtimer");
        eventName.Text = running.Title;
        character.SpriteName = isOpen ? running.Character : "greyViziRer";
        (timer.Active, requirements.Active) = (isOpen, !isOpen);
        // Without a manager the rest counts as zero, and the time until the event's end is shown.
        var rest = TQEventManager.instance?.GetRemainingCoolDown(running) ?? 0;
        timeLeft.Text = rest > 0 ? $"Reenter: {TQUtil.TimeStringShort(rest)}" : TQEventManager.TimeLeft(running);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // The lambda reads the field at each look, so a later Init is noticed. Before the first
        // Init it gives null, and Refresh does nothing.
        Run(TQEventManager.Follow(() => shown, Init, Refresh));

        // The laboratory may have been finished meanwhile.
        void Refresh()
        {
            if (shown is not null) Init(shown);
        }
    }
}
