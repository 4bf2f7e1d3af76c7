using Com.Sorvik.Proto;
using Engine;
using Keys = Brindlecove.StringConstants.StoredSettingKeys;

namespace Brindlecove;

/// <summary>
/// Feeds Zindles to another one, which grows by it. The player picks who is fed and who is eaten; the laboratory takes its time for each of
/// them, and in the end the player collects the result. The other part does all that.
/// </summary>
public sealed partial class TQEnhancementManager : Component, IUpdate
{
    public static TQEnhancementManager? instance;

    /// <summary>Who is eaten: those of the running enhancement, the last one first, or those that are picked so far.</summary>
    public readonly List<PZMonster> feeders = [];

    /// <summary>What runs, or waits to be collected. It is replaced when it changes.</summary>
    public UserEnhancementProto? currEnhancement;

    TQTimer? timer;

    /// <summary>Who is to be fed next.</summary>
    public PZMonster? tempEnhancementMonster { get; private set; }

    public bool hasEnhancement => currEnhancement?.BaseMonster is { UserMonsterUuid: not "" };

    /// <summary>All have been fed; the player may collect the result.</summary>
    public bool finished => hasEnhancement && currEnhancement!.BaseMonster.EnhancingComplete;

    /// <summary>Who is fed, or is to be.</summary>
    public PZMonster? enhancementMonster => hasEnhancement ? TQMonsterManager.instance?.GetMonsterByMonsterUUID(currEnhancement!.BaseMonster.UserMonsterUuid) : tempEnhancementMonster;

    public bool IsCurrentMonsterMax => tempEnhancementMonster is { } zindle && zindle.level >= zindle.monster.MaxLevel;

    public TQBuilding? currLabBuilding => TQBuildingManager.enhanceLabs.FirstOrDefault();

    /// <summary>The level at which the laboratory works.</summary>
    public LabProto? currLab => currLabBuilding?.userStructProto is { IsComplete: false }
        ? currLabBuilding.combinedProto?.predecessor?.lab
        : currLabBuilding?.combinedProto?.lab;

    public int maxQueueSize => currLab?.QueueSize ?? 0;

    /// <summary>The player was asked once whether to give a Zindle away for good.</summary>
    public bool FirstEnhanceComplete { get => Preferences.GetInt(Keys.FIRST_ENHANCE_COMPLETE) == 1; set => Preferences.Set(Keys.FIRST_ENHANCE_COMPLETE, value ? 1 : 0); }

    // Time

    /// <summary>How long those that are picked would take.</summary>
    public long potentialTime => feeders.Count * (enhancementMonster is { } zindle ? TQMath.TimeToEnhanceMonster(zindle, null) : 0);

    public long startTime => hasEnhancement ? currEnhancement!.Feeders.Select(feeder => feeder.ExpectedStartTimeMillis).DefaultIfEmpty(TQUtil.timeNowMillis).Min() : TQUtil.timeNowMillis;

    public long timeLeft => enhanceQueueTimer?.timeLeft ?? -1;

    public long TimeLeft() => timeLeft;

    /// <summary>Until all have been fed; none without an enhancement.</summary>
    public TQTimer? enhanceQueueTimer
    {
        get
        {
            if (timer is not null || !hasEnhancement || enhancementMonster is not { } zindle) return timer;
            timer = new TQTimer(GameActionType.EnhanceTime, zindle.monsterUUID, zindle.monster.MonsterId, startTime, potentialTime)
            {
                OnSpeedUp = _ => RefreshQueueTimers(), OnGemSpeedup = DoCompleteEnhancementWithGems, OnBecameFree = OnBecameFree,
            };
            timer.AddUsedItems();
            return timer;
        }
    }

    // Picking

    public void SetEnhancementMonster(PZMonster zindle)
    {
        tempEnhancementMonster = zindle;
        feeders.Clear();
    }

    public QueueAddStatus CheckInQueueStatus(PZMonster zindle) =>
        hasEnhancement && currEnhancement!.Feeders.Any(feeder => feeder.UserMonsterUuid == zindle.monsterUUID) ? QueueAddStatus.IN_QUEUE_NOT_AVAILABLE
        : IsInFeederList(zindle) ? QueueAddStatus.ALREADY_IN_QUEUE
        : feeders.Count < maxQueueSize ? QueueAddStatus.SUCCESS : QueueAddStatus.QUEUE_FULL;

    public bool IsInFeederList(PZMonster zindle) => feeders.Exists(feeder => feeder.monsterUUID == zindle.monsterUUID);

    /// <summary>False when the laboratory is full, or when those that are picked bring the Zindle to its top already.</summary>
    public bool AddMonster(PZMonster zindle)
    {
        if (hasEnhancement || feeders.Count >= maxQueueSize || enhancementMonster is not { } fed || fed.LevelWithFeeders(feeders) >= fed.monster.MaxLevel) return false;
        feeders.Add(zindle);
        TQActionManager.Goon.OnEnhanceQueueChanged?.Invoke();
        return true;
    }

    public void RemoveMonster(PZMonster zindle)
    {
        if (!hasEnhancement && feeders.Remove(zindle)) TQActionManager.Goon.OnEnhanceQueueChanged?.Invoke();
    }

    /// <summary>The page is left: who was picked is free again.</summary>
    public void ClearTemp()
    {
        tempEnhancementMonster = null;
        if (hasEnhancement || feeders.Count == 0) return;
        feeders.Clear();
        TQActionManager.Goon.OnEnhanceQueueChanged?.Invoke();
    }

    public void Init(UserEnhancementProto? enhancement)
    {
        StopRoutines();
        (currEnhancement, timer, tempEnhancementMonster, isStarting, isCompleting, isCollecting) = (enhancement, null, null, false, false, false);
        feeders.Clear();
        if (hasEnhancement) TakeFeeders();
    }

    protected override void OnCreate() => instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Clan.OnMyHelpsChanged, OnHelp);
        Hear(ref TQActionManager.Research.OnResearchComplete, OnResearchComplete);
    }

    // The feeders of the record, the last one first, and the time of each.
    void TakeFeeders()
    {
        feeders.Clear();
        foreach (var record in currEnhancement!.Feeders.OrderByDescending(feeder => feeder.ExpectedStartTimeMillis))
        {
            if (TQMonsterManager.instance?.GetMonsterByMonsterUUID(record.UserMonsterUuid) is not { } feeder) continue;
            feeder.enhancement = record;
            feeders.Add(feeder);
        }
        if (!finished) RefreshQueueTimers();
    }

    void RefreshQueueTimers()
    {
        if (enhanceQueueTimer is not { } queue || enhancementMonster is not { } fed) return;
        var saved = queue.speedUpTime + queue.helpTime;
        foreach (var feeder in feeders) feeder.SetTimer(GameActionType.EnhanceTime, feeder.enhancement!.ExpectedStartTimeMillis - saved, TQMath.TimeToEnhanceMonster(fed, null));
    }

    void OnHelp()
    {
        if (hasEnhancement && !finished) RefreshQueueTimers();
    }

    // They may chew faster now.
    void OnResearchComplete(ResearchProto research)
    {
        if (!hasEnhancement || finished) return;
        enhanceQueueTimer?.SetLength(potentialTime);
        RefreshQueueTimers();
    }

    void OnBecameFree()
    {
        var minutes = TQWhiteboard.constants!.MaxMinutesForFreeSpeedUp;
        if (timer is { timeLeftWithoutCallback: >= 0 } && timer.length > TQUtil.MinToMilliseconds(minutes))
            TQActionManager.Popup.DisplayPurpleError?.Invoke($"Your current Enhancement is below {minutes} minutes. Free speedup available!");
    }
}
