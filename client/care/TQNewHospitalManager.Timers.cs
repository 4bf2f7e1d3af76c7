using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// What happens as time goes by: Zindles get well, items and friends help, or the player does not want to wait.
public sealed partial class TQNewHospitalManager
{
    /// <summary>Until each hospital's whole queue is well, by the building.</summary>
    readonly Dictionary<string, TQTimer> healingTimers = [];

    public TQTimer? getHealQueueTimer(HospitalQueue queue) => healingTimers.GetValueOrDefault(queue.userHospitalStuctUuid);

    /// <summary>Nothing in the last minutes.</summary>
    public int gemsToFinishForHospitalQueue(HospitalQueue queue) => getHealQueueTimer(queue)?.gemsNeededToComplete ?? 0;

    /// <summary>The town stands: everybody goes on where they were.</summary>
    public void BeginTimers()
    {
        foreach (var hospital in healingMonsters.Select(record => record.UserHospitalStructUuid).Distinct()) GetHospitalQueueForStruct(hospital).addAllMonsterHealingProtos(healingMonsters);
        healingMonsters.Clear();
        foreach (var queue in hospitalQueues) beginHealingTimer(queue);
    }

    /// <summary>Sets a hospital's timer by what its queue has planned.</summary>
    public void beginHealingTimer(HospitalQueue queue)
    {
        var timer = getHealQueueTimer(queue);
        if (timer is not null && timer.UserDataUuid != queue.goon?.monsterUUID) TQAllRunningTimersList.Instance?.RemoveTimer(timer.UserDataUuid!);
        if (queue.goon is not { } first)
        {
            timer?.Release();
            healingTimers.Remove(queue.userHospitalStuctUuid);
        }
        else
        {
            first.SetHealingTimer();
            var (start, end) = (first.Timer!.startTime, queue.queueEndTime?.timeIntervalSince1970 ?? 0);
            if (timer is null) healingTimers.Add(queue.userHospitalStuctUuid, timer = new TQTimer(GameActionType.Heal, first.monsterUUID, first.monster.MonsterId, start, end - start));
            timer.Set(start, end - start, first.monsterUUID);
            timer.SetStaticDataId(first.monster.MonsterId);
            timer.OnSpeedUp = OnHealingSpeedUp;
        }
        TQActionManager.Hospital.OnHospitalTimersStarted?.Invoke();
    }

    /// <summary>Finishes the queue that a Zindle lies in: for nothing in the last minutes, else for items or gems.</summary>
    public void SpeedUpHealQueueForHospital(string uuid)
    {
        if (GetHospitalQueueForMonster(uuid) is { } queue) SpeedUp(queue);
    }

    public void SpeedUp(HospitalQueue queue)
    {
        if (getHealQueueTimer(queue) is not { } timer) return;
        if (timer.gemsNeededToComplete == 0) speedUpHealingQueue(queue, 0);
        else TQItemManager.instance?.Init(timer, PayInGems);

        void PayInGems()
        {
            var gems = gemsToFinishForHospitalQueue(queue);
            if (queue.healingItems.Count > 0 && (gems == 0 || TQResourceManager.instance!.Spend(ResourceType.Gems, gems))) speedUpHealingQueue(queue, gems);
        }
    }

    /// <summary>All of a queue are well at once. The gems have been taken already.</summary>
    public bool speedUpHealingQueue(HospitalQueue queue, int gems)
    {
        if (gems < 0) return false;
        var healed = SendHome(queue, queue.healingItems.Count);
        if (healed.Count == 0) return true;
        TellHealed(healed, gems, ReconnectIfRefused);
        Celebrate(healed);
        return true;
    }

    void IUpdate.Update()
    {
        for (var i = 0; i < hospitalQueues.Count; i++)
            if (hospitalQueues[i].healingItems is [{ endTime.timeIntervalSinceNow: <= 0, isAsking: false }, ..])
            {
                healingWaitTimeComplete();
                return;
            }
    }

    // One request and one banner for all who are well by now.
    void healingWaitTimeComplete()
    {
        var healed = hospitalQueues.SelectMany(queue => SendHome(queue, queue.healingItems.TakeWhile(item => item is { endTime.timeIntervalSinceNow: <= 0, isAsking: false }).Count())).ToList();
        TellHealed(healed, 0, ReconnectIfRefused);
        Celebrate(healed);
    }

    /// <summary>The first of a queue leave it in full health.</summary>
    List<PZMonster> SendHome(HospitalQueue queue, int count)
    {
        if (count == 0) return [];
        queue.saveHealthProgressFromIndex(0);
        var leaving = queue.healingItems.GetRange(0, count);
        queue.healingItems.RemoveRange(0, count);
        var healed = new List<PZMonster>();
        foreach (var item in leaving)
        {
            item.priority = 0;
            if (item.userMonster is not { } zindle) continue;
            zindle.currHP = TQWhiteboard.calculateMaxHealthForMonster(zindle);
            zindle.healingItem = null;
            zindle.RemoveHealingTimer();
            healed.Add(zindle);
            TQActionManager.Goon.OnMonsterFinishHeal?.Invoke(zindle);
        }
        queue.readjustAllMonsterHealingProtos();
        beginHealingTimer(queue);
        return healed;
    }

    static void Celebrate(List<PZMonster> healed)
    {
        TQAchievementManager.instance?.CheckMonstersHealed(healed.Count);
        TQActionManager.Goon.OnHealQueueChanged?.Invoke();
        if (healed.Count > 0) TQActionManager.Goon.OnMonsterListChanged?.Invoke();
        TQTimer.ForgetEnded();
        if (healed.Count > 0) TQActionManager.Popup.DisplayGreenError?.Invoke(healed is [var one] ? $"{one.monster.DisplayName} has finished healing!" : $"{healed.Count} Heroes have finished healing!");
    }

    // An item that was used on one of them moves the whole queue ahead.
    void OnHealingSpeedUp(List<UserItemUsageProto> usages)
    {
        foreach (var usage in usages)
        {
            if (GetHospitalQueueForMonster(usage.UserDataUuid) is not { } queue || TQDataManager.instance.Get<ItemProto>(usage.ItemId) is not { } item) continue;
            queue.saveHealthProgressFromIndex(0, TQDate.DateWithTimeIntervalSinceNow(TQUtil.MinToMilliseconds(item.Amount)));
            PlanAnew(queue);
        }
    }

    /// <summary>Notes how far everybody is: what the plans go by is about to change.</summary>
    public void NoteProgress()
    {
        foreach (var queue in hospitalQueues) queue.saveHealthProgressFromIndex(0);
    }

    void OnResearchComplete(ResearchProto research)
    {
        foreach (var queue in hospitalQueues) PlanAnew(queue);
    }

    // Its new level heals faster. How far they had come before was noted when the builders were done.
    void PlanAnew(TQBuilding building)
    {
        if (building.hospital is { } queue) PlanAnew(queue);
    }

    void PlanAnew(HospitalQueue queue)
    {
        queue.readjustAllMonsterHealingProtos();
        beginHealingTimer(queue);
    }

    // A friend has healed a part of somebody. Whoever waited until now has gained no time that is over already.
    void OnHelp()
    {
        foreach (var queue in hospitalQueues)
        {
            foreach (var item in queue.healingItems)
                if (item.startDate?.timeIntervalSinceNow > 0) item.queueTime = new TQDate();
            if (queue.healingItems.Count > 0) PlanAnew(queue);
        }
    }
}
