using Engine;

namespace Brindlecove;

/// <summary>
/// A page that fills the screen. Over another one it comes in from the right while that one leaves to the left; the first one brings
/// up the bar they share, and the town is not drawn as long as a page covers it.
/// </summary>
public sealed class TQMenuPopup : TQPopup
{
    public TQMenuTween? menuSlide;

    /// <summary>Whether it has the wooden bar at its top.</summary>
    public bool hasBar = true;

    Routine? opening;

    public void SlideOut() => menuSlide?.TweenOut();

    public void SlideBackIn() => menuSlide?.TweenBackIn();

    public override void Popup()
    {
        Show();
        if (TQPopupManager.instance.backPop is not null)
        {
            menuSlide?.TweenIn();
            foreach (var tween in inTweens) tween.Sample(1);
            return;
        }
        menuSlide?.Stop();
        Node.Position = default;
        opening = Run(RunInTweens());
        if (hasBar) TQMenuTopper.instance?.Popup();
    }

    protected override void OnCreate() => menuSlide = Node.GetOrAdd<TQMenuTween>();

    IEnumerator<Wait> RunInTweens()
    {
        foreach (var tween in inTweens) PlayAnew(tween);
        foreach (var tween in inTweens)
            while (tween.Progress < 1) yield return Wait.Frame;
        ShowTown(false);
    }

    protected override IEnumerator<Wait> RunOutTweens(bool all)
    {
        // One that is closed while it still opens must not hide the town afterwards.
        opening?.Stop();
        if (all || TQPopupManager.instance.top is null)
        {
            ShowTown(true);
            if (hasBar) TQMenuTopper.instance?.Close(all);
            foreach (var tween in outTweens) PlayAnew(tween);
            foreach (var tween in outTweens)
                while (tween.Progress < 1) yield return Wait.Frame;
        }
        else if (menuSlide is { } slide)
        {
            slide.TweenClosed();
            while (slide.Progress < 1) yield return Wait.Frame;
        }
        Hide();
    }

    void ShowTown(bool seen)
    {
        Ui.Cover = seen ? null : Node.Get<Panel>();
        if (TQTownCamera.instance is { IsDestroyed: false } camera) camera.Node.Active = seen;
    }
}
