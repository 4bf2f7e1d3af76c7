using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Shows its list, or puts its node, where it began each time it appears.</summary>
public sealed class TQResetsPosition : Component
{
    Vector3? startPos;

    public void Reset()
    {
        if (startPos is not { } start) return;
        if (Node.Get<SpringPanel>() is { } spring) spring.Enabled = false;
        Node.Position = start;
        if (Node.Get<Panel>() is { } panel) panel.ClipOffset = Vector2.Zero;
    }

    protected override void OnCreate() => startPos = Node.Position;

    protected override void OnEnable() => Reset();
}
