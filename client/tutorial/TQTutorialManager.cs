using Engine;

namespace Brindlecove;

[Pending("the tutorials")]
public sealed class TQTutorialManager : Component
{
    public static TQTutorialManager? instance;

    public bool inTutorial;

    protected override void OnCreate() => instance = this;
}
