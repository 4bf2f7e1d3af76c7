/*
 * Shows the mini event in a sheet with two tabs and keeps it in step with TQMiniEventManager.
 * ShowPopup builds the window on first use and reopens the same one later. Enabling it, like the
 * manager's event notices, leads to MiniEventUpdated, which hands the record and the points to
 * both sections. A routine begun in OnEnable refreshes the time left once a second, since no
 * notice comes for a passing second.
 */
using Engine;

namespace Brindlecove;

/// <summary>The event: what it gives on one tab, and what earns points on the other.</summary>
public sealed class TQMiniEventPopup : SheetWindow
{
    const int EventTab = 0, EarnPointsTab = 1;

    /// <summary>The one there is, once it has been opened.</summary>
    public static TQMiniEventPopup? instance { get; private set; }

    /// <summary>
    /// A reset of the game state drops the window, so the next ShowPopup builds a new one with
    /// shownEvent back at 0.
    /// </summary>
    static TQMiniEventPopup() => GameState.Resetting += static () => instance = null;

    readonly MiniEventDetailsSection EventDetailsSection = new();
    readonly MiniEventPointsSection EventPointsSection = new();
    readonly TabRow tabs = new();

    /// <summary>
    /// Timetable id of the event whose goals and picture were drawn last. It is kept when the event
    /// goes, so only a different id draws them again.
    /// </summary>
    int shownEvent;

    TQMiniEventPopup() : base("MiniEvent")
    {
        Highest = 640;
        tabs.Tabs.Add("EVENT", "icon-clock", EventDetailsSection.Node);
        tabs.Tabs.Add("EARN POINTS", "icon-star", EventPointsSection.Node);
        foreach (var part in (Widget[])[tabs, EventDetailsSection, EventPointsSection]) Children.Add(part);
    }

    public static TQMiniEventPopup ShowPopup()
    {
        instance ??= new();
        instance.Open();
        instance.EventTabOnTap();
        return instance;
    }

    /// <summary>The tab that leads to the points.</summary>
    public Node EarnPointsButton => tabs[EarnPointsTab].Node;

    public void EventTabOnTap() => tabs.Select(EventTab);

    public void EarnPointTabOnTap() => tabs.Select(EarnPointsTab);

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.MiniEvent.OnMiniEventAvailable, MiniEventUpdated);
        Hear(ref TQActionManager.MiniEvent.OnPointsEarned, MiniEventUpdated);
        Hear(ref TQActionManager.MiniEvent.OnMiniEventEnded, MiniEventUpdated);
        Hear(ref TQActionManager.MiniEvent.OnMiniEventUnAvailable, MiniEventUpdated);
        Hear(ref TQActionManager.MiniEvent.OnMiniEeventTierRewardAvailableOrRedeemed, MiniEventUpdated);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        MiniEventUpdated();
        Run(UpdateTimeLeftForEvent());
    }

    // One that is gone stays as it was, and says that it has ended, until there is a new one.
    void MiniEventUpdated()
    {
        if (TQMiniEventManager.instance is not { HasMiniEvent: true, miniEventProto: { } record } events)
        {
            EventDetailsSection.End();
            return;
        }
        EventDetailsSection.Initialize(record, events.pointsEarned);
        EventPointsSection.Initialize(record, events.pointsEarned);
        // Points change often, goals and picture only with the event, so these wait for another
        // timetable id.
        if (shownEvent != record.MiniEventTimetableId)
        {
            EventPointsSection.ShowGoals(record);
            var picture = TQUtil.StripExtensions(record.MiniEvent.Icon);
            TQSpriteUtil.instance?.SetSprite(picture, picture, tabs[EventTab].icon!, after: () => tabs[EventTab].icon!.Height = 36);
        }
        shownEvent = record.MiniEventTimetableId;
    }

    IEnumerator<Wait> UpdateTimeLeftForEvent()
    {
        while (true)
        {
            // TimeLeftString is empty once the end has passed, and null without a manager; both
            // read as ENDED.
            var left = TQMiniEventManager.instance?.TimeLeftString is { Length: > 0 } time ? time : "ENDED";
            EventDetailsSection.TimeLeft = EventPointsSection.TimeLeft = left;
            // This closes at the end time, even while the manager still holds the event for an
            // uncollected reward.
            EventPointsSection.IsOpen = TQMiniEventManager.instance is { HasEventEnded: false };
            yield return 1;
        }
    }
}
