/*
 * Lays out the days of the login calendar and lets the player take the reward that waits. Each
 * time it is enabled, Fill builds the leaves anew from the manager's cachedResponse, which must be
 * there by then, and a loop keeps the remaining time current. The manager's hasNewReward decides
 * everything else: while it is true, the ways out are closed and only collecting leads on. Collect
 * clears it through OnClaimClicked, and the window closes itself shortly after.
 */
using Engine;

namespace Brindlecove;

/// <summary>The calendar: what there was, today's reward on a larger leaf, and what is still to come. Nobody leaves it without taking that one.</summary>
public sealed class TQDailyLoginPopup : NoticeWindow
{
    /// <summary>
    /// Leaves in a row; the 11th day starts the second one.
    /// </summary>
    const int PerRow = 10;
    const float Across = 104.5f, Down = 168;

    readonly Widget grid = new() { Left = 20, Right = 20, Top = 42, Bottom = 20 };
    readonly MenuButton collectButton = new("green", "Collect") { Right = 24, Bottom = 74, Size = new(196, 76), Style = Styles.White(30) };
    readonly Label tomorrowLabel = new("Come back tomorrow!", Styles.Dark(22)) { Right = 24, Bottom = 92, Width = 196, Wraps = true }, endtimeLabel = new("", Styles.Dark(20).In(Styles.Plum)) { Right = 24, Bottom = 18, Width = 196, Wraps = true };

    public TQDailyLoginPopup() : base("Daily Login Bonus", "", new(1080, 572))
    {
        (Name, Ribbon.Active) = ("Daily", false);
        (collectButton.OnClick, Listener.Of(Shade.Node).Click) = (Collect, OnBGClicked);
        Children.Add(new Sprite("calendarheader") { Top = -32, Size = new(520, 76), Children = { new Label("DAILY LOGIN REWARDS", Styles.White(30)) { Place = new(0, 2), Width = 330 } } });
        foreach (var part in (Widget[])[grid, collectButton, tomorrowLabel, endtimeLabel]) Children.Add(part);
        // The back button is handled in OnBackButton, since it must collect before it may close.
        Node.Get<TQCloseOnBackButton>()!.Remove();
    }

    static TQDailyLoginManager Manager => TQDailyLoginManager.Instance!;

    // It may have been collected while this waited.
    public override void Show(Action done)
    {
        // With nothing left to take, done is called at once, so whoever waits for this window is
        // not kept waiting.
        if (Manager.hasNewReward) base.Show(done);
        else done();
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.Controls.OnBackButton, OnBackButton);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Fill();
        Run(TweenInAndOut());
    }

    void Fill()
    {
        // Goes over a copy, as destroying a child may change the list being walked.
        foreach (var old in grid.Node.Children.ToArray()) old.Destroy();
        var days = Manager.cachedResponse!.DisplayProto.BonusList.OrderBy(static day => day.Day).ToList();
        // With no day complete the index is -1, so no leaf becomes today's and none is ticked.
        var (lastClaimed, isNew) = (days.FindLastIndex(static day => day.IsComplete), Manager.hasNewReward);
        // Today's leaf lies over those beside it.
        foreach (var i in Enumerable.Range(0, days.Count).OrderBy(i => i == lastClaimed))
        {
            // Columns are centred on 0 and rows go down from the first. Day index 0 lands at
            // (-470.25, 168), index 9 at (470.25, 168) and index 13 at (-156.75, 0).
            var entry = new TQDailyRewardEntry { Place = new((i % PerRow - (PerRow - 1) / 2f) * Across, (1 - i / PerRow) * Down) };
            // Today's leaf is ticked as well, but is only shown as today's while its reward has
            // not been taken.
            entry.Init(days[i], isToday: i == lastClaimed && isNew, activateTick: i <= lastClaimed);
            grid.Children.Add(entry);
        }
        ShowCollect(isNew);
    }

    void ShowCollect(bool isNew)
    {
        collectButton.Active = isNew;
        // The close button and the label take turns with the collect button, so there is no
        // closing while a reward waits.
        Close.Active = tomorrowLabel.Active = !isNew;
    }

    void Collect()
    {
        // Once OnClaimClicked has run this is false, so a second tap during the pause below does
        // nothing.
        if (!Manager.hasNewReward) return;
        ShowCollect(false);
        Manager.OnClaimClicked();
        Run(Leave());

        IEnumerator<Wait> Leave()
        {
            // Leaves the player a moment to see the change. They may close the window themselves
            // meanwhile, which is why it is closed only if it is on top.
            yield return 1.1f;
            TQPopupManager.instance.ClosePopupIfTop(Popup);
        }
    }

    void OnBackButton()
    {
        // Under another popup this falls through to OnBGClicked, which does nothing while a reward
        // waits.
        if (Manager.hasNewReward && TQPopupManager.instance.IsThisTopLayer(Popup)) Collect();
        else OnBGClicked();
    }

    void OnBGClicked()
    {
        if (!Manager.hasNewReward) TQPopupManager.instance.ClosePopupIfTop(Popup);
    }

    IEnumerator<Wait> TweenInAndOut()
    {
        // The manager may go before this does.
        var end = Manager.cachedResponse!.DisplayProto.EndTime;
        while (true)
        {
            var left = end - TQUtil.timeNowMillis;
            // Exactly 0 still counts as running; the text changes once the end has passed.
            endtimeLabel.Text = left < 0 ? "EVENT ENDED" : $"EVENT ENDS IN\n{TQUtil.TimeStringMed(left)}";
            yield return Wait.Seconds(1);
        }
    }
}
