using Engine;

namespace Brindlecove;

/// <summary>Makes the managers that outlive every scene and every reload, once.</summary>
public sealed class TQGameInitializer : Component
{
    protected override void OnCreate()
    {
        _ = UiRoot.Instance;
        var root = Game.Root;
        root.GetOrAdd<TQHelpShiftHelper>();
        root.GetOrAdd<TQAnalyticsManager>();
        root.GetOrAdd<TQPoolManager>();
        root.GetOrAdd<TQFacebookManager>();
        root.GetOrAdd<TQNotificationManager>();
        root.GetOrAdd<TQSolvaneManager>();
        root.GetOrAdd<TQAdNetworkManager>();
    }
}
