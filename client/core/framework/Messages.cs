/*
 * Lists the paths handed to MessageBroker to publish a change or to subscribe to one. The broker
 * cuts a path at its slashes into a tree, so the first piece is a group: a handler at "//clan"
 * hears each path here that begins so. Publishing compares the beginning of the text, case
 * included, so a path needs both leading slashes to reach anyone below the root.
 */
namespace Talcor;

/// <summary>The paths under which the message broker is told that something changed.</summary>
public static class Messages
{
    /// <summary>The name under which <see cref="RECEIVED_CLAN_HELP_NOTIFICATION"/> carries the help.</summary>
    public const string CLAN_HELP_NOTIFICATION_KEY = "CLAN_HELP_NOTIFICATION_KEY";

    /// <summary>
    /// No path here is the beginning of another, and new ones should keep to that, as the broker
    /// matches by prefix: a handler at "//clan/Gifts" would also hear
    /// "//clan/GiftsChangedNotification".
    /// </summary>
    public const string
        Message = "//SYS/MSG",
        MY_TEAM_CHANGED_NOTIFICATION = "//clan/MyTeamChangedNotification",
        MY_CLAN_TEAM_DONATION_CHANGED_NOTIFICATION = "//clan/MyClanTeamDonationChangedNotification",
        CLAN_TEAM_DONATIONS_CHANGED_NOTIFICATION = "//clan/ClanTeamDonationsChangedNotification",
        CLAN_HELPS_CHANGED_NOTIFICATION = "//clan/ClanHelpChangedNotification",
        RECEIVED_CLAN_HELP_NOTIFICATION = "//clan/ReceivedClanHelpNotification",
        ACHIEVEMENTS_CHANGED_NOTIFICATION = "//ach/ChangedNotification",
        STRUCT_COMPLETE_NOTIFICATION = "//struct/CompleteNotification",
        CLAN_AVENGINGS_CHANGED_NOTIFICATION = "//clan/ClanAvengingsChangedNotification",
        GIFTS_CHANGED_NOTIFICATION = "//clan/GiftsChangedNotification",
        NEW_BATTLE_HISTORY_NOTIFICATION = "//chat/NewBattleHistoryNotification",
        NEW_FB_INVITE_NOTIFICATION = "//chat/NewFbInviteNotification",
        PRIVATE_CHAT_RECEIVED_NOTIFICATION = "//chat/PrivateChatReceivedNotification",
        CLAN_CHAT_VIEWED_NOTIFICATION = "//chat/ClanChatViewedNotification",
        FB_INVITE_ACCEPTED_NOTIFICATION = "//fb/InviteAcceptedNotification",
        FB_INCREASE_SLOTS_NOTIFICATION = "//fb/InCreaseSlotNotification",
        GAMESTATE_UPDATE_NOTIFICATION = "//game/GameStateUpdateNotification",
        FB_INVITE_RESPONDED_NOTIFICATION = "//fb/FbInviteRespondedNotification";

    public static class APIMessages
    {
        public const string SESSION_RECEIVED = "//API/SessionReceived";
    }

    public static class Requests
    {
        /// <summary>
        /// Lies outside the "//clan" group, so a handler there isn't told of it.
        /// </summary>
        public const string CLAN_REQUEST_SENT = "//Requests/ClanRequestSent";
    }
}
