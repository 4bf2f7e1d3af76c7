using Brindlecove;
using Engine;
using Talcor.Analytics.Providers;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Talcor.Analytics;

/// <summary>
/// Turns what the game tells on the message broker into events, completes them with what is known of the player, and hands them to the
/// services that the settings let them through to. It sets itself up when it is first used.
/// </summary>
public static partial class AnalyticsManager
{
    const string FIRST_INSTALL_KEY = "IsFirstInstall";

    static Dictionary<string, IAnalyticsProvider>? _Providers;

    static AnalyticsManager()
    {
        EVENTS = Table();
        GameState.Resetting += static () => _Providers = null;
    }

    /// <summary>Whether events reach anybody.</summary>
    public static bool IsInitialized => Providers.Count > 0;

    public static bool IsFirstInstall => Preferences.GetInt(FIRST_INSTALL_KEY) == 0;

    public static IReadOnlyDictionary<string, IAnalyticsProvider> Providers
    {
        get
        {
            if (_Providers is null) Init();
            return _Providers!;
        }
    }

    public static void Init()
    {
        if (_Providers is not null) return;
        _Providers = [];
        foreach (var setting in AnalyticsSettingsManager.Instance.Items ?? [])
            if (setting.IsActive && Provider(setting.ProviderType) is { } provider) _Providers[provider.ProviderName] = provider;
        InitializeSubscribedEvents();
        if (_Providers.Count == 0) return;
        TQUtil.Log($"[AnalyticsManager] Providers Initialized : {_Providers.Count}");
        LogDefaultEvents();
    }

    /// <summary>Whose events these are from now on.</summary>
    public static void SetUserId(string userId)
    {
        foreach (var provider in Providers.Values) provider.SetUserId(userId);
    }

    public static void LogEvent(string eventName, Parameters? parameters = null)
    {
        if (EVENTS.TryGetValue(eventName, out var found)) LogEvent(found, parameters ?? []);
    }

    public static void LogEvent(Event evnt, Parameters parameters)
    {
        PopulateParameterValues(evnt, parameters);
        foreach (var name in evnt.Providers)
            if (Providers.TryGetValue(name, out var provider) && AnalyticsSettingsManager.IsProviderActive(name)
                && !AnalyticsSettingsManager.IsEventExcluded(name, evnt.Name) && AnalyticsSettingsManager.IsEventIncluded(name, evnt.Name))
                provider.LogEvent(evnt.Name, parameters);
    }

    /// <summary>What the player has spent, and what for; no settings hold it back.</summary>
    public static void LogTransaction(string transactionType, string transactionId, string requestId,
        IReadOnlyList<TransactionItem>? SpentProds, IReadOnlyList<TransactionItem>? RecvdProds, Parameters parameters)
    {
        foreach (var provider in Providers.Values)
        {
            PopulateParameterValues(EVENTS[nameof(EventSubscribeMessages.transaction)], parameters);
            provider.LogTransaction(transactionType, transactionId, requestId, SpentProds, RecvdProds, parameters);
        }
    }

    /// <summary>Adds what is known of the player. What the report says itself stays.</summary>
    public static void PopulateParameterValues(Event evnt, Parameters parameters)
    {
        foreach (var name in evnt.Parameters)
            if (!parameters.ContainsKey(name)) parameters.Add(name, GetParameterValue(name));
    }

    static IAnalyticsProvider? Provider(string? type) => type switch
    {
        ProviderTypes.DeltaDNA => new DeltaDNAProvider(),
        ProviderTypes.Amplitude => new AmplitudeProvider(),
        _ => null,
    };

    static void InitializeSubscribedEvents()
    {
        foreach (var (name, row) in EVENTS)
            MessageBroker.Subscribe(row.SubscribedMessage, (_, parameters) => LogEvent(name, Copy(parameters)));
    }

    // The report belongs to whoever sent it, who may send it again.
    static Parameters Copy(Parameters? parameters)
    {
        var copy = new Parameters();
        foreach (var (key, value) in parameters ?? [])
            if (key.Length > 0 && value is not null) copy.Add(key, value);
        return copy;
    }

    static void LogDefaultEvents()
    {
        if (IsFirstInstall)
        {
            MessageBroker.Publish(EventSubscribeMessages.newPlayer);
            Preferences.Set(FIRST_INSTALL_KEY, 1);
            TQAnalyticsManager.instance?.LogInstall();
        }
        MessageBroker.Publish(EventSubscribeMessages.clientDevice);
    }
}
