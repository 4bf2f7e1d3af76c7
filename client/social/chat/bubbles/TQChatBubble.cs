using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// What somebody says, as wide as their words, with their face beside it: the player's own at the right, all others at the left. Below the words
/// stands whatever belongs to them, such as a gift. The row is as wide as the list.
/// </summary>
public sealed class TQChatBubble : Widget
{
    public static readonly TQPrefab RightTemplate = new(static () => new TQChatBubble(isRight: true).Node), LeftTemplate = new(static () => new TQChatBubble(isRight: false).Node);

    /// <summary>How much of a row is not for the bubble, and how much of the bubble not for words.</summary>
    const float Beside = 100, Rim = 52;

    const float Widest = 640, TextTop = 34, Below = 16;

    static readonly Color own = Styles.Blue, others = Color.Hex(0x6b3fc4);

    readonly Button bubble;
    readonly Label
        senderLabel = new("", Styles.Dark(18)) { Left = 27, Top = 8, Pivot = Pivots.TopLeft, HasMarkup = false },
        timeLabel = new("", Styles.Text(16)) { Right = 27, Top = 9, Pivot = Pivots.TopRight },
        textLabel = new("", Styles.Body) { Left = 27, Top = TextTop, Pivot = Pivots.TopLeft, HasMarkup = false, Wraps = true };
    readonly TQChatAvatar avatar = new(64) { Top = 0 };
    readonly bool isRight;

    TQChatBubble(bool isRight)
    {
        this.isRight = isRight;
        (Left, Right, Pivot) = (0, 0, Pivots.TopLeft);
        bubble = new() { Top = 0, Still = true, PressedColor = Color.White, OnClick = OnBubbleTap, Children = { senderLabel, timeLabel, textLabel } };
        if (isRight) avatar.Right = 0;
        else avatar.Left = 0;
        Children.Add(avatar);
        Children.Add(bubble);
    }

    /// <summary>What it shows now.</summary>
    public TQChatObject? chatObject { get; private set; }

    public MinimumUserProto sender { get; private set; } = new();

    public long timeSent { get; private set; }

    /// <summary>What stands below the words.</summary>
    public TQChatCell? additionalContent { get; private set; }

    public float Foot => Place.Y - Height;

    /// <summary>Shows an entry of the chat.</summary>
    public void Show(TQChatObject chat)
    {
        chatObject = chat;
        chat.UpdateInChatBubble(this);
    }

    /// <summary>A cell to stand below the words; it is on the bubble, so that its parts know their places.</summary>
    public T Take<T>(TQPrefab template) where T : TQChatCell => TQPoolManager.instance.Get<T>(template, bubble.Node);

    public void Init(MinimumUserProto sender, long time, string message, TQChatCell? content = null)
    {
        (this.sender, timeSent, additionalContent) = (sender, time, content);
        avatar.Init(sender.AvatarMonsterId);
        senderLabel.Text = sender.Name;
        textLabel.Width = Math.Min(Widest, Width - Beside - Rim);
        bubble.Name = textLabel.Text = message;
        ChangeBubbleImage(isRight ? "bluebubble" : "greybubble", isRight ? own : others, Styles.Ink);
        bubble.Height = TextTop + (message.Length > 0 ? textLabel.PrintedSize.Y : 0) + Below;
        if (content is not null)
        {
            (content.Left, content.Bottom) = (27, Below - 2);
            bubble.Height += content.Height + 6;
        }
        Height = Math.Max(bubble.Height, avatar.Height);
        ShowTime();
    }

    /// <summary>How long ago it was, which goes on while it is read. The bubble makes room for it.</summary>
    public void ShowTime()
    {
        timeLabel.Text = TimeSince(timeSent);
        var wide = Math.Max(Math.Max(textLabel.PrintedSize.X, senderLabel.Width + timeLabel.Width + 28), additionalContent?.Narrowest ?? 0);
        bubble.Width = wide + Rim;
        additionalContent?.Width = wide;
    }

    public static string TimeSince(long time) => TQUtil.timeSince(time) < 5000 ? "now" : TQUtil.TimeStringSinceNow(time, shortened: false);

    /// <summary>The tone of what it tells.</summary>
    public void ChangeBubbleImage(string picture, Color names, Color words)
    {
        bubble.NormalSprite = picture;
        (senderLabel.Color, timeLabel.Color, textLabel.Color) = (names, names, words);
        if (isRight) bubble.Right = avatar.Width + 6;
        else bubble.Left = avatar.Width + 6;
    }

    /// <summary>Gives it and what stands on it back.</summary>
    public void Pool()
    {
        if (TQChatBubbleOptions.instance is { } options && options.bubble == this) options.Close(instant: true);
        additionalContent?.Pool();
        (chatObject, additionalContent) = (null, null);
        TQPoolManager.instance.Pool(Node);
    }

    void OnBubbleTap()
    {
        if (!TQWhiteboard.IsMe(sender)) TQChatBubbleOptions.instance?.Init(this);
    }
}
