/*
 * Sends what stands in the input field to the open private conversation, the squad or everybody,
 * depending on currMode. SendChatMessage tidies the text and empties the field at once; Send picks
 * the request, and Check handles a refusal when the answer comes.
 */
using Com.Sorvik.Proto;
using ChatMode = Brindlecove.TQValues.ChatMode;

namespace Brindlecove;

// What the player says. It is shown when the server sends it back; what it refuses can be written again.
public sealed partial class TQChatPopup
{
    void SendChatMessage()
    {
        var text = inputField.Value.Trim();
        if (text.Length == 0 || text == DEFAULT_TEXT_FIELD_MESSAGE) return;
        // One closing bar is cut: "hi|" becomes "hi", and a lone "|" becomes empty and is not
        // sent.
        if (text.EndsWith('|')) text = text[..^1];
        if (text.Length > 0) Send(text);
        inputField.Value = "";
    }

    void Send(string text)
    {
        // Kept for the answer, which may come after the player has changed tab or conversation.
        var (mode, chatter) = (currMode, privateChatter);
        if (mode == ChatMode.PRIVATE)
        {
            if (chatter is null) return;
            TQAnalyticsManager.instance?.LogChatSend("Private");
            TQSolvaneManager.instance?.RecordPrivateChatMessageSend(chatter.UserUuid);
            Manager.SendPrivateChatMessage(text, TQWhiteboard.localMup!, chatter.UserUuid, CheckPrivateChatResponse);
            return;
        }
        var isClan = mode == ChatMode.CLAN;
        TQAnalyticsManager.instance?.LogChatSend(isClan ? "Squad" : "General");
        if (!isClan) TQSolvaneManager.instance?.RecordGlobalChatMessageSend();
        UWSNetworkManager.Instance.SendRequest(new SendGroupChatRequestProto
        {
            Sender = TQWhiteboard.localMup, Scope = isClan ? ChatScope.Clan : ChatScope.Global, ChatMessage = text, ClientTime = TQUtil.timeNowMillis,
        }, EventProtocolRequest.CSendGroupChatEvent, tag => Check(UWSNetworkManager.Instance.GetResponse<SendGroupChatResponseProto>(tag)?.Status));

        // Passing a handler replaces the usual one, so a successful post has to be handed to the
        // manager here to be shown.
        void CheckPrivateChatResponse(string tag)
        {
            var reply = UWSNetworkManager.Instance.GetResponse<PrivateChatPostResponseProto>(tag);
            if (reply is { Status: ResponseStatus.Success }) Manager.ReceivePrivateChatMessage(reply);
            else Check(reply?.Status);
        }

        // A missing reply gives a null status and counts as refused. Text typed meanwhile is not
        // overwritten.
        void Check(ResponseStatus? status)
        {
            if (status == ResponseStatus.Success) return;
            TQActionManager.Popup.DisplayRedError?.Invoke(TQChatManager.NotSent);
            // Only where it was meant to be read.
            if (IsRunning && currMode == mode && privateChatter == chatter && inputField.Value.Length == 0) inputField.Value = text;
        }
    }
}
