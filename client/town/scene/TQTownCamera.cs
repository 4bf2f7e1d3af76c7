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

    public const float MAX_SIZE = 10, CAMERA_ZOOM_SCALE = 0.5f;

    public float MIN_SIZE = 3, DRAG_COEFF = 2, X_DRAG_FUDGE = 1.1f, deceleration = 0.7f;

    /// <summary>How fast it moves, in pixels of the screen a frame.</summary>
    public Vector3 velocity;
    public float maxX, maxY;

    /// <summary>By how much signs and bars stand out from the pictures around them, to be read from far away as well.</summary>
    public float SignScale => 1.1f * MathF.Pow(cam.PixelsPerUnit / cam.ArtScale / Screen.Scale, -0.6f);

    public Node trans => Node;
    public Camera cam { get; private set; } = null!;

    static bool inTutorial => TQTutorialManager.instance is { inTutorial: true };
    static float aspect => (float)Screen.Width / Screen.Height;

    protected override void OnCreate()
    {
        instance = this;
        cam = Node.Get<Camera>()!;
    }

    protected override void OnEnable()
    {
        TQActionManager.Controls.OnPinch += Zoom;
        TQActionManager.Scene.OnCity += Reset;
        Screen.Resized += SizeChanged;
    }

    protected override void OnDisable()
    {
        TQActionManager.Controls.OnPinch -= Zoom;
        TQActionManager.Scene.OnCity -= Reset;
        Screen.Resized -= SizeChanged;
    }

    protected override void OnStart()
    {
        Zoom(0);
        SizeChanged();
    }

    /// <summary>Fingers that close show more of the town, fingers that open less.</summary>
    public void Zoom(float amount)
    {
        if (inTutorial) return;
        cam.Size = Math.Clamp(cam.Size + Time.Delta * amount * CAMERA_ZOOM_SCALE, MIN_SIZE, MAX_SIZE);
        TQActionManager.UI.OnCameraResize?.Invoke(cam);
        SetBounds();
        ClampCamera();
    }

    /// <summary>Back to where every visit begins.</summary>
    public void Reset()
    {
        trans.Position = Vector3.Zero;
        cam.Size = MAX_SIZE;
        SetBounds();
    }

    public void MoveRelative(TCKTouchData touch)
    {
        if (!inTutorial) velocity = new Vector3(touch.delta, 0);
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
        if (velocity.LengthSquared() > 0.1f)
        {
            MoveVelocity();
            velocity *= deceleration;
        }
        // The guides of a tutorial may look past the edge.
        if (!inTutorial || TQWhiteboard.currentTutorial == CURRENT_TUTORIAL.NONE) ClampCamera();
    }

    void MoveVelocity()
    {
        trans.Position -= new Vector3(
            velocity.X * X_DRAG_FUDGE * DRAG_COEFF * cam.Size / Screen.Width,
            velocity.Y * DRAG_COEFF * cam.Size / Screen.Height,
            velocity.Z);
        ClampCamera();
    }

    /// <summary>Where the camera must be, beside its parent, to have a place of the ground in the middle of the picture.</summary>
    public Vector3 GroundPosToCameraPos(Vector3 groundPos)
    {
        var forward = cam.Forward;
        var plane = new Plane(forward, -Vector3.Dot(forward, trans.WorldPosition));
        return new Ray(groundPos, -forward).Meet(plane) is { } point ? trans.Position + trans.ToLocal(point) : Vector3.Zero;
    }

    public Routine DoCenterOnGroundPos(Vector3 groundPos, float time) => DoCenterOnGroundPos(groundPos, cam.Size, time);

    public Routine DoCenterOnGroundPos(Vector3 groundPos, float size, float time) => SlideToPos(GroundPosToCameraPos(groundPos), size, time);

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
            var share = Math.Min(elapsed / time, 1);
            Look(Vector3.Lerp(from, localPos, share), fromSize + (size - fromSize) * share);
            yield return Wait.Frame;
        }
        if (time == 0) Look(localPos, size);
    }

    void Look(Vector3 localPos, float size) => (trans.Position, cam.Size) = (localPos, size);

    void SizeChanged()
    {
        X_DRAG_FUDGE = aspect;
        SetBounds();
        TQActionManager.UI.OnCameraResize?.Invoke(cam);
    }
}
