using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("feeding Zindles to one another")]
public sealed class TQEnhancementManager : Component
{
    public static TQEnhancementManager? instance;

    public readonly List<PZMonster> feeders = [];
    public UserEnhancementProto? currEnhancement;

    /// <summary>The Zindle that is being enhanced.</summary>
    public PZMonster? enhancementMonster => currEnhancement?.BaseMonster is { } item ? TQMonsterManager.instance?.GetMonsterByMonsterUUID(item.UserMonsterUuid) : null;

    public bool hasEnhancement => currEnhancement?.BaseMonster is { UserMonsterUuid: not "" };

    public TQBuilding? currLabBuilding => TQBuildingManager.enhanceLabs.FirstOrDefault();

    public LabProto? currLab => currLabBuilding?.userStructProto is { IsComplete: false }
        ? currLabBuilding.combinedProto?.predecessor?.lab
        : currLabBuilding?.combinedProto?.lab;

    public void Init(UserEnhancementProto? enhancement) => currEnhancement = enhancement;

    protected override void OnCreate() => instance = this;
}
