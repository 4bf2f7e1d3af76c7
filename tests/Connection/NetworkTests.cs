/*
 * Tests UWSNetworkManager directly against the scripted peer, without starting the whole game. The
 * constructor points it at the peer, puts it into the node tree and waits for the connection, so
 * each test begins with a line that is open. Ask then sends a small request and returns its tag,
 * by which replies, handlers and early updates are matched. Pushes reach their subscribers through
 * TQUpdateUserClientManager instead.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Connection;

public class NetworkTests : PeerTest
{
    readonly UWSNetworkManager network = new();

    public NetworkTests()
    {
        // The address has to be set before StartSocketConnection, which takes none itself.
        UWSNetworkManager.SERVER_URL = Task.FromResult(peer.Address);
        Game.Root.Children.Add(new Node("Network") { Components = { network } });
        network.StartSocketConnection();
        Robot.Wait(() => network.connectionReady, "the connection");
    }

    string Ask(Action<string>? handler = null) => network.SendRequest(new LevelUpRequestProto { NextLevel = 5 }, EventProtocolRequest.CLevelUpEvent, handler);

    [Fact]
    public void A_request_goes_out_in_its_envelope_behind_its_length()
    {
        var tag = Ask();
        Robot.Wait(() => !peer.Frames.IsEmpty, "the request");
        // The length is big-endian and leaves out its own four bytes: 2 for the event type, 2 + 36
        // for the tag and 2 + 2 for the payload make 44.
        byte[] expected = [0, 0, 0, 44, 0x08, 17, 0x1a, 36, .. System.Text.Encoding.ASCII.GetBytes(tag), 0x22, 2, 0x10, 5];
        Assert.Equal(expected, peer.Frames.First());
        Assert.Matches("^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$", tag);
    }

    [Fact]
    public void Replies_wait_by_tag_and_kind()
    {
        // All three frames carry the request's tag and travel in one message; only the last has
        // the request's own event code.
        peer.On<LevelUpRequestProto>((request, _) => request.Send(
            request.Frame(999, new LevelUpResponseProto()),
            request.Frame(13, new QuestProgressResponseProto()),
            request.Frame(new LevelUpResponseProto { Status = ResponseStatus.Success })));
        var tag = Ask();
        LevelUpResponseProto? reply = null;
        Robot.Wait(() => (reply = network.GetResponse<LevelUpResponseProto>(tag)) is not null, "the reply");
        Assert.Equal(ResponseStatus.Success, reply!.Status);
        Assert.Null(network.GetResponse<LevelUpResponseProto>("another"));
        // GetResponse hands a reply out once, so asking again with the same tag gives null, while
        // the reply of the other kind is still there.
        Assert.Null(network.GetResponse<LevelUpResponseProto>(tag));
        Assert.NotNull(network.GetResponse<QuestProgressResponseProto>(tag));
    }

    [Fact]
    public void A_handler_is_called_once_on_the_main_thread_when_the_reply_is_there()
    {
        // The peer answers from its reading task, so the thread check in the handler shows that
        // the reply was carried over to the thread of the test.
        peer.On<LevelUpRequestProto>((request, _) =>
        {
            request.Answer(new LevelUpResponseProto { Status = ResponseStatus.Success });
            request.Answer(new LevelUpResponseProto { Status = ResponseStatus.FailOther });
        });
        var thread = Environment.CurrentManagedThreadId;
        var heard = new List<ResponseStatus?>();
        Ask(tag =>
        {
            Assert.Equal(thread, Environment.CurrentManagedThreadId);
            heard.Add(network.GetResponse<LevelUpResponseProto>(tag)?.Status);
        });
        Robot.Wait(() => heard.Count > 0, "the handler");
        // The extra half second gives the second answer time to arrive, so that a second call of
        // the handler would show up in the list.
        Robot.Run(0.5f);
        Assert.Equal([ResponseStatus.Success], heard);
    }

    [Fact]
    public void Who_fails_at_a_message_keeps_nobody_from_theirs()
    {
        var heard = new List<string>();
        peer.On<LevelUpRequestProto>(_ => new LevelUpResponseProto { Status = ResponseStatus.Success });
        TQUpdateUserClientManager.Instance.Subscribe(user =>
        {
            if (user.Cash == 1) throw new InvalidOperationException("a push");
            heard.Add("push");
        });
        // All in one frame: what is there is handled together.
        Ask(_ => throw new InvalidOperationException("an answer"));
        Ask(_ => heard.Add("answer"));
        // The push with Cash 1 makes the subscriber throw and the one with Cash 2 must still be
        // heard, which with the second answer makes two entries.
        peer.Send([.. new[] { 1, 2 }.Select(cash => Peer.Frame(101, "", new UpdateClientUserResponseProto { Sender = new() { Cash = cash } }))]);
        Robot.Wait(() => heard.Count == 2, "the others");
        Expect("an answer");
        Expect("a push");
    }

    [Fact]
    public void Every_push_arrives_in_order_even_within_one_frame()
    {
        var heard = new List<int>();
        TQUpdateUserClientManager.Instance.Subscribe(user => heard.Add(user.Cash));
        // The five frames share one tag and one kind, so a store that held a single message for
        // each would lose four of them.
        peer.Send([.. Enumerable.Range(1, 5).Select(cash => Peer.Frame(101, "", new UpdateClientUserResponseProto { Sender = new() { Cash = cash } }))]);
        Robot.Wait(() => heard.Count >= 5, "the pushes");
        Assert.Equal([1, 2, 3, 4, 5], heard);
    }

    [Theory]
    [InlineData(ResponseStatus.Success, false, "do 1, do 2")]
    [InlineData(ResponseStatus.FailOther, false, "do 1, do 2, undo 1, undo 2")]
    [InlineData(ResponseStatus.FailOther, true, "do 1, do 2")]
    public void What_the_player_saw_early_is_taken_back_when_the_server_refuses(ResponseStatus status, bool isToldFirst, string expected)
    {
        var done = new List<string>();
        var tag = Ask();
        // AddToUnrespondedUpdate runs Update at once, which is why "do 1, do 2" is expected even
        // where nothing is undone.
        network.AddToUnrespondedUpdate(new Noted(done, "1") { tag = tag });
        network.AddToUnrespondedUpdate(new Noted(done, "2") { tag = tag });
        if (isToldFirst)
        {
            // What the server says the player owns already counts the refusal.
            var isTold = false;
            TQUpdateUserClientManager.Instance.Subscribe(_ => isTold = true);
            // The push carries the tag of the request, and that settles the updates noted under
            // it: the undo below then finds nothing to take back.
            peer.Send(Peer.Frame(101, tag, new UpdateClientUserResponseProto { Sender = new() }));
            Robot.Wait(() => isTold, "the push");
        }
        if (status == ResponseStatus.Success) network.RemoveAllUpdatesForTag(tag);
        else network.RemoveAndUndoAllUpdatesForTag(tag);
        // A second undo for the same tag must do nothing, whether the updates were confirmed or
        // undone before.
        network.RemoveAndUndoAllUpdatesForTag(tag);
        Assert.Equal(expected, string.Join(", ", done));
    }

    sealed class Noted(List<string> done, string name) : GameStateUpdate
    {
        public override void Update() => done.Add("do " + name);
        public override void Undo() => done.Add("undo " + name);
    }
}
