using Com.Sorvik.Proto;
using Engine;
using Google.Protobuf;
using Talcor;

namespace Brindlecove;

/// <summary>
/// The player's squad: which one, in what rank, what it is asked for. The other parts ask the server to change that, and hear what the server
/// says: it tells the one who asked and everybody else the same. Nothing has changed before it says so.
/// </summary>
public sealed partial class TQClanManager : Component
{
    /// <summary>The most squads that a search shows.</summary>
    public const int MAX_CLANS = 25;

    public static TQClanManager? instance;

    /// <summary>What the squad is asked to help with; none without a squad.</summary>
    public static TQClanHelpUtil? clanHelpUtil;

    /// <summary>Empty while the player is in no squad.</summary>
    public static string userClanUuid { get; private set; } = "";

    public static UserClanStatus CurrentClanStatus { get; private set; }

    /// <summary>The squads that the player has applied to, and that have not answered yet.</summary>
    static readonly List<string> pendingClanInvites = [];

    static TQClanManager() => GameState.Resetting += static () =>
    {
        (userClanUuid, CurrentClanStatus, clanHelpUtil) = ("", 0, null);
        pendingClanInvites.Clear();
    };

    /// <summary>The player's town stands, so that it can be told which actions still run.</summary>
    bool isTownLoaded;

    /// <summary>The player's membership.</summary>
    public FullUserClanProto? playerClan { get; private set; }

    public bool isInClan => userClanUuid.Length > 0;

    /// <summary>Whether the player decides about members and applicants.</summary>
    public static bool IsLeading => userClanUuid.Length > 0 && CurrentClanStatus is UserClanStatus.Leader or UserClanStatus.JuniorLeader;

    public bool HasRequestedClan(string clanUuid) => pendingClanInvites.Contains(clanUuid);

    public static string StringForClanStatus(UserClanStatus status) => status switch
    {
        UserClanStatus.Leader => "Squad Leader",
        UserClanStatus.JuniorLeader => "Jr. Leader",
        UserClanStatus.Captain => "Squad Captain",
        UserClanStatus.Member => "Squad Member",
        UserClanStatus.Requesting => "Requestee",
        _ => "",
    };

    // From the start-up

    /// <param name="clans">The player's membership, or the squads that the player has applied to.</param>
    public void Init(List<FullUserClanProto> clans)
    {
        pendingClanInvites.Clear();
        var member = clans is [{ Status: not UserClanStatus.Requesting } first, ..] ? first : null;
        if (member is null) pendingClanInvites.AddRange(clans.Select(static clan => clan.ClanUuid));
        (playerClan, userClanUuid) = (member, member?.ClanUuid ?? "");
        CurrentClanStatus = member?.Status ?? (clans.Count > 0 ? UserClanStatus.Requesting : 0);
    }

    /// <summary>What the squad is asked for. Everybody whose timers it shortens comes after this.</summary>
    public void InitClanHelp(StartupResponseProto startup)
    {
        isTownLoaded = false;
        teamDonations.Clear();
        UpdateClanData(startup.ClanData);
        AddClanTeamDonations(startup.ClanData?.ClanDonationSolicitations ?? []);
    }

    /// <summary>The town stands: requests whose time is over end.</summary>
    public void UpdateClanDataAndCleanup()
    {
        isTownLoaded = true;
        CleanupRogueClanHelps();
    }

    // What the server tells whoever has just joined

    public void HandleOnReceivedClanData(RetrieveClanDataResponseProto message)
    {
        if (!TQWhiteboard.IsMe(message.Mup)) return;
        UpdateClanData(message.ClanData);
        TQChatManager.instance?.RecieveClanData(message);
        AddClanTeamDonations(message.ClanData?.ClanDonationSolicitations ?? []);
    }

    /// <summary>A squad without requests has an empty list, ready for the first one.</summary>
    public void UpdateClanData(ClanDataProto? clanData)
    {
        clanHelpUtil = isInClan ? new(TQWhiteboard.localMup!.UserUuid, userClanUuid, clanData?.ClanHelpings ?? []) : null;
        CleanupRogueClanHelps();
        TQActionManager.Clan.OnMyHelpsChanged?.Invoke();
        MessageBroker.Publish(Messages.CLAN_HELPS_CHANGED_NOTIFICATION);
    }

    protected override void OnCreate() => instance = this;

    protected override void OnDestroy()
    {
        if (instance == this) clanHelpUtil = null;
    }

    /// <summary>Asks. The answer is heard like one about a squad mate; then whoever asked learns whether it was done, whatever it says.</summary>
    static string Ask<T>(IMessage request, Func<T, bool> hear, Action<bool>? onAnswered) where T : class, IMessage, new() =>
        UWSNetworkManager.Instance.SendRequest(request, (EventProtocolRequest)MessageCodes.CodeOf(request), tag =>
        {
            var isDone = hear(UWSNetworkManager.Instance.GetResponse<T>(tag) ?? new());
            onAnswered?.Invoke(isDone);
        });

    static bool Fail(string text)
    {
        TQActionManager.Popup.DisplayRedError?.Invoke(text);
        return false;
    }

    // Others can make the same news as often as they like.
    static bool Tell(string text)
    {
        if (!TQSwapableErrorPopup.IsWaiting(text)) TQActionManager.Popup.DisplayGreenError?.Invoke(text);
        return true;
    }
}
