/*
 * GetTransactionItem leaves both currency flags false, while GetTransactionCurrency sets
 * isCurrency and passes isReal on, so callers need not set the flags by position.
 */
namespace Talcor.Analytics.Providers;

/// <summary>Something that was spent or received.</summary>
public sealed record TransactionItem(string name, string type, int amount, bool isCurrency = false, bool isRealCurrency = false)
{
    public static TransactionItem GetTransactionItem(string name, string type, int amount) => new(name, type, amount);

    public static TransactionItem GetTransactionCurrency(string name, string type, int amount, bool isReal) => new(name, type, amount, true, isReal);
}
