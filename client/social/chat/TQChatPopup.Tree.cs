/*
 * Builds the fixed widgets of the chat popup. The field initialisers make the pieces; the
 * constructor then hangs them into the tree and ties the buttons to their methods. The strip holds
 * two headings in the same place, chatNav and privateChatNav, the second starting at Alpha 0.
 * Below it, body clips mover, which carries the conversation list and the chat panel. Texts and
 * the choice of what is seen are set later, as GoToPrivateChat does with the title and Move.
 */
using Engine;

namespace Brindlecove;

// How it looks: tabs at the left edge, below the dark strip the list of conversations and the chat, side by side, one of them seen.
public sealed partial class TQChatPopup
{
    /// <summary>
    /// Strip is both the height of the dark bar and the distance by which body starts lower. Foot
    /// keeps the message row free below the grids: the input field ends at 18 + 56 = 74, under 96.
    /// </summary>
    const float Strip = 84, Foot = 96;

    /// <summary>The badge, and the buttons at the right: the cross alone, or the one that helps all with it.</summary>
    const float BesideTitle = 190, BesideTitleWithHelp = 510;

    /// <summary>
    /// Filled by the out arguments of TQChatTab.Make in the constructor.
    /// </summary>
    readonly TQChatTab globalChatButton, clanChatButton, privateChatButton;

    readonly TQChatGrid globalGrid = Set(new TQChatGrid(TQValues.ChatMode.GLOBAL)), clanGrid = Set(new TQChatGrid(TQValues.ChatMode.CLAN)), privateGrid = Set(new TQChatGrid(TQValues.ChatMode.PRIVATE));

    // In the strip
    readonly Widget chatNav = new() { Inset = 0 }, privateChatNav = new() { Inset = 0, Alpha = 0 }, clanHelpAllSection = new() { Right = 92, Height = Strip, Width = 330, Active = false };
    readonly Sprite chatNavIcon = new() { Left = 22, Size = new(52, 52) };
    readonly ClanBadge clanBadge = new(62) { Left = 20 };
    /// <summary>
    /// privateChatnavTitle takes a player's name unescaped, so HasMarkup has to stay off there, or
    /// characters in a name could be read as markup.
    /// </summary>
    readonly Label
        chatNavTitle = new("", Styles.Title) { Left = 90, Pivot = Pivots.Left, Align = TextAlign.Left, HasMarkup = false },
        chatNavNote = new("", Styles.Small.In(Styles.Lilac)) { Left = 91, Bottom = 12, Pivot = Pivots.BottomLeft, HasMarkup = false },
        privateChatnavTitle = new("", Styles.Title) { Left = 92, Pivot = Pivots.Left, Width = 560, Align = TextAlign.Left, HasMarkup = false },
        helpCountLabel = new("", Styles.Small.In(Styles.Lilac)) { Right = 170, Pivot = Pivots.Right, Width = 160, Wraps = true };
    /// <summary>
    /// Fills the right 156 of the section's 330. helpCountLabel starts at 170 and is 160 wide,
    /// which takes up the rest and leaves a gap of 14.
    /// </summary>
    readonly MenuButton clanHelpAllButton = new("green", "Help All") { Right = 0, Size = new(156, 56) };
    /// <summary>
    /// Stands at the same distance from the right as clanHelpAllSection, so the two would overlap
    /// if both were shown.
    /// </summary>
    readonly MenuButton adminChat = new("purple", "", "support") { Right = 92, Size = new(240, 56) };

    // Below it
    readonly Panel body = new() { Name = "Body", Left = 9, Right = 9, Top = 9 + Strip, Bottom = 9, Clips = true };
    readonly Node mover = new("Mover"), chatPanel = new("Chat");
    readonly TQPrivateChatList chatListSection = new() { Inset = 0 };
    readonly TQChatAvatar myAvatar = new(60) { Left = 16, Bottom = 16, IsMine = true };
    /// <summary>
    /// The Send button reaches to 16 + 156 = 172 from the right, so 184 leaves a gap of 12.
    /// SendChatMessage compares the text with this same placeholder and does not send it.
    /// </summary>
    readonly InputField inputField = new("searchfield", Styles.Body) { Name = "Message", Left = 88, Right = 184, Bottom = 18, Height = 56, Padding = 22, Placeholder = DEFAULT_TEXT_FIELD_MESSAGE, PlaceholderColor = Styles.Grey };
    readonly Spinner loadingIndicator = new() { Active = false };
    readonly EmptyNote emptyLabel = new() { Bottom = Foot };
    readonly Widget notInClanParent = new() { Inset = 0, Active = false };
    readonly EmptyNote joinClanLabel = new() { Bottom = 108 };
    readonly MenuButton joinClanButton = new("green", "Join a Squad") { Place = new(0, -116), Size = new(220, 64) };

    public TQChatPopup() : base("Chat", new(820, 592))
    {
        (Frame.Left, Frame.Right, Frame.Top, Frame.Bottom) = (TQChatTab.Wide + 8, 24, 26, 6);
        (Ribbon.Active, Popup.defaultInSound, Popup.outSound) = (false, false, TQSoundManager.PvpUISlideOut);
        (Close.Right, Close.Top) = (20, 19);
        // The cast gives the collection expression a type, without which foreach could not run
        // over it.
        foreach (var part in (Widget[])[chatNavIcon, clanBadge, chatNavTitle, chatNavNote, clanHelpAllSection, adminChat]) chatNav.Children.Add(part);
        foreach (var part in (Widget[])[helpCountLabel, clanHelpAllButton]) clanHelpAllSection.Children.Add(part);
        foreach (var part in (Widget[])[new Button("backbutton") { Name = "Back", Left = 10, PressedSprite = "backbuttonpressed", OnClick = PrivateChatNavBackButtonTap }, privateChatnavTitle]) privateChatNav.Children.Add(part);
        chatPanel.Children.Add(new Widget
        {
            Inset = 0,
            Children = { globalGrid, clanGrid, privateGrid, emptyLabel, loadingIndicator, myAvatar, inputField, new MenuButton("green", "Send") { Right = 16, Bottom = 15, Width = 156, OnClick = SendChatMessage } },
        });
        mover.Children.Add(chatListSection);
        mover.Children.Add(chatPanel);
        foreach (var part in (Widget[])[joinClanLabel, joinClanButton]) notInClanParent.Children.Add(part);
        body.Children.Add(mover);
        // Hangs beside mover and not in it, so moving mover does not carry it along.
        body.Children.Add(notInClanParent);
        Frame.Children.Add(TQChatTab.Make("globalchat", "Global Tab", 0, GlobaTabOnTap, out globalChatButton));
        Frame.Children.Add(TQChatTab.Make("clanchat", "Squad Tab", 1, ClanTabOnTap, out clanChatButton));
        Frame.Children.Add(TQChatTab.Make("privatechat", "Private Tab", 2, PrivateTabOnTap, out privateChatButton));
        // The negative Left puts it outside the frame, in the column of the tabs: with Frame.Left
        // at Wide + 8, it comes to 20 from the popup's edge.
        Frame.Children.Add(new SupportButton { Left = 12 - TQChatTab.Wide, Top = 424 });
        Children.Add(new Sprite("panel-dark") { Left = 9, Right = 9, Top = 9, Height = Strip, Children = { chatNav, privateChatNav } });
        Children.Add(body);
        // Lies outside body, whose clipping would otherwise cut it off.
        Children.Add(new Panel { Inset = 0, Children = { new TQChatBubbleOptions() } });
        (inputField.OnSubmit, clanHelpAllButton.OnClick, adminChat.OnClick, joinClanButton.OnClick) = (_ => SendChatMessage(), HelpAllButtonTap, AdminChat, JoinClan);
    }

    /// <summary>
    /// Static because field initialisers call it, where no instance method can be used. The grids
    /// share one place and start inactive.
    /// </summary>
    static TQChatGrid Set(TQChatGrid grid)
    {
        (grid.Left, grid.Right, grid.Top, grid.Bottom, grid.Active) = (16, 16, 0, Foot, false);
        return grid;
    }
}
