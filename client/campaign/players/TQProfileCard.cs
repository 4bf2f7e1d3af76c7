/*
 * Fills a profile card for one player from a server reply. Init puts the card into a loading
 * state, remembers the uuid asked for and sends the request; OnRetrieveResponse later fills the
 * header, the stats page and the team rows, and only then shows the pages. Selecting a team row
 * hands its Zindle to the large view on the right, and the two tabs switch pages by toggling which
 * one is active.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A player: the portrait and the name, and below two tabs, one for what was achieved and one for the team.</summary>
public sealed class TQProfileCard : Sprite
{
    public const float Wide = 536, High = 560;

    const int TeamSize = 3;

    readonly TQChatAvatar avatar = new(84) { Left = 28, Top = 20 };
    readonly Button chooseAvatar = new("avatarinactive") { Name = "Change Avatar", Left = 80, Top = 66, Size = new(44, 44), TouchMargin = 10, Active = false, OnClick = static () => ItemSelectionPopup.Instance.InitWithSelectAvatar() };
    readonly Label playerName = new("", Styles.White(34)) { HasMarkup = false, Left = 126, Top = 40, Pivot = Pivots.Left, Width = 360, Align = TextAlign.Left };
    readonly TQProfileMessageButton message = new() { Right = 26, Top = 104, Size = new(124, 50), Style = Styles.White(20), Active = false };
    readonly TQProfileStats stats = new() { Inset = 0 };
    readonly Widget teamElements = new() { Inset = 0 };

    /// <summary>Both pages, once the server has told who it is.</summary>
    readonly Widget known = new() { Inset = 0 };
    readonly TQProfileMobster centerMobster = new() { Right = 16, Top = 16, Bottom = 16, Width = 246 };
    readonly TQProfileTeammate[] teammates;
    readonly TQProfileTab statsTab, teamTab;
    /// <summary>
    /// The uuid asked for last. A reply about another player is dropped by comparing with it, and
    /// it also tells whether the card is the local player's own.
    /// </summary>
    string shown = "";

    public TQProfileCard() : base("itemsquare")
    {
        (Name, Size, Solid) = ("Profile", new(Wide, High), true);
        teammates = [.. Enumerable.Range(0, TeamSize).Select(_ => new TQProfileTeammate())];
        // The loop variable is a new one on each pass, so every row selects itself and not the
        // last one.
        foreach (var teammate in teammates) teammate.OnClick = () => Select(teammate);
        teamElements.Children.Add(new Stack(Arrangement.Vertical) { Left = 12, Gap = 8, Pivot = Pivots.Left, Children = { teammates } });
        teamElements.Children.Add(centerMobster);
        known.Children.Add(stats);
        known.Children.Add(teamElements);
        foreach (var part in (Widget[])[avatar, chooseAvatar, playerName, message, TQProfileTab.Make("stats", "Stats", 32, () => Open(isTeam: false), out statsTab), TQProfileTab.Make("team", "Team", 212, () => Open(isTeam: true), out teamTab)]) Children.Add(part);
        Children.Add(new Sprite("panel-inset") { Left = 28, Right = 28, Top = 160, Bottom = 24, Children = { known } });
    }

    /// <summary>Asks the server for this player.</summary>
    public void Init(string userUuid)
    {
        shown = userUuid;
        playerName.Text = "Loading...";
        chooseAvatar.Active = false;
        message.Player = null;
        avatar.Alpha = 0;
        Open(isTeam: false);
        // The stats tab is already chosen, but both pages hang on this widget and stay hidden
        // until the reply, so that no figures of the previous player are seen.
        known.Active = false;
        UWSNetworkManager.Instance.SendRequest(new RetrieveUsersForUserIdsRequestProto { Sender = TQWhiteboard.localMup, IncludeCurMonsterTeam = true, RequestedUserUuids = { userUuid } },
            EventProtocolRequest.CRetrieveUsersForUserIdsEvent, OnRetrieveResponse);
    }

    void OnRetrieveResponse(string tag)
    {
        var reply = UWSNetworkManager.Instance.GetResponse<RetrieveUsersForUserIdsResponseProto>(tag);
        // A null reply and an empty list both end here; the pages then stay hidden, as Init left
        // them.
        if (reply is not { RequestedUsers: [var user, ..] })
        {
            playerName.Text = "Nobody here";
            return;
        }
        // The player may have tapped another one meanwhile.
        if (user.UserUuid != shown) return;
        avatar.Alpha = 1;
        avatar.Init(user.AvatarMonsterId);
        // Only the player's own card offers the change. OnAvatarChosen reads this flag too, so it
        // has to be right before such an event comes.
        chooseAvatar.Active = shown == TQWhiteboard.localMup?.UserUuid;
        playerName.Text = user.Name;
        message.Player = new() { UserUuid = user.UserUuid, Name = user.Name, AvatarMonsterId = user.AvatarMonsterId, Clan = user.Clan };
        stats.Init(user);
        var team = reply.CurTeam.FirstOrDefault()?.CurrentTeam;
        // Comparing with a null count is false, so without a team all three rows get null. With
        // two Zindles, rows 0 and 1 are filled and row 2 gets null.
        for (var i = 0; i < TeamSize; i++) teammates[i].Init(i < team?.Count ? new PZMonster(team[i]) : null);
        // Has to follow the loop, since it passes on the Zindle the row holds by now.
        Select(teammates[0]);
        known.Active = true;
    }

    void OnAvatarChosen(int zindle)
    {
        // A card that shows somebody else, or is still loading, has the button off and must keep
        // its portrait.
        if (!chooseAvatar.Active) return;
        avatar.Init(zindle);
        stats.ShowAvatar(zindle);
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.UI.AvatarMonsterUpdated, OnAvatarChosen);
    }

    void Select(TQProfileTeammate chosen)
    {
        foreach (var teammate in teammates) teammate.Selected = teammate == chosen;
        centerMobster.Init(chosen.monster);
    }

    void Open(bool isTeam)
    {
        (stats.Active, teamElements.Active) = (!isTeam, isTeam);
        var (open, closed) = isTeam ? (teamTab, statsTab) : (statsTab, teamTab);
        open.InitActive();
        closed.InitInactive();
    }
}
