/*
 * Passes each event to the second analytics channel after filling in default ids and the
 * attribution values held by TQAnalyticsManager.
 */
using Brindlecove;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Talcor.Analytics.Providers;

/// <summary>Completes each event with where the player came from. No service stands behind it.</summary>
public sealed class DeltaDNAProvider : IAnalyticsProvider
{
    public override string ProviderName => ProviderTypes.DeltaDNA;

    public override void LogEvent(string eventName, Parameters parameters) => Platform.SecondAnalytics.LogEvent(eventName, Complete(parameters));

    static Parameters Complete(Parameters parameters)
    {
        // Works on a copy, so the caller's dictionary does not gain these keys.
        var record = new Parameters(parameters);
        // TryAdd keeps a value that the event brought itself; "NA" only fills the gap.
        record.TryAdd("transactionType", "NA");
        record.TryAdd("requestID", "NA");
        Add("attrAdGroup", TQAnalyticsManager.AttrAdGroup);
        Add("attrCampaign", TQAnalyticsManager.AttrCampaign);
        Add("attrCreative", TQAnalyticsManager.AttrCreative);
        Add("attrNetwork", TQAnalyticsManager.AttrNetwork);
        return record;

        void Add(string key, string value)
        {
            // An empty attribution value leaves its key out altogether.
            if (value.Length > 0) record.TryAdd(key, value);
        }
    }
}
