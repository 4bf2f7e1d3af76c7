using Engine;

namespace Brindlecove;

/// <summary>Keeps its widget in the colour of another one.</summary>
public sealed class TQColorMatch : Component, IUpdate
{
    Widget own = null!;

    public required Widget WidgetToMatch { get; set; }

    /// <summary>Also takes over the opacity.</summary>
    public bool alphaMatch { get; set; }

    public void Update() => own.Color = alphaMatch ? WidgetToMatch.Color : WidgetToMatch.Color.WithAlpha(own.Alpha);

    protected override void OnCreate() => own = Node.Get<Widget>()!;
}
