/*
 * Gives each call an empty body, so that a service implements only those it has a use for.
 */
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Brindlecove;

/// <summary>Counts what players do.</summary>
public interface IAnalyticsService
{
    void SetUserId(string id) { }
    void SetUserProperties(Parameters properties) { }
    void LogEvent(string name, Parameters properties) { }
    void StartSession() { }
    void EndSession() { }
}
