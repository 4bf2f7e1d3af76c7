using System.Numerics;
using System.Text;

namespace Engine;

// What comes in between two frames, from the window, a test or a script.
public static partial class Input
{
    static readonly StringBuilder typing = new();
    static Vector2 nextPointer;
    static float nextWheel;

    public static void FeedTouch(int fingerId, TouchPhase phase, Vector2 position)
    {
        if (fingerId == MouseId) nextPointer = position;
        var at = next.FindIndex(touch => touch.FingerId == fingerId && touch.Phase != TouchPhase.Ended);
        if (at < 0)
        {
            if (phase == TouchPhase.Began) next.Add(new Touch { FingerId = fingerId, Phase = phase, Position = position });
            return;
        }
        var touch = next[at];
        touch.Delta += position - touch.Position;
        touch.Position = position;
        // A finger that lands and moves within one frame has still just landed; one that lifts at once is seen landing first.
        if (touch.Phase != TouchPhase.Began) touch.Phase = phase;
        else if (phase is TouchPhase.Ended or TouchPhase.Canceled) liftNext.Add(fingerId);
        next[at] = touch;
    }

    public static void FeedPointer(Vector2 position) => nextPointer = position;

    public static void FeedWheel(float steps) => nextWheel += steps;

    public static void FeedText(string text) => typing.Append(text);

    public static void FeedKey(Key key, bool isDown)
    {
        if (!isDown) { down.Remove(key); return; }
        down.Add(key);
        nextPressed.Add(key);
    }

    static readonly List<int> liftNext = [];

    internal static void Step()
    {
        touches.Clear();
        touches.AddRange(next);
        Pointer = nextPointer;
        Wheel = nextWheel;
        Typed = typing.Length == 0 ? "" : typing.ToString();
        nextWheel = 0;
        typing.Clear();
        pressed.Clear();
        pressed.UnionWith(nextPressed);
        nextPressed.Clear();

        for (var i = next.Count - 1; i >= 0; i--)
        {
            var touch = next[i];
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Canceled) { next.RemoveAt(i); continue; }
            touch.Phase = liftNext.Contains(touch.FingerId) ? TouchPhase.Ended : TouchPhase.Stationary;
            touch.Delta = default;
            next[i] = touch;
        }
        liftNext.Clear();
    }

    internal static void Reset()
    {
        touches.Clear();
        next.Clear();
        liftNext.Clear();
        down.Clear();
        pressed.Clear();
        nextPressed.Clear();
        typing.Clear();
        nextWheel = 0;
    }
}
