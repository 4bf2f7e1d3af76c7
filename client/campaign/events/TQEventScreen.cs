/*
 * Puts together the page of an event from a coloured head, the way in and the schedule of the
 * week. Init spreads the running event over all of them. While the page is enabled, Follow looks
 * once a second: if another event of the same type now runs it calls Init, otherwise only the
 * entry is refreshed. The schedule, the pictures and the date are therefore not rebuilt every
 * second.
 */
using System.Globalization;
using Com.Sorvik.Proto;
using Engine;
using EventType = Com.Sorvik.Proto.PersistentEventProto.Types.EventType;

namespace Brindlecove;

/// <summary>The page of an event: who is to be won there, the way in, and the week of such events.</summary>
public sealed class TQEventScreen : TQFunctionalScreen
{
    /// <summary>
    /// The page's size before ShrinkToScreen. The head is 218 high and the schedule begins at 224,
    /// which leaves a gap of 6 and 328 for the schedule.
    /// </summary>
    const float Wide = 1104, High = 552;

    static readonly string
        cakes = "Vizi Rers give you the ultimate boost for enhancing characters. Their experience when sacrificed is unmatched by standard Zindles.",
        scientists = "Scientists let you take your Hero to the next level. Combine 1 Max Level Hero with the same Hero (any level); add a Scientist of the same element and a dash of Oil into the Evo Chamber and see what emerges!";

    readonly Sprite
        bg = new() { Left = 38, Right = 38, Top = 0, Bottom = 0 }, bgLeftCap = new() { Left = 0, Top = 0, Bottom = 0, Width = 40 }, bgRightCap = new() { Right = 0, Top = 0, Bottom = 0, Width = 40, Mirrored = true },
        tag = new() { Left = 244, Top = 20, Size = new(400, 50) }, characterSprite = new() { Left = 40, Bottom = 26, Height = 186, Components = { EventArt.Breath } };
    readonly Label
        eventTitle = new("", Styles.White(28)) { Place = new(0, 1), Width = 340 }, currentDateLabel = new("", Styles.Dark(20)) { Left = 250, Top = 76 },
        description = new("", Styles.Small) { Left = 250, Top = 104, Width = 600, Height = 100, Wraps = true, Pivot = Pivots.TopLeft };
    readonly EventEntry entry = new() { Right = 40, Top = 26 };
    readonly TQEventScheduleScreen eventScheduleScreen = new() { Left = 0, Right = 0, Top = 224, Bottom = 0 };
    /// <summary>
    /// Null until the first Init. Follow reads it to learn which event is on the page.
    /// </summary>
    PersistentEventProto? persEvent;

    public TQEventScreen()
    {
        tag.Children.Add(eventTitle);
        Children.Add(new Widget
        {
            Place = default, Size = new(Wide, High), Components = { new ShrinkToScreen(Wide, High + 76) },
            Children = { new Widget { Left = 0, Right = 0, Top = 0, Height = 218, Children = { bg, bgLeftCap, bgRightCap, characterSprite, tag, currentDateLabel, description, entry } }, eventScheduleScreen },
        });
    }

    /// <summary>The name of the page.</summary>
    public Label? topTitle { get; set; }

    public override bool IsAvailable => true;

    public void Init(PersistentEventProto running)
    {
        persEvent = running;
        eventTitle.Text = $"{running.Title} Event";
        // The title belongs to whoever sets topTitle. It has to be set before Init to receive this
        // text.
        if (topTitle is not null) topTitle.Text = eventTitle.Text;
        currentDateLabel.Text = TQUtil.currentDateTime.ToString("dddd MMMM d", CultureInfo.InvariantCulture);
        description.Text = running.Type == EventType.Enhance ? cakes : scientists;
        // The dark element's page gets white writing, the others ink.
        currentDateLabel.Color = description.Color = running.MonsterElement == Element.Dark ? Color.White : Styles.Ink;
        bg.SpriteName = $"{running.Look}eventbigbg";
        bgLeftCap.SpriteName = bgRightCap.SpriteName = $"{running.Look}eventbigbgcap";
        tag.SpriteName = $"{running.Look}eventtag";
        characterSprite.SpriteName = running.Character;
        entry.Init(running);
        eventScheduleScreen.Init(running);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Refreshing the entry alone is enough for the countdown, the price and the lock.
        Run(TQEventManager.Follow(() => persEvent, Init, entry.Refresh));
    }
}
