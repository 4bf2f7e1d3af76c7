using System.Numerics;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>All about squads in one window: a list to choose from, one squad with its members, requests for help, founding and changing one.</summary>
public sealed class TQClanPopup : SheetWindow
{
    const float SlideSeconds = 0.25f;

    readonly TQClanListScreen clanListScreen = new() { Inset = 0, Active = false };
    readonly TQClanDetailScreen clanDetailScreen = new() { Inset = 0, Active = false };
    readonly TQClanCreateScreen clanCreateScreen = new() { Inset = 0, Active = false };
    readonly TQClanHelpScreen clanHelpScreen = new() { Inset = 0, Active = false };
    readonly TQBadge badge = new();

    /// <summary>The tabs for whoever is in a squad, and for everybody else.</summary>
    readonly TabRow inside, outside;
    readonly Widget[] screens;

    /// <summary>The squad of somebody else, to begin with the next time.</summary>
    string playerClanUuid = "";

    public TQClanPopup() : base("Squad")
    {
        inside = new() { Tabs = { { "MY SQUAD", "buildingsquad" }, { "HELP", "buildinggethelpicon", null, badge }, { "BROWSE", "searchicon" } }, Remembers = true };
        outside = new() { Tabs = { { "BROWSE", "searchicon" }, { "CREATE SQUAD", "icon-plus" } }, Remembers = true };
        Lead(inside, ClanPopupMode.DETAILS, ClanPopupMode.HELP, ClanPopupMode.BROWSE);
        Lead(outside, ClanPopupMode.BROWSE, ClanPopupMode.CREATE);
        screens = [clanListScreen, clanDetailScreen, clanCreateScreen, clanHelpScreen];
        Children.Add(inside);
        Children.Add(outside);
        Children.Add(new Panel { Inset = 12, Clips = true, Children = { screens } });
        clanListScreen.OnPick = squad => GoToDetails(squad.Clan.ClanUuid, slides: true);
        clanCreateScreen.OnBack = () => StepBack();
    }

    /// <summary>The one of the game, ready to be opened.</summary>
    public static TQClanPopup Instance => (TQPopupManager.instance.popups.clanPopup ??= new TQClanPopup().Node).Get<TQClanPopup>()!;

    public ClanPopupMode currMode { get; private set; }

    /// <summary>Opens on the squad of another player.</summary>
    public void ShowClanDetails(string clanUuid)
    {
        playerClanUuid = clanUuid;
        Open();
        // One that was just being closed is still there.
        if (playerClanUuid.Length > 0) Begin();
    }

    /// <summary>The squads to choose from are not as the list has them.</summary>
    public void ForgetList()
    {
        clanListScreen.Forget();
        if (IsRunning && currMode == ClanPopupMode.BROWSE) clanListScreen.Init();
    }

    /// <summary>What a tab shows.</summary>
    public void GoToMode(ClanPopupMode mode)
    {
        switch (mode)
        {
            case ClanPopupMode.BROWSE: Show(mode, clanListScreen); break;
            case ClanPopupMode.HELP: Show(mode, clanHelpScreen); break;
            case ClanPopupMode.CREATE:
                clanCreateScreen.InitCreate();
                Show(mode, clanCreateScreen);
                break;
            default: GoToDetails(TQClanManager.userClanUuid); break;
        }
    }

    public void GoToEdit(FullClanProto clan)
    {
        clanCreateScreen.InitEdit(clan);
        Show(ClanPopupMode.EDIT, clanCreateScreen, 1);
    }

    protected override bool StepBack()
    {
        switch (currMode)
        {
            case ClanPopupMode.EDIT:
                clanCreateScreen.Leave(() =>
                {
                    // Somebody may have booted the player while they were asked about their changes.
                    if (currMode == ClanPopupMode.EDIT) GoToDetails(TQClanManager.userClanUuid, slides: true, way: -1);
                });
                return true;
            case ClanPopupMode.DETAILS when clanDetailScreen.CanGoBack:
                Show(ClanPopupMode.BROWSE, clanListScreen, -1);
                return true;
            default: return false;
        }
    }

    protected override void Listen()
    {
        base.Listen();
        Hear(ref TQActionManager.Clan.OnPlayerClanChange, OnClanChange);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Talcor.MessageBroker.Subscribe(Talcor.Messages.CLAN_HELPS_CHANGED_NOTIFICATION, CountHelps);
        CountHelps();
        Begin();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Talcor.MessageBroker.UnSubscribe(Talcor.Messages.CLAN_HELPS_CHANGED_NOTIFICATION, CountHelps);
        foreach (var screen in screens) screen.Active = false;
        clanListScreen.Forget();
    }

    void Begin()
    {
        ShowTabs();
        if (playerClanUuid.Length == 0)
        {
            GoToMode(!IsInClan ? ClanPopupMode.BROWSE : TQClanManager.instance!.canHelp ? ClanPopupMode.HELP : ClanPopupMode.DETAILS);
            return;
        }
        GoToDetails(playerClanUuid);
        Show(clanDetailScreen.isMyClan ? ClanPopupMode.DETAILS : ClanPopupMode.PLAYER_CLAN, clanDetailScreen);
        playerClanUuid = "";
    }

    static bool IsInClan => TQClanManager.userClanUuid.Length > 0;

    // Whoever joins, founds or leaves a squad goes on with what he has now.
    void OnClanChange(string clanUuid, UserClanStatus status, int clanIconId)
    {
        ShowTabs();
        if (clanUuid.Length == 0) GoToMode(ClanPopupMode.BROWSE);
        else GoToDetails(clanUuid, slides: true, currMode == ClanPopupMode.EDIT ? -1 : 1);
        ForgetList();
    }

    void GoToDetails(string clanUuid, bool slides = false, int way = 1)
    {
        clanDetailScreen.Init(clanUuid, canGoBack: currMode == ClanPopupMode.BROWSE && !TQClanHelp.Same(clanUuid, TQClanManager.userClanUuid));
        Show(ClanPopupMode.DETAILS, clanDetailScreen, slides ? way : 0);
    }

    /// <param name="way">From where it slides in: 1 for the right, -1 for the left, 0 for at once.</param>
    void Show(ClanPopupMode mode, Widget screen, int way = 0)
    {
        currMode = mode;
        MarkTab();
        foreach (var other in screens)
        {
            other.Node.StopTweens();
            if (other != screen && other.Active && way != 0) Leave(other, -way);
            else (other.Active, other.Place) = (other == screen, default);
        }
        if (mode == ClanPopupMode.BROWSE) clanListScreen.Init();
        if (way == 0) return;
        screen.Place = new(way * Width, 0);
        screen.Node.MoveTo(Vector2.Zero, SlideSeconds).With(Ease.OutQuad);
    }

    void Leave(Widget screen, int way) => screen.Node.MoveTo(new Vector2(way * Width, 0), SlideSeconds).With(Ease.OutQuad).Then(() => screen.Active = false);

    void ShowTabs()
    {
        (inside.Active, outside.Active) = (IsInClan, !IsInClan);
        MarkTab();
    }

    // Somebody else's squad belongs to the list that led to it, or to no tab.
    void MarkTab()
    {
        Back.Active = currMode == ClanPopupMode.EDIT || currMode == ClanPopupMode.DETAILS && clanDetailScreen.CanGoBack;
        inside.Select(currMode switch
        {
            ClanPopupMode.PLAYER_CLAN => -1,
            ClanPopupMode.EDIT => 0,
            ClanPopupMode.DETAILS when !clanDetailScreen.CanGoBack => 0,
            ClanPopupMode.HELP => 1,
            _ => 2,
        });
        outside.Select(currMode switch { ClanPopupMode.PLAYER_CLAN => -1, ClanPopupMode.CREATE => 1, _ => 0 });
    }

    void Lead(TabRow row, params ClanPopupMode[] modes)
    {
        for (var i = 0; i < modes.Length; i++)
        {
            var mode = modes[i];
            row[i].button!.OnClick = () => GoToMode(mode);
        }
    }

    void CountHelps(string topic = "", Dictionary<string, object?>? given = null) => badge.notifications = TQClanManager.instance?.currHelpable ?? 0;
}
