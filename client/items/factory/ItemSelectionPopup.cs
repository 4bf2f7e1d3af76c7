/*
 * Keeps one window with two pages, a grid of rows and an info panel, and fills it anew for each
 * purpose. The Init methods that show a list pick the rows, cell size and title and hand them to
 * Open, which clears the grid, refills it, fits the window and shows it. InitWithInfoMode goes
 * past Open and shows the panel alone. From a list, Slide swaps the two pages without reopening
 * the window. screenMode and editModeOn are shared by these paths, and OnDisable ends editing and
 * sends off the discards.
 */
using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The player's battle items, and a closer look at one. In battle a tap uses an item; in the town they can be thrown away. Zindles are
/// picked here as well.
/// </summary>
public sealed class ItemSelectionPopup : Component
{
    const float SlideSeconds = 0.2f, RowWidth = 452, RowHeight = 96, CardSide = 128;

    static ItemSelectionPopup? made;

    /// <summary>
    /// The window is kept between openings, so a game reset has to drop it; the next use of
    /// Instance then builds a new one with no rows or state of the old game.
    /// </summary>
    static ItemSelectionPopup() => GameState.Resetting += static () => made = null;

    readonly PopupWindow window = new("", PopupWindow.Large) { Name = "BattleItems" };
    readonly Bar timeLeftBar = new("speedupbar") { Left = 40, Right = 196, Top = 44, Height = 38 };
    readonly MenuButton editButton = new("yellow", "Edit") { Right = 36, Top = 36, Size = new(140, 54) };
    readonly EmptyNote haveNoItemsText = new("You have no items yet. Make some!") { Top = 70 };
    readonly Grid table = new();
    readonly Widget list = new() { Inset = 0 };
    readonly ScrollView scroll;
    readonly ItemInfoScreen infoPanel = new() { Inset = 0, Active = false };

    ItemSelectionPopup()
    {
        var bar = new ScrollBar("scrolltrack", "scrollthumb") { Right = 6, Top = 104, Bottom = 26, Width = 16 };
        scroll = new ScrollView { Name = "Items", Left = 18, Right = 24, Top = 92, Bottom = 14, Margin = 12, VerticalBar = bar, Children = { table } };
        foreach (var part in (Widget[])[timeLeftBar, editButton, haveNoItemsText, scroll, bar]) list.Children.Add(part);
        // Slide parks a page a whole window width to the side, and the clipping keeps it from
        // being drawn out there.
        window.Children.Add(new Panel { Inset = 10, Clips = true, Children = { list, infoPanel } });
        window.Components.Add(this);
        editButton.OnClick = ToggelEditMode;
        infoPanel.backButton.OnClick = SwitchToItemMode;
    }

    /// <summary>The one that serves the town and the battle.</summary>
    public static ItemSelectionPopup Instance => made ??= new();

    /// <summary>
    /// Set by Open alone, so InitWithInfoMode leaves the mode of the last list in place.
    /// RepositionList reads it to decide on the edit button.
    /// </summary>
    public ItemPopupSelectionMode screenMode { get; private set; }

    public bool editModeOn { get; private set; }

    static BattleItemsManager Manager => BattleItemsManager.instance!;

    /// <summary>What the player has.</summary>
    public void InitWithBattleItems() => OpenItems(ItemPopupSelectionMode.BATTLE_ITEMS, "MY ITEMS", Manager.userBattleItems.Where(static owned => owned.quantity > 0).OrderBy(static owned => owned.battleItemId));

    /// <summary>To use in the running battle. What is missing can be bought, though not against players.</summary>
    public void InitBattleItemsCombat() => OpenItems(ItemPopupSelectionMode.BATTLE_ITEMS_COMBAT, "ITEMS",
        from item in TQDataManager.instance.GetList<BattleItemProto>()
        let owned = Manager.userBattleItems.Find(owned => owned.battleItemId == item.BattleItemId) ?? new UserBattleItem { battleItemId = item.BattleItemId }
        where owned.quantity > 0 || PZCombatManager.instance is not { pvpMode: true }
        select owned);

    /// <summary>Whose face stands for the player: one of each kind.</summary>
    public void InitWithSelectAvatar()
    {
        var roster = TQMonsterManager.instance!;
        // DistinctBy keeps the first zindle of each MonsterId. The count then sets the cards per
        // line within 5 to 7: three kinds still get a line of 5, six get 6, and twenty get 7 and
        // wrap.
        var kinds = roster.userMonsters.DistinctBy(static zindle => zindle.monster.MonsterId).ToList();
        Open(ItemPopupSelectionMode.AVATAR, "SELECT AN AVATAR", new(CardSide, CardSide), Math.Clamp(kinds.Count, 5, 7), kinds.Select(zindle =>
        {
            var card = new TQTeamDonateMonsterSelect { OnMonsterSelect = Pick };
            card.InitAvatarMode(zindle);
            return card;
        }));

        void Pick(PZMonster zindle)
        {
            roster.Run(roster.SetMobsterAsAvatar(zindle.monster.MonsterId));
            CloseItemPopup();
        }
    }

    /// <summary>Whom the player lends to a squad mate; those who can go come first.</summary>
    public void InitWithDonation(ClanMemberTeamDonationProto asked)
    {
        var (squad, limit) = (TQClanManager.instance!, asked.PowerAvailability);
        // False sorts before true, so zindles without an obstacle lead. The sort is stable, which
        // keeps the roster's order within both groups. Incomplete ones are left out altogether.
        var zindles = TQMonsterManager.instance!.userMonsters.Where(static zindle => zindle.isComplete).OrderBy(zindle => Lending.WhyNot(zindle, limit) is not null).ToList();
        Open(ItemPopupSelectionMode.DONATION, "DONATE HERO", new(CardSide, CardSide), Math.Clamp(zindles.Count, 5, 7), zindles.Select(zindle =>
        {
            var card = new TQTeamDonateMonsterSelect { OnMonsterSelect = Pick };
            card.Init(zindle, limit);
            return card;
        }));

        void Pick(PZMonster zindle)
        {
            CloseItemPopup();
            // The request is looked up again at the tap, because it may have been fulfilled or
            // have gone from the squad's list while the window was open. One that is not found
            // counts as fulfilled. An obstacle of the zindle itself is named before that, and the
            // player's own request is turned down last.
            var known = squad.teamDonations.Find(other => other.DonationUuid == asked.DonationUuid);
            if ((Lending.WhyNot(zindle, limit) ?? (known is { IsFulfilled: false } ? null : "This donation request has already been fulfilled.")) is { } reason)
                TQActionManager.Popup.DisplayRedError?.Invoke(reason);
            else if (TQWhiteboard.IsMe(asked.Solicitor)) TQPopupManager.CreatePopup("Trying to fulfill your own solicitation.");
            else squad.FulfillTeamDonation(asked, zindle);
        }
    }

    /// <summary>Opens on one item alone.</summary>
    public void InitWithInfoMode(BattleItemProto item)
    {
        (list.Active, infoPanel.Active, infoPanel.Place) = (false, true, default);
        window.Ribbon.Text = item.Name;
        window.Resize(new(PopupWindow.Medium.X, 336));
        window.Open();
        infoPanel.Init(item, direct: true);
    }

    /// <summary>
    /// The panel comes in from the right while the list leaves to the left; SwitchToItemMode plays
    /// the same slide the other way round. The panel is filled first, so that it never slides in
    /// with the previous item.
    /// </summary>
    public void SwitchToInfoMode(BattleItemProto item)
    {
        infoPanel.Init(item, direct: false);
        Slide(infoPanel, list, 1);
    }

    public void SwitchToItemMode() => Slide(list, infoPanel, -1);

    public void ToggelEditMode() => Edit(!editModeOn);

    public void CloseItemPopup() => TQPopupManager.instance.ClosePopupIfTop(window.Popup);

    /// <summary>An item is used up, or less of it is left.</summary>
    public void RepositionList()
    {
        table.Reposition();
        // The order matters from here: the edit button depends on whether the note is shown, and
        // the bar's right edge on whether the button is, so that the bar takes over the button's
        // room when it is hidden.
        haveNoItemsText.Active = table.Node.Children.Count == 0;
        editButton.Active = screenMode == ItemPopupSelectionMode.BATTLE_ITEMS && !haveNoItemsText.Active;
        timeLeftBar.Right = editButton.Active ? 196 : 40;
        // A limit of zero gives an empty bar instead of a division by zero. The cast keeps the
        // fraction: 30 of 40 fills 0.75.
        timeLeftBar.Value = Manager.itemFactoryPowerLimit == 0 ? 0 : (float)Manager.currentQueuePowerLimit / Manager.itemFactoryPowerLimit;
        timeLeftBar.Text = Manager.powerLimitString.Trim(' ', '(', ')');
    }

    // What was thrown away meanwhile is told at once.
    protected override void OnDisable()
    {
        // Open does not touch edit mode, so it has to end here; otherwise the next list would
        // start with the button at "Done" and rows that do not match it.
        Edit(false);
        Manager.sendDiscardBattleItemsMessage();
    }

    protected override void Listen() => Hear(ref TQActionManager.BattleItems.OnBattleItemUse, OnBattleItemUse);

    void OpenItems(ItemPopupSelectionMode mode, string title, IEnumerable<UserBattleItem> items) =>
        Open(mode, title, new(RowWidth, RowHeight), 2, items.Select(item => new BattleItemSelectionEntry(item, this)));

    void Open(ItemPopupSelectionMode mode, string title, Vector2 cell, int perLine, IEnumerable<Widget> rows)
    {
        // Has to be set before RepositionList runs further down, since that reads the mode.
        screenMode = mode;
        // Goes over a copy, because destroying a row may change the very collection that is being
        // walked.
        foreach (var row in table.Node.Children.ToArray()) row.Destroy();
        (table.CellWidth, table.CellHeight, table.MaxPerLine) = (cell.X, cell.Y, perLine);
        foreach (var row in rows) table.Children.Add(row);
        // The lines are rounded up: 7 cards at 5 per line give (7 + 4) / 5 = 2 lines, so 256 high.
        // At most four rows of 96 show in the town and five elsewhere; the rest is scrolled to.
        var (height, most) = (cell.Y * ((table.Node.Children.Count + perLine - 1) / perLine), RowHeight * (mode == ItemPopupSelectionMode.BATTLE_ITEMS ? 4 : 5));
        // A slide still under way would go on moving the pages after they are put in place below,
        // and its end could hide the list just opened.
        foreach (var page in (Widget[])[list, infoPanel]) page.Node.StopTweens();
        (list.Active, infoPanel.Active, list.Place) = (true, false, default);
        var isInTown = mode == ItemPopupSelectionMode.BATTLE_ITEMS;
        timeLeftBar.Active = isInTown;
        // The bar needs some room beside the rows.
        (scroll.Top, scroll.Left) = (isInTown ? 92 : 32, height > most ? 12 : 18);
        window.Ribbon.Text = title;
        // Five items in the town take 3 lines of 96, so the window is 150 + 288 = 438 high and 2 *
        // 452 + 56 = 960 wide. An empty list still gets the height of one card, which leaves room
        // for the note.
        window.Resize(new(perLine * cell.X + 56, (isInTown ? 150 : 90) + Math.Clamp(height, CardSide, most)));
        RepositionList();
        window.Open();
        scroll.ResetPosition();
    }

    void Edit(bool on)
    {
        editModeOn = on;
        editButton.Text = on ? "Done" : "Edit";
        // Avatar and donation cards carry no BattleItemSelectionEntry and are passed over.
        foreach (var row in table.Node.Children) row.Get<BattleItemSelectionEntry>()?.Discards = on;
    }

    /// <summary>
    /// Whichever item was used, the window closes.
    /// </summary>
    void OnBattleItemUse(UserBattleItem item) => CloseItemPopup();

    /// <summary>
    /// With way 1 the new page starts one window width to the right and the old one ends as far to
    /// the left; -1 mirrors that. The old page is switched off only when its move has ended, so
    /// both are seen on the way.
    /// </summary>
    void Slide(Widget comes, Widget goes, int way)
    {
        var distance = window.Frame.Width;
        comes.Active = true;
        comes.Place = new(way * distance, 0);
        comes.Node.MoveTo(Vector2.Zero, SlideSeconds).With(Ease.OutQuad);
        goes.Node.MoveTo(new Vector2(-way * distance, 0), SlideSeconds).With(Ease.OutQuad).Then(() => goes.Active = false);
    }
}
