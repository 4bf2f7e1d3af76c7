using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>Foretells when queued Zindles will be healed.</summary>
public sealed class HospitalQueueSimulator
{
    public readonly List<HospitalSim> hospitals = [];
    public readonly List<HealingItemSim> healingItems = [];

    public HospitalQueueSimulator initWithHospitals(List<TQBuilding>? buildings, List<UserMonsterHealingItem> items)
    {
        hospitals.Clear();
        healingItems.Clear();
        hospitals.AddRange(buildings?.Select(building => new HospitalSim(building)) ?? []);
        healingItems.AddRange(items.Select(item => new HealingItemSim(item)));
        return this;
    }

    /// <summary>To the last of them.</summary>
    public void simulate() => simulateUntillDate(null);

    public void simulateUntillDate(TQDate? date) => HealingPlan.Run([.. healingItems.Select(item => item.patient)],
        [.. hospitals.Select(hospital => hospital.secsToFullHealMultiplier)], date?.timeIntervalSince1970);
}

public sealed class HospitalSim
{
    public float secsToFullHealMultiplier;
    public string userStructUuid = "";

    public HospitalSim() { }

    /// <summary>While it is upgraded a hospital heals as before.</summary>
    public HospitalSim(TQBuilding building) => (secsToFullHealMultiplier, userStructUuid) =
        (building.userStructProto is { } record && TQWhiteboard.records.WorkingLevel(record)?.Kind is HospitalProto hospital ? hospital.SecsToFullyHealMultiplier : 0, building.structUUID);
}

/// <summary>One Zindle of the queue, and what becomes of it.</summary>
public sealed class HealingItemSim(UserMonsterHealingItem item)
{
    internal readonly Patient patient = item.ToPatient();

    public string userMonsterUuid => patient.Zindle;
    public float healthProgress => patient.Healed;

    /// <summary>Pairs of seconds and health: the stretches that it lies in a hospital.</summary>
    public List<float> timeDistribution => [.. patient.Stretches.SelectMany(stretch => new[] { stretch.Seconds, stretch.Health })];

    public TQDate startDate => patient.Start is { } start ? TQDate.DateWithTimeIntervalSince1970(start) : new TQDate();
    public TQDate? endTime => patient.End is { } end ? TQDate.DateWithTimeIntervalSince1970(end) : null;
}
