/*
 * Builds the card of a weekday in its constructor and leaves it unchanged afterwards, so the
 * schedule makes new cards when the running event changes. The running event stands for today.
 * Order puts both events on one scale, and their difference gives the card's date and tells
 * whether a weekend day is still hidden.
 */
using System.Globalization;
using Com.Sorvik.Proto;
using Engine;
using DayOfWeek = Com.Sorvik.Proto.DayOfWeek;
using EventType = Com.Sorvik.Proto.PersistentEventProto.Types.EventType;

namespace Brindlecove;

/// <summary>One day in the week of events. What the weekend brings is a mystery until it is there.</summary>
public sealed class DailyEventElement : Sprite
{
    const float Quiet = 0.37f;

    static readonly Dictionary<Element, Color> colors = new()
    {
        [Element.Fire] = Styles.Red, [Element.Water] = Styles.Blue, [Element.Earth] = Color.Hex(0x38834a), [Element.Light] = Color.Hex(0xb8641a), [Element.Dark] = Color.Hex(0x4c2a94),
    };

    /// <param name="running">Today's event.</param>
    public DailyEventElement(PersistentEventProto weekly, PersistentEventProto running)
    {
        Name = $"{Order(weekly)}";
        var isToday = weekly.DayOfWeek == running.DayOfWeek;
        // A weekend day is hidden only while it lies ahead: on Saturday, Saturday's card is open
        // and Sunday's is not.
        var isMystery = Order(weekly) >= Order(DayOfWeek.Saturday) && Order(weekly) > Order(running);
        var date = TQUtil.currentDateTime.AddDays(Order(weekly) - Order(running));
        Size = new(142, 190);
        Alpha = isToday ? 1 : Quiet;
        SpriteName = isMystery ? "greycal" : $"{weekly.ElementName}cal";
        Children.Add(new Label($"{weekly.DayOfWeek}"[..3], Styles.White(22)) { Top = 12 });
        // A hidden day gets the fire figure, whatever its real element, and an ink silhouette over
        // it.
        Children.Add(new Sprite(isMystery ? running.Type == EventType.Enhance ? "firevizirer" : "firescientisteventguy" : weekly.Character) { Place = new(0, -14), Width = 92, Silhouette = isMystery ? Styles.Ink : null });
        Children.Add(new Label(isToday ? "TODAY" : date.ToString("M/d", CultureInfo.InvariantCulture), Styles.Dark(20).In(isMystery ? Styles.Grey : colors.GetValueOrDefault(weekly.MonsterElement, Styles.Grey))) { Top = 44 });
        if (running.Type == EventType.Enhance) Children.Add(new Label(isMystery ? "MYSTERY" : Hours(weekly), Styles.White(18)) { Bottom = 10, Width = 130 });
    }

    /// <summary>The week begins on Monday.</summary>
    public static int Order(PersistentEventProto weekly) => Order(weekly.DayOfWeek);

    /// <summary>
    /// Sunday counts as 8 so that it sorts behind Saturday. The dates above need neighbouring days
    /// to differ by one.
    /// </summary>
    static int Order(DayOfWeek day) => day == DayOfWeek.Sunday ? 8 : (int)day;

    static string Hours(PersistentEventProto weekly)
    {
        if (weekly.EventDurationMinutes >= 24 * 60) return "ALL DAY";
        // The epoch is a midnight, so adding hours gives a time of day. A start at 22 with 180
        // minutes runs over midnight and reads "10 PM-1 AM".
        var start = DateTime.UnixEpoch.AddHours(weekly.StartHour);
        return $"{Hour(start)}-{Hour(start.AddMinutes(weekly.EventDurationMinutes))}";

        static string Hour(DateTime time) => time.ToString("h tt", CultureInfo.InvariantCulture);
    }
}
