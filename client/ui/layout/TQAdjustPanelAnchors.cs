using Engine;

namespace Brindlecove;

/// <summary>Gives its panel more room at the left on wide screens.</summary>
public sealed class TQAdjustPanelAnchors : Component
{
    protected override void OnEnable()
    {
        Screen.Resized += Fit;
        Fit();
    }

    protected override void OnDisable() => Screen.Resized -= Fit;

    void Fit()
    {
        if (Node.Get<Panel>() is not { } panel) return;
        if (TQUtil.IsTabletDevice()) (panel.Left, panel.Right) = (150, 110);
        else panel.Left = 375;
    }
}
