using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Talcor.Analytics.Providers;

public static class ProviderTypes
{
    public const string Amplitude = "Amplitude", DeltaDNA = "DeltaDNA";
}

/// <summary>One service that receives events.</summary>
public abstract class IAnalyticsProvider
{
    public abstract string ProviderName { get; }

    public abstract void LogEvent(string eventName, Parameters parameters);

    public virtual void SetUserId(string userId) { }

    public virtual void LogTransaction(string transactionType, string transactionId, string requestId,
        IReadOnlyList<TransactionItem>? SpentProds, IReadOnlyList<TransactionItem>? RecvdProds, Parameters parameters) { }
}
