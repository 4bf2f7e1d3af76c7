using Com.Sorvik.Proto;
using Talcor;
using ChatMode = Brindlecove.TQValues.ChatMode;

namespace Brindlecove;

// What is seen of it, and the ways there.
public sealed partial class TQChatManager
{
    readonly TQPrivateChatNotification chatNotificationPopup = new();

    /// <summary>What came during a battle, where nobody wants to be called away.</summary>
    readonly List<TQChatObject> untold = [];

    /// <summary>Made when it is first opened.</summary>
    public TQChatPopup chatPopup => (TQPopupManager.instance.popups.chatPopup ??= new TQChatPopup().Node).Get<TQChatPopup>()!;

    /// <summary>The chat while it is on the screen.</summary>
    static TQChatPopup? OpenPopup => TQPopupManager.instance.popups.chatPopup?.Get<TQChatPopup>() is { IsRunning: true } popup ? popup : null;

    /// <summary>Opens the conversation with a player; without one, or with oneself, the list of all.</summary>
    public void GoToPrivateChat(MinimumUserProto? otherUser)
    {
        if (otherUser is null || TQWhiteboard.IsMe(otherUser))
        {
            chatPopup.Init(ChatMode.PRIVATE);
            return;
        }
        TQSolvaneManager.instance?.RecordPrivateChatMessageOpened(otherUser.UserUuid);
        chatPopup.GoToPrivateChat(otherUser);
    }

    public void GoToClanChat() => chatPopup.Init(ChatMode.CLAN);

    public void GoToDefensiveLog() => chatPopup.ShowDefensiveLog();

    /// <summary>Tells of new posts, gifts and battles, unless the player looks at them.</summary>
    public void AddPrivateMessageNotification(IReadOnlyList<TQChatObject> messages)
    {
        OpenPopup?.UpdatePrivateChatBadge();
        if (OpenPopup is { currMode: ChatMode.PRIVATE }) return;
        if (TQWhiteboard.currSceneType != SceneType.CITY)
        {
            untold.AddRange(messages);
            return;
        }
        chatNotificationPopup.InitiWithMessagaes(messages);
        TQHudNotificationManager.Instance.AddNotification(chatNotificationPopup);
    }

    void TellUntold()
    {
        var messages = untold.FindAll(static chat => !chat.IsRead);
        untold.Clear();
        if (messages.Count > 0) AddPrivateMessageNotification(messages);
    }

    /// <summary>The player has come to see for themselves.</summary>
    public void EndNotice()
    {
        if (chatNotificationPopup.Active) chatNotificationPopup.EndAbruptly();
    }

    /// <summary>Makes the list that is seen anew.</summary>
    public void ReloadChat() => OpenPopup?.ReloadChat();

    public void RefreshAllBottomChat()
    {
        foreach (var mode in Enum.GetValues<ChatMode>()) TQBottomChat.instance?.Refresh(mode);
    }

    /// <summary>What stands in the squad's chat has changed, or in that of two players.</summary>
    void RefreshChatOnNotification(string topic, Dictionary<string, object?>? values)
    {
        var mode = clanTopics.Contains(topic) ? ChatMode.CLAN : ChatMode.PRIVATE;
        // Whoever reads something else is not disturbed.
        if (OpenPopup?.currMode == mode) ReloadChat();
        else OpenPopup?.UpdateBadges();
        TQBottomChat.instance?.Refresh(mode);
    }

    // A battle that the player was attacked in is news; one that they went to is not.
    void ShowBattleHistoryNotification(string topic, Dictionary<string, object?>? values)
    {
        RefreshChatOnNotification(topic, values);
        if (values?.GetValueOrDefault("battleHistory") is PvpHistoryProto { UserIsAttacker: false } battle) AddPrivateMessageNotification([new(battle)]);
    }

    static readonly string[]
        clanTopics = [Messages.CLAN_HELPS_CHANGED_NOTIFICATION, Messages.CLAN_TEAM_DONATIONS_CHANGED_NOTIFICATION, Messages.CLAN_AVENGINGS_CHANGED_NOTIFICATION],
        privateTopics = [Messages.GIFTS_CHANGED_NOTIFICATION, Messages.PRIVATE_CHAT_RECEIVED_NOTIFICATION, Messages.NEW_FB_INVITE_NOTIFICATION];

    protected override void OnEnable()
    {
        foreach (var topic in clanTopics.Concat(privateTopics)) MessageBroker.Subscribe(topic, RefreshChatOnNotification);
        MessageBroker.Subscribe(Messages.NEW_BATTLE_HISTORY_NOTIFICATION, ShowBattleHistoryNotification);
    }

    protected override void OnDestroy()
    {
        EndNotice();
        chatNotificationPopup.Node.Destroy();
    }

    protected override void OnDisable()
    {
        foreach (var topic in clanTopics.Concat(privateTopics)) MessageBroker.UnSubscribe(topic, RefreshChatOnNotification);
        MessageBroker.UnSubscribe(Messages.NEW_BATTLE_HISTORY_NOTIFICATION, ShowBattleHistoryNotification);
    }
}
