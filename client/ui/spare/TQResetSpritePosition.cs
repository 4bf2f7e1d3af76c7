using System.Numerics;
using Engine;

namespace Brindlecove;

/// <summary>Puts its node back where it was made each time it is shown.</summary>
public sealed class TQResetSpritePosition : Component
{
    Vector3 resetToPos;

    public void ResetPosition() => Node.Position = resetToPos;

    protected override void OnCreate() => resetToPos = Node.Position;

    protected override void OnEnable() => ResetPosition();
}
