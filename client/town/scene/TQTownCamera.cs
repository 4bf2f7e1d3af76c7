using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// The camera over the town: it follows the finger and glides on when the finger lifts, comes nearer with a pinch, and slides to whatever
/// is to be shown. It never looks past the edge of the land.
/// </summary>
public sealed class TQTownCamera : Component, ILateUpdate, TQIPlaceable
{
    public static TQTownCamera? instance;

    /// <summary>Two fingers this far apart hold the ground between them.</summary>
    const float FingerSpread = 300;

    public const float MAX_SIZE = 10;

    /// <summary>Where more of the screen's foot is taken, the town begins so much higher, and nothing of it lies behind the chat.</summary>
    const float HigherFoot = 2.1f;

    /// <summary>What is left of its speed after a 60th of a second.</summary>
    public float deceleration = 0.93f;
    public float MIN_SIZE = 3, DRAG_COEFF = 2, X_DRAG_FUDGE = 1.1f;

    /// <summary>How fast it glides on, in pixels of the screen in a 60th of a second.</summary>
    public Vector3 velocity;
    public float maxX, maxY;

    /// <summary>The size it is coming to, and the point of the screen that stays where it is meanwhile.</summary>
    float wantedSize = MAX_SIZE;
    Vector2 anchor;
    bool isDragged;

    /// <summary>By how much signs and bars stand out from the pictures around them, to be read from far away as well.</summary>
    public float SignScale => 1.1f * MathF.Pow(cam.PixelsPerUnit / cam.ArtScale / Screen.Scale, -0.5f);

    public Node trans => Node;
    public Camera cam { get; private set; } = null!;

    static float aspect => (float)Screen.Width / Screen.Height;

    /// <summary>In a very wide window the land would end before the picture does.</summary>
    static float widest => Math.Min(MAX_SIZE, 31 / aspect);

    protected override void OnCreate()
    {
        instance = this;
        cam = Node.Get<Camera>()!;
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Controls.OnPinch, Zoom);
        Hear(ref TQActionManager.Controls.OnKeepDrag[1], FollowBoth);
        Hear(ref TQActionManager.Scene.OnCity, Reset);
        Hear(ref Screen.Resized, SizeChanged);
    }

    protected override void OnStart()
    {
        SizeChanged();
    }

    /// <summary>Fingers that close show more of the town, fingers that open less. What is below them, or the mouse, stays there.</summary>
    public void Zoom(float amount)
    {
        if (TQTutorialManager.IsOn) return;
        wantedSize = Math.Clamp(wantedSize * MathF.Exp(amount / Screen.Scale / FingerSpread), MIN_SIZE, Math.Max(MIN_SIZE, widest));
        anchor = Input.Touches.Count > 1 && TCKControlManager.instance is { } hands ? hands.avgTouchPoint : Input.Pointer;
    }

    /// <summary>Back to where every visit begins.</summary>
    public void Reset()
    {
        trans.Position = new(0, TQBottomChat.IsOverButtons ? -HigherFoot : 0, 0);
        cam.Size = wantedSize = widest;
        velocity = Vector3.Zero;
        SetBounds();
    }

    public void MoveRelative(TCKTouchData touch)
    {
        if (TQTutorialManager.IsOn) return;
        isDragged = true;
        var delta = new Vector3(touch.delta, 0);
        velocity = Vector3.Lerp(velocity, delta / (Time.Delta * 60), 0.4f);
        Move(delta);
    }

    /// <summary>Two fingers carry the ground with them while they pinch.</summary>
    void FollowBoth(TCKTouchData touch)
    {
        if (TQTutorialManager.IsOn) return;
        (isDragged, velocity) = (true, Vector3.Zero);
        Move(new Vector3(touch.delta / touch.count, 0));
    }

    public void SetBounds()
    {
        maxY = 18.28f - cam.Size - 0.5f;
        maxX = Math.Max(22.23f - cam.Size * aspect, 0);
    }

    public void ClampCamera()
    {
        var at = trans.Position;
        trans.Position = new Vector3(Math.Clamp(at.X, -maxX, maxX), Math.Clamp(at.Y, -maxY, maxY), at.Z);
    }

    void ILateUpdate.LateUpdate()
    {
        if (wantedSize != cam.Size) ComeNearer();
        if (!isDragged) Glide();
        isDragged = false;
        // The guides of a tutorial may look past the edge.
        if (!TQTutorialManager.IsOn || TQWhiteboard.currentTutorial == CURRENT_TUTORIAL.NONE) ClampCamera();
    }

    void ComeNearer()
    {
        const float Haste = 18;
        var before = cam.Size;
        cam.Size = MathF.Abs(wantedSize - before) < 0.005f ? wantedSize : before + (wantedSize - before) * (1 - MathF.Exp(-Haste * Time.Delta));
        var way = (anchor - new Vector2(Screen.Width, Screen.Height) / 2) / (Screen.Height / 2f);
        trans.Position += new Vector3(way * (before - cam.Size), 0);
        SetBounds();
        TQActionManager.UI.OnCameraResize?.Invoke(cam);
    }

    void Glide()
    {
        if (velocity == Vector3.Zero) return;
        var frames = Time.Delta * 60;
        // The next touch holds the ground.
        velocity = Input.Touches.Exists(static touch => touch.Phase == TouchPhase.Began) || velocity.LengthSquared() < 0.1f ? Vector3.Zero : velocity * MathF.Pow(deceleration, frames);
        Move(velocity * frames);
    }

    void Move(Vector3 pixels) => trans.Position -= new Vector3(
        pixels.X * X_DRAG_FUDGE * DRAG_COEFF * cam.Size / Screen.Width, pixels.Y * DRAG_COEFF * cam.Size / Screen.Height, pixels.Z);

    /// <summary>Where the camera must be, beside its parent, to have a place of the ground in the middle of the picture.</summary>
    public Vector3 GroundPosToCameraPos(Vector3 groundPos)
    {
        var forward = cam.Forward;
        var plane = new Plane(forward, -Vector3.Dot(forward, trans.WorldPosition));
        return new Ray(groundPos, -forward).Meet(plane) is { } point ? trans.Position + trans.ToLocal(point) : Vector3.Zero;
    }

    public Routine DoCenterOnGroundPos(Vector3 groundPos, float time) => DoCenterOnGroundPos(groundPos, cam.Size, time);

    public Routine DoCenterOnGroundPos(Vector3 groundPos, float size, float time) => SlideToPos(GroundPosToCameraPos(groundPos), size, time);

    /// <summary>Brings a place out from under the buttons at the foot of the screen. Without one it looks again where the player had left it, unless they have moved on.</summary>
    public void Uncover(Vector3? groundPos = null)
    {
        const float Covered = 188;
        if (!IsLent) (left, lent) = (trans.Position, trans.Position);
        var hidden = groundPos is { } place ? Covered * Screen.Scale / cam.PixelsPerUnit - cam.ToScreen(place).Y / cam.PixelsPerUnit - (trans.Position.Y - left.Y) : 0;
        var wanted = left with { Y = hidden > 0 ? Math.Max(left.Y - hidden, -maxY) : left.Y };
        if (wanted == lent || TQTutorialManager.IsOn) return;
        lent = wanted;
        uncovering = SlideToPos(wanted, cam.Size, 0.25f);
    }

    /// <summary>Where the player had left it, and where it looks for a moment.</summary>
    Vector3 left, lent;
    Routine? uncovering;

    bool IsLent => lent != left && (uncovering is { Done: false } || trans.Position == lent);

    public Routine SlideToPos(Vector3 localPos, float size, float time) => Run(SlideToCameraPosition(localPos, size, time));

    public IEnumerator<Wait> CenterOnGroundPos(Vector3 groundPos, float time)
    {
        yield return DoCenterOnGroundPos(groundPos, time);
    }

    public IEnumerator<Wait> SlideToCameraPosition(Vector3 localPos, float size, float time)
    {
        var (from, fromSize) = (trans.Position, cam.Size);
        for (var elapsed = 0f; elapsed < time;)
        {
            elapsed += Time.Delta;
            var share = Ease.InOutSine(Math.Min(elapsed / time, 1));
            Look(Vector3.Lerp(from, localPos, share), fromSize + (size - fromSize) * share);
            yield return Wait.Frame;
        }
        if (time == 0) Look(localPos, size);
    }

    void Look(Vector3 localPos, float size)
    {
        (trans.Position, cam.Size, wantedSize) = (localPos, size, size);
        velocity = Vector3.Zero;
        SetBounds();
    }

    void SizeChanged()
    {
        X_DRAG_FUDGE = aspect;
        if (cam.Size > widest) cam.Size = wantedSize = widest;
        SetBounds();
        TQActionManager.UI.OnCameraResize?.Invoke(cam);
    }
}
