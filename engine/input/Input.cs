using System.Numerics;

namespace Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Canceled }

/// <summary>One finger, or the mouse with its button down. Places are pixels from the lower left corner.</summary>
public struct Touch
{
    public int FingerId;
    public TouchPhase Phase;
    public Vector2 Position;

    /// <summary>How far it moved since the last frame.</summary>
    public Vector2 Delta;
}

public enum Key
{
    None, Escape, Enter, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, Space, PageUp, PageDown,
    A, C, V, X, Z, Shift, Control,
}

/// <summary>
/// What the player's hands do. The window, a test or a script feeds raw events in (<c>Feed...</c>);
/// the game reads the touches and keys of the current frame.
/// </summary>
public static partial class Input
{
    static readonly List<Touch> touches = [];
    static readonly HashSet<Key> down = [], pressed = [], nextPressed = [];

    /// <summary>The mouse's id among the fingers.</summary>
    public const int MouseId = -1;

    public static List<Touch> Touches => touches;

    /// <summary>The mouse's place in pixels from the lower left corner, whether or not a button is down.</summary>
    public static Vector2 Pointer { get; private set; }

    /// <summary>Shows the mouse as a hand: it is over something that can be taken up.</summary>
    public static bool HasHand { get; set; }

    /// <summary>Wheel steps in this frame, positive away from the player.</summary>
    public static float Wheel { get; private set; }

    /// <summary>
    /// How many pixels the wheel, or a pinch on a track pad, moves two fingers apart in this frame; negative when it brings them together.
    /// Fingers on a touch screen are among the <see cref="Touches"/>.
    /// </summary>
    public static float Pinch { get; private set; }

    /// <summary>Text typed in this frame.</summary>
    public static string Typed { get; private set; } = "";

    /// <summary>Whether a key went down in this frame; a key held down repeats.</summary>
    public static bool WentDown(Key key) => pressed.Contains(key);

    public static bool IsDown(Key key) => down.Contains(key);

    /// <summary>Whether a key went down in this frame; whoever asks later is told it did not.</summary>
    public static bool Take(Key key) => pressed.Remove(key);
}
