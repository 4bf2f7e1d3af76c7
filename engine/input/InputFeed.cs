using System.Numerics;
using System.Text;

namespace Engine;

// What comes in between two frames, from the window, a test or a script.
public static partial class Input
{
    /// <summary>How far a step of the wheel moves two fingers apart, in interface units.</summary>
    const float WheelSpread = 60;

    static readonly List<Touch> waiting = [];
    static readonly List<int> settled = [];
    static readonly StringBuilder typing = new();
    static Vector2 nextPointer;
    static float nextWheel, nextPinch;

    public static void FeedTouch(int fingerId, TouchPhase phase, Vector2 position)
    {
        if (fingerId == MouseId) nextPointer = position;
        waiting.Add(new Touch { FingerId = fingerId, Phase = phase, Position = position });
    }

    public static void FeedPointer(Vector2 position) => nextPointer = position;

    public static void FeedWheel(float steps)
    {
        nextWheel += steps;
        nextPinch += steps * WheelSpread * Screen.Scale;
    }

    /// <summary>Two fingers on a track pad spread by a factor.</summary>
    public static void FeedPinch(float factor) => nextPinch += (factor - 1) * Screen.Height / 2;

    public static void FeedText(string text) => typing.Append(text);

    public static void FeedKey(Key key, bool isDown)
    {
        if (!isDown) { down.Remove(key); return; }
        down.Add(key);
        nextPressed.Add(key);
    }

    internal static void Step()
    {
        StepTouches();
        Pointer = nextPointer;
        Wheel = nextWheel;
        Pinch = nextPinch;
        Typed = typing.Length == 0 ? "" : typing.ToString();
        nextWheel = nextPinch = 0;
        typing.Clear();
        pressed.Clear();
        pressed.UnionWith(nextPressed);
        nextPressed.Clear();
    }

    // A finger lands or lifts at most once in a frame, and lands where it really did. What it did after that waits for the next frame.
    static void StepTouches()
    {
        for (var i = touches.Count - 1; i >= 0; i--)
        {
            if (touches[i].Phase is TouchPhase.Ended or TouchPhase.Canceled) touches.RemoveAt(i);
            else touches[i] = touches[i] with { Phase = TouchPhase.Stationary, Delta = default };
        }
        settled.Clear();
        var kept = 0;
        for (var i = 0; i < waiting.Count; i++)
        {
            if (settled.Contains(waiting[i].FingerId)) waiting[kept++] = waiting[i];
            else Take(waiting[i]);
        }
        waiting.RemoveRange(kept, waiting.Count - kept);
    }

    static void Take(in Touch change)
    {
        var at = IndexOf(change.FingerId);
        if (at < 0 != (change.Phase == TouchPhase.Began)) return;
        if (change.Phase != TouchPhase.Moved) settled.Add(change.FingerId);
        if (at < 0) touches.Add(change);
        else touches[at] = change with { Delta = touches[at].Delta + change.Position - touches[at].Position };
    }

    static int IndexOf(int fingerId)
    {
        for (var i = 0; i < touches.Count; i++)
            if (touches[i].FingerId == fingerId) return i;
        return -1;
    }

    internal static void Reset()
    {
        touches.Clear();
        waiting.Clear();
        down.Clear();
        pressed.Clear();
        nextPressed.Clear();
        typing.Clear();
        nextWheel = nextPinch = 0;
        HasHand = false;
    }
}
