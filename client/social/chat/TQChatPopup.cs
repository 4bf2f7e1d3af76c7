/*
 * Runs the chat window: which tab is seen, what its list holds, what the head says and how much is
 * unread. Init and the tab buttons end in Show, which first resets what the tabs share and then
 * lets ShowGlobal, ShowClan or ShowConversations fill in their own. New posts come through the
 * handlers put up in Listen, and ReloadChat draws the open tab again. The messages are kept by the
 * manager; here stand currMode and privateChatter, by which the branches go, and the note of the
 * head.
 */
using Com.Sorvik.Proto;
using Engine;
using ChatMode = Brindlecove.TQValues.ChatMode;

namespace Brindlecove;

/// <summary>The chat: with all, with the squad, and with one player at a time. What it shows stands in <see cref="TQChatManager"/>.</summary>
public sealed partial class TQChatPopup : PopupWindow
{
    const string DEFAULT_TEXT_FIELD_MESSAGE = "Enter Message...";

    /// <summary>What the squad says of itself.</summary>
    string note = "";

    static TQChatManager Manager => TQChatManager.instance!;

    /// <summary>The tab that is seen.</summary>
    public ChatMode currMode { get; private set; }

    /// <summary>With whom the open conversation is; none in the list of all, and elsewhere.</summary>
    public MinimumUserProto? privateChatter { get; private set; }

    /// <summary>Opens it on a tab.</summary>
    public void Init(ChatMode mode)
    {
        if (!Popup.IsOpen) Open();
        TQChatBubbleOptions.instance?.Close(instant: true);
        Show(mode);
    }

    public void ShowDefensiveLog()
    {
        // Init goes first: it forgets an open conversation and fills the list, on which the tap is
        // then played.
        Init(ChatMode.PRIVATE);
        chatListSection.DefensiveLogOnTap();
    }

    /// <summary>Shows what has changed since: everything, or what a message speaks of.</summary>
    public void ReloadChat()
    {
        // The grid keeps the list it is given and counts its entries by index, so it gets a copy
        // that stays as it is when the manager's collection changes.
        if (currMode == ChatMode.GLOBAL) globalGrid.SpawnBubbles([.. Manager.globalChat], keepsPlace: true);
        else if (currMode == ChatMode.CLAN) ShowClan(keepsPlace: true);
        else if (privateChatter is not null) RefreshChat();
        else chatListSection.Follow(Manager.AllPrivateChats);
        UpdateBadges();
    }

    public void UpdateBadges()
    {
        UpdateClanBadge();
        UpdatePrivateChatBadge();
    }

    /// <summary>What is seen is read.</summary>
    public void UpdateClanBadge()
    {
        // Seen means that the window runs and the squad tab is open; then the entries are marked
        // and the badge is 0. Otherwise 5 entries, of which 2 are read, give 3.
        var (chats, isSeen) = (Manager.allClanChat, IsRunning && currMode == ChatMode.CLAN);
        if (isSeen)
        {
            foreach (var chat in chats) chat.MarkAsRead();
            Talcor.MessageBroker.Publish(Talcor.Messages.CLAN_CHAT_VIEWED_NOTIFICATION);
        }
        // Whoever still needs help stays news.
        clanChatButton.Unread = isSeen ? 0 : chats.Count(static chat => !chat.IsRead);
    }

    public void UpdatePrivateChatBadge() => privateChatButton.Unread = Manager.AllUnreadPrivateChats.Count;

    protected override void OnEnable()
    {
        base.OnEnable();
        inputField.CharacterLimit = TQWhiteboard.constants?.MaxLengthOfChatString ?? 0;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.swapCharacterSlideIn);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        privateChatter = null;
        TQChatBubbleOptions.instance?.Close(instant: true);
        // The strip tells of no news that has been read here.
        TQChatManager.instance?.RefreshAllBottomChat();
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.UI.OnGroupChatReceived, OnGroupChatReceived);
        Hear(ref TQActionManager.UI.OnPrivateChatReceived, OnPrivateChatReceived);
    }

    protected override void OnResize()
    {
        base.OnResize();
        // The chat stands one body width to the right of the list. A new width changes this place
        // and the way the mover has to go, so both are set again.
        chatPanel.Place = new(body.Width, 0);
        FitHead();
        Move(isChat: currMode != ChatMode.PRIVATE || privateChatter is not null, slides: false);
    }

    // A tab, and with it the strip at the foot of the town

    void GlobaTabOnTap() => OnTabTap(ChatMode.GLOBAL);

    void ClanTabOnTap() => OnTabTap(ChatMode.CLAN);

    void PrivateTabOnTap() => OnTabTap(ChatMode.PRIVATE);

    void OnTabTap(ChatMode mode)
    {
        TQChatBubbleOptions.instance?.Close(instant: true);
        Show(mode);
        // The number of the mode is the place in the strip, so the order of ChatMode counts. Init
        // calls Show directly and leaves the strip as it is.
        TQBottomChat.instance?.SetCentre((int)mode);
    }

    /// <summary>
    /// The order matters. The old mode and partner are compared before they are overwritten, and
    /// both are set before anything is drawn, since UpdateClanBadge reads currMode to know what is
    /// seen.
    /// </summary>
    void Show(ChatMode mode)
    {
        // What was begun for one chat is not said in another.
        if (mode != currMode || privateChatter is not null) inputField.Value = "";
        (currMode, privateChatter) = (mode, null);
        foreach (var (tab, of) in ((TQChatTab, ChatMode)[])[(globalChatButton, ChatMode.GLOBAL), (clanChatButton, ChatMode.CLAN), (privateChatButton, ChatMode.PRIVATE)])
            if (of == mode) tab.InitActive();
            else tab.InitInactive();
        // Here and in the next step goes whatever another tab has left, so each tab need only turn
        // on what is its own. The mover comes back too, which ShowClan hides from players without
        // a squad.
        foreach (var grid in (TQChatGrid[])[globalGrid, clanGrid, privateGrid]) grid.Active = grid.gridType == mode;
        (notInClanParent.Active, mover.Active, clanHelpAllSection.Active, adminChat.Active, loadingIndicator.Active) = (false, true, false, false, false);
        Move(isChat: mode != ChatMode.PRIVATE, slides: false);
        ToggleToPrivateChatNav(false, instant: true);
        if (mode == ChatMode.GLOBAL) ShowGlobal();
        else if (mode == ChatMode.CLAN) ShowClan(keepsPlace: false);
        else ShowConversations();
        UpdateBadges();
    }

    void ShowGlobal()
    {
        TQSolvaneManager.instance?.RecordGlobalChatView();
        Head("globalchatactive", "Global Chat");
        Fill(globalGrid, [.. Manager.globalChat], "Global chat is empty, say something!");
    }

    void ShowClan(bool keepsPlace)
    {
        var isInClan = TQClanManager.instance is { isInClan: true };
        // Set before Head, because FitHead leaves less room for the title while this is active.
        clanHelpAllSection.Active = isInClan && Manager.helpBubblesCount > 0;
        // The description may hold line breaks; it is made a single line before FitHead cuts it to
        // a width.
        if (isInClan && TQWhiteboard.localMup?.Clan is { } clan) Head("", clan.Name, clan.Description.ReplaceLineEndings(" "), clan.ClanIconId);
        else Head("clanchatactive", "Squad Chat");
        (notInClanParent.Active, mover.Active) = (!isInClan, isInClan);
        // Show comes without keepsPlace and ReloadChat with it: opening the tab is recorded, a
        // refresh is not.
        if (!keepsPlace) TQSolvaneManager.instance?.RecordClanMessagesView();
        if (isInClan)
        {
            Fill(clanGrid, Manager.allClanChat, "Squad chat is empty, say something!", keepsPlace);
            helpCountLabel.Text = $"{Manager.helpBubblesCount} Squad Mates Requested Help";
            return;
        }
        // With no H.Q., or one not yet complete, the button is hidden, and the text names the step
        // that comes first.
        joinClanButton.Active = TQBuildingManager.clanHouse?.userStructProto is { IsComplete: true };
        joinClanLabel.Text = joinClanButton.Active ? "Join a squad to chat with them!" : "Build a Squad H.Q. to join a Squad!";
    }

    void ShowConversations()
    {
        TQSolvaneManager.instance?.RecordPrivateChatOpened();
        Head("privatechatactive", "Private Chats");
        Manager.EndNotice();
        adminChat.Active = Manager.adminUser is not null;
        adminChat.Text = $"Ask {TextLayout.Escape(Manager.adminUser?.Name ?? "")}";
        chatListSection.updateForPrivateChatList(Manager.AllPrivateChats);
    }

    void FitHead()
    {
        // The note is cut anew from its whole text each time, so that a wider window brings back
        // words a narrow one had taken.
        var room = body.Width - (clanHelpAllSection.Active ? BesideTitleWithHelp : BesideTitle);
        (chatNavTitle.Width, chatNavNote.Text) = (room, chatNavNote.Shorten(note, room));
    }

    void Head(string icon, string title, string note = "", int badge = 0)
    {
        (chatNavIcon.SpriteName, chatNavTitle.Text) = (icon, title);
        chatNavIcon.Size = new(52, 52);
        clanBadge.Show(badge);
        // FitHead reads the field, so it is set first.
        this.note = note;
        FitHead();
        // A note lifts the title by 11; without one it goes back to 0.
        chatNavTitle.Place = chatNavTitle.Place with { Y = note.Length > 0 ? 11 : 0 };
    }

    void Fill(TQChatGrid grid, List<TQChatObject> chats, string empty, bool keepsPlace = false)
    {
        grid.SpawnBubbles(chats, keepsPlace);
        emptyLabel.Text = chats.Count == 0 ? empty : "";
    }

    /// <summary>
    /// Only the scope is taken from the message. The entries come from the manager, which must have
    /// stored the new one before this is heard.
    /// </summary>
    void OnGroupChatReceived(ReceivedGroupChatResponseProto message)
    {
        if (message.Scope == ChatScope.Global && currMode == ChatMode.GLOBAL) Append(globalGrid, [.. Manager.globalChat]);
        if (message.Scope != ChatScope.Clan) return;
        // An active mover stands for being in a squad, as ShowClan hides it otherwise.
        if (currMode == ChatMode.CLAN && mover.Active) Append(clanGrid, Manager.allClanChat);
        UpdateClanBadge();
    }

    void Append(TQChatGrid grid, List<TQChatObject> chats)
    {
        grid.Append(chats);
        emptyLabel.Text = "";
    }

    /// <summary>Brings the list of conversations, or the chat beside it.</summary>
    void Move(bool isChat, bool slides)
    {
        // With a body 800 wide, -800 brings the chat to 0 and the list out at the left; 0 brings
        // the list back.
        var place = new System.Numerics.Vector3(isChat ? -body.Width : 0, 0, 0);
        // A slide still under way would go on and overwrite the place set below.
        mover.StopTweens();
        if (slides) mover.MoveTo(place, 0.25f).With(Ease.OutCubic);
        else mover.Position = place;
    }

    /// <summary>The strip shows whose conversation it is, or the tab.</summary>
    void ToggleToPrivateChatNav(bool toggle, bool instant)
    {
        var (comes, goes) = toggle ? (privateChatNav, chatNav) : (chatNav, privateChatNav);
        comes.Node.FadeTo(1, instant ? 0 : 0.2f);
        goes.Node.FadeTo(0, instant ? 0 : 0.2f);
    }

    void HelpAllButtonTap()
    {
        if (TQClanManager.clanHelpUtil is not { } helps) return;
        // Set before the call: should the callback come at once, its false must be the last word.
        clanHelpAllButton.Waits = true;
        helps.GiveClanHelps(helps.GetAllHelpableClanHelps(), () => clanHelpAllButton.Waits = false);
    }

    static void JoinClan() => TQClanPopup.Instance.Open();

    void AdminChat() => Manager.GoToPrivateChat(Manager.adminUser);
}
