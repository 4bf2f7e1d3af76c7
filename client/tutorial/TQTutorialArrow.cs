using Engine;

namespace Brindlecove;

[Pending("the arrow of the tutorials")]
public sealed class TQTutorialArrow : Component
{
    public static TQTutorialArrow? instance;

    protected override void OnCreate() => instance = this;
}
