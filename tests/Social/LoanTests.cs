/*
 * Follows one loan from the request in the team window to its end in a fight. The game asks, the
 * mate answers over a raw connection with a copy of its own first Zindle, and the guest must then
 * stand in the town, also after a restart. Once it is sent into the fight, both the loan and the
 * guest in the town have to be gone.
 */
using Brindlecove.App;
using Brindlecove.Tests.Server;
using Com.Sorvik.Proto;
using Engine;
using Turn = Brindlecove.Server.Turn;
using static Com.Sorvik.Proto.EventProtocolRequest;

namespace Brindlecove.Tests.Social;

/// <summary>Zindles that squad mates lend one another, with the real server.</summary>
public class LoanTests : SquadTown
{
    static FullUserMonsterProto First(RawGame mate, Turn turn) => turn.PlayerOf(mate.Id).Roster.UsersMonsters[0];

    [Fact]
    public async Task A_borrowed_Zindle_walks_through_the_town_until_it_has_fought()
    {
        await using var mate = await InSquadWith("Purl");
        Robot.Tap("Hud/Team");
        Robot.Tap("Request");
        Robot.Wait("Request a Hero");
        Robot.Run(0.5f);
        Robot.Tap("Send");
        var asked = (await mate.Take<SolicitTeamDonationResponseProto>()).Solicitation;
        FullUserMonsterProto lent = new();
        // Cloned within the turn, so that the message sent later holds its own copy and not the
        // server's living object.
        await Server.Do(turn => lent = First(mate, turn).Clone());
        // The reply must carry the very solicitation that the mate received, hence the Take before
        // it.
        var reply = await mate.Ask<FulfillTeamDonationSolicitationResponseProto>(CFulfillTeamDonationSolicitationEvent, new FulfillTeamDonationSolicitationRequestProto { Sender = mate.Sender, Solicitation = asked, Fump = lent });
        Assert.Equal(ResponseStatus.Success, reply.Status);
        Robot.Wait(() => Town.playerUnits.ContainsKey(lent.UserMonsterUuid), "the guest");
        // After a restart the guest can come only from what the server has kept of the loan.
        Restart();
        Assert.Contains(lent.UserMonsterUuid, Town.playerUnits.Keys);

        Robot.Tap("Battle");
        Robot.Wait("LEVEL 1");
        Robot.Run(1);
        Robot.Tap("Fight!");
        Robot.Wait(() => TQSceneManager.instance is { loadingState: false } && PZCombatManager.instance is { combatActive: true }, "the fight");
        Robot.Tap("PZSwapButton");
        Robot.Run(1);
        Robot.Tap("PZDeployPopup/PZDeployCard#4");
        Robot.Wait(() => PZCombatManager.instance!.activePlayer.monster is { isDonatedMonster: true }, "the guest in the fight");
        // Nobody has won or left the fight yet: sending the guest in is enough to end the loan.
        Robot.Wait(() => Squad.MyTeamDonation is null, "the end of the loan");
        Assert.DoesNotContain(lent.UserMonsterUuid, Town.playerUnits.Keys);
    }
}
