using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>What somebody else has sent is unread until the player has looked at it. One mark for each sender tells up to when.</summary>
public static class PrivateChatPostProtoExtensions
{
    const string PRIVATE_CHAT_DEFAULTS_KEY = "PrivateChat{0}";

    extension(PrivateChatPostProto post)
    {
        /// <summary>With whom the player talks.</summary>
        public MinimumUserProto OtherUser => (post.IsMine ? post.Recipient : post.Poster) ?? new();

        public bool IsRead => !post.IsUnread;

        public bool IsUnread => !post.IsMine && post.Mark < post.TimeOfPost;

        /// <summary>With it, all that came before from the same sender.</summary>
        public void MarkAsRead()
        {
            var until = Math.Max(post.TimeOfPost, TQUtil.timeNowMillis);
            if (!post.IsMine && until > post.Mark) Preferences.Set(post.Key, $"{until}");
        }

        public bool IsMine => TQWhiteboard.IsMe(post.Poster);

        string Key => string.Format(PRIVATE_CHAT_DEFAULTS_KEY, post.Poster?.UserUuid);

        long Mark => long.TryParse(Preferences.GetString(post.Key), out var time) ? time : 0;
    }
}
