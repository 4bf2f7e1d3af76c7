using Brindlecove.App;
using Brindlecove.Server;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Campaign;

/// <summary>From the town into a fight and back, with the real server.</summary>
public class CampaignTests : TownGame
{
    [Fact]
    public void The_battle_button_leads_to_the_next_level_and_into_its_fight()
    {
        Robot.Tap("Battle");
        Robot.Wait("LEVEL 1");
        Robot.Run(1);
        Robot.Tap("Fight!");
        Robot.Wait(() => TQSceneManager.instance is { loadingState: false } && PZCombatManager.instance is { combatActive: true }, "the fight");
        Assert.Equal(2, TQWhiteboard.currTaskId);
    }

    [Fact]
    public async Task Who_came_meanwhile_is_told_and_can_be_visited_back_once()
    {
        var (me, left) = (TQWhiteboard.localUser!.UserUuid, 0L);
        await Server.Do(turn => (turn.PlayerOf(me).User.Level, turn.PlayerOf(me).User.Cash, turn.PlayerOf(me).User.LastLogoutTime) = (10, 1000, 0));
        ZIVLoader.instance!.LogoutAndReload();
        while (left == 0) await Server.Do(turn => left = turn.PlayerOf(me).User.LastLogoutTime);
        Pass(TimeSpan.FromDays(20));
        Robot.Wait("While you were away ...");
        var attack = TQChatManager.instance!.AllUnreadDefenseHistorySinceLastLogin[0];
        Robot.Run(1);
        Robot.Tap("Revenge");
        Robot.Wait("Attack!");
        Robot.Run(1);
        Assert.Equal(attack.Attacker.UserUuid, PZCombatManager.instance!.defender!.Defender.UserUuid);
        Robot.Tap("Attack!");
        Robot.Wait(() => PZPuzzleManager.instance!.swapLock == 0, "the fight");
        await Server.Do(turn => Assert.True(turn.PlayerOf(me).History.Single(battle => battle.BattleEndTime == attack.BattleEndTime).ExactedRevenge));
    }
}
