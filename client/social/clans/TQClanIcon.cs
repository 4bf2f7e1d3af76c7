/*
 * Keeps a HudButton in step with the player's squad. Startup, a user update and a squad change
 * each bring an icon id to Show, which sets the badge and the button's sprite, while Count writes
 * the number of helpable requests on the button. Both need the button that OnCreate looks up.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Shows on the town's squad button which squad the player is in, and how many squad mates wait for help.</summary>
public sealed class TQClanIcon : Component
{
    public const string clanButtonname = "inaclanbutton", noClanButtonName = "notinaclanbutton";

    readonly ClanBadge icon = new(54) { Place = new(0, 12) };

    HudButton button = null!;
    /// <summary>
    /// No squad is 0, so -1 lets the first Show through even for a player without one.
    /// </summary>
    int shown = -1;

    protected override void OnCreate()
    {
        button = Node.Get<HudButton>()!;
        button.Children.Add(icon);
    }

    protected override void Listen()
    {
        Hear(ref TQActionManager.Clan.OnPlayerClanChange, OnPlayerClanChange);
        Hear(ref TQActionManager.Loading.OnStartup, OnStartup);
        Hear(ref TQActionManager.ResponseHandlers.OnUpdateUserClient, OnUpdateUserClient);
    }

    protected override void OnEnable()
    {
        Talcor.MessageBroker.Subscribe(Talcor.Messages.CLAN_HELPS_CHANGED_NOTIFICATION, Count);
        Show(TQWhiteboard.localUser?.Clan?.ClanIconId ?? 0);
        // Changes in help go unheard while the component is disabled, so enabling it counts once
        // by itself.
        Count();
    }

    protected override void OnDisable() => Talcor.MessageBroker.UnSubscribe(Talcor.Messages.CLAN_HELPS_CHANGED_NOTIFICATION, Count);

    void OnStartup(StartupResponseProto startup) => Show(startup.Sender?.Clan?.ClanIconId ?? 0);

    // A leader may have chosen another badge.
    void OnUpdateUserClient(FullUserProto user) => Show(user.Clan?.ClanIconId ?? 0);

    void OnPlayerClanChange(string clanUuid, UserClanStatus status, int clanIconId) => Show(clanIconId);

    void Show(int clanIconId)
    {
        if (shown == clanIconId) return;
        shown = clanIconId;
        icon.Show(clanIconId);
        button.NormalSprite = clanIconId > 0 ? clanButtonname : noClanButtonName;
    }

    /// <summary>
    /// The body uses neither parameter; their defaults let OnEnable call it directly.
    /// </summary>
    void Count(string topic = "", Dictionary<string, object?>? given = null) => button.Badge.notifications = TQClanManager.instance?.currHelpable ?? 0;
}
