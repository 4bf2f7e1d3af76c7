using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// Makes gestures of touches and tells them by <c>TQActionManager.Controls</c>: the town, the map and the battle hear of the player's
/// hands only there. The mouse is a finger, its wheel a pinch, and Escape the back key.
/// </summary>
public sealed class TCKControlManager : Component, IUpdate
{
    const float DOUBLE_TAP_TIME = 0.8f, DOULBE_TAP_DIST_SQR = 800;
    const int MAX_TOUCHES = 5;

    public static TCKControlManager? instance;

    readonly List<TCKTouchData> touches = [];
    readonly Queue<TCKTouchData> touchPile = [];
    TCKTouchData? multiData, recentTap;
    double recentTapEnds;
    bool wasBackDown;

    /// <summary>Whether the gems of the board may be dragged; the board and the tutorials decide.</summary>
    public bool TakeGemInput = true;

    /// <summary>The highest finger that counts: two of them in town, one in battle.</summary>
    int touchesToProcess = 1;

    public Vector2 avgTouchPoint
    {
        get
        {
            var sum = Vector2.Zero;
            foreach (var touch in touches) sum += touch.pos;
            return sum / Math.Max(1, touches.Count);
        }
    }

    /// <summary>How far apart the fingers are.</summary>
    public float GetSize()
    {
        if (touches.Count == 0) return 0;
        var (least, most) = (touches[0].pos, touches[0].pos);
        foreach (var touch in touches) (least, most) = (Vector2.Min(least, touch.pos), Vector2.Max(most, touch.pos));
        return most.X - least.X + most.Y - least.Y;
    }

    protected override void OnCreate() => instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Scene.OnCity, CityLoaded);
        Hear(ref TQActionManager.Scene.OnPuzzle, PuzzleLoaded);
    }

    void IUpdate.Update()
    {
        if (TQSceneManager.instance is { loadingState: true }) return;
        ForgetTap();
        ReadTouches();
        Turn();
        ReadKeys();
    }

    void CityLoaded() => LimitFingers(1);

    void PuzzleLoaded() => LimitFingers(0);

    // A finger that does not count any more is never told of again, so it is forgotten here.
    void LimitFingers(int highest)
    {
        touchesToProcess = highest;
        for (var i = touches.Count - 1; i >= 0; i--)
            if (touches[i].id > highest) Forget(i);
    }

    void ReadTouches()
    {
        for (var i = 0; i < Input.Touches.Count; i++)
            if (Input.Touches[i].FingerId <= touchesToProcess) Read(Input.Touches[i]);
        if (touches.Count > 1)
        {
            UpdateMultiTouch();
            return;
        }
        if (touches.Count == 1) Advance(touches[0]);
        EndMultiTouch();
    }

    void Read(in Touch touch)
    {
        var at = IndexOf(touch.FingerId);
        if (touch.Phase == TouchPhase.Began)
        {
            if (at >= 0) Forget(at);
            at = touches.Count;
            touches.Add(GetTouch(touch.Position));
            (touches[at].id, touches[at].ui) = (touch.FingerId, HitsUI(touch));
        }
        if (at < 0) return;
        if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled)
        {
            touches[at].pos = touch.Position;
            ProcessRelease(touches[at]);
            Forget(at);
            return;
        }
        (touches[at].pos, touches[at].delta) = (touch.Position, touch.Delta);
    }

    void Advance(TCKTouchData touch)
    {
        if (touch.ui) return;
        var before = touch.phase;
        touch.Update(Time.Delta);
        if (before == TCKTouchData.Phase.TAP)
        {
            if (touch.phase == TCKTouchData.Phase.TAP) return;
            if (touch.stationary) Raise(TQActionManager.Controls.OnStartHold, touch);
        }
        Raise(touch.stationary ? TQActionManager.Controls.OnKeepHold : TQActionManager.Controls.OnKeepDrag, touch);
    }

    void ProcessRelease(TCKTouchData touch)
    {
        var isHeld = touch.phase == TCKTouchData.Phase.HOLD;
        if (touch.ui) Raise(TQActionManager.Controls.OnAnyTap, touch);
        else if (isHeld) Raise(touch.stationary ? TQActionManager.Controls.OnReleaseHold : TQActionManager.Controls.OnReleaseDrag, touch);
        else if (!touch.stationary) Raise(TQActionManager.Controls.OnFlick, touch);
        else Tap(touch);
    }

    void Tap(TCKTouchData touch)
    {
        if (CheckDoubleTap(touch)) Raise(TQActionManager.Controls.OnDoubleTap, touch);
        Raise(TQActionManager.Controls.OnAnyTap, touch);
        Raise(TQActionManager.Controls.OnTap, touch);
        if (recentTap is { } last) touchPile.Enqueue(last);
        (recentTap, recentTapEnds) = (touch, Time.Now + DOUBLE_TAP_TIME);
    }

    bool CheckDoubleTap(TCKTouchData touch) => recentTap is { } last && Vector2.DistanceSquared(touch.pos, last.pos) < DOULBE_TAP_DIST_SQR;

    void ForgetTap()
    {
        if (recentTap is not { } last || Time.Now < recentTapEnds) return;
        touchPile.Enqueue(last);
        recentTap = null;
    }

    // Several fingers are one gesture around their middle; each alone waits until it is the only one again.
    void UpdateMultiTouch()
    {
        if (multiData is not { } multi)
        {
            multi = multiData = GetTouch(avgTouchPoint);
            (multi.size, multi.count) = (GetSize(), Math.Min(touches.Count, MAX_TOUCHES));
            foreach (var touch in touches)
            {
                // What it was dragging is let go.
                if (touch is { ui: false, stationary: false, phase: TCKTouchData.Phase.HOLD }) Raise(TQActionManager.Controls.OnReleaseDrag, touch);
                touch.Join();
            }
            return;
        }
        var delta = Vector2.Zero;
        foreach (var touch in touches)
        {
            touch.Join();
            delta += touch.delta;
        }
        (multi.delta, multi.pos) = (delta, avgTouchPoint);
        var size = GetSize();
        TQActionManager.Controls.OnPinch?.Invoke(multi.size - size);
        multi.size = size;
        Advance(multi);
    }

    void EndMultiTouch()
    {
        if (multiData is { } multi) touchPile.Enqueue(multi);
        multiData = null;
    }

    // The wheel and a track pad pinch as two fingers do.
    static void Turn()
    {
        if (Input.Pinch != 0 && !UiInput.IsOverInterface(Input.MouseId)) TQActionManager.Controls.OnPinch?.Invoke(-Input.Pinch);
    }

    // The key counts when it is let go, unless a text field has taken it.
    void ReadKeys()
    {
        var isDown = Input.IsDown(Key.Escape);
        if (Input.WentDown(Key.Escape)) wasBackDown = true;
        if (!wasBackDown || isDown) return;
        wasBackDown = false;
        if (ZIVLoader.instance is { is_Loading: true } || TQTutorialManager.instance is { disableInput: true }) return;
        // Like a tap elsewhere, it ends what the player need not be shown.
        TQTutorialManager.instance?.CancelTutorial();
        TQActionManager.Controls.OnBackButton?.Invoke();
    }

    static bool HitsUI(in Touch touch)
    {
        if (UiInput.IsOverInterface(touch.FingerId)) return true;
        for (var i = 0; i < Camera.All.Count; i++)
            if (Collider.Cast(Camera.All[i].Through(touch.Position), 1 << TQValues.Layers.PUZZLE) is not null) return true;
        return false;
    }

    static void Raise(Action<TCKTouchData>?[] listeners, TCKTouchData touch) => listeners[touch.countIndex]?.Invoke(touch);

    TCKTouchData GetTouch(Vector2 position)
    {
        if (!touchPile.TryDequeue(out var touch)) return new TCKTouchData(position);
        touch.init(position);
        touch.ui = false;
        return touch;
    }

    void Forget(int index)
    {
        if (touches[index] != recentTap) touchPile.Enqueue(touches[index]);
        touches.RemoveAt(index);
    }

    int IndexOf(int id)
    {
        for (var i = 0; i < touches.Count; i++)
            if (touches[i].id == id) return i;
        return -1;
    }
}
