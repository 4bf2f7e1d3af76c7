using Engine;

namespace Brindlecove;

/// <summary>Shows a share from 0 to 1 as the width of a widget; at 0 it is not seen. It can get there at once or at a speed.</summary>
public sealed class TQFillBar : Component, IUpdate
{
    /// <summary>The widget whose width it is; by itself that on the same node.</summary>
    public Widget? bar;

    public int maxSize, minSize;
    public float currVal;

    /// <summary>Approaches a new value, by this share each second.</summary>
    public bool tweenToVal;
    public float speed = 0.5f;

    /// <summary>A widget that tells how wide the full bar is, and what to add to that.</summary>
    public Widget? widthGuide;
    public int widthAdjustment;

    float targetVal;

    public float fill
    {
        get => currVal;
        set
        {
            targetVal = value;
            if (!tweenToVal) SetFill(value);
        }
    }

    public int max
    {
        get => maxSize;
        set
        {
            maxSize = value;
            fill = currVal;
        }
    }

    /// <summary>Shows a value at once.</summary>
    public void SetFill(float value)
    {
        currVal = value;
        bar ??= Node.Get<Widget>();
        if (bar is null) return;
        var (least, most) = (Math.Min(minSize, maxSize), Math.Max(minSize, maxSize));
        bar.Width = Math.Clamp((int)((maxSize - minSize) * value + minSize), least, most);
        bar.Alpha = value > 0 ? 1 : 0;
    }

    public void AdjustWidth()
    {
        if (widthGuide is { } guide) maxSize = (int)guide.Width + widthAdjustment;
    }

    protected override void OnStart() => AdjustWidth();

    void IUpdate.Update()
    {
        if (!tweenToVal || currVal == targetVal) return;
        var step = speed * Time.Delta;
        SetFill(currVal > targetVal ? Math.Max(targetVal, currVal - step) : Math.Min(targetVal, currVal + step));
    }
}
