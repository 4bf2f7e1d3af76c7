/*
 * Follows the tutorial arrow after "Go" is tapped on an upgrade that lacks something. It points at
 * a building in the town, or at a card in the shop if the building has yet to be bought. In both
 * cases it must vanish once its errand is over.
 */
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests;

public class GuidingTests : GameTest
{
    [Fact]
    public void The_way_to_what_an_upgrade_lacks_is_pointed_out()
    {
        Game.Root.Children.Add(Pages.Make("UpgradeBlocked"));
        Robot.Tap("Go");
        Robot.Run(1);
        var arrow = TQTutorialArrow.instance;
        Assert.True(arrow.Node.IsLive);
        // The arrow hangs on the building's sprite, so it must be that very node.
        Assert.Same(SampleTown.Find(500).sprite.Node, arrow.currentParent);
        Robot.Tap("Hospital");
        Assert.False(arrow.Node.IsLive);
    }

    [Fact]
    public void A_building_that_is_still_to_be_bought_is_shown_in_the_shop()
    {
        Game.Root.Children.Add(Pages.Make("UpgradeResearch"));
        Robot.Tap("Go");
        Robot.Run(1);
        // The arrow sits somewhere inside the card, so the card is looked for upwards; a missing
        // parent or card gives null and a plain mismatch.
        Assert.Equal("Think Tank", TQTutorialArrow.instance.currentParent?.GetAbove<TQBuildingCard>()?.building!.structInfo.Name);
        // The card it hangs on goes back to its pool; the arrow is there again for the next target.
        TQActionManager.Popup.CloseAllPopups!();
        Robot.Run(1);
        Assert.False(TQTutorialArrow.instance.Node.IsLive);
    }
}
