using Com.Sorvik.Proto;
using Engine;
using SlotType = Com.Sorvik.Proto.IncreaseMonsterInventorySlotRequestProto.Types.IncreaseSlotType;

namespace Brindlecove;

/// <summary>More room in the residences, level by level: for gems, or because enough friends have agreed to help out.</summary>
public sealed class TQResidenceManager : Component
{
    public static TQResidenceManager? instance;

    /// <summary>The finished residences by the uuid of their records; the town files them here.</summary>
    public readonly Dictionary<string, TQBuilding> residences = [];

    /// <summary>The residence that friends are being asked for.</summary>
    public string currBuildingId = "";

    /// <summary>Hears whether the server has agreed to more room.</summary>
    public Action<bool>? ResidenceUpgradedcallback;

    public static ResidenceProto? NextLevel(TQBuilding residence) =>
        residence.userStructProto is { } record ? BonusSlots.Next(TQWhiteboard.records.Data, record) : null;

    public static IReadOnlyList<UserFacebookInviteForSlotProto> GetAcceptedInvites() => TQRequestManager.instance?.fbAcceptedRequestsFromMe ?? [];

    /// <summary>Whoever has helped once is not asked again.</summary>
    public static bool IsFBIdAlreadyUsed(string id) => GetAcceptedInvites().Any(invite => invite.RecipientFacebookId == id);

    /// <summary>A residence stands, or has come further: friends may have agreed to help there already.</summary>
    public void CheckBuilding(string uuid)
    {
        if (residences.GetValueOrDefault(uuid) is not { } residence || NextLevel(residence) is not { } next) return;
        var helpers = TQRequestManager.instance?.AcceptedFbRequestsForUserStructUuid(uuid, next.StructInfo.Level).ToList() ?? [];
        if (helpers.Count == 0 || helpers.Count < next.NumAcceptedFbInvites) return;
        Increase(residence, SlotType.RedeemFacebookInvites, helpers);
        Talcor.MessageBroker.Publish(Talcor.Messages.FB_INCREASE_SLOTS_NOTIFICATION, "UserStructId", uuid);
    }

    /// <summary>Opens the next level for gems, which have been spent.</summary>
    public void UpgradeResidenceFacebookLevelWithGems(TQBuilding residence) => Increase(residence, SlotType.Purchase, []);

    /// <summary>Tells the server which friends have been asked to help.</summary>
    public void InviteFBFriendsForStruct(string[] friendIds)
    {
        Run(ReportFBRequests());

        IEnumerator<Wait> ReportFBRequests()
        {
            if (residences.GetValueOrDefault(currBuildingId) is not { userStructProto: { } record }) yield break;
            var request = new InviteFbFriendsForSlotsRequestProto { Sender = TQWhiteboard.localMupWithFacebook };
            foreach (var id in friendIds) request.Invites.Add(new InviteFbFriendsForSlotsRequestProto.Types.FacebookInviteStructure { FbFriendId = id, UserStructUuid = currBuildingId, UserStructFbLvl = record.FbInviteStructLvl + 1 });
            yield return UWSNetworkManager.Instance.Ask(request, out Answer<InviteFbFriendsForSlotsResponseProto> answer);
            _ = answer.Reply;
            TQActionManager.Residence.OnFBInviteForSlotSent?.Invoke();
        }
    }

    protected override void OnCreate() => instance = this;

    // The room is there at once. Gems that a refusal gives back come with the server's next word on the wallet.
    void Increase(TQBuilding residence, SlotType type, List<UserFacebookInviteForSlotProto> helpers)
    {
        var request = new IncreaseMonsterInventorySlotRequestProto { Sender = TQWhiteboard.localMup, IncreaseSlotType = type, UserStructUuid = residence.structUUID };
        request.UserFbInviteForSlotUuids.Add(helpers.Select(invite => invite.InviteUuid));
        residence.userStructProto!.FbInviteStructLvl++;
        UWSNetworkManager.Instance.SendRequest(request, EventProtocolRequest.CIncreaseMonsterInventorySlotEvent, tag => DealWithUpgradeResidenceResponse(tag, residence));
    }

    void DealWithUpgradeResidenceResponse(string tag, TQBuilding residence)
    {
        var status = UWSNetworkManager.Instance.GetResponse<IncreaseMonsterInventorySlotResponseProto>(tag)?.Status;
        if (status == ResponseStatus.Success) TQAnalyticsManager.instance?.LogResidenceCompletion(residence.userStructProto!.StructId);
        else
        {
            residence.userStructProto!.FbInviteStructLvl--;
            TQUtil.LogWarning($"Problem increasing residence slots: {status}");
            TQActionManager.Popup.DisplayRedError?.Invoke("The bonus slots could not be added. Try again!");
        }
        ResidenceUpgradedcallback?.Invoke(status == ResponseStatus.Success);
        TQActionManager.Goon.OnMonsterListChanged?.Invoke();
    }
}
