/*
 * Checks squad help in both directions between the played game and a mate who speaks to the same
 * server in raw messages. In the first test the mate answers the player's calls, in the second the
 * player helps with the mate's jobs. Both begin with InSquadWith, which founds the squad and lets
 * the mate join, and then have BusyPlayer put jobs into the helped player's town on the server.
 * Results are read from the game's own timers, badges and list of helps.
 */
using Brindlecove.App;
using Brindlecove.Tests.Items;
using Brindlecove.Tests.Server;
using Com.Sorvik.Proto;
using Engine;
using static Com.Sorvik.Proto.EventProtocolRequest;

namespace Brindlecove.Tests.Social;

/// <summary>Squad mates shorten what takes its time, in both directions, with the real server.</summary>
public class HelpTests : SquadTown
{
    [Fact]
    public async Task Every_kind_of_job_is_done_earlier_with_help_also_after_a_restart()
    {
        await using var mate = await InSquadWith("Purl");
        // The jobs are begun on the server's side, so the game gets to know them by the restart
        // that follows.
        await Server.Do(turn => BusyPlayer.Begin(turn, Me));
        Restart();
        var cells = BusyPlayer.Cells();
        // Kept as a finished list, because the button of a cell changes once help was given and a
        // later query would find fewer.
        var asking = cells.Values.Where(static cell => cell.currentButtonType == TQRunningTimerCell.ButtonType.ButtonTypeHelp).Select(static cell => cell.Timer!).ToList();
        Assert.Equal(7, asking.Count);
        var ends = asking.ToDictionary(static timer => timer.timerType, static timer => timer.finishTime);
        foreach (var timer in asking)
        {
            cells[timer.timerType].HelpButtonTapped();
            var asked = await mate.Take<SolicitClanHelpResponseProto>();
            await mate.Ask<GiveClanHelpResponseProto>(CGiveClanHelpEvent, new GiveClanHelpRequestProto { Sender = mate.Sender, ClanHelpUuids = { asked.HelpProto[0].ClanHelpUuid } });
            Robot.Wait(() => BusyPlayer.Cells()[timer.timerType].Timer!.finishTime < ends[timer.timerType] - 30_000, $"a shorter {timer.timerType}");
            // The shortened end replaces the first one, so that the loop after the restart
            // compares with the time after help.
            ends[timer.timerType] = BusyPlayer.Cells()[timer.timerType].Timer!.finishTime;
            Assert.Equal(TQRunningTimerCell.ButtonType.ButtonTypeSpeedUpOrFree, BusyPlayer.Cells()[timer.timerType].currentButtonType);
        }
        Restart();
        // The end may differ by up to 3 seconds across the restart. Kinds without an entry had no
        // help button and are passed over.
        foreach (var (kind, cell) in BusyPlayer.Cells())
            if (ends.TryGetValue(kind, out var end)) Assert.True(Math.Abs(cell.Timer!.finishTime - end) < 3000, $"{kind} ends {cell.Timer.finishTime - end} ms later");
    }

    [Fact]
    public async Task Bubble_badges_and_rows_agree_and_who_was_helped_stays_in_sight()
    {
        await using var mate = await InSquadWith("Purl");
        await Server.Do(turn => BusyPlayer.Begin(turn, mate.Id));
        // Two calls, for research and for healing, make the 2 that the bubble, the badge and the
        // tab must agree on.
        await Ask(mate, GameActionType.PerformingResearch, "gloves", 1275);
        await Ask(mate, GameActionType.Heal, "ill", 3);
        Robot.Wait("helpredbubble2");
        Robot.Wait("Hud/Squad/2");
        Robot.Tap("Hud/Squad");
        Robot.Wait("HELP/2");
        Robot.Run(0.5f);
        Robot.Tap("Purl/Help");
        Robot.Wait("HELP/1");
        // A new call brings the count from 1 back to 2, so that Help All has more than one to
        // answer.
        await Ask(mate, GameActionType.MiniJob, "job", 2);
        Robot.Wait("HELP/2");
        Robot.Tap("Help All");
        Robot.WaitUntilGone("HELP/2");
        Robot.Run(0.5f);
        Assert.Single((await mate.Take<GiveClanHelpResponseProto>()).ClanHelps);
        Assert.Equal(2, (await mate.Take<GiveClanHelpResponseProto>()).ClanHelps.Count);
        // One was helped by Purl's own button and two by Help All, so 1 + 2 = 3 are still listed
        // with the player as helper.
        Assert.Equal(3, TQClanManager.clanHelpUtil!.allClanHelps.Count(help => help.HasHelpedForUserUuid(Me)));
        // What is over leaves the list.
        await mate.Ask<EndClanHelpResponseProto>(CEndClanHelpEvent, new EndClanHelpRequestProto { Sender = mate.Sender, ClanHelpUuids = { TQClanManager.clanHelpUtil.allClanHelps[0].ClanHelpUuid } });
        Robot.Wait(() => TQClanManager.clanHelpUtil.allClanHelps.Count == 2, "the end of one");
    }

    static Task<SolicitClanHelpResponseProto> Ask(RawGame mate, GameActionType kind, string owner, int staticDataId) => mate.Ask<SolicitClanHelpResponseProto>(CSolicitClanHelpEvent,
        new SolicitClanHelpRequestProto { Sender = mate.Sender, Notice = { new ClanHelpNoticeProto { HelpType = kind, UserDataUuid = owner, StaticDataId = staticDataId } }, MaxHelpers = 5 });
}
