/*
 * Presents one reward and has it taken through a single path. A subclass calls Show; the button
 * and the back key both end in OnCollectClick, which locks, runs the subclass's Collect, and
 * unlocks and closes once that calls back. A Collect that never calls back therefore leaves the
 * window open and locked.
 */
using Engine;

namespace Brindlecove;

/// <summary>One prize, large, and the button that takes it. Whoever goes back takes it too.</summary>
public abstract class RewardWindow : PopupWindow
{
    protected readonly Sprite icon = new() { Place = new(0, 8), Scale = 2 };
    readonly Label iconLabel = new("", Styles.White(30)) { Bottom = 4, Width = 170 }, quantity = new("", Styles.White(34)) { Left = -14, Top = -12, Pivot = Pivots.TopLeft };
    readonly Label description = new("", Styles.Heading) { Top = 252, Width = 380 }, purpose = new("", Styles.Body.In(Styles.Plum)) { Top = 286, Width = 380 };
    readonly TQLoadLock buttonLock = new();

    protected RewardWindow(string title) : base(title, new(Small.X, 400))
    {
        // The usual ways to close are switched off, so that nobody leaves through them without
        // taking the prize; OnBackButton below replaces the first.
        Node.Get<TQCloseOnBackButton>()!.Enabled = false;
        Close.Active = false;
        collectButton = new MenuButton("green", "Collect") { Bottom = 28, Size = new(220, 70), OnClick = OnCollectClick };
        var spinner = new Spinner { Bottom = 36, Active = false };
        buttonLock.disableWhileLocked.Add(collectButton.Node);
        buttonLock.loadingSprite = spinner.Node;
        Components.Add(buttonLock);
        var rays = new TweenRotation { From = default, To = new(0, 0, 360), Duration = 24, Repeat = Repeat.Loop, Enabled = true };
        Children.Add(new Widget
        {
            Top = 54, Size = new(180, 180),
            Children = { new Sprite("lightrays") { Size = new(270, 270), Components = { rays } }, new Widget { Inset = 0, Children = { icon, iconLabel, quantity } } },
        });
        Children.Add(description);
        Children.Add(purpose);
        Children.Add(collectButton);
        Children.Add(spinner);
    }

    protected MenuButton collectButton { get; }

    protected void Show(TQReward reward, string text)
    {
        icon.SpriteName = reward.imageName;
        icon.Within(66, 66);
        (description.Text, purpose.Text, iconLabel.Text, quantity.Text) = (text, reward.purpose, reward.shorterName, reward.quantity > 1 ? $"{reward.quantity}x" : "");
        Resize(new(Small.X, reward.purpose == "" ? 400 : 424));
        // The window is used again for later prizes, so a lock left from an earlier one must not
        // block this one.
        buttonLock.Unlock();
        Open();
    }

    /// <summary>Takes the prize, then calls back.</summary>
    protected abstract void Collect(Action done);

    void OnCollectClick()
    {
        // The back key comes here too, and a disabled button does not hold that up, so the lock
        // itself is checked.
        if (buttonLock.locked) return;
        // Locks before Collect, because the callback may come at once, as in TQItemPopup, and its
        // Unlock has to be the last word.
        buttonLock.Lock();
        Collect(() =>
        {
            buttonLock.Unlock();
            TQPopupManager.instance.ClosePopupIfTop(Popup);
        });
    }

    void OnBackButton()
    {
        // With another window on top, the back key is meant for that one and must not take the
        // prize.
        if (TQPopupManager.instance.IsThisTopLayer(Popup)) OnCollectClick();
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.Controls.OnBackButton, OnBackButton);
    }
}
