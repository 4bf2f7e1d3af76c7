using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Moves one of two panels in while the other one leaves.</summary>
public sealed class TQPopupSwapper : Component
{
    public enum Popup { A, B, None }

    public float tweenTime = 0.2f;
    public Node? popupA, popupB;
    public Vector3 originA, originB;

    /// <summary>The panel that was brought in last.</summary>
    public Popup activePopup = Popup.None;

    /// <summary>Run when the panel is brought in.</summary>
    public Action? ActionA, ActionB;

    /// <summary>How long a panel stays before it goes back by itself; below 0 it stays.</summary>
    public float waitThenReverse = -1;

    /// <summary>From where a panel rests to where it is seen.</summary>
    public Vector3 Tween;
    public bool SetOriginAtAwake;

    bool unsetA = true, unsetB = true;
    Routine? animationEnder;

    public TweenPosition? curTween { get; private set; }

    public bool animating => animationEnder is { Done: false };

    /// <summary>Brings in the panel that is not shown.</summary>
    public void Swap(bool resetOrigin)
    {
        animationEnder?.Stop();
        var isB = activePopup == Popup.A;
        (isB ? ActionB : ActionA)?.Invoke();
        if (isB ? unsetB || resetOrigin : unsetA || resetOrigin) RememberOrigin(isB);
        Move(isB, shown: true);
        if (activePopup != Popup.None) Move(!isB, shown: false);
        activePopup = isB ? Popup.B : Popup.A;
        animationEnder = Run(End(isB));
    }

    /// <summary>Gives the panel that comes next another look, and brings it in.</summary>
    public void SwapIn(Node newPopup, Action? NewAction, bool forceNewOrigin)
    {
        if (activePopup == Popup.A) (popupB, ActionB) = (newPopup, NewAction);
        else (popupA, ActionA) = (newPopup, NewAction);
        Swap(forceNewOrigin);
    }

    public void Close()
    {
        curTween = Move(false, shown: false);
        Move(true, shown: false);
        activePopup = Popup.None;
    }

    protected override void OnCreate()
    {
        if (!SetOriginAtAwake) return;
        RememberOrigin(false);
        RememberOrigin(true);
    }

    protected override void OnDisable()
    {
        Rest(popupA, originA, unsetA);
        Rest(popupB, originB, unsetB);
        animationEnder = null;
    }

    IEnumerator<Wait> End(bool isB)
    {
        yield return Wait.Seconds(tweenTime);
        if (waitThenReverse < 0) yield break;
        yield return Wait.Seconds(waitThenReverse);
        Move(isB, shown: false);
    }

    TweenPosition? Move(bool isB, bool shown)
    {
        var (popup, origin) = isB ? (popupB, originB) : (popupA, originA);
        var tween = popup?.MoveTo(shown ? origin + Tween : origin, tweenTime);
        tween?.Curve = Ease.OutQuad;
        return tween;
    }

    void RememberOrigin(bool isB)
    {
        if (isB) (originB, unsetB) = (popupB?.Position ?? default, false);
        else (originA, unsetA) = (popupA?.Position ?? default, false);
    }

    static void Rest(Node? popup, Vector3 origin, bool unset)
    {
        if (popup is null || unset) return;
        popup.Get<TweenPosition>()?.Stop();
        popup.Position = origin;
    }
}
