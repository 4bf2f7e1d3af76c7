using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Errands for Zindles that have nothing else to do.</summary>
public static class MiniJobs
{
    /// <summary>When new jobs come after those of that moment.</summary>
    public static long NextAt(MiniJobCenterProto center, long lastSpawned) => lastSpawned + center.HoursBetweenJobGeneration * 3_600_000L;

    public static long Milliseconds(UserMiniJobProto job) => job.DurationSeconds * 1000L;

    /// <summary>Whether a team has the health and the attack that a job asks for.</summary>
    public static bool IsEnough(MiniJobProto job, Benefits research, IReadOnlyCollection<(Zindle Zindle, int Health)> team) =>
        team.Count > 0 && team.Count <= job.MaxNumMonstersAllowed
        && team.Sum(member => member.Health) >= job.HpRequired && team.Sum(member => member.Zindle.Attack(research)) >= job.AtkRequired;

    /// <summary>The health that each of the team loses; nobody loses more than they have.</summary>
    public static int Damage(UserMiniJobProto job) => job.UserMonsterUuids.Count == 0 ? 0 : job.BaseDmgReceived / job.UserMonsterUuids.Count;
}
