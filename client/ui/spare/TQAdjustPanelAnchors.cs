using Engine;

namespace Brindlecove;

/// <summary>Gives its panel more room at the left on wide screens.</summary>
public sealed class TQAdjustPanelAnchors : Component
{
    protected override void Listen() => Hear(ref Screen.Resized, Fit);

    protected override void OnEnable() => Fit();

    void Fit()
    {
        if (Node.Get<Panel>() is not { } panel) return;
        if (TQUtil.IsTabletDevice()) (panel.Left, panel.Right) = (150, 110);
        else panel.Left = 375;
    }
}
