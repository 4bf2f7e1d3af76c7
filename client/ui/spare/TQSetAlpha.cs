using Engine;

namespace Brindlecove;

/// <summary>Gives its widget an alpha when it is made, shown or hidden.</summary>
public sealed class TQSetAlpha : Component
{
    public float alpha = 1;
    public bool atCreation, whenEnabled, whenDisabled;

    protected override void OnCreate() => Set(atCreation);

    protected override void OnEnable() => Set(whenEnabled);

    protected override void OnDisable() => Set(whenDisabled);

    void Set(bool wanted)
    {
        if (wanted) Node.Get<Widget>()?.Alpha = alpha;
    }
}
