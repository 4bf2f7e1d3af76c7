/*
 * Lists conversations, attacks on the player or attacks by the player, one kind at a time, under
 * three tabs. Each tab ends in Show, which sets chatMode, colours the tabs, fills the list and
 * scrolls it back. Follow fills the list anew but keeps tab and scroll position. Rows come from
 * TQPoolManager and go back to it before each filling; battles are read from TQChatManager, while
 * conversations are handed in.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>All conversations of the player, and the battles with other players: those they came for, and those the player went for.</summary>
public sealed class TQPrivateChatList : Widget
{
    public enum PrivateChatViewMode { PrivateChatModeAllMessages = 1, PrivateChatModeAttackLog, PrivateChatModeDefenseLog }

    readonly ScrollList chatListGrid = new() { Left = 16, Right = 10, Top = 66, Bottom = 10, Gap = 8 };
    readonly EmptyNote emptyChatLabel = new();
    readonly Button allMessagesLabel, defensiveLogLabel, offensiveLogLabel;
    readonly Label unreadDefenceLogCount = new("", Styles.Dark(20).In(Styles.Red)) { Right = 14, Pivot = Pivots.Right };
    /// <summary>
    /// The rows now on loan from the pool. Add puts them in and RecyclePrivates gives them back.
    /// </summary>
    readonly List<TQPrivateChatEntry> privateChatRowsList = [];

    List<TQChatObject> privateChatList = [];

    public TQPrivateChatList()
    {
        allMessagesLabel = Tab("All Messages", AllMessageOnTap);
        defensiveLogLabel = Tab("Defensive Log", DefensiveLogOnTap);
        offensiveLogLabel = Tab("Offensive Log", OffensiveLogOnTap);
        // Beside the words stands how many attacks are news.
        defensiveLogLabel.Width += 40;
        defensiveLogLabel.Children.Add(unreadDefenceLogCount);
        Children.Add(new Stack { Left = 16, Top = 10, Gap = 8, Pivot = Pivots.TopLeft, Children = { allMessagesLabel, defensiveLogLabel, offensiveLogLabel } });
        Children.Add(chatListGrid);
        Children.Add(emptyChatLabel);
    }

    /// <summary>
    /// It is 0, which is none of the modes, until Show has run. Follow would then list no chats, so
    /// updateForPrivateChatList has to come first.
    /// </summary>
    public PrivateChatViewMode chatMode { get; private set; }

    /// <summary>Begins with the conversations.</summary>
    public void updateForPrivateChatList(List<TQChatObject> chats)
    {
        privateChatList = chats;
        AllMessageOnTap();
    }

    /// <summary>Shows what is new where the player is looking.</summary>
    public void Follow(List<TQChatObject> chats)
    {
        privateChatList = chats;
        UpdatePrivateChatList();
    }

    public void AllMessageOnTap() => Show(PrivateChatViewMode.PrivateChatModeAllMessages);

    public void DefensiveLogOnTap()
    {
        // Each tap is recorded before the log is shown, even if the tab was open already.
        TQSolvaneManager.instance?.RecordDefensiveLogView();
        Show(PrivateChatViewMode.PrivateChatModeDefenseLog);
    }

    public void OffensiveLogOnTap()
    {
        TQSolvaneManager.instance?.RecordOffensiveLogView();
        Show(PrivateChatViewMode.PrivateChatModeAttackLog);
    }

    public void UpdateUnreadCount()
    {
        // Counted over the whole defence history, whichever tab is open. Three unread attacks give
        // "(3)", and none leaves the label blank.
        var count = TQChatManager.instance!.PvpDefenseHistory.Count(static battle => !battle.IsRead);
        unreadDefenceLogCount.Text = count > 0 ? $"({count})" : "";
    }

    void Show(PrivateChatViewMode mode)
    {
        // Set before the list is filled, because UpdatePrivateChatList chooses by it.
        chatMode = mode;
        foreach (var (tab, of) in ((Button, PrivateChatViewMode)[])[(allMessagesLabel, PrivateChatViewMode.PrivateChatModeAllMessages), (defensiveLogLabel, PrivateChatViewMode.PrivateChatModeDefenseLog), (offensiveLogLabel, PrivateChatViewMode.PrivateChatModeAttackLog)])
            tab.NormalSprite = of == mode ? "yellowmenuoption" : "greymenuoption";
        UpdatePrivateChatList();
        chatListGrid.View.ResetPosition();
    }

    void UpdatePrivateChatList()
    {
        // Battles and the words for an empty list are chosen together. For conversations the
        // battles are an empty list, so the second loop below adds nothing.
        var (battles, empty) = chatMode switch
        {
            PrivateChatViewMode.PrivateChatModeDefenseLog => (TQChatManager.instance!.PvpDefenseHistory, "You have never been attacked."),
            PrivateChatViewMode.PrivateChatModeAttackLog => (TQChatManager.instance!.PvpAttackHistory, "You have never attacked anyone."),
            _ => ([], "You have no private chats."),
        };
        // The old rows go back first, so the pool can hand them out again and none is left from
        // the former tab.
        RecyclePrivates();
        if (chatMode == PrivateChatViewMode.PrivateChatModeAllMessages)
            foreach (var chat in privateChatList) Add<TQPrivateChatEntry>(TQPrivateChatEntry.Template).Init(chat);
        foreach (var battle in battles) Add<TQPrivateChatAttackLogCell>(TQPrivateChatAttackLogCell.Template).Init(battle);
        // Judged by the rows that were added, so it has to follow both loops.
        emptyChatLabel.Text = privateChatRowsList.Count == 0 ? empty : "";
        UpdateUnreadCount();
    }

    T Add<T>(TQPrefab template) where T : TQPrivateChatEntry
    {
        var row = TQPoolManager.instance.Get<T>(template, chatListGrid.Content.Node);
        // The width is set before the caller runs Init, which cuts the preview to it.
        row.Width = chatListGrid.View.Width;
        privateChatRowsList.Add(row);
        return row;
    }

    void RecyclePrivates()
    {
        foreach (var row in privateChatRowsList) row.Pool();
        // Forgotten once given back; otherwise the next filling would pool the same rows a second
        // time, though they may be in use elsewhere.
        privateChatRowsList.Clear();
    }

    protected override void OnResize()
    {
        base.OnResize();
        // Add gave the rows the width the view had then, so a new one is passed on here.
        foreach (var row in privateChatRowsList) row.Width = chatListGrid.View.Width;
    }

    static Button Tab(string text, Action onTap) => new MenuButton("grey", text) { Size = new(190, 46), Style = Styles.White(18), OnClick = onTap };
}
