using Com.Sorvik.Proto;

namespace Brindlecove;

// What is seen of it, and the ways there.
[Pending("the chat's screens")]
public sealed partial class TQChatManager
{
    /// <summary>Nobody is offered to write before it can be read.</summary>
    public static bool CanSend => false;

    /// <summary>Opens the conversation with a player; without one, the list of all.</summary>
    public void GoToPrivateChat(MinimumUserProto? otherUser, bool reloadChatList = true)
    {
        if (otherUser is not null) TQProfilePopup.Open(otherUser.UserUuid);
    }

    public void GoToClanChat() { }

    public void GoToDefensiveLog() { }

    /// <summary>Tells of new posts, gifts and battles, unless the player looks at them.</summary>
    public void AddPrivateMessageNotification(IReadOnlyList<TQChatObject> messages) { }

    /// <summary>Makes the list that is seen anew.</summary>
    public void ReloadChat(string topic = "") { }

    public void RefreshAllBottomChat() { }

    void ShowClanAnew() { }

    void ShowPrivateAnew() { }
}
