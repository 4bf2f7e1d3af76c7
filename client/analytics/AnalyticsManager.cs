using Brindlecove;
using Engine;

namespace Talcor.Analytics;

[Pending("statistics")]
public sealed class AnalyticsManager : Component
{
    public static AnalyticsManager? Instance;

    /// <summary>Whose events these are from now on.</summary>
    public void SetUserId(string id) { }

    protected override void OnCreate() => Instance = this;
}
