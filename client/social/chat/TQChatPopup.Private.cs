/*
 * Opens one conversation inside the chat popup and keeps it up to date. GoToPrivateChat sets
 * privateChatter and starts a load; the reply is merged into privateChats, and Conversation mixes
 * those posts with gifts, battles and invites, ordered by time. Posts that arrive meanwhile go
 * into the same list through OnPrivateChatReceived. privateChatter decides what is on view: null
 * means the list of conversations, and a change of it makes a running load give up.
 */
using Com.Sorvik.Proto;
using Engine;
using ChatMode = Brindlecove.TQValues.ChatMode;

namespace Brindlecove;

// One conversation: its posts come from the server, gifts, battles and invites from the manager.
public sealed partial class TQChatPopup
{
    const string Greeting = "Hey there! I'll be with you shortly. What can I help you with today?";

    /// <summary>The posts of the open conversation.</summary>
    List<PrivateChatPostProto> privateChats = [];

    /// <summary>Opens a conversation.</summary>
    public void GoToPrivateChat(MinimumUserProto otherPlayer)
    {
        // Read before Init is called. The panels slide if the popup already stood open in private
        // mode; otherwise the conversation is in place at once.
        var slides = Popup.IsOpen && currMode == ChatMode.PRIVATE;
        if (!slides) Init(ChatMode.PRIVATE);
        TQChatBubbleOptions.instance?.Close(instant: true);
        privateChatter = otherPlayer;
        privateChatnavTitle.Text = otherPlayer.Name;
        ToggleToPrivateChatNav(true, instant: !slides);
        Move(isChat: true, slides);
        Run(LoadAllMessagesForPrivateChat(otherPlayer));
    }

    /// <summary>
    /// The list is emptied before the request, so whatever is in it when the reply comes has
    /// arrived during the wait. If loading fails, those posts, gifts, battles and invites are still
    /// shown.
    /// </summary>
    IEnumerator<Wait> LoadAllMessagesForPrivateChat(MinimumUserProto otherUser)
    {
        (privateChats, emptyLabel.Text, loadingIndicator.Active) = ([], "", true);
        privateGrid.RecycleBubbles();
        yield return UWSNetworkManager.Instance.Ask(new RetrievePrivateChatPostsRequestProto { Sender = TQWhiteboard.localMup, OtherUserUuid = otherUser.UserUuid }, out Answer<RetrievePrivateChatPostsResponseProto> answer);
        // The player may talk to somebody else by now.
        if (privateChatter != otherUser) yield break;
        loadingIndicator.Active = false;
        if (answer.Reply is { Status: ResponseStatus.Success } reply) TakeOver(reply);
        else TQActionManager.Popup.DisplayRedError?.Invoke("Your messages could not be loaded.");
        RefreshChat();
    }

    /// <summary>
    /// The reply carries posts of another type, so they are rebuilt as the one that Conversation
    /// and the comparison by uuid use. Order does not matter here, since Conversation sorts.
    /// </summary>
    void TakeOver(RetrievePrivateChatPostsResponseProto reply)
    {
        var posts = reply.Posts.Select(static post => new PrivateChatPostProto
        {
            PrivateChatPostUuid = post.ChatUuid, Poster = post.Sender, TimeOfPost = post.TimeOfChat, Content = post.Content, TranslatedContent = { post.TranslatedContent },
        }).ToList();
        // What was said while they were on their way.
        posts.AddRange(privateChats.Where(late => !posts.Exists(post => post.PrivateChatPostUuid == late.PrivateChatPostUuid)));
        // The greeting exists just in this list and is not sent. It appears if neither the reply
        // nor the wait brought a post.
        if (posts.Count == 0 && Manager.adminUser is { } admin && admin.UserUuid == privateChatter!.UserUuid)
            posts.Add(new() { Poster = admin, TimeOfPost = TQUtil.timeNowMillis, Content = Greeting });
        privateChats = posts;
    }

    /// <summary>Shows the open conversation as it is now. What is seen is read.</summary>
    void RefreshChat()
    {
        var chats = Conversation();
        privateGrid.SpawnBubbles(chats, keepsPlace: true);
        MarkAsRead(chats);
    }

    void OnPrivateChatReceived(PrivateChatPostResponseProto message)
    {
        if (privateChatter is null || message.Post.OtherUser.UserUuid != privateChatter.UserUuid)
        {
            // The list of conversations follows.
            if (currMode == ChatMode.PRIVATE && privateChatter is null) chatListSection.Follow(Manager.AllPrivateChats);
            return;
        }
        privateChats.Add(message.Post);
        var chats = Conversation();
        // During a load the grid is left alone; the post waits in privateChats and TakeOver keeps
        // it.
        if (!loadingIndicator.Active) privateGrid.Append(chats);
        MarkAsRead(chats);
    }

    /// <summary>
    /// Needs privateChatter to be set. The sort is stable, so entries of one time stay in the order
    /// posts, battles, gifts, invites.
    /// </summary>
    List<TQChatObject> Conversation()
    {
        var with = privateChatter!.UserUuid;
        var things = privateChats.Cast<object>()
            .Concat(Manager.battleHistory.Where(battle => Is(battle.OtherUser)))
            .Concat(Manager.myGifts.Where(gift => Is(gift.GifterUser)))
            .Concat(TQRequestManager.instance?.fbUnacceptedRequestsFromFriends.Where(invite => Is(invite.Sender)) ?? []);
        return [.. things.Select(thing => new TQChatObject(thing, with)).OrderBy(static chat => chat.TimeOfPost)];

        bool Is(MinimumUserProto? player) => string.Equals(player?.UserUuid, with, StringComparison.OrdinalIgnoreCase);
    }

    // One mark stands for all that a player has sent. The server's clock may be a little ahead.
    void MarkAsRead(List<TQChatObject> chats)
    {
        // The list runs from old to new, so entries at 100, 250 and 400 give a mark of 400, and an
        // empty conversation gives 0.
        new PrivateChatPostProto { Poster = privateChatter, TimeOfPost = chats.Count > 0 ? chats[^1].TimeOfPost : 0 }.MarkAsRead();
        UpdatePrivateChatBadge();
    }

    /// <summary>
    /// privateChatter is cleared first, so that a post arriving from now on refreshes the list
    /// instead of the conversation.
    /// </summary>
    void PrivateChatNavBackButtonTap()
    {
        (privateChatter, inputField.Value) = (null, "");
        ToggleToPrivateChatNav(false, instant: false);
        Move(isChat: false, slides: true);
        chatListSection.Follow(Manager.AllPrivateChats);
        UpdatePrivateChatBadge();
    }
}
