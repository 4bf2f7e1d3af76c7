using Engine;

namespace Brindlecove;

[Pending("more places in the residences, from friends or for gems")]
public sealed class TQResidenceManager : Component
{
    public static TQResidenceManager? instance;

    /// <summary>The finished residences by the uuid of their records; the town files them here.</summary>
    public readonly Dictionary<string, TQBuilding> residences = [];

    /// <summary>A residence stands: invites that friends have accepted may have waited for it.</summary>
    public void CheckBuilding(string uuid) { }

    protected override void OnCreate() => instance = this;
}
