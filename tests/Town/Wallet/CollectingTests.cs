/*
 * Follows cash from the Cash Printer into the wallet and checks that client and server agree on
 * what stays in the building. A test empties the full printer, passes 30 minutes, in which it
 * makes 100, and sets the wallet with Hold. Collect changes the client at once; Tell then sends it
 * and waits for the outcome.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;

namespace Brindlecove.Tests;

/// <summary>What buildings make and the wallet takes, with the real server.</summary>
public class CollectingTests : TownGame
{
    static TQResourceCollector Printer => Find("Cash Printer").collector!;

    async Task Hold(int cash)
    {
        var me = TQWhiteboard.localUser!.UserUuid;
        // Changed on the server only; the wait is for the client to be told.
        await Server.Do(turn => turn.PlayerOf(me).User.Cash = cash);
        Robot.Wait(() => Cash == cash, "the wallet");
    }

    // A new town's printer is full.
    static void Empty()
    {
        Printer.Collect();
        Tell();
    }

    /// <summary>The server is told, and everything that it says to that is heard.</summary>
    static void Tell()
    {
        var told = TQResourceManager.instance!.RunCollectResources();
        Robot.Wait(() => told.Done, "the server");
        // A spend of nothing, sent after the collections: once it is answered too, the wallet has
        // settled.
        var settled = TQResourceManager.instance.TrySendUpdateUserCurrencySpend(0, 0, 0, "test");
        Robot.Wait(() => settled.Done, "the server");
        Robot.Frames(2);
    }

    [Fact]
    public async Task What_does_not_fit_stays_in_the_building_also_while_a_storage_is_upgraded()
    {
        Empty();
        Pass(TimeSpan.FromMinutes(30));
        var room = TQResourceManager.maxes[ResourceType.Cash];
        // Leaves room for 50 of the 100 that the printer holds.
        await Hold(room - 50);
        var vault = Find("Cash Vault");
        vault.upgrade.StartUpgrade(0, 0);
        Robot.Wait(() => !vault.userStructProto!.IsComplete, "the upgrade");
        Assert.Equal(100, Printer.currMoney);
        Printer.Collect();
        Tell();
        Assert.Equal((room, 50), (Cash, Printer.currMoney));
        Restart();
        Assert.Equal((room, 50), (Cash, Printer.currMoney));
    }

    [Fact]
    public async Task What_the_server_refuses_to_hand_over_is_in_the_building_again()
    {
        Empty();
        Pass(TimeSpan.FromMinutes(30));
        await Hold(500);
        Server.Faults.Refuse(EventProtocolRequest.CRetrieveCurrencyFromNormStructureEvent);
        Printer.Collect();
        // The client counts the 100 before the server has agreed, and hands them back to the
        // printer on refusal. The refusal is used up by then, so the second collection succeeds.
        Assert.Equal((600, 0), (Cash, Printer.currMoney));
        Tell();
        Assert.Equal((500, 100), (Cash, Printer.currMoney));
        Printer.Collect();
        Tell();
        Restart();
        Assert.Equal((600, 0), (Cash, Printer.currMoney));
    }
}
