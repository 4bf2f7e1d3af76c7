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

    /// <summary>Whether it takes events; all that there are do so from the beginning.</summary>
    public virtual bool IsInitialized { get; set; } = true;

    public virtual void InitializeSubscribers() { }

    public abstract void LogEvent(string eventName, Parameters parameters);

    // Around each event, for a service that has more to do then.
    public virtual void PreLogEvent(string eventName, Parameters parameters) { }
    public virtual void PostLogEvent(string eventName, Parameters parameters) { }

    /// <summary>Something that only this service knows, by its name there.</summary>
    public virtual void LogCustom(string methodName, Parameters? parameters) { }

    public virtual void SetUserId(string userId) { }

    public virtual void LogTransaction(string transactionType, string transactionId, string requestId,
        IReadOnlyList<TransactionItem>? SpentProds, IReadOnlyList<TransactionItem>? RecvdProds, Parameters parameters) { }

    public override string ToString() => $"[IAnalyticsProvider: ProviderName={ProviderName}, IsInitialized={IsInitialized}]";
}
