namespace Brindlecove;

/// <summary>Foretells when queued Zindles will be healed.</summary>
[Pending("the simulation: no Zindle ever gets an end time")]
public sealed class HospitalQueueSimulator
{
    public readonly List<HospitalSim> hospitals = [];
    public readonly List<HealingItemSim> healingItems = [];

    public HospitalQueueSimulator initWithHospitals(List<TQBuilding>? buildings, List<UserMonsterHealingItem> items)
    {
        healingItems.AddRange(items.Select(_ => new HealingItemSim()));
        return this;
    }

    public void simulate() { }
}

[Pending("set-up from a building")]
public sealed class HospitalSim
{
    public float secsToFullHealMultiplier;
    public string userStructUuid = "";
}

[Pending("all but the end")]
public sealed class HealingItemSim
{
    public TQDate? endTime;
}

[Pending("all but who waits since when")]
public sealed class UserMonsterHealingItem
{
    public string userMonsterUuid = "";
    public TQDate? queueTime, endTime;
    public int priority;
    public float currentPercentage;
}
