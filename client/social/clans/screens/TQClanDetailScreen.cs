/*
 * Loads one squad and shows it beside its member rows. Init stores the id in shown, empties the
 * view and calls Fetch; the answer goes to Show, or to Fail if nothing is loaded yet. Refresh and
 * OnUpdateUserClient fetch again without emptying, so the old content stays visible meanwhile.
 * Count and Remove alter the view ahead of the server, and the next successful fetch overwrites
 * them. Member rows read MyRank from here, and call CloseAllOptions so that only one row has its
 * options open.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One squad and its members. Whoever leads it decides here what becomes of them.</summary>
public sealed class TQClanDetailScreen : Widget
{
    const float Side = 228, BadgeHigh = 144;

    /// <summary>A longer text takes some room of the badge.</summary>
    const int LongText = 50;

    public static TQClanDetailScreen? instance;

    readonly ClanBadge clanLogo = new(BadgeHigh) { Top = 20 };
    readonly Label
        clanName = new("", Styles.White(32)) { HasMarkup = false, Top = 170, Width = Side - 20 },
        clanTag = new("", Styles.Small.In(Styles.Plum)) { HasMarkup = false, Top = 212 },
        clanDescription = new("", Styles.Body) { HasMarkup = false, Top = 240, Bottom = 194, Width = Side - 32, Wraps = true, Pivot = Pivots.Top },
        membersLabel = new("", Styles.Dark(24).In(Styles.Plum)) { Bottom = 158 },
        note = new("", Styles.Heading.In(Styles.Plum)) { Width = 400, Wraps = true };
    readonly MenuButton leaveButton = new("red", "Leave") { Bottom = 18, Width = 188 };
    readonly TQClanJoinButton joinButton;
    readonly RowGrid members = new(400, TQClanMemberEntry.High, gap: 8) { Left = Side + 30, Right = 14, Top = 14, Bottom = 14 };
    readonly Widget loading = new() { Left = Side + 30, Right = 14, Top = 14, Bottom = 14, Children = { new Spinner() } };
    /// <summary>
    /// Rows are reused from squad to squad. The list only grows, and rows beyond the present
    /// members are inactive.
    /// </summary>
    readonly List<TQClanMemberEntry> memberList = [];

    /// <summary>
    /// The id of the squad asked for last. Fetch compares answers with it, and disabling the screen
    /// resets it.
    /// </summary>
    string shown = "";

    public TQClanDetailScreen()
    {
        joinButton = new(leaveButton) { Width = 188, Style = Styles.Button };
        loading.Children.Add(note);
        Children.Add(new Sprite("panel-inset")
        {
            Left = 14, Top = 14, Bottom = 14, Width = Side, Children = { clanLogo, clanName, clanTag, clanDescription, membersLabel, joinButton, leaveButton },
        });
        Children.Add(members);
        Children.Add(loading);
    }

    public FullClanProtoWithClanSize? Clan { get; private set; }

    /// <summary>A list led here.</summary>
    public bool CanGoBack { get; private set; }

    public bool isMyClan => shown.Length > 0 && TQClanHelp.Same(shown, TQClanManager.userClanUuid);

    /// <summary>Decides about members: only at home.</summary>
    public UserClanStatus MyRank => isMyClan ? TQClanManager.CurrentClanStatus : 0;

    public void Init(string clanUuid, bool canGoBack)
    {
        CanGoBack = canGoBack;
        // Must be set before Fetch, which takes the id from here.
        shown = clanUuid;
        SetLoadingMode();
        Fetch();
    }

    /// <summary>Something has changed in the player's squad.</summary>
    public void Refresh()
    {
        if (IsRunning && isMyClan) Fetch();
    }

    /// <summary>One member less, or more, until the server tells.</summary>
    public void Count(int change)
    {
        // Needs a loaded squad. The join button holds the same object, so its checks for a full or
        // a last-member squad see the new number too.
        Clan!.ClanSize += change;
        ShowCount();
    }

    /// <summary>Somebody is gone, until the server tells.</summary>
    public void Remove(TQClanMemberEntry entry)
    {
        entry.CloseOptions();
        // The row is only hidden and stays in memberList, so Fill can use it again.
        entry.Active = false;
        members.Reposition();
    }

    public void CloseAllOptions(TQClanMemberEntry? except = null)
    {
        foreach (var member in memberList)
            if (member != except) member.CloseOptions();
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.ResponseHandlers.OnUpdateUserClient, OnUpdateUserClient);
    }

    // Another leader may have changed its text, its rule or its badge.
    void OnUpdateUserClient(FullUserProto user)
    {
        // The pattern's shown is the loaded squad and hides the field of that name. User updates
        // that leave these three values alone cause no request.
        if (isMyClan && Clan?.Clan is { } shown && user.Clan is { } now
            && (shown.Description, shown.RequestToJoinRequired, shown.ClanIconId) != (now.Description, now.RequestToJoinRequired, now.ClanIconId)) Fetch();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        instance = this;
    }

    protected override void OnDisable() => shown = "";

    protected override void OnDestroy()
    {
        if (instance == this) instance = null;
    }

    // Of two squads opened quickly only the last one is shown.
    void Fetch()
    {
        var clanUuid = shown;
        TQClanManager.instance!.GetClanDetails(clanUuid, found =>
        {
            // The answer belongs to a squad that is no longer the one asked for.
            if (shown != clanUuid) return;
            if (found is not null) Show(found);
            else if (Clan is null) Fail();
        });
    }

    void SetLoadingMode()
    {
        // A null Clan lets a failed answer end in Fail. When a squad is already loaded, a failed
        // refresh leaves it as it is.
        Clan = null;
        CloseAllOptions();
        clanLogo.Show(0);
        (clanName.Text, clanDescription.Text, clanTag.Text, membersLabel.Text) = ("Loading...", "Fetching Clan information", "", "");
        joinButton.Active = leaveButton.Active = members.Active = note.Active = false;
        loading.Active = true;
    }

    void Fail()
    {
        (clanName.Text, clanDescription.Text) = ("Nobody here", "");
        note.Text = "This squad cannot be found. It may have split up.";
        // Swaps the spinner for the note; Show turns this round for the next loading.
        foreach (var part in loading.Node.Children) part.Active = part == note.Node;
    }

    void Show(RetrieveClanInfoResponseProto found)
    {
        Clan = found.ClanInfo[0];
        // Whether this is a first showing must be read before loading is switched off below.
        var (clan, isNew) = (Clan.Clan, loading.Active);
        clanLogo.Show(clan.ClanIconId);
        (clanName.Text, clanDescription.Text, clanTag.Text) = (clan.Name, clan.Description, clan.Tag);
        // With 51 characters the badge shrinks from 144 to 86.4, and the description starts at
        // 180.4 instead of 238.
        LayOut(clan.Description.Length > LongText ? BadgeHigh * 0.6f : BadgeHigh);
        ShowCount();
        joinButton.Init(Clan);
        loading.Active = false;
        foreach (var part in loading.Node.Children) part.Active = part != note.Node;
        members.Active = true;
        // Applicants are listed only if the player is leader or junior leader of this very squad,
        // as MyRank is 0 elsewhere.
        Fill([.. found.Members.Where(member => member.ClanStatus != UserClanStatus.Requesting || MyRank is UserClanStatus.Leader or UserClanStatus.JuniorLeader)]);
        // A refresh keeps the scroll position; only a newly opened squad starts at the top.
        if (isNew) members.View.ResetPosition();
    }

    void LayOut(float badge)
    {
        clanLogo.Height = badge;
        (clanName.Top, clanTag.Top, clanDescription.Top) = (badge + 24, badge + 66, badge + 94);
    }

    void ShowCount() => membersLabel.Text = $"{Clan!.ClanSize}/{TQWhiteboard.constants!.ClanConstants.MaxClanSize} MEM.";

    // Whoever was shown before keeps the row, with what is open there.
    void Fill(IReadOnlyList<MinimumUserProtoForClans> users)
    {
        while (memberList.Count < users.Count) memberList.Add(new(this));
        for (var i = 0; i < memberList.Count; i++)
        {
            // Looks from i onwards, so rows already placed are not moved. With rows A, B, C and
            // users B, C, the first step gives B, A, C and the second B, C, A, and then A is
            // hidden. Index 0 can only turn up when the row is already in place, and -1 means that
            // the user had no row.
            if (i < users.Count && memberList.FindIndex(i, entry => entry.Shows(users[i])) is > 0 and var known) (memberList[i], memberList[known]) = (memberList[known], memberList[i]);
            members.Children.Add(memberList[i]);
            memberList[i].Active = i < users.Count;
            if (i < users.Count) memberList[i].Init(users[i]);
        }
        // Comes last, after the rows have been switched on or off.
        members.Reposition();
    }
}
