using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// An entry of the chat, whatever it stands for: a post to all, to the squad or to one player, a gift, a battle, or somebody who asks for help,
/// revenge, a Zindle or a hand in their residence.
/// </summary>
/// <param name="item">What it stands for; it belongs to whoever knows it.</param>
/// <param name="otherUserId">With whom the player talks; one row of the conversations shows all that has the same.</param>
public sealed class TQChatObject(object item, string? otherUserId = null)
{
    /// <summary>Of posts that have no mark of their own.</summary>
    bool isRead;

    public object ChatProto => item;

    public string? OtherUserId => otherUserId;

    /// <summary>Who is shown as the author.</summary>
    public MinimumUserProto Sender { get; } = item switch
    {
        PrivateChatPostProto post => post.Poster,
        GroupChatMessageProto post => post.Sender,
        ClanMemberTeamDonationProto wish => wish.Solicitor,
        PvpHistoryProto battle => battle.Sender,
        PvpClanAvenging call => call.Sender,
        UserGiftProto gift => gift.GifterUser,
        ClanHelp help => help.Sender,
        UserFacebookInviteForSlotProto invite => invite.Sender,
        _ => null,
    } ?? new();

    public long TimeOfPost { get; } = item switch
    {
        PrivateChatPostProto post => post.TimeOfPost,
        GroupChatMessageProto post => post.TimeOfChat,
        ClanMemberTeamDonationProto wish => wish.TimeOfSolicitation,
        PvpHistoryProto battle => battle.BattleEndTime,
        PvpClanAvenging call => call.avengeRequestTime,
        UserGiftProto gift => gift.TimeReceived,
        ClanHelp help => help.RequestedTime,
        UserFacebookInviteForSlotProto invite => invite.TimeOfInvite,
        _ => 0,
    };

    /// <summary>The other side of a conversation, also where the player wrote last.</summary>
    public MinimumUserProto OtherUser => item switch
    {
        PrivateChatPostProto post => post.OtherUser,
        PvpHistoryProto battle => battle.OtherUser,
        _ => Sender,
    };

    public string Message => item switch
    {
        PrivateChatPostProto post => post.Content,
        GroupChatMessageProto post => post.Content,
        ClanMemberTeamDonationProto wish => wish.Message,
        PvpHistoryProto battle => battle.Message,
        PvpClanAvenging call => call.Message,
        UserGiftProto gift => gift.Message,
        ClanHelp help => help.Message,
        UserFacebookInviteForSlotProto invite => invite.Message,
        _ => "",
    };

    /// <summary>The colour of its text in the strip at the foot of the town.</summary>
    public Color ColorForBottomBlock => item switch
    {
        ClanMemberTeamDonationProto wish => wish.BottomViewTextColor,
        PvpHistoryProto battle => battle.BottomViewTextColor,
        PvpClanAvenging call => call.BottomViewTextColor,
        UserGiftProto gift => gift.BottomViewTextColor,
        ClanHelp help => help.BottomViewTextColor,
        UserFacebookInviteForSlotProto invite => invite.BottomViewTextColor,
        _ => Color.White,
    };

    public bool IsRead => item switch
    {
        PrivateChatPostProto post => post.IsRead,
        ClanMemberTeamDonationProto wish => wish.IsRead,
        PvpHistoryProto battle => battle.IsRead,
        PvpClanAvenging call => call.IsRead,
        UserGiftProto gift => gift.IsRead,
        ClanHelp help => help.IsRead,
        UserFacebookInviteForSlotProto invite => invite.IsRead,
        _ => isRead,
    };

    public void MarkAsRead()
    {
        switch (item)
        {
            case PrivateChatPostProto post: post.MarkAsRead(); break;
            case ClanMemberTeamDonationProto wish: wish.MarkAsRead(); break;
            case PvpHistoryProto battle: battle.MarkAsRead(); break;
            case PvpClanAvenging call: call.MarkAsRead(); break;
            case UserGiftProto gift: gift.MarkAsRead(); break;
            case ClanHelp help: help.MarkAsRead(); break;
            default: isRead = true; break;
        }
    }

    public void UpdateInChatBubble(TQChatBubble bubble)
    {
        switch (item)
        {
            case ClanMemberTeamDonationProto wish: wish.UpdateInChatBubble(bubble); break;
            case PvpHistoryProto battle: battle.UpdateInChatBubble(bubble); break;
            case PvpClanAvenging call: call.UpdateInChatBubble(bubble); break;
            case UserGiftProto gift: gift.UpdateInChatBubble(bubble); break;
            case ClanHelp help: help.UpdateInChatBubble(bubble); break;
            case UserFacebookInviteForSlotProto invite: invite.UpdateInChatBubble(bubble); break;
            default: bubble.Init(Sender, TimeOfPost, Message); break;
        }
    }

    /// <summary>Whether both stand for the same, as entries of two lists do that were made one after the other.</summary>
    public bool Shows(TQChatObject other) =>
        ReferenceEquals(item, other.ChatProto) || item is PvpClanAvenging call && other.ChatProto is PvpClanAvenging same && call.IsEqual(same);
}
