/*
 * Forwards events to the platform's analytics, split into properties of the player and details of
 * the event. LogCustom starts and ends sessions by name.
 */
using Brindlecove;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Talcor.Analytics.Providers;

/// <summary>Tells the service of the player and of what happened apart from one another.</summary>
public sealed class AmplitudeProvider : IAnalyticsProvider
{
    public override string ProviderName => ProviderTypes.Amplitude;

    public override void SetUserId(string userId) => Platform.Analytics.SetUserId(userId);

    public override void LogEvent(string eventName, Parameters parameters)
    {
        var (user, happened) = (new Parameters(), new Parameters());
        // The event's row in EVENTS names the parameters that belong to the player. An event
        // without a row is still logged, but with neither group filled.
        if (AnalyticsManager.EVENTS.TryGetValue(eventName, out var row))
            foreach (var (key, value) in parameters) (row.Parameters.Contains(key) ? user : happened).Add(key, value);
        PreLogEvent(eventName, parameters);
        // The player's properties are set first, so they are in place when the event is logged.
        Platform.Analytics.SetUserProperties(user);
        Platform.Analytics.LogEvent(eventName, happened);
        PostLogEvent(eventName, parameters);
    }

    public override void LogCustom(string methodName, Parameters? parameters)
    {
        if (!IsInitialized) return;
        // Names are lowered before comparing, so the constants below must stay in lower case.
        // Unknown names do nothing.
        switch (methodName.ToLowerInvariant())
        {
            case CustomMethods.StartSession: Platform.Analytics.StartSession(); break;
            case CustomMethods.EndSession: Platform.Analytics.EndSession(); break;
        }
    }

    public static class CustomMethods
    {
        public const string StartSession = "startsession", EndSession = "endsession";
    }
}
