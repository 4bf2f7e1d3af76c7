using Com.Sorvik.Proto;
using Engine;
using Talcor;
using Keys = Brindlecove.StringConstants.StoredSettingKeys;

namespace Brindlecove;

/// <summary>Keeps where the player heard of the game, and tells the server whether somebody sent them.</summary>
public sealed class TQSetAttributionData : Component
{
    // What it is called there, and here.
    static readonly (string Theirs, string Ours)[] keys =
        [("attribution_module", Keys.ATTR_MODULE), ("network", Keys.ATTR_NETWORK), ("campaign_id", Keys.ATTR_CAMPAIGN_ID), ("campaign", Keys.ATTR_CAMPAIGN)];

    Routine? pending;

    protected override void OnStart() => Platform.Attribution.Start(AttributionHandler);

    void AttributionHandler()
    {
        if (pending is not { Done: false }) pending = After(1, SetAttributionLocally);
    }

    void SetAttributionLocally()
    {
        var isOrganic = true;
        if (Util.TryDeSerializeJSON(Platform.Attribution.Data) is { } known)
            foreach (var (theirs, ours) in keys)
                if (known.TryGetValue(theirs, out var value))
                {
                    Preferences.Set(ours, $"{value}");
                    isOrganic = false;
                }
        TQAnalyticsManager.instance?.LogAttribution();
        Run(SendAttributionData(Util.SerializeJSON(new() { ["id"] = Platform.Attribution.DeviceId, ["organic"] = isOrganic })));
    }

    static IEnumerator<Wait> SendAttributionData(string data)
    {
        // While the game starts over, the player is still known, and nobody hears of it.
        yield return Wait.Until(static () => TQWhiteboard.localMup is { UserUuid.Length: > 0 } && ZIVLoader.instance is { is_Loading: false } && UWSNetworkManager.Instance.connectionReady);
        var network = UWSNetworkManager.Instance;
        network.SendRequest(new SetTangoIdRequestProto { Sender = TQWhiteboard.localMup, TangoId = data }, EventProtocolRequest.CSetTangoIdEvent,
            tag => network.GetResponse<SetTangoIdResponseProto>(tag));
    }
}
