/*
 * Draws one conversation as a row that can be tapped, and is the base for the rows of the battle
 * logs. Init sets the chat and the other player, on which the preview, the unread mark and the tap
 * all rest. A new size cuts the preview anew; a tap marks the chat as read and goes to it through
 * TQChatManager.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A conversation in the list of all: with whom, the last of it, and whether that is news.</summary>
public class TQPrivateChatEntry : Button
{
    public static readonly TQPrefab Template = new(static () => new TQPrivateChatEntry().Node);

    protected readonly Label
        this_name = new("", Styles.Name) { Left = 92, Top = 12, Pivot = Pivots.TopLeft, Width = 300, Align = TextAlign.Left, HasMarkup = false },
        firstLine = new("", Styles.Body) { Left = 92, Top = 42, Pivot = Pivots.TopLeft, HasMarkup = false },
        time = new("", Styles.Small.In(Styles.Grey)) { Right = 20, Top = 14, Pivot = Pivots.TopRight };
    readonly TQChatAvatar avatar = new(64) { Left = 14 };
    readonly Sprite unreadIcon = new("alerticon") { Left = 58, Top = 4, Size = new(28, 28) };

    protected TQPrivateChatEntry() : base("listrow")
    {
        (Height, PressedColor, OnClick) = (80, Color.White, HandleTap);
        foreach (var part in (Widget[])[avatar, unreadIcon, this_name, firstLine, time]) Children.Add(part);
    }

    public MinimumUserProto otherUser { get; private set; } = new();

    public TQChatObject? currentChat { get; private set; }

    public void Init(TQChatObject chat)
    {
        (currentChat, otherUser) = (chat, chat.OtherUser);
        Name = this_name.Text = otherUser.Name;
        time.Text = TQChatBubble.TimeSince(chat.TimeOfPost);
        ShowPreview();
        avatar.Init(otherUser.AvatarMonsterId);
        UpdateReadStatus();
    }

    /// <summary>
    /// Without a chat the pattern does not match, so the icon is hidden.
    /// </summary>
    public void UpdateReadStatus() => unreadIcon.Active = currentChat is { IsRead: false };

    protected override void OnResize()
    {
        base.OnResize();
        ShowPreview();
    }

    /// <summary>
    /// The 112 are the 92 before the text and 20 after it: a row 600 wide leaves 488 for the words.
    /// It starts from the full message each time, so a wider row gets back what was cut.
    /// </summary>
    void ShowPreview() => firstLine.Text = firstLine.Shorten(currentChat?.Message ?? "", Width - 112);

    void HandleTap()
    {
        // Marked first, since the icon is then set from IsRead.
        currentChat?.MarkAsRead();
        UpdateReadStatus();
        TQChatManager.instance?.GoToPrivateChat(otherUser);
    }
}
