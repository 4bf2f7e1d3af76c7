/*
 * Makes the server refuse or lose single requests through Server.Faults and checks that the game
 * takes back what it had already shown. Each fault is set just before the tap that sends the
 * request. The same action is then repeated, or the state compared with the one before. The first
 * test goes through giving help, booting and asking for help in one squad; the second loses the
 * connection while a squad is founded.
 */
using Brindlecove.App;
using Brindlecove.Tests.Items;
using Brindlecove.Tests.Server;
using Com.Sorvik.Proto;
using Engine;
using static Com.Sorvik.Proto.EventProtocolRequest;

namespace Brindlecove.Tests.Social;

/// <summary>What the server refuses has not happened, and can be tried again.</summary>
public class RefusalTests : SquadTown
{
    [Fact]
    public async Task A_refused_help_or_rank_or_request_is_put_back()
    {
        await using var mate = await InSquadWith("Purl");
        await Server.Do(turn => BusyPlayer.Begin(turn, mate.Id));
        await mate.Ask<SolicitClanHelpResponseProto>(CSolicitClanHelpEvent, new SolicitClanHelpRequestProto
        {
            Sender = mate.Sender, Notice = { new ClanHelpNoticeProto { HelpType = GameActionType.MiniJob, UserDataUuid = "job", StaticDataId = 2 } },
        });
        Robot.Wait("Hud/Squad/1");
        Robot.Tap("Hud/Squad");
        // The refusal holds for one request: the second tap on the same button below goes through.
        Server.Faults.Refuse(CGiveClanHelpEvent);
        Robot.Tap("Purl/Help");
        Robot.Wait("Server failed to give clan help.");
        Robot.Wait("HELP/1");
        Robot.Tap("Purl/Help");
        Robot.WaitUntilGone("HELP/1");

        Robot.Tap("MY SQUAD");
        Robot.Tap("Purl/Options");
        Server.Faults.Refuse(CBootPlayerFromClanEvent);
        Robot.Tap("Purl/Boot From Squad");
        Robot.Tap("Boot");
        Robot.Wait("Server failed to boot player from squad.");
        // The size and the row are checked separately, since both have to be put back after the
        // refused boot.
        Robot.Wait(() => TQClanDetailScreen.instance!.Clan!.ClanSize == 2, "both members");
        Robot.Wait("TQClanDetailScreen/Purl");

        await Server.Do(turn => BusyPlayer.Begin(turn, Me));
        Restart();
        // Selected again, because the restart has built the town anew and the task bar shows the
        // buttons of the selected building.
        Town.SetSelectedBuilding(Find("Town Hall"));
        Server.Faults.Refuse(CSolicitClanHelpEvent);
        Robot.Tap("TaskBar/Get Help!");
        Robot.Wait("Server failed to solicit clan help.");
        Robot.Tap("TaskBar/Get Help!");
        Robot.Wait("TaskBar/Speed Up!");
        Assert.Equal("Town Hall", Find("Town Hall").combinedProto!.structInfo.Name);
    }

    [Fact]
    public async Task What_was_lost_with_the_connection_can_be_asked_again()
    {
        await BuildHouse();
        // The request itself is lost, so no squad exists and nothing was paid: after reconnecting,
        // the cash is still the 3000 from BuildHouse.
        Server.Faults.Disconnect(CCreateClanEvent, isLost: true);
        FoundOwn();
        Robot.Tap("Reconnect");
        WaitForTown();
        Assert.Equal(3000, Cash);
        Robot.Tap("Squad");
        Robot.Tap("CREATE SQUAD");
        // Nothing is typed this time. The name from the first attempt must have outlived the
        // reconnect for the Knitters to appear.
        Robot.Tap("2,000");
        Robot.Wait("TQClanDetailScreen/Knitters");
    }
}
