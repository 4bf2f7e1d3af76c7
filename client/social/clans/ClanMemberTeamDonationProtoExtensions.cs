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

        /// <summary>It is no news that anybody would have to look at.</summary>
        public bool IsRead => true;

        public void MarkAsRead() { }

        public void UpdateInChatBubble(TQChatBubble bubble)
        {
            var cell = bubble.Take<TQChatTeamDonateCell>(TQChatTeamDonateCell.Template);
            cell.UpdateForTeamDonation(wish);
            bubble.Init(wish.Sender, wish.TimeOfSolicitation, wish.Message, cell);
        }
    }
}
