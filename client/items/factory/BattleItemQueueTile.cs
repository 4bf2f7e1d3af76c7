/*
 * Draws one queue entry and lets the player cancel it. The queue builds a new tile for it at each
 * refresh, and calls ComeFrom when it was just added or GoTo when it is done. The minus button
 * leads through an optional question to Cancel, which passes TakeOut to the wallet's Receive;
 * TakeOut then removes the entry. Update shows the countdown only on the tile whose entry is
 * first.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One in the factory's queue, with a way out of it. The first one counts down.</summary>
public sealed class BattleItemQueueTile : Widget, IUpdate
{
    /// <summary>Set once the player knows that used items are lost with what they were used on.</summary>
    const string ITEM_REMOVE_KEY = "BIR";

    readonly Sprite icon = new() { Size = new(56, 56) };
    readonly Bar timerContainer = new() { Left = -2, Right = -2, Bottom = 0, Height = 24, Style = Styles.White(15) };
    readonly Sprite square = new("itemsquare") { Top = 0, Size = new(88, 88) };
    long shownSeconds = -1;

    public BattleItemQueueTile(BattleItemQueueForUserProto entry)
    {
        this.entry = entry;
        var item = BattleItemsManager.Kind(entry);
        Name = $"{entry.Priority}";
        Size = new(88, 112);
        square.Children.Add(icon);
        Children.Add(square);
        Children.Add(new Button("redsmallbutton") { Name = "Remove", Right = -13, Top = -9, Size = new(44, 38), OnClick = OnMinusClicked, Children = { new Sprite("icon-minus") { Size = new(26, 26), Place = new(0, 2) } } });
        Children.Add(timerContainer);
        TQSpriteUtil.instance?.SetSprite("researchtreeicons", TQUtil.StripExtensions(item?.ImgName ?? ""), icon, dontMakePixelPerfect: true);
    }

    public BattleItemQueueForUserProto entry { get; }

    /// <summary>It flies in from where it was chosen.</summary>
    public void ComeFrom(Sprite? choice)
    {
        if (choice is null) PopIn();
        else
        {
            // Hidden until the flight lands, when PopIn makes it visible again.
            Alpha = 0;
            Flight.Send(choice, square, PopIn);
        }
    }

    /// <summary>It is done, and flies to where it is kept.</summary>
    public void GoTo(Widget shelf) => Flight.Send(icon, shelf);

    void PopIn()
    {
        // A queue refresh may have destroyed this tile while its icon was in the air.
        if (!Node.IsLive) return;
        Alpha = 1;
        square.Scale = 0.4f;
        square.Node.ScaleTo(1, 0.3f).With(Ease.OutBack);
    }

    static BattleItemsManager Manager => BattleItemsManager.instance!;

    public void OnMinusClicked()
    {
        // Asks only if speed-up time was spent on this entry, found by its priority and expected
        // start, and the player has never agreed before. NO leaves the key at 0, so the question
        // comes again.
        if (Preferences.GetInt(ITEM_REMOVE_KEY) == 0 && TQItemManager.instance!.GetSpeedupTimeForUserDataUUID(GameActionType.CreateBattleItem, $"{entry.Priority}", entry.ExpectedStartTime) > 0)
            TQPopupManager.Ask("Cancel Battle Item?", "Are you sure you want to cancel creating this battle item? Any speed up items used will be lost.", "YES", Agree, "NO", yesFirst: true);
        else Cancel();
    }

    void Agree()
    {
        Preferences.Set(ITEM_REMOVE_KEY, 1);
        Cancel();
    }

    void Cancel()
    {
        // Names the refund, the same cost that making the item takes, and leaves the removal to
        // the callback. An entry of unknown kind is left in the queue.
        if (BattleItemsManager.Kind(entry) is { } item) TQResourceManager.instance!.Receive(item.CreateResourceType, TQWhiteboard.calculateCostToCreateBattleItem(item), "cancel", () => TakeOut(item.CreateResourceType));
    }

    void TakeOut(ResourceType type)
    {
        // Place and balance are read before the removal: a queue refresh destroys this tile, and
        // the coins fly only if the balance has really grown.
        var place = square.Node.WorldPosition;
        var before = TQResourceManager.resources[type];
        Manager.removeBattleQueueObject(entry);
        if (TQResourceManager.resources[type] > before) CoinFlight.Instance.Launch(type, new(place.X, place.Y), 8);
    }

    void IUpdate.Update()
    {
        // Checked each frame, so the bar moves on when another entry becomes first. An empty queue
        // gives null, which hides it.
        timerContainer.Active = Manager.battleItemQueue.FirstOrDefault() == entry;
        if (!timerContainer.Active || Manager.queueObjectTimer is not { } timer) return;
        timerContainer.Value = timer.progress;
        var left = Math.Max(0, timer.timeLeft);
        // Changes the text only when the whole second does; the bar above moves every frame.
        if (left / 1000 == shownSeconds) return;
        shownSeconds = left / 1000;
        timerContainer.Text = TQUtil.TimeStringShort(left);
    }
}
