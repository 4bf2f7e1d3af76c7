using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Zindles that have no time: they are healed, fed or eaten, evolving, or on a mini job. Nobody sells, feeds, heals or sends them elsewhere.</summary>
public static class Busy
{
    public static bool Is(string zindle, IEnumerable<UserMonsterHealingProto> healing, UserEnhancementProto? enhancement, UserMonsterEvolutionProto? evolution,
        IEnumerable<UserMiniJobProto> jobs) =>
        healing.Any(patient => patient.UserMonsterUuid == zindle)
        || enhancement is not null && (enhancement.BaseMonster?.UserMonsterUuid == zindle || enhancement.Feeders.Any(feeder => feeder.UserMonsterUuid == zindle))
        || evolution is not null && (evolution.CatalystUserMonsterUuid == zindle || evolution.UserMonsterUuids.Contains(zindle))
        || jobs.Any(job => job.UserMonsterUuids.Contains(zindle));
}
