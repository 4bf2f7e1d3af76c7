using Brindlecove.App;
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
}
