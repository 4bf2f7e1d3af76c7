/*
 * Fits an avatar, a name and a shortened message into one row, with Chop run after each Init and
 * each resize.
 */
using Engine;

namespace Brindlecove;

/// <summary>Who has said what, in one line.</summary>
public sealed class TQBottomChatMessage : Widget
{
    const float Face = 26;

    readonly TQChatAvatar avatar = new(Face) { Left = 0 };
    readonly Label
        playerName = new("", Styles.Dark(17).In(Styles.Lilac)) { Left = Face + 6, Pivot = Pivots.Left, HasMarkup = false },
        dialogue = new("", Styles.Dark(17).In(Color.White)) { Pivot = Pivots.Left, HasMarkup = false };

    /// <summary>
    /// The whole message, since dialogue holds only the cut form and a wider row must cut anew.
    /// </summary>
    string text = "";

    public TQBottomChatMessage()
    {
        (Left, Right, Height) = (0, 0, 28);
        foreach (var part in (Widget[])[avatar, playerName, dialogue]) Children.Add(part);
    }

    public void Init(TQChatObject chat)
    {
        avatar.Init(chat.Sender.AvatarMonsterId);
        (playerName.Text, text, dialogue.Color) = ($"{chat.Sender.Name}:", chat.Message, chat.ColorForBottomBlock);
        Chop();
    }

    protected override void OnResize()
    {
        base.OnResize();
        Chop();
    }

    void Chop()
    {
        // A name 80 wide gives 26 + 12 + 80 = 118, so a row of 300 leaves 182 for the message.
        var left = Face + 12 + playerName.Width;
        dialogue.Left = left;
        dialogue.Text = dialogue.Shorten(text, Width - left);
    }
}
