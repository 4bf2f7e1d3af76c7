using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>
/// Those who are healed in one hospital, one after another. Whenever something changes, it first notes how far everybody is and then plans
/// anew.
/// </summary>
public sealed class HospitalQueue(string hospital)
{
    /// <summary>In their order; the first one is being healed.</summary>
    public readonly List<UserMonsterHealingItem> healingItems = [];

    bool wasEmptied;

    /// <summary>When the last of them will be well.</summary>
    public TQDate? queueEndTime { get; internal set; }

    /// <summary>The uuid of the player's record of the building.</summary>
    public string userHospitalStuctUuid { get; } = hospital;

    public TQBuilding? myHospital => TQBuildingManager.instance?.GetBuildingWithUUID(userHospitalStuctUuid);

    /// <summary>The level at which it heals: during an upgrade still the old one.</summary>
    public HospitalProto? level => myHospital?.userStructProto is { } record ? TQWhiteboard.records.WorkingLevel(record)?.Kind as HospitalProto : null;

    /// <summary>Who is being healed.</summary>
    public PZMonster? goon => healingItems.Count == 0 ? null : healingItems[0].userMonster;

    /// <summary>Milliseconds until all are well; -1 when nobody is here.</summary>
    public long timeLeft => queueEndTime?.timeIntervalSinceNow ?? (wasEmptied ? 0 : -1);

    public int queueSize => level is { } working ? Healing.Places(TQWhiteboard.records, working) : 0;

    public bool isAlreadyinQueue(string uuid) => healingItems.Exists(item => item.userMonsterUuid == uuid);

    /// <summary>Notes how far they are, from one place on.</summary>
    /// <param name="withDate">As if this moment had come already.</param>
    public void saveHealthProgressFromIndex(int index, TQDate? withDate = null)
    {
        if (index < 0 || myHospital is null) return;
        var (now, simulator) = (new TQDate(), Simulator());
        simulator.simulateUntillDate(withDate ?? now);
        for (var i = index; i < healingItems.Count; i++)
        {
            var item = healingItems[i];
            item.elapsedTime += (withDate ?? now).timeIntervalSinceDate(item.queueTime ?? now) / 1000f;
            (item.healthProgress, item.queueTime) = (simulator.healingItems[i].healthProgress, now);
        }
    }

    /// <summary>Foretells when each of them will be well.</summary>
    public void readjustAllMonsterHealingProtos()
    {
        if (myHospital is null) return;
        var simulator = Simulator();
        simulator.simulate();
        (queueEndTime, wasEmptied) = (null, false);
        for (var i = 0; i < healingItems.Count; i++)
        {
            var (item, plan) = (healingItems[i], simulator.healingItems[i]);
            (item.timeDistribution, item.startDate, item.endTime) = (plan.timeDistribution, plan.startDate, plan.endTime);
            item.userMonster?.healingItem = item;
            if (queueEndTime is null || item.endTime?.CompareTo(queueEndTime) > 0) queueEndTime = item.endTime;
        }
        TQActionManager.Goon.OnHealQueueChanged?.Invoke();
    }

    public void addUserMonsterHealingItemToEndOfQueue(UserMonsterHealingItem item)
    {
        saveHealthProgressFromIndex(healingItems.Count - 1);
        var last = healingItems.LastOrDefault();
        (item.priority, item.queueTime, item.elapsedTime) = (last is null ? 1 : last.priority + 1, new TQDate(), last?.elapsedTime ?? 0);
        healingItems.Add(item);
        readjustAllMonsterHealingProtos();
    }

    public void removeUserMonsterHealingItem(UserMonsterHealingItem item)
    {
        saveHealthProgressFromIndex(healingItems.IndexOf(item));
        healingItems.Remove(item);
        item.userMonster?.healingItem = null;
        readjustAllMonsterHealingProtos();
        wasEmptied = queueEndTime is null;
    }

    /// <summary>Takes those of a start-up's records that lie here.</summary>
    public void addAllMonsterHealingProtos(IEnumerable<UserMonsterHealingProto> records)
    {
        healingItems.Clear();
        healingItems.AddRange(records.Where(record => record.UserHospitalStructUuid == userHospitalStuctUuid).Select(UserMonsterHealingItem.userMonsterHealingItemWithProto)
            .OrderBy(item => item.priority));
        TQNewHospitalManager.instance?.reloadHealQueueSnapshot();
        readjustAllMonsterHealingProtos();
    }

    public List<UserMonsterHealingItem> getHealingItemsSnapshot() => healingItems.ConvertAll(item => UserMonsterHealingItem.userMonsterHealingItemWithProto(item.convertToProto()));

    HospitalQueueSimulator Simulator() => new HospitalQueueSimulator().initWithHospitals([myHospital!], healingItems);
}
