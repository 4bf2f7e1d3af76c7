/*
 * Works out what a Zindle is busy with by asking the enhancement, evolution and mini job managers,
 * its place in the hospital's queue and its own record anew each time. The flags are combined into
 * isAvailable, monsterStatus and statusString. Combining, healing and enhancing share the one
 * Timer, so setting it replaces whatever ran before. The last methods build what the server is
 * told of its price and health.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

// What a Zindle is busy with, and for how long.
public sealed partial class PZMonster
{
    /// <summary>
    /// All pieces are there but the record is not yet complete: 4 of 4 pieces count as combining, 3
    /// of 4 do not.
    /// </summary>
    public bool isCombining => !isComplete && numPieces >= monster.NumPuzzlePieces;
    public bool isHealing => healingItem is { priority: > 0 };

    /// <summary>
    /// Compared by UUID, so another object for the same Zindle counts as well. Those without a
    /// record have an empty UUID and are ruled out first.
    /// </summary>
    public bool isEnhancing => TQEnhancementManager.instance is { hasEnhancement: true } manager
        && userMonster is not null && manager.enhancementMonster?.monsterUUID == monsterUUID;

    public bool isSacrificing => TQEnhancementManager.instance is { hasEnhancement: true } manager && manager.feeders.Contains(this);

    public bool isEvolving => userMonster is not null && TQEvolutionManager.instance?.IsMonsterEvolving(monsterUUID) == true;

    public bool isOnAMiniJob => userMonster is not null && TQMiniJobManager.instance?.IsMonsterBusy(monsterUUID) == true;

    public bool isAvailable => isComplete && !isHealing && !isEnhancing && !isSacrificing && !isOnAMiniJob && !isEvolving;

    /// <summary>
    /// The first match wins, so the order is a ranking: a hurt Zindle on a mini job shows
    /// ON_MINI_JOB, and INJURED appears only when it is otherwise idle. Without a player's record
    /// it is never INCOMPLETE or COMBINING.
    /// </summary>
    public MonsterStatus monsterStatus =>
        userMonster is { IsComplete: false } ? numPieces < monster.NumPuzzlePieces ? MonsterStatus.INCOMPLETE : MonsterStatus.COMBINING
        : isEnhancing ? MonsterStatus.ENHANCING
        : isSacrificing ? MonsterStatus.SACRIFICING
        : isEvolving ? MonsterStatus.EVOLVING
        : isHealing ? MonsterStatus.HEALING
        : isOnAMiniJob ? MonsterStatus.ON_MINI_JOB
        : currHP < maxHP ? MonsterStatus.INJURED : MonsterStatus.HEALTHY;

    /// <summary>
    /// Ranks differently from monsterStatus, with healing first. An empty text means whole, idle
    /// and not locked.
    /// </summary>
    public string statusString =>
        isHealing ? "Healing"
        : isEnhancing || isSacrificing ? "Enhancing"
        : isEvolving ? "Evolving"
        : isOnAMiniJob ? "Mini Job"
        : isComplete ? restricted ? "Locked" : ""
        : isCombining ? "Combining"
        : $"Pieces: {numPieces}/{monster.NumPuzzlePieces}";

    // Timers

    public void SetTimer(GameActionType actionType, long startTime, long length)
    {
        // A length of 0 asks for the combining time to be worked out here, less the speedups
        // already used since the start: 3,600,000 ms less 600,000 leaves 3,000,000. For other
        // actions 0 stays 0.
        if (actionType == GameActionType.CombineMonster && length == 0)
            length = Combining.Milliseconds(monster)
                - (TQItemManager.instance?.GetSpeedupTimeForUserDataUUID(actionType, monsterUUID, startTime) ?? 0);
        Timer = new TQTimer(actionType, monsterUUID, monster.MonsterId, startTime, length);
        if (actionType == GameActionType.CombineMonster) Timer.OnGemSpeedup = SpeedUpCombine;
    }

    /// <summary>
    /// Reads whichever timer is set, so it tells the combining time only while the Zindle is
    /// combining.
    /// </summary>
    public long combineTimeLeft => Timer?.timeLeft ?? 0;
    public int combineFinishGems => TQMath.GemsForTime(combineTimeLeft, false);

    public void SpeedUpCombine() => TQMonsterManager.instance?.SpeedUpCombine(this);

    public long startEnhanceTime => isSacrificing ? Timer?.startTime ?? 0 : 0;
    public long enhanceTimeLeft => isSacrificing ? Timer?.timeLeft ?? 0 : 0;

    // Healing

    public long healStartTime => healingItem?.startDate?.timeIntervalSince1970 ?? TQUtil.timeNowMillis;
    public float healProgressPercentage => healingItem?.currentPercentage ?? 0;
    public long healTimeLeftMillis => healingItem?.endTime?.timeIntervalSinceNow ?? 0;
    public int healCost => TQWhiteboard.calculateCostToHealMonster(this);

    /// <summary>Until it is well. It counts from so long ago that it shows how far the Zindle is.</summary>
    public void SetHealingTimer()
    {
        var (now, left) = (TQUtil.timeNowMillis, healTimeLeftMillis);
        // Finds the time already spent from the time left and the share done. With 30,000 ms left
        // at 0.25, 30,000 * 0.25 / 0.75 = 10,000 are gone, so the timer is 40,000 long and a
        // quarter through. The floor of 0.01 avoids dividing by zero when the share reaches 1.
        var gone = (long)(left * healProgressPercentage / Math.Max(0.01f, 1 - healProgressPercentage));
        Timer = new TQTimer(GameActionType.Heal, monsterUUID, monster.MonsterId, now - gone, gone + left);
    }

    public void RemoveHealingTimer() => Timer = null;

    // What the server is told

    public MinimumUserMonsterSellProto GetSellProto() => new() { UserMonsterUuid = monsterUUID, CashAmount = sellValue };

    public UserMonsterCurrentHealthProto GetCurrentHealthProto() => new() { UserMonsterUuid = monsterUUID, CurrentHealth = currHP };

    public void SendUpdateHealthRequest()
    {
        // Enemies, opponents and previews have no record on the server to update.
        if (userMonster is null) return;
        UWSNetworkManager.Instance.SendRequest(
            new UpdateMonsterHealthRequestProto { Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, Umchp = { GetCurrentHealthProto() } },
            EventProtocolRequest.CUpdateMonsterHealthEvent, DealWithHealthResponse);
    }

    static void DealWithHealthResponse(string tag)
    {
        // A missing response is logged like a failed one. Either way currHP keeps its value here.
        var response = UWSNetworkManager.Instance.GetResponse<UpdateMonsterHealthResponseProto>(tag);
        if (response?.Status != ResponseStatus.Success) TQUtil.LogError($"UPDATE HEALTH PROBLEM : {response?.Status}");
    }
}
