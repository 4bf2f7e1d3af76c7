/*
 * Fills a window with two tabs: a row for each attack in pvpHistory and one for each open request
 * held by TQRequestManager. OnEnable rebuilds both lists, so a change made while the window is
 * open shows only at the next enabling. Attack rows are created and destroyed, whereas request
 * rows are borrowed from TQPoolManager and remembered in requestEntries until they go back.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Who has attacked the player, and who wants their help.</summary>
public sealed class TQNewsPopup : PopupWindow
{
    readonly ScrollList attacksGrid = Grid(), requestGrid = Grid();
    readonly Label noAttacks = Nothing("Nobody has attacked you. Yet."), noRequests = Nothing("None of your friends needs help.");
    readonly Widget attacksParent, requestsParent;
    readonly List<TQFacebookRequestEntry> requestEntries = [];

    public TQNewsPopup() : base("News", new(872, 480))
    {
        attacksParent = new() { Inset = 0, Children = { attacksGrid, noAttacks } };
        requestsParent = new() { Inset = 0, Active = false, Children = { requestGrid, noRequests } };
        Ribbon.Active = false;
        Children.Add(attacksParent);
        Children.Add(requestsParent);
        Children.Add(new TabRow { Tabs = { { "Attacks", "icon-sword", attacksParent.Node }, { "Requests", "icon-heart", requestsParent.Node } } });
    }

    /// <summary>The attacks to list.</summary>
    public static IReadOnlyList<PvpHistoryProto> pvpHistory { get; set; } = [];

    protected override void OnEnable()
    {
        base.OnEnable();
        InitAttacks();
        InitRequests();
    }

    void InitAttacks()
    {
        foreach (var old in attacksGrid.Content.Node.Children.ToArray()) old.Destroy();
        foreach (var attack in pvpHistory)
        {
            var row = new TQAttackAlertCell();
            row.UpdateCell(attack);
            attacksGrid.Children.Add(row);
        }
        noAttacks.Active = pvpHistory.Count == 0;
    }

    void InitRequests()
    {
        // Returned before the list is cleared, since requestEntries is the record of what was
        // borrowed. Each entry's node must carry a TQSimplePoolable, or this throws.
        foreach (var entry in requestEntries) entry.Node.Get<TQSimplePoolable>()!.Pool();
        requestEntries.Clear();
        // Without a manager there are simply no requests, and the label says so.
        var invites = TQRequestManager.instance?.fbUnacceptedRequestsFromFriends ?? [];
        foreach (var invite in invites)
        {
            var entry = TQPoolManager.instance.Get<TQFacebookRequestEntry>(TQFacebookRequestEntry.Template, requestGrid.Content.Node);
            entry.Init(invite);
            requestEntries.Add(entry);
        }
        // The pool puts entries straight under the content node and not through
        // requestGrid.Children, so the layout is asked for here.
        requestGrid.Content.Reposition();
        noRequests.Active = invites.Count == 0;
    }

    static ScrollList Grid() => new() { Left = 32, Right = 24, Top = 32, Bottom = 28, Gap = 8 };

    static Label Nothing(string text) => new(text, Styles.Heading.In(Styles.Grey));
}
