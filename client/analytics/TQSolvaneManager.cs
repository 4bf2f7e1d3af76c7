using Engine;

namespace Brindlecove;

[Pending("the publisher's statistics")]
public sealed class TQSolvaneManager : Component
{
    public static TQSolvaneManager? instance;

    public void RecordUserLoggedIn(string userUuid, string facebookId) { }
    public void SendGameCloseSuspendEvent() { }
    public void SendGameStartResumeEvent() { }
    public void RecordVillageViewShown() { }
    public void RecordHelpView() { }

    protected override void OnCreate() => instance = this;
}
