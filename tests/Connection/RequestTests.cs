/*
 * Checks the bytes of a single request, with a network manager connected to a scripted peer but no
 * game started. The constructor opens the connection and waits for it, and Dispose closes the peer
 * again.
 */
using Brindlecove.App;
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove.Tests.Connection;

public class RequestTests : GameTest
{
    readonly Peer peer = new();
    readonly UWSNetworkManager network = new();

    public RequestTests()
    {
        UWSNetworkManager.SERVER_URL = peer.Address;
        Robot.HasServer = true;
        Game.Root.Children.Add(new Node("Network") { Components = { network } });
        network.StartSocketConnection();
        Robot.Wait(() => network.connectionReady, "the connection");
    }

    public override void Dispose()
    {
        Robot.HasServer = false;
        peer.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_request_goes_out_in_its_envelope_behind_its_length()
    {
        var tag = network.SendRequest(new LevelUpRequestProto { NextLevel = 5 }, EventProtocolRequest.CLevelUpEvent);
        Robot.Wait(() => !peer.Frames.IsEmpty, "the request");
        // 44 is the length of what follows: 2 bytes for the event type, 38 for the tag and 4 for
        // the payload with its header.
        byte[] expected = [0, 0, 0, 44, 0x08, 17, 0x1a, 36, .. System.Text.Encoding.ASCII.GetBytes(tag), 0x22, 2, 0x10, 5];
        Assert.Equal(expected, peer.Frames.First());
        Assert.Matches("^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$", tag);
    }
}
