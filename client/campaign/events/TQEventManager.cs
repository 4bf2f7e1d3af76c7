using Com.Sorvik.Proto;
using Engine;
using EventType = Com.Sorvik.Proto.PersistentEventProto.Types.EventType;
using StructType = Com.Sorvik.Proto.StructureInfoProto.Types.StructType;

namespace Brindlecove;

/// <summary>Knows which of the week's events run now, and from which the player still rests.</summary>
public sealed class TQEventManager : Component
{
    /// <summary>The laboratory's level that opens the events.</summary>
    public const int REQ_LVL = 5;

    public static TQEventManager? instance;

    /// <summary>When the player entered each event last.</summary>
    readonly Dictionary<int, UserPersistentEventProto> eventHistory = [];

    public static IEnumerable<PersistentEventProto> Week => TQDataManager.instance.GetAll<PersistentEventProto>().Values;

    /// <summary>Whether the player's laboratory is good enough. If not, a banner says so.</summary>
    public static bool CheckLaboratory()
    {
        if (IsUnlocked) return true;
        var name = TQDataManager.instance.GetAll<TQFullBuildingProto>().Values.FirstOrDefault(building => building.structInfo.StructType == StructType.Lab)?.structInfo.Name;
        TQActionManager.Popup.DisplayRedError?.Invoke($"You must upgrade your {name} to Level {REQ_LVL} to access Vizi Rer events.");
        return false;
    }

    /// <summary>While a laboratory grows, it works at its old level.</summary>
    public static bool IsUnlocked => TQBuildingManager.enhanceLabs.FirstOrDefault()?.userStructProto is { } record && TQWhiteboard.records.WorkingLevel(record)?.Info.Level >= REQ_LVL;

    public IReadOnlyList<PersistentEventProto> GetActiveEvents() => [.. Week.Where(IsLive)];

    public PersistentEventProto? GetActiveEvent(EventType type) => Week.FirstOrDefault(weekly => weekly.Type == type && IsLive(weekly));

    /// <summary>One that runs, and that the player may enter without paying.</summary>
    public PersistentEventProto? GetOpenEvent(EventType type)
    {
        foreach (var weekly in Week)
            if (weekly.Type == type && IsLive(weekly) && !IsOnCooldown(weekly)) return weekly;
        return null;
    }

    public bool IsOnCooldown(PersistentEventProto weekly) => GetRemainingCoolDown(weekly) > 0;

    /// <summary>Milliseconds until the player may enter again without paying.</summary>
    public long GetRemainingCoolDown(PersistentEventProto weekly) => WeeklyEvents.Rest(weekly, eventHistory.GetValueOrDefault(weekly.EventId), TQUtil.timeNowMillis);

    /// <summary>What it costs to enter an event that still rests; nothing in the last minutes.</summary>
    public int PriceToEnter(PersistentEventProto running) => WeeklyEvents.Price(TQDataManager.instance, GetRemainingCoolDown(running));

    /// <summary>9H 25M, until the end of an event.</summary>
    public static string TimeLeft(PersistentEventProto running)
    {
        var now = TQUtil.currentDateTime;
        var left = Math.Max(0, (running.StartHour - now.Hour) * 60 + running.EventDurationMinutes - now.Minute);
        return $"{left / 60}H {left % 60}M";
    }

    /// <summary>Keeps a view of an event true, second by second. At midnight another event takes its place.</summary>
    /// <param name="shown">The one that is seen now, if any.</param>
    public static IEnumerator<Wait> Follow(Func<PersistentEventProto?> shown, Action<PersistentEventProto> changed, Action refresh)
    {
        while (true)
        {
            if (shown() is { } old && instance?.GetActiveEvent(old.Type) is { } running && running != old) changed(running);
            else refresh();
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>The player has entered it: its rest begins.</summary>
    public void AddEventToEventHistory(int eventId) =>
        eventHistory[eventId] = new() { UserUuid = TQWhiteboard.localMup?.UserUuid ?? "", EventId = eventId, CoolDownStartTime = TQUtil.timeNowMillis };

    static bool IsLive(PersistentEventProto weekly) => WeeklyEvents.IsLive(weekly, TQUtil.timeNowMillis);

    void OnStartup(StartupResponseProto startup)
    {
        eventHistory.Clear();
        foreach (var entry in startup.UserEvents) eventHistory[entry.EventId] = entry;
    }

    protected override void OnCreate() => instance = this;

    protected override void Listen() => Hear(ref TQActionManager.Loading.OnStartup, OnStartup);
}
