using Engine;
using Popup = Brindlecove.TQActionManager.Popup;

namespace Brindlecove;

/// <summary>Covers the game while something is fetched. It closes by itself, or when whoever opened it says so.</summary>
public sealed class TQLoadingScreen : Component
{
    const string Plain = "Loading";

    bool manualWait;

    /// <summary>What it is on the stack of popups.</summary>
    public TQPopup? selfPopup;

    public Label? loadingMessage;

    /// <summary>The usual look. It comes slowly, so that what is there at once does not flash.</summary>
    public static TQLoadingScreen Make()
    {
        var message = new Label(Plain, Styles.Title) { Place = new(0, -70) };
        // What is not seen at all would let taps through.
        var appear = new TweenAlpha { From = 0.01f, To = 1, Duration = 0.2f, Delay = 0.15f };
        var popup = new TQPopup { inTweens = { appear }, defaultInSound = false, defaultOutSound = false };
        var screen = new TQLoadingScreen { selfPopup = popup, loadingMessage = message };
        _ = new Panel
        {
            Name = "Loading", Active = false, Components = { appear, popup, screen },
            Children = { new ColorBox(Styles.Shade) { Inset = 0, Solid = true }, new Spinner(), message },
        };
        return screen;
    }

    /// <summary>Stays until this bundle of pictures has come, or cannot be had.</summary>
    public Routine Init(string assetBundle)
    {
        var loading = TQSpriteUtil.instance!.loader.Load(assetBundle.ToLowerInvariant());
        return Show(() => TQSpriteUtil.instance.HasBundle(assetBundle) || loading.IsCompleted);
    }

    /// <summary>Opens as a popup and stays until <see cref="StopManualWaitScreen"/>.</summary>
    public Routine Init()
    {
        if (selfPopup is not null) Popup.OnPopup?.Invoke(selfPopup);
        manualWait = true;
        return Show(() => !manualWait);
    }

    public void StopManualWaitScreen() => manualWait = false;

    public void SetLoadingMessage(string message)
    {
        if (loadingMessage is not null) loadingMessage.Text = message;
    }

    public void DeactivateObject()
    {
        if (selfPopup is not null) Popup.CloseTopPopupLayer?.Invoke();
        SetLoadingMessage(Plain);
        (Node.Active, Node.Parent) = (false, null);
    }

    Routine Show(Func<bool> isDone)
    {
        if (Node.Parent is null) UiRoot.Instance.PopupLayer.Children.Add(Node);
        Node.Active = true;
        return Run(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Until(isDone);
            DeactivateObject();
        }
    }
}
