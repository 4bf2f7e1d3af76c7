/*
 * Puts a Help button below a friend's request and answers the invite that updateForRequest has
 * last set; until one is set, a tap does nothing. A tap accepts it through TQRequestManager and
 * then tells the rest of the game over the message broker.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The button to help in a friend's residence.</summary>
public sealed class TQChatBonusSlotRequestCell : TQChatCell
{
    public static readonly TQPrefab Template = new(static () => new TQChatBonusSlotRequestCell().Node);

    readonly MenuButton helpButton = new("green", "Help") { Right = 0, Size = new(130, 52) };

    UserFacebookInviteForSlotProto? currInvite;

    TQChatBonusSlotRequestCell() : base(260, 54)
    {
        helpButton.OnClick = HelpButtonOnTap;
        Children.Add(helpButton);
    }

    public void updateForRequest(UserFacebookInviteForSlotProto invite) => currInvite = invite;

    /// <summary>Says yes, and says so in words once it holds.</summary>
    void HelpButtonOnTap()
    {
        if (currInvite is not { } invite) return;
        // The callback holds the local invite, not the field, so the message goes to the right
        // sender even if the cell shows another by then. The two notifications below do not wait
        // for that callback.
        TQRequestManager.instance!.AcceptInvite(invite,
            () => TQChatManager.instance!.SendPrivateChatMessage(invite.PrivateChat.Content, TQWhiteboard.localMup!, invite.Sender.UserUuid));
        Talcor.MessageBroker.Publish(Talcor.Messages.FB_INVITE_RESPONDED_NOTIFICATION);
        Talcor.MessageBroker.Publish(Talcor.Messages.NEW_FB_INVITE_NOTIFICATION);
    }
}
