using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("chat")]
public sealed class TQChatManager : Component
{
    public static TQChatManager? instance;

    /// <summary>Battles against other players, the last one at the end.</summary>
    public readonly List<PvpHistoryProto> battleHistory = [];

    /// <summary>Nobody is offered to write before it can be sent.</summary>
    [Pending("sending messages")]
    public static bool CanSend => false;

    public void SendPrivateChatMessage(string text, MinimumUserProto sender, string receiverUuid) { }

    public void Init(StartupResponseProto response)
    {
        battleHistory.Clear();
        battleHistory.AddRange(response.RecentNBattles.OrderBy(battle => battle.BattleEndTime));
    }

    public void RecieveClanData(RetrieveClanDataResponseProto message) { }
    public void ReceiveGroupChatMessage(ReceivedGroupChatResponseProto message) { }
    public void ReceivePrivateChatMessage(PrivateChatPostResponseProto message) { }
    public void HandleBeginClanAvengingResponseProto(BeginClanAvengingResponseProto message) { }
    public void HandleEndClanAvengingResponseProto(EndClanAvengingResponseProto message) { }
    public void HandleReceivedGiftResponseProto(ReceivedGiftResponseProto message) { }
    public void HandleCollectGiftResponseProto(CollectGiftResponseProto message) { }
    public void HandleDeleteGiftResponseProto(DeleteGiftResponseProto message) { }

    /// <summary>Who has attacked since the player left, the last one first. Attackers whom the player has looked at are no news.</summary>
    public IReadOnlyList<PvpHistoryProto> AllUnreadDefenseHistorySinceLastLogin =>
        [.. battleHistory.Where(battle => !battle.UserIsAttacker && !battle.IsRead && battle.BattleEndTime >= (TQWhiteboard.localUser?.LastLogoutTime ?? 0)).Reverse()];

    [Pending("the conversation; until then the player meets the other one's profile")]
    public void GoToPrivateChat(MinimumUserProto otherUser, bool reloadChatList) => TQProfilePopup.Open(otherUser.UserUuid);

    public IReadOnlyList<TQChatObject> AllUnreadPrivateChats => [];
    public void AddPrivateMessageNotification(IReadOnlyList<TQChatObject> messages) { }
    public void ReloadChat(string topic) { }

    protected override void OnCreate() => instance = this;
}
