using Com.Sorvik.Proto;
using Engine;
using ChatMode = Brindlecove.TQValues.ChatMode;

namespace Brindlecove;

/// <summary>
/// A chat of any length, the newest at its foot. Only what is seen has bubbles, and a little beyond: they are made as the list is scrolled, and
/// go back to their pool.
/// </summary>
public sealed class TQChatGrid : ScrollView, IClick
{
    const float Gap = 14;

    /// <summary>How far beyond its edges the list has bubbles; no turn of the wheel goes further.</summary>
    const float Ahead = 300;

    /// <summary>The bubbles, from the oldest to the newest.</summary>
    readonly List<TQChatBubble> bubbles = [];

    List<TQChatObject> chatMessages = [];
    float lastHeight;

    public TQChatGrid(ChatMode gridType)
    {
        this.gridType = gridType;
        Name = $"{gridType} Chat";
        Margin = 10;
        OnClipMove = _ => Scrolled();
    }

    public ChatMode gridType { get; }

    /// <summary>The first and the last entry that have bubbles.</summary>
    public int displayedStartIndex { get; private set; }
    public int displayedEndIndex { get; private set; } = -1;

    /// <summary>Whether the newest is in sight, and nothing below it, or will be once the list has come to rest.</summary>
    bool IsAtEnd => EndsAbove(View.Y);

    bool EndsAbove(float edge) => displayedEndIndex == chatMessages.Count - 1 && (bubbles.Count == 0 || bubbles[^1].Foot > edge - WayToGo - Gap);

    float WayToGo => Node.Get<SpringPanel>() is { Enabled: true } spring ? spring.Target.Y - Node.Position.Y : 0;

    /// <summary>Shows a list from its end; or, if wanted, where the player has read so far.</summary>
    public void SpawnBubbles(List<TQChatObject> messages, bool keepsPlace = false)
    {
        // Whoever was just helped has gone from the list: the next one that is still there keeps its place.
        var read = keepsPlace && !IsAtEnd ? bubbles.Find(bubble => bubble.Place.Y <= View.Top && messages.Exists(bubble.chatObject!.Shows)) : null;
        var (at, top) = read is null ? (-1, 0) : (messages.FindIndex(read.chatObject!.Shows), read.Place.Y);
        RecycleBubbles();
        chatMessages = messages;
        if (messages.Count == 0) return;
        displayedStartIndex = displayedEndIndex = at < 0 ? messages.Count - 1 : at;
        var first = CreateBubble(messages[displayedStartIndex]);
        bubbles.Add(first);
        first.Place = new(0, at < 0 ? View.Y + first.Height : top);
        Fill();
        if (at < 0) SetDragAmount(new(0, 1));
    }

    /// <summary>The same list has a new end. Whoever has read up to it goes along, and whoever has written.</summary>
    public void Append(List<TQChatObject> messages)
    {
        var goesAlong = IsAtEnd || messages is [.., var newest] && TQWhiteboard.IsMe(newest.Sender);
        var start = bubbles is [{ chatObject: { } oldest }, ..] ? messages.FindIndex(oldest.Shows) : -1;
        if (!AreStill(messages, start))
        {
            SpawnBubbles(messages, keepsPlace: !goesAlong);
            return;
        }
        (chatMessages, displayedStartIndex, displayedEndIndex) = (messages, start, start + bubbles.Count - 1);
        Fill();
        if (!goesAlong) return;
        if (displayedEndIndex == messages.Count - 1) GlideToEnd();
        else SpawnBubbles(messages);
    }

    public void RecycleBubbles()
    {
        StopMoving();
        foreach (var bubble in bubbles) bubble.Pool();
        bubbles.Clear();
        (displayedStartIndex, displayedEndIndex) = (0, -1);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Run(LetTimePass());
    }

    protected override void OnResize()
    {
        // Whoever has read up to the newest still sees it in a lower window.
        var wasAtEnd = EndsAbove(View.Top - lastHeight);
        lastHeight = View.Height;
        base.OnResize();
        if (bubbles.Count > 0) SpawnBubbles(chatMessages, keepsPlace: !wasAtEnd);
    }

    // A tap beside the bubbles closes what one has opened.
    void IClick.OnClick() => TQChatBubbleOptions.instance?.Close(instant: false);

    void Scrolled()
    {
        TQChatBubbleOptions.instance?.Close(instant: false);
        Fill();
    }

    /// <summary>Whether all bubbles show what a list has from an index on.</summary>
    bool AreStill(List<TQChatObject> messages, int start)
    {
        if (start < 0 || start + bubbles.Count > messages.Count) return false;
        for (var i = 0; i < bubbles.Count; i++)
            if (!messages[start + i].Shows(bubbles[i].chatObject!)) return false;
        return true;
    }

    static TQPrefab TemplateFor(MinimumUserProto sender) => TQWhiteboard.IsMe(sender) ? TQChatBubble.RightTemplate : TQChatBubble.LeftTemplate;

    TQChatBubble CreateBubble(TQChatObject chat)
    {
        var bubble = TQPoolManager.instance.Get<TQChatBubble>(TemplateFor(chat.Sender), Node);
        bubble.Show(chat);
        return bubble;
    }

    /// <summary>Makes bubbles up to the edges, and takes back those far beyond.</summary>
    void Fill()
    {
        if (bubbles.Count == 0) return;
        var seen = View;
        while (displayedStartIndex > 0 && bubbles[0].Place.Y < seen.Top + Ahead)
        {
            var bubble = CreateBubble(chatMessages[--displayedStartIndex]);
            bubble.Place = new(0, bubbles[0].Place.Y + Gap + bubble.Height);
            bubbles.Insert(0, bubble);
        }
        while (displayedEndIndex < chatMessages.Count - 1 && bubbles[^1].Foot > seen.Y - Ahead)
        {
            var bubble = CreateBubble(chatMessages[++displayedEndIndex]);
            bubble.Place = new(0, bubbles[^1].Foot - Gap);
            bubbles.Add(bubble);
        }
        for (; bubbles.Count > 1 && bubbles[0].Foot > seen.Top + 2 * Ahead; displayedStartIndex++) Recycle(0);
        for (; bubbles.Count > 1 && bubbles[^1].Place.Y < seen.Y - 2 * Ahead; displayedEndIndex--) Recycle(bubbles.Count - 1);
        InvalidateBounds();
    }

    void Recycle(int at)
    {
        bubbles[at].Pool();
        bubbles.RemoveAt(at);
    }

    void GlideToEnd()
    {
        var way = View.Y - ContentBounds.Y;
        if (way > 0 && ContentBounds.Height > Height) SpringPanel.Begin(Node, Node.Position + new System.Numerics.Vector3(0, way, 0), 12);
    }

    IEnumerator<Wait> LetTimePass()
    {
        while (true)
        {
            yield return Wait.Seconds(10);
            foreach (var bubble in bubbles) bubble.ShowTime();
        }
    }
}
