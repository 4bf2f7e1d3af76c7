/*
 * Decides which events may go to which service, from settings read through BaseConfig.
 * AnalyticsManager.Init creates a provider for each active setting whose type it knows, and
 * LogEvent then asks the three static checks here, all of which must agree before an event is
 * handed over. Each check finds its setting by the service's name.
 */
using Talcor.Core;
using Document = System.Collections.Generic.Dictionary<string, object?>;

namespace Talcor.Analytics;

/// <summary>Which services receive events, and which events each of them: the file "analytics".</summary>
public sealed class AnalyticsSettingsManager : BaseConfig<AnalyticsSettingsManager, AnalyticsSetting>
{
    public override string ResourceName => "analytics";
    public override string RootKey => "analytics";

    /// <summary>
    /// A service without a setting is not active. That stops its events, since the other two checks
    /// let them pass when there is no setting.
    /// </summary>
    public static bool IsProviderActive(string providerType) => Setting(providerType) is { IsActive: true };

    /// <summary>
    /// LogEvent asks for this as well as for IsEventIncluded, so an event on both lists is held
    /// back.
    /// </summary>
    public static bool IsEventExcluded(string providerType, string eventname) => Setting(providerType)?.ExcludeEvents.Contains(eventname) ?? false;

    /// <summary>A group that is not there holds nothing back.</summary>
    public static bool IsEventIncluded(string providerType, string eventname, string grpId = "0") =>
        Setting(providerType)?.GroupList.Find(group => group.Id == grpId)?.IncludeEvents.Contains(eventname) ?? true;

    protected override AnalyticsSetting ItemConverter(Document doc) => new(doc);

    /// <summary>
    /// The first setting with this exact name counts; a second one for the same service is not
    /// looked at.
    /// </summary>
    static AnalyticsSetting? Setting(string providerType) => Instance.Items?.Find(setting => setting.ProviderType == providerType);
}

/// <summary>What one service receives.</summary>
public sealed class AnalyticsSetting(Document doc) : BaseModel(doc)
{
    /// <summary>
    /// Both lists are built from the document when first asked for and then kept, as LogEvent
    /// consults them for each event.
    /// </summary>
    List<string>? excludeEvents;
    List<AnalyticsGroup>? groupList;

    public string? ProviderType => GetString("prov");
    public bool IsActive => Get<bool>("isact");
    public List<string> ExcludeEvents => excludeEvents ??= GetStringList("excl");
    public List<AnalyticsGroup> GroupList => groupList ??= GetModelListFromArray("grp", static group => new AnalyticsGroup(group)) ?? [];
}

/// <summary>The only events that a service receives.</summary>
public sealed class AnalyticsGroup(Document doc) : BaseModel(doc)
{
    List<string>? includeEvents;

    /// <summary>
    /// Once the group is there, an event missing from this list is held back, so an empty list
    /// stops them all.
    /// </summary>
    public List<string> IncludeEvents => includeEvents ??= GetStringList("incl");
}
