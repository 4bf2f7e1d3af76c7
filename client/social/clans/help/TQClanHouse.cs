/*
 * Keeps the bubble over a building in step with how many requests can be helped: while enabled it
 * listens for changes, and each notice or passed tag check draws the bubble again from the
 * manager's count.
 */
using Talcor;

namespace Brindlecove;

/// <summary>Over the Squad H.Q.: how many squad mates wait for help.</summary>
public sealed class TQClanHouse : TQBuildingFrame
{
    const string HELP_NAME = "helpredbubble";
    const int MostShown = 8;

    protected override void OnEnable()
    {
        MessageBroker.Subscribe(Messages.CLAN_HELPS_CHANGED_NOTIFICATION, HandleClanHelpChanged);
        ChangeNumber();
    }

    protected override void OnDisable() => MessageBroker.UnSubscribe(Messages.CLAN_HELPS_CHANGED_NOTIFICATION, HandleClanHelpChanged);

    public override void CheckTag()
    {
        if (Precheck()) ChangeNumber();
    }

    void HandleClanHelpChanged(string topic, Dictionary<string, object?>? given) => ChangeNumber();

    void ChangeNumber()
    {
        // Without a manager the count is 0. A count of 8 gives helpredbubble8, and 9 gives
        // helpredbubbleexclemation.
        var count = TQClanManager.instance?.currHelpable ?? 0;
        if (count == 0) bubbleIcon.Node.Active = false;
        else ShowBubble(HELP_NAME + (count <= MostShown ? $"{count}" : "exclemation"));
    }
}
