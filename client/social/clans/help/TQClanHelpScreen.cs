/*
 * Lists the squad's requests and lets the player answer one by its row or all with one button.
 * While enabled it listens for CLAN_HELPS_CHANGED_NOTIFICATION, and each message runs ReloadTable,
 * which picks the entries, reuses or makes their rows and sets the button. helpsArray is also the
 * memory of what was shown, from which ReloadHelpsArray keeps entries that the player has already
 * helped with.
 */
using Com.Sorvik.Proto;
using Engine;
using Talcor;

namespace Brindlecove;

/// <summary>What the members of the squad want help with; the player's own requests come first. Who was just helped stays in sight.</summary>
public sealed class TQClanHelpScreen : Widget
{
    readonly EmptyNote noRequestsLabel = new("Nobody needs help right now.") { Bottom = 90 };
    readonly RowGrid grid = new(430, TQClanHelpCell.High, gap: 8) { Left = 14, Right = 14, Top = 14, Bottom = 100 };
    readonly MenuButton helpAllButton = new("green", "Help All", "buildinggethelpicon") { Bottom = 14, Size = new(320, 76), Style = Styles.White(30) };
    readonly List<TQClanHelpCell> clanHelpListings = [];
    List<ClanHelp> helpsArray = [];

    public TQClanHelpScreen()
    {
        helpAllButton.OnClick = HelpAllClicked;
        foreach (var part in (Widget[])[grid, noRequestsLabel, helpAllButton]) Children.Add(part);
    }

    public void HelpAllClicked()
    {
        if (TQClanManager.clanHelpUtil is not { } helps) return;
        // Has to come before the call: GiveClanHelps calls back at once when there is nothing to
        // give, and the button would otherwise wait for good.
        helpAllButton.Waits = true;
        helps.GiveClanHelps(helpsArray, () =>
        {
            helpAllButton.Waits = false;
            ReloadTable();
        });
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Forgets the last visit, so that requests already helped with are not kept from it.
        helpsArray = [];
        ReloadTable();
        grid.View.ResetPosition();
        MessageBroker.Subscribe(Messages.CLAN_HELPS_CHANGED_NOTIFICATION, HelpChanged);
    }

    protected override void OnDisable() => MessageBroker.UnSubscribe(Messages.CLAN_HELPS_CHANGED_NOTIFICATION, HelpChanged);

    void HelpChanged(string topic, Dictionary<string, object?>? given) => ReloadTable();

    // Each request keeps its row, so that a tap never lands on another one.
    void ReloadTable()
    {
        helpsArray = ReloadHelpsArray(TQClanManager.clanHelpUtil, helpsArray);
        // This compares references: an equal request in a new object gets a new row, since
        // currHelp is fixed.
        var cells = helpsArray.ConvertAll(help => clanHelpListings.Find(cell => cell.currHelp == help) ?? new TQClanHelpCell(help));
        // Except reads clanHelpListings only as the loop runs, so this must precede Clear.
        foreach (var gone in clanHelpListings.Except(cells)) gone.Node.Destroy();
        clanHelpListings.Clear();
        clanHelpListings.AddRange(cells);
        // Added anew, they stand in this order.
        foreach (var cell in cells)
        {
            cell.Refresh();
            grid.Children.Add(cell);
        }
        grid.Reposition();
        noRequestsLabel.Active = helpsArray.Count == 0;
        var me = TQWhiteboard.localMup?.UserUuid ?? "";
        // Changes are also published while the answer is pending; the button is left alone until
        // the callback clears Waits and reloads.
        if (!helpAllButton.Waits) helpAllButton.Usable = helpsArray.Exists(help => help.CanHelpForUserUuid(me));
    }

    static List<ClanHelp> ReloadHelpsArray(TQClanHelpUtil? helps, List<ClanHelp> shown)
    {
        if (helps is null) return [];
        // After the player helps with A, it is no longer helpable but stays listed through this,
        // until it is closed or leaves allClanHelps.
        var kept = shown.Where(help => helps.allClanHelps.Contains(help));
        return
        [
            .. helps.myClanHelps.OrderByDescending(static help => help.RequestedTime),
            .. helps.GetAllHelpableClanHelps().Union(kept).Where(static help => help.IsOpen).OrderByDescending(static help => help.RequestedTime),
        ];
    }
}
