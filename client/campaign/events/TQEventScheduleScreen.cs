/*
 * Lays out the week of one type of event as a row of cards between a heading and an explanation.
 * Init takes the running event, writes the texts for its type and builds the whole row anew. The
 * cards don't update themselves, so Init must run again when another event takes over.
 */
using Com.Sorvik.Proto;
using Engine;
using EventType = Com.Sorvik.Proto.PersistentEventProto.Types.EventType;

namespace Brindlecove;

/// <summary>Which event comes on which day.</summary>
public sealed class TQEventScheduleScreen : Sprite
{
    readonly Label topText = new("", Styles.Heading) { Left = 30, Top = 14 }, bottomBarHeader = new("", Styles.Dark(18).In(Styles.Plum)) { Left = 30, Bottom = 46 },
        bottomBarDescription = new("", Styles.Small) { Left = 30, Bottom = 22, Width = 1044, Align = TextAlign.Left };
    readonly Stack days = new() { Top = 44, Gap = 8 };

    public TQEventScheduleScreen() : base("itemsquare")
    {
        foreach (var part in (Widget[])[topText, days, bottomBarHeader, bottomBarDescription]) Children.Add(part);
    }

    public void Init(PersistentEventProto running)
    {
        var isCake = running.Type == EventType.Enhance;
        topText.Text = isCake ? "Vizi Rer Schedule" : "Scientist Schedule";
        bottomBarHeader.Text = isCake ? "HOW VIZI RER EVENTS WORK" : "HOW SCIENTIST EVENTS WORK";
        bottomBarDescription.Text = $"The {(isCake ? "Vizi Rer element" : "Scientist event")} schedule repeats every Monday-Friday. Saturday and Sunday are revealed when the event goes live.";
        // The copy keeps the loop apart from the list of children while old cards are destroyed.
        foreach (var old in days.Node.Children.ToArray()) old.Destroy();
        // Only events of the running one's type are taken, Monday first and Sunday last. The
        // running event goes along so that a card can tell where today is.
        foreach (var weekly in TQEventManager.Week.Where(weekly => weekly.Type == running.Type).OrderBy(DailyEventElement.Order)) days.Children.Add(new DailyEventElement(weekly, running));
    }
}
