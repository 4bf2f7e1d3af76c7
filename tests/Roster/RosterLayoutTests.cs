/*
 * Checks the Zindle screen without a server, on pages that Pages.Make builds by name. One test
 * tries the layout of each page on many screen shapes, the other checks that a guest's card
 * ignores changes to the team.
 */
using Brindlecove.App;

namespace Brindlecove.Tests;

public class RosterLayoutTests : GameTest
{
    [Theory]
    [InlineData("Team")]
    [InlineData("TeamWithGuest")]
    [InlineData("Sell")]
    [InlineData("Heal")]
    [InlineData("Enhancing")]
    [InlineData("Evolve")]
    [InlineData("MiniJobs")]
    [InlineData("MiniJobsDone")]
    [InlineData("Research")]
    public void The_zindle_screen_holds_from_narrow_to_wide(string page)
    {
        Show(Pages.Make(page));
        Robot.Run(0.5f);
        LayoutCheck.FitsEveryScreen(TQGoonScreen.instance!.Node);
    }

    [Fact]
    public void A_guest_keeps_its_place_beside_the_team_when_that_changes()
    {
        Show(Pages.Make("TeamWithGuest"));
        Robot.Run(0.5f);
        var (mate, other) = (TQMonsterManager.instance!.userMonsters.Find(static zindle => zindle.teamSlot == 0)!, TQMonsterManager.instance.userTeam[0]!);
        // The card belongs to a Zindle at home but is set up as a guest's. News that somebody else
        // joined must leave its medium face in place, though cards of this mode can react to it.
        var card = TQMobsterGrid.GetNewGoonCard(mate, GoonCardMode.TEAM, TQGoonScreen.instance!.Node);
        card.InitClanDonated(mate);
        TQActionManager.Goon.OnMonsterAddTeam?.Invoke(other);
        Assert.Same(card.Medium, card.Face);
    }
}
