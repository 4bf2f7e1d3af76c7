/*
 * Gathers the data of one analytics event in memory until record() hands the whole object to
 * Platform.Publisher. The kind and its arguments are fixed on construction; the add methods append
 * to one of three lists and return the same instance, so calls can be chained. As record() returns
 * nothing, it ends the chain.
 */
using Brindlecove;

namespace BKWAnalytics;

/// <summary>Something that happened, with what belongs to it and what it changed in the player's possessions.</summary>
public sealed class Event(string kind, params object[] about)
{
    public sealed record Transaction(string Type, string Name, int Delta, int Balance);

    readonly List<KeyValuePair<string, object>> parameters = [];
    readonly List<Transaction> transactions = [];
    readonly List<KeyValuePair<string, object[]>> changes = [];

    public string Kind => kind;
    public IReadOnlyList<object> About => about;
    public IReadOnlyList<KeyValuePair<string, object>> Parameters => parameters;
    public IReadOnlyList<Transaction> Transactions => transactions;

    /// <summary>What else was bought or has changed, by the name of the call that added it.</summary>
    public IReadOnlyList<KeyValuePair<string, object[]>> Changes => changes;

    public Event addParameter(string name, int value) => Add(name, value);

    public Event addParameter(string name, string value) => Add(name, value);

    public Event addTransaction(string type, string name, int delta, int balance)
    {
        transactions.Add(new(type, name, delta, balance));
        return this;
    }

    /// <summary>
    /// The method's own name becomes the key in Changes, so renaming it changes what readers of
    /// that list see. A call with "pack", 1.99 and "USD" is kept under "addPurchase" with these
    /// three values in that order.
    /// </summary>
    public Event addPurchase(string bundle, double revenue, string currency) => Change(nameof(addPurchase), bundle, revenue, currency);
    public Event addScoreChange(int delta, int newBalance) => Change(nameof(addScoreChange), delta, newBalance);
    public Event addPremiumCurrencyChange(int delta, int newBalance) => Change(nameof(addPremiumCurrencyChange), delta, newBalance);
    public Event addRegularCurrencyChange(int delta, int newBalance) => Change(nameof(addRegularCurrencyChange), delta, newBalance);

    /// <summary>Sends it.</summary>
    public void record() => Platform.Publisher.Record(this);

    Event Change(string what, params object[] values)
    {
        changes.Add(new(what, values));
        return this;
    }

    /// <summary>
    /// Appends without looking for the name, so a name added twice stays twice, in the order of the
    /// calls.
    /// </summary>
    Event Add(string name, object value)
    {
        parameters.Add(new(name, value));
        return this;
    }
}
