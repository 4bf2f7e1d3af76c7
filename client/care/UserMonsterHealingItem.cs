using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>One Zindle in the queue of a hospital: how far it was at a moment, and what the queue has planned for it since.</summary>
public sealed class UserMonsterHealingItem
{
    public string userMonsterUuid = "", userUuid = "", userHospitalStructUuid = "";

    /// <summary>When <see cref="healthProgress"/> was noted.</summary>
    public TQDate? queueTime;

    /// <summary>Its healing as the queue has planned it.</summary>
    public TQDate? startDate, endTime;

    /// <summary>Health that it had got by then.</summary>
    public float healthProgress;

    /// <summary>Seconds from the day it came until then.</summary>
    public float elapsedTime;

    /// <summary>Its place in the queue, from 1 on; 0 for one whose healing was ended early.</summary>
    public int priority;

    /// <summary>Pairs of seconds and health: the stretches that are planned.</summary>
    public List<float> timeDistribution = [];

    /// <summary>The server has not agreed yet that it lies here.</summary>
    public bool isAsking;

    public float totalSeconds => Sum(0);

    public PZMonster? userMonster => TQMonsterManager.instance?.GetMonsterByMonsterUUID(userMonsterUuid);

    /// <summary>How much of what it missed has been healed, from 0 to 1.</summary>
    public float currentPercentage
    {
        get
        {
            if (endTime is null || userMonster is not { } zindle) return 0;
            var planned = Sum(1);
            var missing = TQTutorialManager.IsOn ? planned + healthProgress : TQWhiteboard.calculateMaxHealthForMonster(zindle) - zindle.currHP;
            if (planned <= 0 || missing <= 0) return 1;
            var (before, time) = (Math.Max(0, missing - planned) / missing, Math.Max(0, totalSeconds - endTime.timeIntervalSinceNow / 1000f));
            var healed = before;
            for (var i = 0; i + 1 < timeDistribution.Count; i += 2)
            {
                var (seconds, share) = (timeDistribution[i], (1 - before) * timeDistribution[i + 1] / planned);
                if (time <= seconds) return healed + (seconds > 0 ? share * time / seconds : 0);
                time -= seconds;
                healed += share;
            }
            return healed;
        }
    }

    public static UserMonsterHealingItem userMonsterHealingItemWithProto(UserMonsterHealingProto record) => new()
    {
        userUuid = record.UserUuid, userMonsterUuid = record.UserMonsterUuid, userHospitalStructUuid = record.UserHospitalStructUuid,
        queueTime = record.QueuedTimeMillis == 0 ? null : TQDate.DateWithTimeIntervalSince1970(record.QueuedTimeMillis),
        healthProgress = record.HealthProgress, priority = record.Priority, elapsedTime = record.ElapsedSeconds,
    };

    public UserMonsterHealingProto convertToProto() => new()
    {
        UserUuid = userUuid, UserMonsterUuid = userMonsterUuid, UserHospitalStructUuid = userHospitalStructUuid,
        QueuedTimeMillis = queueTime?.timeIntervalSince1970 ?? 0, HealthProgress = healthProgress, Priority = priority, ElapsedSeconds = elapsedTime,
    };

    internal Patient ToPatient() => userMonster is { } zindle
        ? Patient.Of(TQWhiteboard.records, zindle.growth, zindle.currHP, convertToProto())
        : new Patient(userMonsterUuid, missing: 0, seconds: 0, queueTime?.timeIntervalSince1970 ?? 0);

    // The cards ask in every frame.
    float Sum(int first)
    {
        var sum = 0f;
        for (var i = first; i < timeDistribution.Count; i += 2) sum += timeDistribution[i];
        return sum;
    }
}
