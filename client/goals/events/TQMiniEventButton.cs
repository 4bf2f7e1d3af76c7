/*
 * Keeps the town's event button up to date: its picture comes from the current event, and its text
 * alternates between a call and the time left. Make creates the component and its button together
 * and ties them to each other, which must be done before ShowEventText runs, since that speaks
 * through button. PopulateButton runs on enabling and again when an event becomes available.
 */
using Engine;

namespace Brindlecove;

/// <summary>The button of the event in the town. It tells in turns that there is one and how long it goes on, and hops when it does.</summary>
public sealed class TQMiniEventButton : Component
{
    const int DelayBetweenAnimationLoops = 5, Called = 3;

    public static TQMiniEventButton? instance;

    readonly Sprite icon = new() { Size = new(68, 68) };
    ColumnButton button = null!;
    string shown = "";

    public static ColumnButton Make()
    {
        var (events, icon) = (new TQMiniEventButton(), new Widget { Size = new(68, 68) });
        icon.Children.Add(events.icon);
        return events.button = new ColumnButton("MiniEvent", icon) { Components = { events }, OnClick = events.OnMiniEventButtonTap };
    }

    /// <summary>Shows the event.</summary>
    public void OnMiniEventButtonTap() => TQMiniEventPopup.ShowPopup();

    protected override void OnCreate() => instance = this;

    protected override void Listen() => Hear(ref TQActionManager.MiniEvent.OnMiniEventAvailable, PopulateButton);

    protected override void OnEnable()
    {
        PopulateButton();
        Run(ShowEventText());
    }

    void PopulateButton()
    {
        var picture = TQUtil.StripExtensions(TQMiniEventManager.instance?.miniEventProto?.MiniEvent.Icon ?? "");
        // Without an event the name is empty and the last picture stays. A picture already shown
        // is not asked for again.
        if (picture.Length == 0 || picture == shown) return;
        shown = picture;
        TQSpriteUtil.instance?.SetSprite(picture, picture, icon, dontMakePixelPerfect: true);
    }

    IEnumerator<Wait> ShowEventText()
    {
        while (true)
        {
            // The hop runs beside the text and is not waited for.
            Run(Hop(icon.Node));
            yield return Wait.For(button.Tell(static () => TQMiniEventManager.instance is { HasEventEnded: false } ? "EVENT!" : "ENDED", Called));
            // A missing manager or an empty time reads as ENDED.
            yield return Wait.For(button.Tell(static () => TQMiniEventManager.instance?.TimeLeftString is { Length: > 0 } left ? left : "ENDED", DelayBetweenAnimationLoops));
        }
    }

    /// <summary>Draws the eye: the picture rocks, and hops.</summary>
    public static IEnumerator<Wait> Hop(Node picture)
    {
        yield return picture.TurnTo(-10, 0.12f);
        yield return picture.TurnTo(10, 0.2f);
        // Turning back to 0 leaves the picture upright for the next round.
        yield return picture.TurnTo(0, 0.16f).With(Ease.OutBack);
        yield return picture.Jump(10, 0.28f);
        yield return picture.Jump(5, 0.2f);
    }
}
