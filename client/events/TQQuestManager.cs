/*
 * Publishes the component in a static field on creation; Init reads nothing from the response.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("quests")]
public sealed class TQQuestManager : Component
{
    public static TQQuestManager? instance;

    public void Init(StartupResponseProto response) { }

    protected override void OnCreate() => instance = this;
}
