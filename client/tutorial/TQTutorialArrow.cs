using Engine;

namespace Brindlecove;

[Pending("the arrow of the tutorials")]
public sealed class TQTutorialArrow : Component
{
    public static TQTutorialArrow? instance;

    /// <summary>Points at something, from some way off.</summary>
    public void Init(Node parent, float baseDistance, TQValues.Direction direction, float scale, bool isBuilding) { }

    public void Deactivate() => Node.Active = false;

    protected override void OnCreate() => instance = this;
}
