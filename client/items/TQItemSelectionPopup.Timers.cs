using Com.Sorvik.Proto;

namespace Brindlecove;

// A timer that is to end sooner, and the notices of the Job Board.
public sealed partial class TQItemSelectionPopup
{
    TQTimer? currTimer;
    long shownSeconds;

    public void Init(GameActionType actionType, TQTimer timer, Action? OnActionComplete, Action? OnGemActionFinshed)
    {
        Forget();
        (currTimer, shownSeconds) = (timer, -1);
        ShowBar("timersyellow", "icon-clock");
        Show(ItemScreenType.SPEED_UP, "SPEED UP COMPLETION", TQItemSelectionEntry.ItemButtonType.GEM_TIMER,
            Offered(item => item.ItemType == ItemType.SpeedUp && (item.GameActionType == GameActionType.NoHelp || item.GameActionType == actionType)));
        OnGemActionFinishedCallback = OnGemActionFinshed;
        FollowTimer();
    }

    public void InitWithRefreshMinijobItems(Action? OnActionComplete)
    {
        Forget();
        bar.Active = barIcon.Active = packageGroup.Active = false;
        Show(ItemScreenType.REFRESH_MINIJOB, "REFRESH MINI JOBS", null,
            TQDataManager.instance.GetAll<ItemProto>().Values.Where(item => item.ItemType == ItemType.RefreshMiniJob).OrderBy(item => item.Quality));
    }

    void SpeedUp(TQItemSelectionEntry entry, ItemProto item)
    {
        // A queue may work on something else by now than when the popup was opened.
        if (currTimer is not { done: false } timer) return;
        var owned = Items.GetUserItem(item.ItemId) ?? new UserItemProto { ItemId = item.ItemId, UserUuid = TQWhiteboard.localMup?.UserUuid ?? "" };
        Items.DoTradeItemsForSpeedUps(owned, timer, entry.gemCost, Refresh);
        Refresh();
    }

    void FollowTimer()
    {
        if (currTimer is not { } timer) return;
        var left = timer.timeLeft;
        if (left <= 0)
        {
            // Under a question that is still open it waits until it can close itself.
            CloseItemPopup();
            return;
        }
        bar.Value = timer.progress;
        entries[0].ShowGems(GemsForRest);
        if (shownSeconds == left / 1000) return;
        shownSeconds = left / 1000;
        var isFree = timer is { isFree: true, canBeFree: true };
        bar.Text = isFree ? "Free!" : TQUtil.TimeStringShort(left);
        bar.Fill.SpriteName = isFree ? TQResourceManager.progressBars[ResourceType.Gems] : "timersyellow";
    }

    void ShowBar(string fill, string icon)
    {
        bar.Active = barIcon.Active = true;
        packageGroup.Active = false;
        (bar.Fill.SpriteName, barIcon.SpriteName) = (fill, icon);
    }
}
