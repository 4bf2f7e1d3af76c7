/*
 * Tests the way from the start of the game into the town, and back into it after trouble. Most
 * tests change the peer's answers or the shared reply, start the game, and watch through the robot
 * what appears on the screen. The table of harms feeds one theory in which each fault either is
 * overcome unaided or ends in the trouble popup, from where Reconnect must work. The others cover
 * lost connections, kept static data, the order of messages, notices from the server and new
 * players.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;
using Google.Protobuf;
using StartupStatus = Com.Sorvik.Proto.StartupResponseProto.Types.StartupStatus;
using UpdateStatus = Com.Sorvik.Proto.StartupResponseProto.Types.UpdateStatus;

namespace Brindlecove.Tests.Connection;

public class StartupTests : PeerTest
{
    public override void Dispose()
    {
        // Patience is static, so the 0.4 seconds that a test may set would otherwise stay in force
        // for the tests after it.
        ZIVLoader.Patience = TimeSpan.FromSeconds(20);
        base.Dispose();
    }

    /// <summary>What can go wrong on the way, and whether the game gets into the town all the same.</summary>
    static readonly Dictionary<string, (Action<StartupTests> Harm, bool IsWell)> harms = new()
    {
        ["no server"] = (test => UWSNetworkManager.SERVER_URL = Task.FromResult(new Uri("ws://localhost:1/")), false),
        ["cut when asked"] = (test => test.peer.On<StartupRequestProto>((_, _) => test.peer.Cut()), false),
        ["cut after the start-up"] = (test => test.peer.On<StartupRequestProto>((request, _) =>
        {
            // The start-up reply gets out, but the line is cut before the town follows.
            request.Answer(test.reply);
            test.peer.Cut();
        }), false),
        ["no answer"] = (test => test.peer.On<StartupRequestProto>((_, _) => { }), false),
        ["no town"] = (test => test.peer.On<StartupRequestProto>((request, _) => request.Answer(test.reply)), false),
        ["another answer"] = (test => test.peer.On<StartupRequestProto>((request, _) => request.Send(request.Frame(17, new LevelUpResponseProto()))), false),
        ["cut short"] = (test => test.peer.On<StartupRequestProto>((request, _) => request.Send(request.Frame(test.reply)[..^9])), false),
        ["garbage"] = (test => test.peer.On<StartupRequestProto>((request, _) => request.Send([1, 2, 3, 4, 5, 6, 7, 8])), false),
        ["no static data"] = (test => test.peer.On<StartupRequestProto>((request, _) =>
            request.Answer(new StartupResponseProto(test.reply) { StaticDataStuffProto = null })), false),
        ["the town refused"] = (test => test.peer.On<StartupRequestProto>((request, _) =>
            request.Send(request.Frame(test.reply), request.Frame(10, new LoadPlayerCityResponseProto { Status = ResponseStatus.FailOther }))), false),

        ["late"] = (test => test.peer.On<StartupRequestProto>((request, _) => Task.Delay(300).ContinueWith(_ =>
            request.Send(request.Frame(test.reply), request.Frame(10, test.city)))), true),
        ["twice"] = (test => test.peer.On<StartupRequestProto>((request, _) =>
        {
            // Each round is a message of its own, so the second pair can arrive while the game is
            // already building the town from the first.
            for (var i = 0; i < 2; i++) request.Send(request.Frame(test.reply), request.Frame(10, test.city));
        }), true),
        ["the town first"] = (test => test.peer.On<StartupRequestProto>((request, _) => request.Send(request.Frame(10, test.city), request.Frame(test.reply))), true),
    };

    /// <summary>
    /// The theory receives just the names and looks up the delegates itself.
    /// </summary>
    public static TheoryData<string> Harms => [.. harms.Keys];

    [Theory]
    [MemberData(nameof(Harms))]
    public void Whatever_happens_there_is_a_way_into_the_town(string harm)
    {
        // A busy machine may take its time to be well.
        ZIVLoader.Patience = TimeSpan.FromSeconds(harms[harm].IsWell ? 20 : 0.4);
        StartGame();
        // Comes after StartGame, which hands the game the peer's address; "no server" then puts an
        // address without a listener in its place.
        harms[harm].Harm(this);
        if (!harms[harm].IsWell)
        {
            Robot.Wait(Trouble);
            // Everything is put right before Reconnect is tapped: the answers, the patience and
            // the address. With 0.4 seconds left in force, even a good start could end in the
            // popup again.
            BeWell();
            ZIVLoader.Patience = TimeSpan.FromSeconds(20);
            UWSNetworkManager.SERVER_URL = Task.FromResult(peer.Address);
            Robot.Tap("Reconnect");
        }
        Robot.Wait(InTown);
        Robot.WaitUntilGone("LoadingScreen");
        Assert.False(Robot.Sees(Trouble));
        if (harm == "no static data") Expect("routine");
    }

    [Fact]
    public void A_manager_that_cannot_start_keeps_nobody_from_the_town()
    {
        // An exception in a handler ends a plain Invoke of the event and skips the handlers after
        // it, so the start has to cope with this one to reach the town.
        TQActionManager.Loading.OnStartup += _ => throw new InvalidOperationException("clumsy");
        StartInTown();
        Expect("clumsy");
    }

    [Fact]
    public void A_connection_lost_in_the_town_starts_the_game_over()
    {
        StartInTown();
        peer.Cut();
        Robot.Wait(Trouble);
        // Whoever closes popups must not leave the player without a way on.
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        Robot.Run(1);
        Robot.Tap("Reconnect");
        // The old town must be seen to go first, or the next wait would be satisfied by it.
        Robot.WaitUntilGone(InTown);
        Robot.Wait(InTown);
        // One connection for the first start and one for the start after Reconnect.
        Assert.Equal(2, peer.Connections);
        // Four bytes have room for a length but for no envelope, so the game cannot tell which
        // message it has missed and has to report trouble.
        peer.Send([1, 2, 3, 4]); // it may have been an answer
        Robot.Wait(Trouble);
    }

    [Fact]
    public void Static_data_are_sent_once()
    {
        var hashes = new List<string>();
        peer.On<StartupRequestProto>((request, message) =>
        {
            hashes.Add(message.StaticDataHash);
            // Works on a clone, because reply must keep its static data for the hash comparison
            // here and at the end.
            var answer = reply.Clone();
            if (message.StaticDataHash == TQUtil.MdFiveSum(reply.StaticDataStuffProto.ToByteArray())) answer.StaticDataStuffProto = null;
            request.Send(request.Frame(answer), request.Frame(10, city));
        });
        StartInTown();
        ZIVLoader.instance!.ReloadGame();
        Robot.WaitUntilGone(InTown);
        Robot.Wait(InTown);
        // The second start names the hash of the data from the first. The peer then leaves them
        // out, and the town can still be built only from what the game has kept.
        Assert.Equal(["", TQUtil.MdFiveSum(reply.StaticDataStuffProto.ToByteArray())], hashes);
    }

    [Fact]
    public void What_the_server_sends_after_the_start_up_is_newer_than_it()
    {
        // Taken in the order sent, Cash goes from 1 to the 500 of the start-up reply and then to
        // 777. Ending at 500 would mean that the later push was lost or applied too early.
        peer.On<StartupRequestProto>((request, _) => request.Send(
            request.Frame(101, new UpdateClientUserResponseProto { Sender = new() { UserUuid = "mayor", Cash = 1 } }),
            request.Frame(reply), request.Frame(10, city),
            request.Frame(101, new UpdateClientUserResponseProto { Sender = new() { UserUuid = "mayor", Cash = 777 } })));
        StartInTown();
        Assert.Equal(777, TQWhiteboard.localUser!.Cash);
        Assert.Equal(777, TQResourceManager.resources[ResourceType.Cash]);
    }

    [Theory]
    [InlineData(StartupStatus.ServerInMaintenance, UpdateStatus.NoUpdate, "Server Maintenance", "Retry", 2)]
    [InlineData(StartupStatus.BannedFromGame, UpdateStatus.NoUpdate, "Player Banned", "OK", 2)]
    [InlineData(StartupStatus.UserInDb, UpdateStatus.MajorUpdate, "Update Now", "Update", 2)]
    [InlineData(StartupStatus.UserInDb, UpdateStatus.MinorUpdate, "Update Available", "Later", 1)]
    public void The_server_may_have_a_word_first(StartupStatus status, UpdateStatus update, string seen, string button, int starts)
    {
        // Kept aside because the reply loses its static data for maintenance and for a ban, and
        // needs them back for the second start.
        var data = reply.StaticDataStuffProto;
        (reply.StartupStatus, reply.UpdateStatus, reply.AppStoreURL) = (status, update, "https://store.example");
        if (status != StartupStatus.UserInDb) reply.StaticDataStuffProto = null;
        StartGame();
        // The popup proves that the first answer is out, so the shared reply can now be changed
        // for the next request without touching that answer.
        Robot.Wait(seen);
        (reply.StartupStatus, reply.UpdateStatus, reply.StaticDataStuffProto) = (StartupStatus.UserInDb, UpdateStatus.NoUpdate, data);
        Robot.Tap(button);
        Robot.Wait(InTown);
        // "Later" goes on with the start-up reply already received, so one request is enough; the
        // other buttons lead to a second one.
        Assert.Equal(starts, peer.Requests.OfType<StartupRequestProto>().Count());
    }

    [Fact]
    public void A_new_player_is_registered_with_what_the_tutorial_gives()
    {
        reply.StartupStatus = StartupStatus.UserNotInDb;
        reply.Sender = null;
        // The usual answers do not cover this request, so without this line the registration would
        // get no reply.
        peer.On<UserCreateRequestProto>(_ => new UserCreateResponseProto { Status = ResponseStatus.Success, Sender = new() { UserUuid = "newcomer" } });
        StartInTown();
        var asked = peer.Requests.OfType<UserCreateRequestProto>().Single();
        // The amounts 70, 80 and 90 come from the tutorial constants in the start-up reply.
        Assert.Equal(("UNREGISTERED", Device.Id, 70, 80, 90), (asked.Name, asked.Udid, asked.Cash, asked.Oil, asked.Gems));
        Assert.Equal("newcomer", TQWhiteboard.localMup?.UserUuid);
    }
}
