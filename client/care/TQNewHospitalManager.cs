using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The queues of all hospitals. The game changes them at once and then tells the server, each change in one request together with its price.
/// The other parts hold the requests, and what happens as time goes by.
/// </summary>
public sealed partial class TQNewHospitalManager : Component, IUpdate
{
    /// <summary>The mission after which the game points at the hospital.</summary>
    const int FirstHurtTask = 4;

    public static TQNewHospitalManager? instance;

    /// <summary>The queue that the screen shows.</summary>
    public static int currentHospitalIndex;

    /// <summary>Of all hospitals that stand.</summary>
    public List<HospitalQueue> hospitalQueues = [];

    /// <summary>What the start-up says, until the town stands.</summary>
    List<UserMonsterHealingProto> healingMonsters = [];

    public HospitalQueue? currentHospitalQueue => currentHospitalIndex < hospitalQueues.Count ? hospitalQueues[currentHospitalIndex] : null;

    public List<UserMonsterHealingItem> allMonsterHealingItems => [.. hospitalQueues.SelectMany(queue => queue.healingItems)];

    public void Init(StartupResponseProto response)
    {
        StopRoutines();
        (hospitalQueues, healingMonsters, healingMonstersItemSnapshot, currentHospitalIndex) = ([], [.. response.MonstersHealing], [], 0);
        healingTimers.Clear();
    }

    /// <summary>A hospital gets its queue as soon as its first level stands.</summary>
    public void AssignHospital(TQBuilding building)
    {
        if (building.userStructProto is { } record && TQWhiteboard.records.WorkingLevel(record) is not null) building.hospital = GetHospitalQueueForStruct(building.structUUID);
    }

    /// <summary>The building is gone.</summary>
    public void RemoveHospital(TQBuilding building)
    {
        hospitalQueues.RemoveAll(queue => queue.userHospitalStuctUuid == building.structUUID);
        currentHospitalIndex = Math.Clamp(currentHospitalIndex, 0, Math.Max(0, hospitalQueues.Count - 1));
    }

    public HospitalQueue GetHospitalQueueForStruct(string hospital)
    {
        var queue = hospitalQueues.Find(queue => queue.userHospitalStuctUuid == hospital);
        if (queue is null) hospitalQueues.Add(queue = new HospitalQueue(hospital));
        return queue;
    }

    public HospitalQueue? GetHospitalQueueForMonster(string uuid) => hospitalQueues.Find(queue => queue.isAlreadyinQueue(uuid));

    public HospitalQueue? NextHospital() => Turn(1);

    public HospitalQueue? PreviousHospital() => Turn(-1);

    /// <summary>Puts a Zindle at the end of a queue. Its price has been taken already.</summary>
    public bool addMonster(string uuid, string hospital, int cash, int gems)
    {
        if (TQMonsterManager.instance?.GetMonsterByMonsterUUID(uuid) is not { } zindle || zindle.currHP >= TQWhiteboard.calculateMaxHealthForMonster(zindle))
        {
            TQUtil.LogWarning("This monster is already at full health");
            return false;
        }
        var item = new UserMonsterHealingItem { userMonsterUuid = uuid, userHospitalStructUuid = hospital, userUuid = TQWhiteboard.localMup?.UserUuid ?? "", isAsking = true };
        var queue = GetHospitalQueueForStruct(hospital);
        queue.addUserMonsterHealingItemToEndOfQueue(item);
        beginHealingTimer(queue);
        SetHealQueueDirtyWithCoinChange(-cash, gems, hasAgreed => AnswerNew(queue, item, hasAgreed));
        TQActionManager.Goon.OnHealQueueChanged?.Invoke();
        return true;
    }

    /// <summary>Takes one out again. What it has paid comes back, as far as there is room for it.</summary>
    public bool removeMonsterFromQueue(PZMonster zindle)
    {
        if (allMonsterHealingItems.Find(item => item.userMonsterUuid == zindle.monsterUUID) is not { } item || !removeMonsterFromQueue(item)) return false;
        TQAnalyticsManager.instance?.LogZindleHealCancel(zindle.monster.DisplayName, zindle.level, zindle.monster.EvolutionLevel, zindle.monster.Quality, item.totalSeconds);
        return true;
    }

    public bool removeMonsterFromQueue(UserMonsterHealingItem item)
    {
        var queue = GetHospitalQueueForStruct(item.userHospitalStructUuid);
        if (!queue.healingItems.Contains(item))
        {
            TQUtil.LogWarning("This item is not in the healing queue");
            return false;
        }
        // The server has not said yet that it lies there.
        if (item.isAsking) return false;
        var price = item.userMonster?.healCost ?? 0;
        var refund = price - TQResourceManager.instance!.GetOverFlow(ResourceType.Cash, price);
        Leave(queue, item);
        SetHealQueueDirtyWithCoinChange(refund, 0, ReconnectIfRefused);
        TQTimer.ForgetEnded();
        return true;
    }

    protected override void OnCreate() => instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Loading.OnBuildingsLoaded, BeginTimers);
        Hear(ref TQActionManager.Scene.OnCity, CityLoaded);
        Hear(ref TQActionManager.Building.OnBuildingUpgradeComplete, PlanAnew);
        Hear(ref TQActionManager.Clan.OnMyHelpsChanged, OnHelp);
        Hear(ref TQActionManager.Research.OnResearchComplete, OnResearchComplete);
    }

    void Leave(HospitalQueue queue, UserMonsterHealingItem item)
    {
        queue.removeUserMonsterHealingItem(item);
        item.userMonster?.RemoveHealingTimer();
        beginHealingTimer(queue);
        TQActionManager.Goon.OnHealQueueChanged?.Invoke();
    }

    HospitalQueue? Turn(int way)
    {
        if (hospitalQueues.Count > 0) currentHospitalIndex = (currentHospitalIndex + way + hospitalQueues.Count) % hospitalQueues.Count;
        return currentHospitalQueue;
    }

    // Back from the first mission that hurts, or with nobody left who can fight, the game points at the way to heal.
    void CityLoaded()
    {
        if (TQTutorialManager.IsOn) return;
        if (TQWhiteboard.loadedDungeon is { TaskId: FirstHurtTask } || IsTeamDown) After(1, PointAtHospital);
    }

    static bool IsTeamDown => !TQUtil.HasFighter && Array.Exists(TQMonsterManager.instance!.userTeam, static member => member is { monster.MonsterId: > 0, currHP: < 1, isHealing: false });

    void PointAtHospital()
    {
        if (!TQTutorialManager.IsOn && hospitalQueues.FirstOrDefault()?.myHospital is { } building) TQBuildingManager.PointAt(building);
    }
}
