/*
 * Shows the factory's queue as a strip of tiles, with the total time left and a button to speed it
 * up. Init fills it, and each queue update runs Refresh, which destroys the tiles and builds new
 * ones from BattleItemsManager. Refresh compares the queue and the stock with what it showed last,
 * to choose which tiles fly to the shelf and whether a new one flies in. Update only rewrites the
 * time.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The factory's queue: what is made and what waits, how long all of it takes, and help or speed for it.</summary>
public sealed class BattleItemQueueManager : Widget, IUpdate
{
    readonly Stack queuedItemGrid = new() { Gap = 20, Pivot = Pivots.TopLeft };
    readonly ScrollView strip;
    readonly Sprite inset = new("panel-inset") { Left = 0, Top = 0, Bottom = 0 };
    readonly Widget content = new() { Inset = 0 };
    readonly Stack tribalGirlHelper = new() { Gap = 14, Children = { new Sprite("guidepoint") { Height = 116 }, new Label("Tap an item to make it!", Styles.Heading.In(Styles.Plum)) } };
    readonly IconText timeLabel = new("icon-clock", "", Styles.Dark(26), 36) { Place = default };
    readonly TQTimerButton timerButton = new() { Right = 0, Bottom = 0, Size = new(184, 64) };
    long shownSeconds;
    /// <summary>
    /// Queue length and stock as of the last Refresh. They are replaced only after both comparisons
    /// there.
    /// </summary>
    int shownNumber, shownStock;

    public BattleItemQueueManager()
    {
        Height = 118;
        strip = new ScrollView { Movement = Movement.Horizontal, Left = 8, Right = 8, Top = -14, Bottom = 0, Children = { new Node("Items") { Place = new(14, -14), Children = { queuedItemGrid } } } };
        content.Children.Add(strip);
        inset.Children.Add(content);
        inset.Children.Add(tribalGirlHelper);
        Children.Add(inset);
        Children.Add(new Widget { Right = 0, Top = 0, Size = new(184, 40), Children = { timeLabel } });
        Children.Add(timerButton);
    }

    static BattleItemsManager Manager => BattleItemsManager.instance!;

    /// <summary>Where what is done goes.</summary>
    public required Widget Shelf { get; init; }

    /// <summary>
    /// Starting from int.MaxValue, neither number can have grown, so the first filling plays no
    /// flights and does not scroll to the end.
    /// </summary>
    public void Init()
    {
        (shownNumber, shownStock) = (int.MaxValue, int.MaxValue);
        Refresh();
        strip.ResetPosition();
    }

    void Refresh()
    {
        var (queue, stock) = (Manager.battleItemQueue, Manager.NumberOfItems);
        // Under a popup nobody sees it.
        var flies = stock > shownStock && TQPopupManager.instance.top == Node.GetAbove<TQPopup>();
        // Copied first, because destroying a node changes the list being walked.
        foreach (var node in queuedItemGrid.Node.Children.ToArray())
        {
            // When A is finished, the stock goes from 3 to 4 and the queue from A, B to B, so only
            // A's tile flies. A cancelled item leaves the stock as it was and just vanishes. The
            // flight starts before the tile is destroyed.
            if (flies && node.Get<BattleItemQueueTile>() is { } tile && !queue.Contains(tile.entry)) tile.GoTo(Shelf);
            node.Destroy();
        }
        foreach (var entry in queue) queuedItemGrid.Children.Add(new BattleItemQueueTile(entry));
        queuedItemGrid.Reposition();
        strip.InvalidateBounds();
        if (queue.Count > shownNumber) ShowLast();
        else strip.RestrictWithinBounds(instant: true);
        (shownNumber, shownStock) = (queue.Count, stock);
        (content.Active, tribalGirlHelper.Active, timeLabel.Active, shownSeconds) = (queue.Count > 0, queue.Count == 0, queue.Count > 0, -1);
        // Leaves the right side to the time and the button, both 184 wide; an empty queue lets the
        // hint use the full width.
        inset.Right = queue.Count > 0 ? 202 : 0;
        timerButton.Init(Manager.battleItemTimer, Manager.SpeedUpCurrentBattleItemQueue);
        TQActionManager.UI.UpdateTopIcon?.Invoke(GoonScreenMode.MAKE_ITEM);
    }

    // What was added comes where the player can see it.
    void ShowLast()
    {
        // Scrolls to the end before the flight starts, so that the tile it heads for is in view.
        strip.SetDragAmount(new(1, 0));
        var tile = queuedItemGrid.Node.Children[^1].Get<BattleItemQueueTile>()!;
        tile.ComeFrom(TQItemFactoryScreen.Instance?.IconOf(tile.entry.BattleItemId));
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.BattleItems.OnBattleItemQueueUpdate, Refresh);
    }

    void IUpdate.Update()
    {
        if (Manager.battleItemTimer is not { } timer) return;
        var left = Math.Max(0, timer.timeLeft);
        // Writes the text once a second: 61500 and 61200 both give 61. Refresh sets shownSeconds
        // to -1, which no time left can match, so a changed queue is written at once.
        if (left / 1000 == shownSeconds) return;
        shownSeconds = left / 1000;
        timeLabel.Text = TQUtil.TimeStringShort(left);
    }
}
