using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>
/// What a finger, or several together, do on the world. Places are pixels from the lower left corner. Listeners may read it only while
/// they are called: it is used again.
/// </summary>
public sealed class TCKTouchData
{
    public enum Phase { TAP, HOLD }

    /// <summary>How far it may stray, in pixels, before it drags.</summary>
    public const float SQR_DRAG_DIST = 225;

    /// <summary>It began on the interface or the board, and means nothing to the world.</summary>
    public bool ui;

    /// <summary>Seconds after which it is held.</summary>
    public float HOLD_TIME = 0.2f;

    public bool stationary;

    /// <summary>It took part in a gesture of several.</summary>
    public bool isShared;
    public Phase phase;
    public Vector2 _initialPos, pos;

    /// <summary>How far it came in this frame.</summary>
    public Vector2 delta;

    /// <summary>How far apart several fingers are.</summary>
    public float size;
    public int count, id;

    float _lifetime;

    public TCKTouchData(Vector2 position) => init(position);

    public int countIndex => count - 1;
    public Vector2 Movement => pos - _initialPos;
    public float SqrDist => Vector2.DistanceSquared(_initialPos, pos);

    public void init(Vector2 position)
    {
        (count, phase, stationary, isShared, _lifetime) = (1, Phase.TAP, true, false, 0);
        _initialPos = pos = position;
    }

    /// <summary>It takes part in a gesture of several: alone again it may begin to drag, but it is no tap any more.</summary>
    public void Join() => (phase, stationary, isShared, _initialPos) = (Phase.HOLD, true, true, pos);

    /// <summary>Lets time pass over it.</summary>
    public void Update(float seconds)
    {
        _lifetime += seconds;
        if (phase == Phase.TAP && _lifetime > HOLD_TIME) phase = Phase.HOLD;
        if (!stationary || SqrDist <= SQR_DRAG_DIST) return;
        stationary = false;
        // Where flicks count, a quick movement may still become one.
        if (TQActionManager.Controls.OnFlick[countIndex] is not null) return;
        phase = Phase.HOLD;
        TQActionManager.Controls.OnStartDrag[countIndex]?.Invoke(this);
    }

    public override string ToString() => $"{phase}, Count: {count}, Curr: {pos}, Initial: {_initialPos}, Life: {_lifetime}";
}
