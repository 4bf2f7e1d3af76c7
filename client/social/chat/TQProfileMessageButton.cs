using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>Leads from a player's profile to the conversation with them.</summary>
public sealed class TQProfileMessageButton : MenuButton
{
    public TQProfileMessageButton() : base("green", "Message") => OnClick = Talk;

    /// <summary>Whose profile it is on. Nobody talks to themselves.</summary>
    public MinimumUserProto? Player
    {
        get;
        set
        {
            field = value;
            Active = value is not null && !TQWhiteboard.IsMe(value);
        }
    }

    void Talk()
    {
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        TQChatManager.instance!.GoToPrivateChat(Player);
    }
}
