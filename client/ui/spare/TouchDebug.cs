using Engine;

namespace Brindlecove;

/// <summary>Shows on its label where a finger drags.</summary>
public sealed class TouchDebug : Component
{
    Label? label;

    protected override void OnCreate() => label = Node.Get<Label>();

    protected override void Listen() => Hear(ref TQActionManager.Controls.OnKeepDrag[0], print);

    void print(TCKTouchData touch) => label?.Text = $"({touch.pos.X:F1}, {touch.pos.Y:F1})";
}
