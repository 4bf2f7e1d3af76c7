using Com.Sorvik.Proto;

namespace Brindlecove;

// Gifts of squad mates, which stand in the conversation with whoever gave them.
public sealed partial class TQChatManager
{
    /// <summary>Forgets those of a list that are over or collected, here and on the server.</summary>
    public void ClearGifts(IReadOnlyCollection<UserGiftProto> gifts)
    {
        var cleared = gifts.Where(static gift => gift.IsExpired || gift.IsRedeemed).ToList();
        if (cleared.Count == 0) return;
        foreach (var gift in cleared) myGifts.Remove(gift);
        UWSNetworkManager.Instance.SendRequest(new DeleteGiftRequestProto { Sender = TQWhiteboard.localMup, ExpiredGifts = { cleared } }, EventProtocolRequest.CDeleteGiftEvent);
    }

    public void OverwriteGiftObject(UserGiftProto oldGift, UserGiftProto newGift)
    {
        if (myGifts.IndexOf(oldGift) is >= 0 and var at) myGifts[at] = newGift;
    }

    public void HandleReceivedGiftResponseProto(ReceivedGiftResponseProto message)
    {
        var mine = message.UserGifts.Where(static gift => IsSamePlayer(gift.ReceiverUserUuid, TQWhiteboard.localMup?.UserUuid)).ToList();
        if (mine.Count == 0) return;
        myGifts.AddRange(mine);
        Talcor.MessageBroker.Publish(Talcor.Messages.GIFTS_CHANGED_NOTIFICATION);
    }

    public void HandleCollectGiftResponseProto(CollectGiftResponseProto message)
    {
        TQActionManager.UI.OnClanGiftClaim?.Invoke(message.Status);
        if (message.Status != ResponseStatus.Success) TQActionManager.Popup.DisplayRedError?.Invoke("Server failed to redeem clan gift(s).");
        else if (message.Reward is { } reward) TQWhiteboard.UpdateGameStateForRewardProto(reward);
    }

    public void HandleDeleteGiftResponseProto(DeleteGiftResponseProto message)
    {
        if (message.Status != ResponseStatus.Success) TQActionManager.Popup.DisplayRedError?.Invoke("Server fail to clear expired gift(s).");
    }
}
