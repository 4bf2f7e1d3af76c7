/*
 * Shows the last two entries of one chat, or a line saying that there are none. Refresh picks the
 * list by chatMode from TQChatManager, fills the rows and keeps the entries in shown. The next
 * Refresh compares against them to tell what is new, while HasNews asks whether any of them is
 * still unread.
 */
using Engine;
using ChatMode = Brindlecove.TQValues.ChatMode;

namespace Brindlecove;

/// <summary>The last two entries of a chat.</summary>
public sealed class TQBottomChatBlock : Widget
{
    const int maxMessages = 2;

    readonly Label noChatLabel = new("", Styles.Small.In(Styles.Lilac));
    /// <summary>
    /// There must be as many rows as maxMessages, since Refresh goes through them by that number.
    /// </summary>
    readonly TQBottomChatMessage[] messages = [new() { Top = 1 }, new() { Top = 31 }];

    List<TQChatObject> shown = [];

    public TQBottomChatBlock(ChatMode chatMode)
    {
        this.chatMode = chatMode;
        Inset = 0;
        Children.Add(noChatLabel);
        foreach (var message in messages) Children.Add(message);
    }

    public ChatMode chatMode { get; }

    /// <summary>Whether some of it has not been read.</summary>
    public bool HasNews => shown.Exists(static entry => !entry.IsRead);

    /// <summary>Shows what was said last, and tells whether there is news among it that was not there before.</summary>
    public bool Refresh()
    {
        var chat = TQChatManager.instance!;
        var (entries, empty) = chatMode switch
        {
            ChatMode.GLOBAL => (chat.globalChat, "Global chat is empty, say something!"),
            ChatMode.CLAN => (chat.allClanChat, TQClanManager.instance is { isInClan: true } ? "Squad chat is empty, say something!" : "Join a squad to chat with them."),
            _ => (Enumerable.Reverse(chat.AllPrivateChats).ToList(), "You have no private chats."),
        };
        // The order is kept, so the last entry stands lowest. Private chats were turned round
        // above: A, B, C become C, B, A, and the rows show B and then A.
        var last = entries.TakeLast(maxMessages).ToList();
        for (var i = 0; i < maxMessages; i++)
        {
            messages[i].Active = i < last.Count;
            if (i < last.Count) messages[i].Init(last[i]);
        }
        noChatLabel.Text = last.Count == 0 ? empty : "";
        // The former entries are kept aside before they are replaced. An unread entry that was
        // shown already gives false, so the same message does not count as news twice.
        var before = shown;
        shown = last;
        return last.Exists(entry => !entry.IsRead && !before.Exists(entry.Shows));
    }
}
