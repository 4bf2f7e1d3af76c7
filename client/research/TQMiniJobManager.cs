/*
 * Answers for the mini jobs while there are none: no monster counts as busy, and start-up data and
 * refresh requests change nothing.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("mini jobs")]
public sealed class TQMiniJobManager : Component
{
    public static TQMiniJobManager? instance;

    public TQBuilding? jobCenter;

    public bool IsMonsterBusy(string uuid) => false;

    public void Init(StartupResponseProto response) { }

    /// <summary>Brings other jobs for an item.</summary>
    public void DoRefreshMinijob(ItemProto item, Action? OnComplete) { }

    /// <summary>
    /// The component created last takes the place of an earlier one.
    /// </summary>
    protected override void OnCreate() => instance = this;
}
