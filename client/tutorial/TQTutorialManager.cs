using Engine;

namespace Brindlecove;

[Pending("the tutorials")]
public sealed class TQTutorialManager : Component
{
    public static TQTutorialManager? instance;

    public const float enemyEnterJumpHeight = 1, enemyEnterJumpTime = 0.5f;

    public bool inTutorial;

    protected override void OnCreate() => instance = this;
}
