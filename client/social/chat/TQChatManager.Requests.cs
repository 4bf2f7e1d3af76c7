using Com.Sorvik.Proto;
using ChatMode = Brindlecove.TQValues.ChatMode;

namespace Brindlecove;

// What is said, here and elsewhere.
public sealed partial class TQChatManager
{
    public const string NotSent = "Your message could not be sent.";

    /// <summary>Sends a post to one player. Without a handler of its own the answer goes to <see cref="ReceivePrivateChatMessage"/>.</summary>
    public void SendPrivateChatMessage(string message, MinimumUserProto sender, string receiverUserUuid, Action<string>? callback = null) =>
        UWSNetworkManager.Instance.SendRequest(new PrivateChatPostRequestProto
        {
            Sender = sender, RecipientUuid = receiverUserUuid, Content = message, ContentLanguage = TranslateLanguages.English,
        }, EventProtocolRequest.CPrivateChatPostEvent, callback);

    /// <summary>Somebody has written to the player, or the player's own post has arrived.</summary>
    public void ReceivePrivateChatMessage(PrivateChatPostResponseProto message)
    {
        if (message.Post is not { } post)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke(NotSent);
            return;
        }
        if (!post.IsMine && IsUserUuidMuted(post.Poster?.UserUuid)) return;
        var chat = AddPrivateChat(post);
        TQActionManager.UI.OnPrivateChatReceived?.Invoke(message);
        TQBottomChat.instance?.Refresh(ChatMode.PRIVATE);
        if (chat is not null && !post.IsMine) AddPrivateMessageNotification([chat]);
    }

    /// <summary>Somebody, perhaps the player, has written to all or to the squad.</summary>
    public void ReceiveGroupChatMessage(ReceivedGroupChatResponseProto message)
    {
        if (message.Scope == ChatScope.DummyChatscope) message.Scope = ChatScope.Clan;
        if (IsUserUuidMuted(message.Sender?.UserUuid)) return;
        // Times are those of this clock, so that nothing comes from the future.
        var post = new GroupChatMessageProto { Sender = message.Sender, Content = message.Message?.Content ?? "", TimeOfChat = TQUtil.timeNowMillis };
        if (message.Scope == ChatScope.Global) AddGroupPost(globalChat, post);
        else if (message.Scope == ChatScope.Clan && AddGroupPost(clanChat, post) is { } chat && TQWhiteboard.IsMe(message.Sender)) chat.MarkAsRead();
        TQActionManager.UI.OnGroupChatReceived?.Invoke(message);
        TQBottomChat.instance?.Refresh(message.Scope == ChatScope.Global ? ChatMode.GLOBAL : ChatMode.CLAN);
    }
}
