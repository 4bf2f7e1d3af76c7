using Brindlecove;

namespace BKWAnalytics;

/// <summary>Something that happened, with what belongs to it and what it changed in the player's possessions.</summary>
public sealed class Event(string kind, params object[] about)
{
    public sealed record Transaction(string Type, string Name, int Delta, int Balance);

    readonly List<KeyValuePair<string, object>> parameters = [];
    readonly List<Transaction> transactions = [];

    public string Kind => kind;
    public IReadOnlyList<object> About => about;
    public IReadOnlyList<KeyValuePair<string, object>> Parameters => parameters;
    public IReadOnlyList<Transaction> Transactions => transactions;

    public Event addParameter(string name, int value) => Add(name, value);

    public Event addParameter(string name, string value) => Add(name, value);

    public Event addTransaction(string type, string name, int delta, int balance)
    {
        transactions.Add(new(type, name, delta, balance));
        return this;
    }

    /// <summary>Sends it.</summary>
    public void record() => Platform.Publisher.Record(this);

    Event Add(string name, object value)
    {
        parameters.Add(new(name, value));
        return this;
    }
}
