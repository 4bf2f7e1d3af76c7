/*
 * Upgrades a building and follows the gain in strength to the bar, the notice and the server. The
 * value is noted before the upgrade, and each later check uses the difference, so no fixed numbers
 * are needed.
 */
using Brindlecove.App;
using Brindlecove.Server;
using Engine;

namespace Brindlecove.Tests.Roster;

/// <summary>What the town shows of the player's strength, with the real server.</summary>
public class StrengthTests : TownGame
{
    [Fact]
    public async Task It_is_told_to_the_player_and_the_server_when_something_was_built()
    {
        var (before, me) = (TQExpBar.current, TQWhiteboard.localUser!.UserUuid);
        Assert.Equal(TQExpBar.MyStrength, before);
        Assert.Equal(before, TQWhiteboard.localMup!.Strength);
        var printer = Find("Cash Printer");
        printer.upgrade.StartUpgrade(printer.combinedProto!.successor!.structInfo.BuildCost, gems: 0);
        Robot.Wait(() => !printer.upgrade.isComplete, "the server");
        // This popup stays open while the upgrade ends. The notice has to wait behind it, and
        // comes once "Okay" has closed it.
        TQPopupManager.CreatePopup("Wait!");
        Pass(TimeSpan.FromMinutes(5));
        Robot.Wait(() => printer.upgrade.isComplete, "the builder");
        Robot.Run(1);
        var notice = $"Strength: [9ACD2B]+{TQExpBar.current - before}";
        Assert.True(TQExpBar.current > before);
        // The growth of the total must equal what the new building alone is said to bring.
        Assert.Equal(TQExpBar.current - before, Strengths.Gained(TQDataManager.instance, printer.combinedProto!.structInfo)); // what events count
        Assert.False(Robot.Sees(notice));
        Robot.Tap("Okay");
        Robot.Wait(notice);
        Robot.Wait($"{TQExpBar.current:#,##0}");
        Robot.Run(1);
        // Filled in by the server's turn, which gives read access to the player only while it
        // runs.
        long kept = 0;
        await Server.Do(turn => kept = turn.PlayerOf(me).User.TotalStrength);
        Assert.Equal(TQExpBar.current, kept);
    }
}
