using Engine;

namespace Brindlecove;

/// <summary>Keeps a widget that hangs between the upper and the lower edge from growing emptier in tall windows: it stands in the middle of its room.</summary>
public sealed class NoHigherThan(float most) : Component
{
    Widget widget = null!;
    float top, bottom;

    protected override void OnCreate()
    {
        widget = Node.Get<Widget>()!;
        (top, bottom) = (widget.Top!.Value, widget.Bottom!.Value);
    }

    protected override void Listen() => Hear(ref Screen.Resized, Fit);

    protected override void OnEnable() => Fit();

    void Fit()
    {
        var rest = Math.Max(0, Screen.UnitsHigh - top - bottom - most) / 2;
        (widget.Top, widget.Bottom) = (top + rest, bottom + rest);
    }
}
