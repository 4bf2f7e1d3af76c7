/*
 * Keeps the player's recent battles and tells which attacks came since the last logout. Init fills
 * battleHistory from the startup response, and AllUnreadDefenseHistorySinceLastLogin filters it on
 * each read. The message handlers accept what they are given and leave the state as it is.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("chat")]
public sealed class TQChatManager : Component
{
    public static TQChatManager? instance;

    /// <summary>Battles against other players, the last one at the end.</summary>
    public readonly List<PvpHistoryProto> battleHistory = [];

    public void SendPrivateChatMessage(string text, MinimumUserProto sender, string receiverUuid) { }

    public void Init(StartupResponseProto response)
    {
        // Cleared first, so that a second Init replaces the battles and does not double them.
        battleHistory.Clear();
        // The unread list only reverses this order and does not sort again. End times 30, 10, 20
        // are kept as 10, 20, 30, and read back as 30, 20, 10.
        battleHistory.AddRange(response.RecentNBattles.OrderBy(battle => battle.BattleEndTime));
    }

    public void ReceiveGroupChatMessage(ReceivedGroupChatResponseProto message) { }
    public void ReceivePrivateChatMessage(PrivateChatPostResponseProto message) { }
    public void HandleBeginClanAvengingResponseProto(BeginClanAvengingResponseProto message) { }
    public void HandleEndClanAvengingResponseProto(EndClanAvengingResponseProto message) { }
    public void HandleReceivedGiftResponseProto(ReceivedGiftResponseProto message) { }
    public void HandleCollectGiftResponseProto(CollectGiftResponseProto message) { }
    public void HandleDeleteGiftResponseProto(DeleteGiftResponseProto message) { }

    /// <summary>Who has attacked since the player left, the last one first.</summary>
    public IReadOnlyList<PvpHistoryProto> AllUnreadDefenseHistorySinceLastLogin =>
        [.. battleHistory.Where(battle => !battle.UserIsAttacker && battle.BattleEndTime >= (TQWhiteboard.localUser?.LastLogoutTime ?? 0)).Reverse()];

    public IReadOnlyList<TQChatObject> AllUnreadPrivateChats => [];
    public void AddPrivateMessageNotification(IReadOnlyList<TQChatObject> messages) { }
    public void ReloadChat(string topic) { }

    protected override void OnCreate() => instance = this;
}
