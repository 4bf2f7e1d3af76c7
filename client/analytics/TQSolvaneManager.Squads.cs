/*
 * Reports what players do in squads and chats, and which screens and buttons they use. Squad
 * starts an event that carries the squad's name, and Member adds a user id to it and records it.
 * View and Click do the same for plain screens and buttons, while methods with more to tell build
 * their event inside Record themselves. Nothing is kept between calls.
 */
using BKWAnalytics;
using Com.Sorvik.Proto;

namespace Brindlecove;

// Squads, chats, and the screens that the player opens.
public sealed partial class TQSolvaneManager
{
    /// <summary>The player asks to be let in.</summary>
    public void RecordSquadJoin(string name) => Record(() => Squad("requestJoin", name));
    /// <summary>
    /// The overload decides the event: with a member count it is a join, without one only a
    /// request.
    /// </summary>
    public void RecordSquadJoin(string name, int members) => Record(() => Squad("join", name).addParameter("number_of_members", members));
    public void RecordSquadRequestAccept(string name, string id) => Member("requestAccept", name, id);
    public void RecordSquadRequestReject(string name, string id) => Member("requestReject", name, id);
    public void RecordSquadLeave(string name) => Record(() => Squad("leave", name));
    public void RecordTransferLeadership(string name, string user_id) => Member("transferLeadership", name, user_id);
    public void RecordPromoteJunior(string name, string user_id) => Member("promoteJuniorLeader", name, user_id);
    public void RecordPromoteCaptain(string name, string user_id) => Member("promoteCaptain", name, user_id);
    public void RecordDemoteToMember(string name, string user_id) => Member("demoteToMember", name, user_id);
    public void RecordDemoteToCaptain(string name, string user_id) => Member("demoteToCaptain", name, user_id);
    public void RecordDeleteSquad(string clanName, int members) => Record(() => Squad("delete", clanName).addParameter("number_of_members", members));
    public void RecordHelpGranted(string clanName, string user_id) => Member("helpUser", clanName, user_id);
    public void RecordRequestZindle(string clanName) => Record(() => Squad("requestZindle", clanName));

    /// <summary>
    /// The cost comes in as a positive number and is negated here. Wallet is read as it stands, so
    /// the cash must have been taken before the call. The public flag is sent as 1 or 0.
    /// </summary>
    public void RecordCreateClan(int cost, string name, string tag, string badge, string desc, bool isPublic) => Record(() => solvane.newEvent("Squad", "create")
        .addTransaction("Currency", "Cash", -cost, Wallet(ResourceType.Cash))
        .addParameter("name", name).addParameter("tag", tag).addParameter("description", desc).addParameter("badge", badge).addParameter("public", isPublic ? 1 : 0));

    public void RecordHelpRequest(string clanName, string timerType, string target, int helpNeeded) =>
        Record(() => Squad("requestHelp", clanName).addParameter("Timer", timerType).addParameter("target", target).addParameter("help_needed", helpNeeded));

    /// <summary>
    /// Member records at once and returns nothing that could be extended, so the user id is added
    /// by hand here.
    /// </summary>
    public void RecordZindleDonated(string user_id, string clanName, string zindleName, int zindleLevel) => Record(() => Squad("SupportZindle", clanName)
        .addParameter("user_id", user_id).addParameter("Zindle", zindleName).addParameter("zindle_level", zindleLevel));

    public void RecordVillageViewShown() => View("village");
    public void RecordBasicGrabView() => View("basicGrab");
    public void RecordUltimateGrabView() => View("ultimateGrab");
    public void RecordHelpView() => View("help");
    public void RecordAchievementsView() => View("achievements");
    public void RecordRateUsView() => View("rateUs");
    public void RecordPrivateChatOpened() => View("conversationPrivate");
    public void RecordDefensiveLogView() => View("defensiveLog");
    public void RecordOffensiveLogView() => View("offensiveLog");
    public void RecordClanMessagesView() => View("messagesSquad");
    public void RecordGlobalChatView() => View("chatGlobal");

    /// <summary>
    /// Low keeps the lower 32 bits of the strength. Up to 2147483647 the value is unchanged; beyond
    /// that it wraps, so 3000000000 is sent as -1294967296.
    /// </summary>
    public void RecordLeaderboardView(int rank, long strength) => Record(() => solvane.uiView("leaderboard").addParameter("rank", rank).addParameter("strength", Low(strength)));
    public void RecordSquadWarView(string warName) => Record(() => solvane.uiView("squadWar").addParameter("name", warName));

    /// <param name="rank">0 when the squad is not in it.</param>
    /// <param name="nextWarTime">0 while one is on.</param>
    public void RecordSquadWarLeaderboardViewScreenView(string warName, int rank, long strength, long nextWarTime) => Record(() =>
    {
        var report = solvane.uiView("squadWarLeaderboard").addParameter("name", warName);
        // Strength depends on the rank as well: with rank 0 and 3600 until the next war, the event
        // holds only the name and time_until_war.
        if (rank > 0) report.addParameter("rank", rank).addParameter("strength", Low(strength));
        return nextWarTime > 0 ? report.addParameter("time_until_war", Low(nextWarTime)) : report;
    });

    public void RecordPrivateChatMessageOpened(string id) => Record(() => solvane.uiView("messagesPrivate").addParameter("user_id", id));
    /// <summary>
    /// Click takes no parameters, so this event is built directly to carry the user id.
    /// </summary>
    public void RecordPrivateChatMessageSend(string user_id) => Record(() => solvane.uiClick("messagesPrivate", "send").addParameter("user_id", user_id));
    public void RecordGlobalChatMessageSend() => Click("chatGlobal", "send");
    public void RecordSupportClick() => Click("help", "Support");
    public void RecordFeedbackClick() => Click("rateUs", "feedback");
    public void RecordSkipClick() => Click("tutorial", "skipPopup");
    public void RecordSkipConfirm() => Click("tutorial", "skipConfirm");

    /// <summary>
    /// Only builds the event. The caller has to return it to Record, or it is not sent.
    /// </summary>
    static Event Squad(string what, string name) => solvane.newEvent("Squad", what).addParameter("name", name);
    /// <summary>
    /// The action is passed on as the label for Report.Safely. Left out, the label would be filled
    /// in by the compiler as "Member" for each of these events.
    /// </summary>
    static void Member(string what, string name, string id) => Record(() => Squad(what, name).addParameter("user_id", id), what);
    /// <summary>
    /// The screen's name is both the event's content and the label, for the same reason as in
    /// Member.
    /// </summary>
    static void View(string name) => Record(() => solvane.uiView(name), name);
    /// <summary>
    /// The label is the button alone, so the two "send" and "feedback" style clicks are told apart
    /// by view only inside the event.
    /// </summary>
    static void Click(string view, string button) => Record(() => solvane.uiClick(view, button), button);
}
