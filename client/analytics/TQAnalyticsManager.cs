using Engine;

namespace Brindlecove;

[Pending("the game's own statistics")]
public sealed class TQAnalyticsManager : Component
{
    public static TQAnalyticsManager? instance;

    public void LogUserCreated() { }
    public void LogNewUserCreate() { }
    public void LogDownload(bool isStart) { }
    public void LogGemToTokensTransaction(int gems, int credits) { }

    protected override void OnCreate() => instance = this;
}
