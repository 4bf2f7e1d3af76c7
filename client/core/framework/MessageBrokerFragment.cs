using System.Collections.Immutable;
using Handler = System.Action<string, System.Collections.Generic.Dictionary<string, object?>?>;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Talcor;

/// <summary>One piece of a path, with those who subscribed to it. Its lists are replaced, never changed: handlers may subscribe and unsubscribe.</summary>
public sealed class MessageBrokerFragment(MessageBrokerFragment? parent, string uriFragment)
{
    ImmutableArray<MessageBrokerFragment> children = [];
    ImmutableArray<Handler> callbacks = [];
    ImmutableArray<(KeyValuePair<string, string>[] Wanted, Handler Callback)> queries = [];

    public string UriFragment => uriFragment;
    public string UriPath { get; } = parent is null ? uriFragment : $"{parent.UriPath}/{uriFragment}";

    /// <summary>
    /// Files a handler under a path below this one. With a query, as in "//clan/Help?kind=HEAL&amp;of=me", it is called once more for
    /// every message whose parameters match.
    /// </summary>
    public void Subscribe(string message, Handler callback)
    {
        var (node, query) = (this, "");
        foreach (var piece in Pieces(message))
        {
            var (fragment, start) = (piece, piece.IndexOf('?'));
            if (start >= 0)
            {
                (fragment, query) = (piece[..start], piece[(start + 1)..]);
                Engine.Log.Info($"[QUERY] : {query}");
                Engine.Log.Info($"[CF] : {fragment}");
            }
            if (fragment.Length > 0) node = node.Child(fragment) ?? node.AddChild(fragment);
        }
        node.callbacks = node.callbacks.Add(callback);
        if (query.Length > 0) node.queries = node.queries.Add((Pairs(query), callback));
    }

    public void UnSubscribe(string message, Handler callback)
    {
        var node = this;
        foreach (var fragment in Pieces(message))
        {
            if (node.Child(fragment) is not { } next) return;
            node = next;
        }
        node.callbacks = node.callbacks.Remove(callback);
        if (node.callbacks.IsEmpty && node.children.IsEmpty) node.Leave();
    }

    /// <summary>Calls who subscribed here, then those below, then those whose query matches.</summary>
    public void Publish(string message, Parameters? msgParameters)
    {
        if (!message.StartsWith(UriPath, StringComparison.Ordinal)) return;
        foreach (var callback in callbacks) Tell(callback, message, msgParameters);
        foreach (var child in children) child.Publish(message, msgParameters);
        if (msgParameters is null) return;
        foreach (var (wanted, callback) in queries)
            if (Matches(wanted, msgParameters)) Tell(callback, message, msgParameters);
    }

    // One that fails must not keep the others from hearing of it, nor end what it is told from.
    static void Tell(Handler callback, string message, Parameters? parameters)
    {
        try { callback(message, parameters); }
        catch (Exception error) { Engine.Log.Error($"{callback.Method.DeclaringType?.Name} failed at {message}", error); }
    }

    public override string ToString()
    {
        var self = $"[IMessageBroker: UriPath={UriPath} Callbacks:{callbacks.Length} Subscribers:\n\t{string.Join("\n\t", children)}]";
        var wanted = queries.Select(query => $"[{string.Join(",\n\t", query.Wanted)}]");
        return $"[MessageBrokerFragment: Base={self} Query:\n\t{string.Join("\n\t", wanted)}]";
    }

    static string[] Pieces(string message) => message.Split('/', StringSplitOptions.RemoveEmptyEntries);

    // "k=v&m=n"; what is no pair is left out.
    static KeyValuePair<string, string>[] Pairs(string query) =>
    [
        .. query.Split('&', StringSplitOptions.RemoveEmptyEntries)
            .Select(pair => pair.Split('=', StringSplitOptions.RemoveEmptyEntries))
            .Where(pair => pair.Length == 2)
            .Select(pair => KeyValuePair.Create(pair[0], pair[1])),
    ];

    static bool Matches(KeyValuePair<string, string>[] wanted, Parameters parameters)
    {
        foreach (var (key, value) in wanted)
            if (!parameters.TryGetValue(key, out var given) || !value.Equals(given)) return false;
        return true;
    }

    MessageBrokerFragment? Child(string fragment)
    {
        foreach (var child in children)
            if (child.UriFragment == fragment) return child;
        return null;
    }

    MessageBrokerFragment AddChild(string fragment)
    {
        var child = new MessageBrokerFragment(this, fragment);
        children = children.Add(child);
        return child;
    }

    void Leave()
    {
        if (parent is not null) parent.children = parent.children.Remove(this);
    }
}
