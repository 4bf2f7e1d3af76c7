/*
 * Lets a gift stand in the chat as an entry: when it runs out, whether it is news, and what its
 * bubble holds.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A gift of a squad mate, as the chat shows it. It is unread as a post would be that was sent with it.</summary>
public static class UserGiftProtoExtension
{
    extension(UserGiftProto gift)
    {
        // 24 hours add 86,400,000 ms. Without a Gift it is 0 hours, and it runs out the moment it
        // was received.
        public long expireDate => gift.TimeReceived + TQUtil.HoursToMilliseconds(gift.Gift?.HoursUntilExpiration ?? 0);

        public bool IsExpired => gift.expireDate <= TQUtil.timeNowMillis;

        public bool IsRedeemed => gift.HasBeenCollected;

        public string Message => "Sent you a gift!";

        public string PrivateMessage => "Want to thank your squad mate for the gift they paid for?\nSend one back!";

        // Made anew at each call, so what MarkAsRead does can reach IsRead only through the values
        // set here, not through the object.
        public PrivateChatPostProto PrivateChat => new() { Poster = gift.GifterUser, Recipient = TQWhiteboard.localMup, TimeOfPost = gift.TimeReceived, Content = gift.Message };

        public bool IsRead => gift.IsRedeemed || gift.IsExpired || gift.PrivateChat.IsRead;

        public void MarkAsRead() => gift.PrivateChat.MarkAsRead();

        // Collected is asked first, so a gift both collected and expired is white.
        public Color BottomViewTextColor => gift.IsRedeemed ? Color.White : gift.IsExpired ? new(1, 0.60784316f, 0.60784316f) : new(0.6431373f, 0.94509804f, 0);

        public void UpdateInChatBubble(TQChatBubble bubble)
        {
            var cell = bubble.Take<TQChatGiftCell>(TQChatGiftCell.Template);
            cell.UpdateForGift(gift);
            // The cell is filled before this, since Init reads its height.
            bubble.Init(gift.GifterUser, gift.TimeReceived, gift.PrivateMessage, cell);
        }

        /// <summary>The same gift, collected.</summary>
        public UserGiftProto SetIsRedeemed()
        {
            // The old gift stays as it was; whoever holds it must put the copy in its place.
            var collected = gift.Clone();
            collected.HasBeenCollected = true;
            return collected;
        }
    }
}
