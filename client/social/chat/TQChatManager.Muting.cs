/*
 * Notes in Preferences the time at which a player was muted, once the question is confirmed.
 * Start-up and the receiving methods ask IsUserUuidMuted before they add a post.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Whom the player does not want to hear for a day. What stands in the chat already stays.
public sealed partial class TQChatManager
{
    const string MUTED_PLAYERS_KEY = "MutedPlayersKey_{0}";

    static readonly long MutedFor = TQUtil.DaysToMilliseconds(1);

    public void MutePlayer(MinimumUserProto otherUser)
    {
        var name = TextLayout.Escape(otherUser.Name);
        TQPopupManager.Ask($"Mute {name}", $"Would you like to hide messages from {name} for 24 hours?", "Mute", () =>
        {
            MuteUserUuid(otherUser.UserUuid);
            TQActionManager.Popup.DisplayGreenError?.Invoke($"{name} has just been muted.");
        });
    }

    public static void MuteUserUuid(string userUuid) => Preferences.Set(string.Format(MUTED_PLAYERS_KEY, userUuid), $"{TQUtil.timeNowMillis}");

    /// <summary>
    /// Text that is no number counts as not muted. A mute ends when its age reaches MutedFor,
    /// 86,400,000 milliseconds, and its entry stays stored.
    /// </summary>
    public static bool IsUserUuidMuted(string? userUuid) =>
        long.TryParse(Preferences.GetString(string.Format(MUTED_PLAYERS_KEY, userUuid)), out var since) && TQUtil.timeNowMillis - since < MutedFor;
}
