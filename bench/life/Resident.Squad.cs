/*
 * Lets the resident take part in a squad once the clan house stands. A call without a squad only
 * tries to join one; helping, asking for help, asking for a loan and talking come with later
 * calls. Requests with an answer go through Ask, which waits for it.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Bench;

// Among others.
static partial class Resident
{
    static TQClanManager Squads => TQClanManager.instance!;

    /// <summary>Joins the first open squad; then helps, asks, borrows and talks.</summary>
    public static void MeetSquad()
    {
        if (TQBuildingManager.clanHouse is not { upgrade.isComplete: true }) return;
        if (!Squads.isInClan)
        {
            IReadOnlyList<FullClanProtoWithClanSize>? found = null;
            Squads.SearchClanListing("", squads => found = squads ?? []);
            Robot.Wait(() => found is not null, "squads");
            // Only a squad that takes members without a request and has room will do. If there is
            // none, nothing is done, and the next call searches again.
            if (found!.FirstOrDefault(static squad => !squad.Clan.RequestToJoinRequired && !TQClanJoinButton.IsFull(squad)) is not { } open) return;
            Ask("joined", answered => Squads.JoinOrApplyToClan(open.Clan.ClanUuid, answered));
            return;
        }
        if (TQClanManager.clanHelpUtil!.GetAllHelpableClanHelps() is { Count: > 0 } helps)
        {
            TQClanManager.clanHelpUtil.GiveClanHelps(helps, null);
            Done("help given");
        }
        foreach (var building in Town.buildings.Values.Where(static building => building.upgrade is { isComplete: false, buildTimer.CanAskForHelp: true }).ToList())
        {
            building.upgrade.buildTimer!.AskForHelp();
            Done("help asked");
        }
        // A refusal is reported as "not loan asked", which is another name than the one looked up
        // here.
        if (Squads.MyTeamDonation is null && Deeds.GetValueOrDefault("loan asked") < 3)
        {
            Ask("loan asked", answered => Squads.SolicitTeamDonation("Anybody with a spare Zindle?", 0, answered));
            TQAchievementManager.instance!.CheckRequestedZindle();
        }
        Say(ChatScope.Clan, "Morning, all.");
    }

    static void Say(ChatScope scope, string text)
    {
        UWSNetworkManager.Instance.SendRequest(new SendGroupChatRequestProto { Sender = TQWhiteboard.localMup, Scope = scope, ChatMessage = text, ClientTime = TQUtil.timeNowMillis }, EventProtocolRequest.CSendGroupChatEvent);
        Done("said");
    }

    static void Ask(string what, Action<Action<bool>> ask)
    {
        // Null means that no answer has come yet, so a refusal ends the wait just as consent does.
        bool? hasAgreed = null;
        ask(answered => hasAgreed = answered);
        Robot.Wait(() => hasAgreed is not null, what);
        Done(hasAgreed == true ? what : $"not {what}");
    }
}
