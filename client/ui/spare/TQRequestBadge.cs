using Engine;

namespace Brindlecove;

/// <summary>Counts on its badge the friends who ask for help with their residences.</summary>
public sealed class TQRequestBadge : Component
{
    protected override void Listen() => Hear(ref TQActionManager.UI.OnRequestsAcceptOrReject, Count);

    protected override void OnEnable() => Count();

    void Count() => Node.Get<TQBadge>()?.notifications = TQRequestManager.instance?.fbUnacceptedRequestsFromFriends.Count ?? 0;
}
