/*
 * Receives, collects and clears the gifts in myGifts. CollectGift notes the gift's UgUuid in
 * collecting and sends the request; Answered takes the note away, swaps the gift for what
 * SetIsRedeemed returns, and leaves the reward to HandleCollectGiftResponseProto.
 * GIFTS_CHANGED_NOTIFICATION goes out after new gifts and after each collect answer, but not from
 * ClearGifts.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

// Gifts of squad mates, which stand in the conversation with whoever gave them.
public sealed partial class TQChatManager
{
    readonly HashSet<string> collecting = [];

    /// <summary>Forgets those of a list that are over or collected, here and on the server.</summary>
    public void ClearGifts(IReadOnlyCollection<UserGiftProto> gifts)
    {
        // Copied into a list of its own, because the loop below removes from myGifts, and a lazy
        // query over that same list would throw.
        var cleared = gifts.Where(static gift => gift.IsExpired || gift.IsRedeemed).ToList();
        if (cleared.Count == 0) return;
        foreach (var gift in cleared) myGifts.Remove(gift);
        UWSNetworkManager.Instance.SendRequest(new DeleteGiftRequestProto { Sender = TQWhiteboard.localMup, ExpiredGifts = { cleared } }, EventProtocolRequest.CDeleteGiftEvent);
    }

    public void OverwriteGiftObject(UserGiftProto oldGift, UserGiftProto newGift)
    {
        // Swapped in place, so the order stays. If the gift has been cleared meanwhile, IndexOf
        // gives -1 and nothing is put back.
        if (myGifts.IndexOf(oldGift) is >= 0 and var at) myGifts[at] = newGift;
    }

    /// <summary>Asks for what is in a gift. Its button waits until the server has answered.</summary>
    public void CollectGift(UserGiftProto gift)
    {
        if (gift.IsExpired)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke("Trying to collect expired gifts.");
            return;
        }
        // Add returns false when the uuid is in the set already, so a second tap during the wait
        // sends nothing.
        if (!collecting.Add(gift.UgUuid)) return;
        // What was collected before comes into the purse before the gift.
        TQResourceManager.instance?.RunCollectResources();
        UWSNetworkManager.Instance.SendRequest(new CollectGiftRequestProto { Sender = TQWhiteboard.localMupWithResources, ClientTime = TQUtil.timeNowMillis, UgUuids = { gift.UgUuid } },
            EventProtocolRequest.CCollectGiftEvent, Answered);

        void Answered(string tag)
        {
            var reply = UWSNetworkManager.Instance.GetResponse<CollectGiftResponseProto>(tag) ?? new();
            // Released whatever the status is, and before the notification, so that a listener
            // asking IsCollecting then gets false and a refused gift can be tried again.
            collecting.Remove(gift.UgUuid);
            if (reply.Status == ResponseStatus.Success)
            {
                OverwriteGiftObject(gift, gift.SetIsRedeemed());
                TQSoundManager.instance?.PlayOneShot(TQSoundManager.SecretGiftCollected);
                TQPopupManager.CreatePopup("Awesome!", TQChatGiftCell.ContentOf(gift));
                TQAnalyticsManager.instance?.LogSquadSocialPurchase(gift.Reward);
            }
            // Runs for both outcomes, and before the notification: listeners hear of the change
            // after the reward is applied or the error shown.
            HandleCollectGiftResponseProto(reply);
            Talcor.MessageBroker.Publish(Talcor.Messages.GIFTS_CHANGED_NOTIFICATION);
        }
    }

    public bool IsCollecting(UserGiftProto gift) => collecting.Contains(gift.UgUuid);

    public void HandleReceivedGiftResponseProto(ReceivedGiftResponseProto message)
    {
        // Gifts in the message for other receivers are dropped. If none is left, listeners are not
        // told.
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
        // ClearGifts took the gifts out of myGifts when it sent the request, so a success needs no
        // further step here.
        if (message.Status != ResponseStatus.Success) TQActionManager.Popup.DisplayRedError?.Invoke("Server fail to clear expired gift(s).");
    }
}
