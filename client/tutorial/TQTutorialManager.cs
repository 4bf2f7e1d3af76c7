using Engine;

namespace Brindlecove;

[Pending("the tutorials")]
public sealed class TQTutorialManager : Component
{
    public static TQTutorialManager? instance;

    public const float enemyEnterJumpHeight = 1, enemyEnterJumpTime = 0.5f;

    public bool inTutorial;

    /// <summary>Steps in which the back key means nothing.</summary>
    public bool disableInput;

    /// <summary>What the tutorial points at.</summary>
    public Node? currUi;

    protected override void OnCreate() => instance = this;
}
