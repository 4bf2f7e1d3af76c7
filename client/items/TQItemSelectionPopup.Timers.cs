/*
 * Lets the player end a timer sooner with gems or speed-up items, or pick an item that refreshes
 * mini jobs. Both openings clear the previous one with Forget, set the bar and fill the rows
 * through Show. A tap on an item ends in SpeedUp, which trades it and lets it fly, while
 * FollowTimer, run from LateUpdate, moves bar, price and time until nothing is left and the popup
 * closes.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

// A timer that is to end sooner, and the notices of the Job Board.
public sealed partial class TQItemSelectionPopup
{
    TQTimer? currTimer;
    long shownSeconds;

    public void Init(TQTimer timer, Action OnGemActionFinshed)
    {
        Forget();
        (currTimer, shownSeconds) = (timer, -1);
        // Goes before Show, which places the list by whether the bar is active.
        ShowBar("timersyellow", "icon-clock", timer.progress);
        Show(ItemScreenType.SPEED_UP, "SPEED UP COMPLETION", TQItemSelectionEntry.ItemButtonType.GEM_TIMER,
            Offered(item => item.ItemType == ItemType.SpeedUp && (item.GameActionType == GameActionType.NoHelp || item.GameActionType == timer.timerType)));
        OnGemActionFinishedCallback = OnGemActionFinshed;
        FollowTimer();
    }

    public void InitWithRefreshMinijobItems()
    {
        Forget();
        bar.Active = barIcon.Active = packageGroup.Active = false;
        Show(ItemScreenType.REFRESH_MINIJOB, "REFRESH MINI JOBS", null,
            TQDataManager.instance.GetAll<ItemProto>().Values.Where(item => item.ItemType == ItemType.RefreshMiniJob).OrderBy(item => item.Quality));
    }

    void SpeedUp(TQItemSelectionEntry entry, ItemProto item)
    {
        // A queue may work on something else by now than when the popup was opened.
        if (currTimer is not { } timer || timer.timeLeft <= coming) return;
        var owned = Items.GetUserItem(item.ItemId) ?? new UserItemProto { ItemId = item.ItemId, UserUuid = TQWhiteboard.localMup?.UserUuid ?? "" };
        if (entry.gemCost > 0 && !Wallet.IsGemsAvaialable(entry.gemCost)) return;
        var saves = TQUtil.MinToMilliseconds(item.Amount);
        // Await adds the saving to coming before the trade starts. With 4 minutes left and a
        // 5-minute item under way, a second tap returns at the check above.
        Items.DoTradeItemsForSpeedUps(owned, timer, entry.gemCost, Await(saves));
        Send(entry, $"-{TQUtil.TimeStringShort(saves)}");
        Refresh();
    }

    void FollowTimer()
    {
        if (currTimer is not { } timer) return;
        var left = Shown(timer.timeLeft, 1000);
        if (left <= 0)
        {
            // Full before it goes. Under a question that is still open it waits until it can close itself.
            bar.Value = 1;
            if (bar.Filling.currVal >= 1) CloseItemPopup();
            return;
        }
        bar.Value = 1 - (float)left / timer.length;
        // The gems are the first row, as Show adds them before the items. Their price follows the
        // timer itself, not the time the bar still holds back for items in the air.
        entries[0].ShowGems(GemsForRest);
        if (shownSeconds == left / 1000) return;
        shownSeconds = left / 1000;
        var isFree = timer is { isFree: true, canBeFree: true };
        bar.Text = isFree ? "Free!" : TQUtil.TimeStringShort(left);
        bar.Fill.SpriteName = isFree ? TQResourceManager.progressBars[ResourceType.Gems] : "timersyellow";
    }

    void ShowBar(string fill, string icon, float value)
    {
        bar.Active = barIcon.Active = true;
        packageGroup.Active = false;
        (bar.Fill.SpriteName, barIcon.SpriteName) = (fill, icon);
        bar.Value = value;
        // The filling glides towards Value, so it is set here too, or it would start from where
        // the last opening left it.
        bar.Filling.SetFill(value);
    }
}
