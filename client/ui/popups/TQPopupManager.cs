using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// The stack of popups: what is opened lies over all before it, and is closed first. Screens push and close by the events of
/// <c>TQActionManager.Popup</c>; messages come from <c>TQPopupManager.CreatePopup</c>.
/// </summary>
public sealed partial class TQPopupManager : Component
{
    readonly List<TQPopup?> _currPops = [];

    /// <summary>The look of most popups: they grow a little and fade in, and the same backwards.</summary>
    public readonly TweenScale
        defaultScaleIn = new() { From = Even(0.85f), To = Vector3.One, Duration = 0.2f, Curve = Ease.OutBack },
        defaultScaleOut = new() { From = Vector3.One, To = Even(0.9f), Duration = 0.12f, Curve = Ease.InQuad };

    public readonly TweenAlpha
        defaultAlphaIn = new() { From = 0, To = 1, Duration = 0.12f },
        defaultAlphaOut = new() { From = 1, To = 0, Duration = 0.12f };

    public static TQPopupManager instance => UiRoot.Instance.Popups;

    /// <summary>Where messages stand while the town is shown, and while a battle is; by themselves over everything.</summary>
    public Node? genericCityParent, genericPuzzleParent;

    public ScenePopups popups { get; } = new();

    public TQPopup? top => _currPops.Count > 0 ? _currPops[^1] : null;

    /// <summary>The layer below the top.</summary>
    public TQPopup? backPop => _currPops.Count > 1 ? _currPops[^2] : null;

    public int topLayer => _currPops.Count;

    /// <summary>Puts a popup on top of everything.</summary>
    public static void Open(TQPopup popup)
    {
        // Without a stack nobody would hear it.
        _ = instance;
        TQActionManager.Popup.OnPopup?.Invoke(popup);
    }

    public bool IsThisTopLayer(TQPopup? popup) => _currPops.Count > 0 && top == popup;

    public bool ClosePopupIfTop(TQPopup? popup)
    {
        if (!IsThisTopLayer(popup)) return false;
        TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
        return true;
    }

    /// <summary>Begins the usual way in; tells how many seconds it takes.</summary>
    public float DefaultTweenIn(Node? target) => Begin(target, defaultScaleIn, defaultAlphaIn);

    public float DefaultTweenOut(Node? target) => Begin(target, defaultScaleOut, defaultAlphaOut);

    protected override void Listen()
    {
        Hear(ref TQActionManager.Popup.OnPopup, OnPopup);
        Hear(ref TQActionManager.Popup.CloseTopPopupLayer, CloseTopLayer);
        Hear(ref TQActionManager.Popup.CloseAllPopups, CloseAllPopups);
        Hear(ref TQActionManager.Popup.ClosePopupLayer, ClosePopupLayer);
    }

    protected override void OnDisable() => Time.Scale = 1;

    void OnPopup(TQPopup? popup)
    {
        // One that is opened a second time has one layer all the same, or the other could never be closed.
        if (popup is not null) _currPops.Remove(popup);
        if (popup is TQMenuPopup && top is TQMenuPopup covered) covered.SlideOut();
        _currPops.Add(popup);
        if (popup is null) return;
        BringToFront(popup);
        popup.Popup();
        StillWorld();
    }

    void CloseTopLayer()
    {
        if (_currPops.Count == 0) return;
        var popup = top;
        if (popup is TQMenuPopup && backPop is TQMenuPopup covered) covered.SlideBackIn();
        _currPops.RemoveAt(_currPops.Count - 1);
        popup?.Close(false);
        StillWorld();
        TQActionManager.Popup.OnPopupLayerClosed?.Invoke(_currPops.Count + 1);
    }

    void ClosePopupLayer(int stackLayer)
    {
        while (_currPops.Count > Math.Max(0, stackLayer))
        {
            var popup = _currPops[^1];
            _currPops.RemoveAt(_currPops.Count - 1);
            // One that is not seen has nothing to show while it closes.
            if (popup is { Node.IsLive: true }) popup.Close(true);
        }
        StillWorld();
    }

    void StillWorld() => World.StillBehind = _currPops.FindLast(static popup => popup is { stillsWorld: true })?.Node;

    void CloseAllPopups() => ClosePopupLayer(0);

    // What was opened last lies on top.
    static void BringToFront(TQPopup popup)
    {
        popup.isGuest |= popup.Node.Parent is null;
        (popup.Node.Parent ?? UiRoot.Instance.PopupLayer).Children.Add(popup.Node);
    }

    static float Begin(Node? target, TweenScale scale, TweenAlpha alpha)
    {
        if (target is null) return 0;
        var size = target.ScaleTo(scale.To, scale.Duration);
        (size.From, size.Curve) = (scale.From, scale.Curve);
        size.Sample(0);
        var fade = target.FadeTo(alpha.To, alpha.Duration);
        (fade.From, fade.Curve) = (alpha.From, alpha.Curve);
        fade.Sample(0);
        return Math.Max(scale.Duration, alpha.Duration);
    }

    static Vector3 Even(float scale) => new(scale, scale, 1);
}
