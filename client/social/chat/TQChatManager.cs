using Com.Sorvik.Proto;
using Engine;
using ChatMode = Brindlecove.TQValues.ChatMode;

namespace Brindlecove;

/// <summary>All that is said, and what else the chat shows: gifts, battles, calls for revenge. Its screens only draw what stands here.</summary>
public sealed partial class TQChatManager : Component
{
    public static TQChatManager? instance;

    /// <summary>What all and what the squad have said, the newest last.</summary>
    public readonly List<TQChatObject> globalChat = [], clanChat = [];

    /// <summary>Battles against other players, the last one at the end.</summary>
    public readonly List<PvpHistoryProto> battleHistory = [];

    /// <summary>What the squad is asked to avenge.</summary>
    public readonly List<PvpClanAvenging> clanAvenging = [];

    /// <summary>Gifts that are not collected yet, or were just now.</summary>
    public readonly List<UserGiftProto> myGifts = [];

    /// <summary>The newest post of each conversation, the last one first.</summary>
    readonly List<TQChatObject> privateChats = [];

    /// <summary>Whom players can ask for help.</summary>
    public MinimumUserProto? adminUser { get; private set; }

    /// <summary>In which languages the player reads what others say, and whose words are to be translated. Nobody does that yet.</summary>
    public DefaultLanguagesProto? languages { get; private set; }

    /// <summary>How many of the squad could be helped when <see cref="allClanChat"/> was last made.</summary>
    public int helpBubblesCount { get; private set; }

    public void Init(StartupResponseProto startup)
    {
        foreach (var chats in (List<TQChatObject>[])[globalChat, clanChat, privateChats]) chats.Clear();
        foreach (var post in startup.GlobalChats) AddGroupPost(globalChat, post);
        foreach (var post in startup.ClanChats) AddGroupPost(clanChat, post)?.MarkAsRead();
        foreach (var post in startup.Pcpp)
            if (!IsUserUuidMuted(post.Poster?.UserUuid)) AddPrivateChat(post);
        adminUser = startup.StartupConstants?.AdminChatUserProto;
        languages = startup.UserDefaultLanguages ?? languages;
        battleHistory.Clear();
        battleHistory.AddRange(startup.RecentNBattles.OrderBy(battle => battle.BattleEndTime));
        SetClanAvengings(startup.ClanData);
        myGifts.Clear();
        collecting.Clear();
        myGifts.AddRange(startup.UserGifts.Where(gift => !gift.HasBeenCollected));
        ClearGifts([.. startup.UserGifts]);
        RefreshAllBottomChat();
    }

    /// <summary>What the squad's chat shows: posts, and whoever needs a Zindle, help or revenge. The newest last.</summary>
    public List<TQChatObject> allClanChat
    {
        get
        {
            var helps = TQClanManager.clanHelpUtil?.GetAllHelpableClanHelps() ?? [];
            helpBubblesCount = helps.Count;
            return [.. clanChat
                .Concat((TQClanManager.instance?.ShownTeamDonations ?? []).Select(wish => new TQChatObject(wish)))
                .Concat(helps.Select(help => new TQChatObject(help, help.Sender.UserUuid)))
                .Concat(clanAvenging.Where(call => call.IsValid).Select(call => new TQChatObject(call)))
                .OrderBy(chat => chat.TimeOfPost)];
        }
    }

    /// <summary>One entry for everybody who has written, given or asked for something; the newest first.</summary>
    public List<TQChatObject> AllPrivateChats
    {
        get
        {
            var chats = privateChats.ToList();
            foreach (var gift in myGifts) OverwriteChatObjectInList(chats, new(gift, gift.GifterUser?.UserUuid));
            foreach (var invite in TQRequestManager.instance?.fbUnacceptedRequestsFromFriends ?? []) OverwriteChatObjectInList(chats, new(invite, invite.Sender.UserUuid));
            return [.. chats.OrderByDescending(chat => chat.TimeOfPost)];
        }
    }

    public bool hasPrivateChats => AllPrivateChats.Count > 0;

    public List<TQChatObject> AllUnreadPrivateChats => AllPrivateChats.FindAll(chat => !chat.IsRead);

    /// <summary>The last battle first.</summary>
    public List<PvpHistoryProto> PvpDefenseHistory => BattlesWhere(static battle => !battle.UserIsAttacker);

    public List<PvpHistoryProto> PvpAttackHistory => BattlesWhere(static battle => battle.UserIsAttacker);

    /// <summary>Who has attacked since the player left, the last one first. Attackers whom the player has looked at are no news.</summary>
    public List<PvpHistoryProto> AllUnreadDefenseHistorySinceLastLogin =>
        PvpDefenseHistory.FindAll(static battle => !battle.IsRead && battle.BattleEndTime >= (TQWhiteboard.localUser?.LastLogoutTime ?? 0));

    /// <summary>Puts a post into its conversation. None comes back when a newer one stands there.</summary>
    public TQChatObject? AddPrivateChat(PrivateChatPostProto post)
    {
        var chat = new TQChatObject(post, post.OtherUser.UserUuid);
        var at = privateChats.FindIndex(other => IsSamePlayer(other.OtherUserId, chat.OtherUserId));
        if (at >= 0)
        {
            if (privateChats[at].TimeOfPost >= chat.TimeOfPost) return null;
            privateChats.RemoveAt(at);
        }
        Insert(privateChats, chat, static (older, newer) => older.TimeOfPost < newer.TimeOfPost);
        return chat;
    }

    /// <summary>Gives a player's row to an entry that is news, or newer, unless the player's own words stand there.</summary>
    public static void OverwriteChatObjectInList(List<TQChatObject> chats, TQChatObject chat)
    {
        var at = chats.FindLastIndex(other => IsSamePlayer(other.OtherUserId, chat.OtherUserId));
        var isMine = IsSamePlayer(chat.OtherUserId, TQWhiteboard.localMup?.UserUuid);
        if (at < 0)
        {
            if (!isMine) chats.Add(chat);
            return;
        }
        var takesIt = chat.IsRead == chats[at].IsRead ? chat.TimeOfPost > chats[at].TimeOfPost && !isMine : !chat.IsRead;
        if (takesIt) chats[at] = chat;
    }

    /// <summary>The squad's data came anew.</summary>
    public void RecieveClanData(RetrieveClanDataResponseProto message)
    {
        clanChat.Clear();
        foreach (var post in message.ClanData?.ClanChats ?? []) AddGroupPost(clanChat, post)?.MarkAsRead();
        SetClanAvengings(message.ClanData);
        ReloadChat();
        TQBottomChat.instance?.Refresh(ChatMode.CLAN);
    }

    void OnPlayerClanChange(string clanUuid, UserClanStatus status, int clanIconId)
    {
        if (clanUuid.Length == 0)
        {
            clanChat.Clear();
            clanAvenging.Clear();
        }
        ReloadChat();
        TQBottomChat.instance?.Refresh(ChatMode.CLAN);
    }

    protected override void OnCreate() => instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Clan.OnPlayerClanChange, OnPlayerClanChange);
        Hear(ref TQActionManager.Scene.OnCity, TellUntold);
    }

    List<PvpHistoryProto> BattlesWhere(Predicate<PvpHistoryProto> which) => [.. battleHistory.FindAll(which).OrderByDescending(static battle => battle.BattleEndTime)];

    TQChatObject? AddGroupPost(List<TQChatObject> chats, GroupChatMessageProto post)
    {
        if (IsUserUuidMuted(post.Sender?.UserUuid)) return null;
        var chat = new TQChatObject(post);
        Insert(chats, chat, static (older, newer) => older.TimeOfPost > newer.TimeOfPost);
        return chat;
    }

    // Most entries belong at an end of the list; those of one time keep their order.
    static void Insert(List<TQChatObject> chats, TQChatObject chat, Func<TQChatObject, TQChatObject, bool> standsBehind)
    {
        var at = chats.Count;
        while (at > 0 && standsBehind(chats[at - 1], chat)) at--;
        chats.Insert(at, chat);
    }

    static bool IsSamePlayer(string? one, string? other) => string.Equals(one, other, StringComparison.OrdinalIgnoreCase);
}
