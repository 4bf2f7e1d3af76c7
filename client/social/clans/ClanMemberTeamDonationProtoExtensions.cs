using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A squad mate's wish for a Zindle, as the chat shows it.</summary>
public static class ClanMemberTeamDonationProtoExtensions
{
    extension(ClanMemberTeamDonationProto wish)
    {
        public MinimumUserProto Sender => wish.Solicitor;

        public string Message => $"Team Donate: {wish.Msg}";

        public Color BottomViewTextColor => new(1, 0.89411765f, 0);

        /// <summary>All wishes share one mark, as if the same player had written them.</summary>
        public PrivateChatPostProto PrivateChat => new() { Poster = new() { UserUuid = "ClanChatReadStatus" }, Recipient = TQWhiteboard.localMup, TimeOfPost = wish.TimeOfSolicitation };

        public bool IsRead => wish.IsFulfilled || TQWhiteboard.IsMe(wish.Solicitor) || wish.PrivateChat.IsRead;

        public void MarkAsRead()
        {
            if (!wish.IsRead) wish.PrivateChat.MarkAsRead();
        }

        public void UpdateInChatBubble(TQChatBubble bubble)
        {
            var cell = bubble.Take<TQChatTeamDonateCell>(TQChatTeamDonateCell.Template);
            cell.UpdateForTeamDonation(wish);
            bubble.Init(wish.Sender, wish.TimeOfSolicitation, wish.Message, cell);
        }
    }
}
