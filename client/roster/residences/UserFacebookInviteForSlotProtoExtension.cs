using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A friend's invite to help in a residence, as the chat shows it.</summary>
public static class UserFacebookInviteForSlotProtoExtension
{
    extension(UserFacebookInviteForSlotProto invite)
    {
        /// <summary>The level of residences that the invite is for; none when there is no such level.</summary>
        public ResidenceProto? StaticStruct => TQDataManager.instance.GetAll<TQFullBuildingProto>().Values.FirstOrDefault(level => level.residence is not null && level.structInfo.Level == invite.StructFbLvl)?.residence;

        public string Message => $"Please help me increase my {invite.StaticStruct?.StructInfo.Name} size by being my {invite.StaticStruct?.OccupationName}.";

        public MinimumUserProto Sender => invite.Inviter.MinUserProto;

        /// <summary>It is news until it is answered.</summary>
        public bool IsRead => false;

        public Color BottomViewTextColor => new(1, 1, 0);

        public void UpdateInChatBubble(TQChatBubble bubble)
        {
            var cell = bubble.Take<TQChatBonusSlotRequestCell>(TQChatBonusSlotRequestCell.Template);
            cell.updateForRequest(invite);
            bubble.Init(invite.Sender, invite.TimeOfInvite, invite.Message, cell);
        }

        /// <summary>What the inviter hears from a friend who helps.</summary>
        public PrivateChatPostProto PrivateChat => new()
        {
            Poster = TQWhiteboard.localMup, Recipient = invite.Inviter.MinUserProto, TimeOfPost = invite.TimeOfInvite, Content = $"Happy to help! I am now your {invite.StaticStruct?.OccupationName} 😉",
        };
    }
}
