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

    /// <summary>All have been fed; the player may collect the result.</summary>
    public bool finished => false;

    /// <summary>The player was asked once whether to give a Zindle away for good.</summary>
    public bool FirstEnhanceComplete { get => Preferences.GetInt("firstenhancecomplete") == 1; set => Preferences.Set("firstenhancecomplete", value ? 1 : 0); }

    public bool IsCurrentMonsterMax => enhancementMonster is { } zindle && zindle.level >= zindle.monster.MaxLevel;

    public bool IsInFeederList(PZMonster zindle) => feeders.Exists(feeder => feeder.monsterUUID == zindle.monsterUUID);

    public QueueAddStatus CheckInQueueStatus(PZMonster zindle) => QueueAddStatus.NONE;

    public bool AddMonster(PZMonster zindle) => false;

    public void RemoveMonster(PZMonster zindle) { }

    public void Init(UserEnhancementProto? enhancement) => currEnhancement = enhancement;

    protected override void OnCreate() => instance = this;
}
