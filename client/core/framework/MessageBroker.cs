using Brindlecove;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Talcor;

/// <summary>
/// Tells at once whoever subscribed to a path, or to one above it, that something changed there: "//clan" also hears of
/// "//clan/ClanHelpChangedNotification". Main thread only. Whoever subscribes in OnEnable unsubscribes in OnDisable.
/// </summary>
public static class MessageBroker
{
    static MessageBroker() => GameState.Resetting += () => Instance = new(null, "/");

    /// <summary>The top of the tree of paths.</summary>
    public static MessageBrokerFragment Instance { get; private set; } = new(null, "/");

    public static void Subscribe(string messageUri, Action<string, Parameters?> callback) => Instance.Subscribe(messageUri, callback);

    public static void UnSubscribe(string messageUri, Action<string, Parameters?> callback) => Instance.UnSubscribe(messageUri, callback);

    public static void Publish(string messageUri, Parameters? msgParameters = null) => Instance.Publish(messageUri, msgParameters);

    public static void Publish(string messageUri, string paramKey1, object? paramValue1) =>
        Instance.Publish(messageUri, new Parameters { [paramKey1] = paramValue1 });
}
