/*
 * Sends a request for the player's messages when TQActionManager.Scene.OnCity is raised, and
 * writes to the log how many came back. Nothing is stored.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Asks for the player's messages at each visit to the town, and counts them.</summary>
public sealed class TQInGameMessageManager : Component
{
    protected override void Listen() => Hear(ref TQActionManager.Scene.OnCity, RetriveveInGameMessagesForUser);

    static void RetriveveInGameMessagesForUser()
    {
        var network = UWSNetworkManager.Instance;
        network.SendRequest(new InGameMessagesRequestProto { Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis }, EventProtocolRequest.CRetrieveInGameMessages, tag =>
        {
            // The pattern fails alike for a missing reply and for any status but Success, and then
            // nothing is logged.
            if (network.GetResponse<InGameMessagesResponseProto>(tag) is { Status: ResponseStatus.Success } reply) TQUtil.LogError($"Received In Game Messages : {reply.Messages.Count}");
        });
    }
}
