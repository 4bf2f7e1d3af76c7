using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>
/// How long one action of the player still takes: a building, a heal, a research. It knows the start and the length, and works the rest
/// out when asked, with the help of the clan and speed-ups taken off. Times are in milliseconds.
/// </summary>
public sealed class TQTimer
{
    /// <summary>Speed-ups were used on this action.</summary>
    public Action<List<UserItemUsageProto>>? OnSpeedUp;

    /// <summary>Called once, when the time left is first seen to be so short that finishing is free.</summary>
    public Action? OnBecameFree;

    /// <summary>Called before the squad is asked for help, for an owner who has something to tell the server first.</summary>
    public Action? OnAskForHelp;

    /// <summary>For the owner, who calls them.</summary>
    public Action? OnGemSpeedup, OnComplete;

    /// <summary>What the player paid to finish at once.</summary>
    public int gemsUsed;

    public GameActionType timerType;

    public TQTimer(GameActionType type, string? userDataUuid, int staticDataId, long startTime, long length)
    {
        (timerType, UserDataUuid, this.staticDataId) = (type, userDataUuid, staticDataId);
        Set(startTime, length);
    }

    /// <summary>An action that starts now.</summary>
    public TQTimer(GameActionType type, string? userDataUuid, int staticDataId, long length)
        : this(type, userDataUuid, staticDataId, TQUtil.timeNowMillis, length) { }

    public long startTime { get; private set; }
    public long length { get; private set; }
    public long speedUpTime { get; private set; }

    /// <summary>The player's record that the action belongs to: the building, the Zindle, the research.</summary>
    public string? UserDataUuid { get; private set; }
    public int staticDataId { get; private set; }

    /// <summary>Timers that are sped up together with this one.</summary>
    public List<TQTimer> childTimers { get; } = [];
    public List<UserItemUsageProto> speedUpItems { get; private set; } = [];

    /// <summary>Negative once the action has ended. Tells the owner when finishing has become free.</summary>
    public long timeLeft
    {
        get
        {
            var left = timeLeftWithoutCallback;
            if (OnBecameFree is { } tell && IsFreeWith(left))
            {
                // Cleared first: whoever is told may ask for the time left again, or wait for the next time.
                OnBecameFree = null;
                tell();
            }
            return left;
        }
    }

    public long timeLeftWithoutCallback => finishTime - TQUtil.timeNowMillis;
    public long finishTime => startTime + length - helpTime - speedUpTime;
    public bool done => timeLeft <= 0;

    /// <summary>From 0 to 1, and on when the action is past its end.</summary>
    public float progress => length == 0 ? 1 : 1 - (float)timeLeft / length;

    public bool canBeFree => timerType != GameActionType.RemoveObstacle;
    public bool isFree => IsFreeWith(timeLeft);
    public bool isFreeWithoutEventTrigger => IsFreeWith(timeLeftWithoutCallback);
    public int gemsNeededToComplete => TQMath.GemsForTime(timeLeft, canBeFree);

    /// <summary>Queues reckon with the help that they get themselves.</summary>
    public long helpTime => timerType is GameActionType.Heal or GameActionType.CreateBattleItem ? 0 : amountPerHelp * helpCount;
    public int helpCount => Math.Max(0, TQClanManager.clanHelpUtil?.GetNumClanHelpsForType(timerType, UserDataUuid) ?? 0);

    /// <summary>The player's squad could help, and has not been asked yet. Nobody is asked for what can be finished for nothing.</summary>
    public bool CanAskForHelp => timerType is not (GameActionType.RemoveObstacle or GameActionType.CombineMonster)
        && TQBuildingManager.currClanHouse is { MaxHelpersPerSolicitation: > 0 }
        && TQClanManager.instance is { isInClan: true } squad && !squad.HelpAlreadyRequested(timerType, UserDataUuid) && !isFreeWithoutEventTrigger;

    /// <summary>Asks the squad, if it can be asked. Whoever shows a button for it goes by <see cref="CanAskForHelp"/>, which holds again when the server refuses.</summary>
    public void AskForHelp()
    {
        if (!CanAskForHelp) return;
        OnAskForHelp?.Invoke();
        TQClanManager.instance!.DoSolicitClanHelp(timerType, staticDataId, UserDataUuid!, TQBuildingManager.currClanHouse!.MaxHelpersPerSolicitation);
    }

    /// <summary>Some action has ended: items and requests for help that were for it go.</summary>
    public static void ForgetEnded()
    {
        TQItemManager.instance?.CleanUpRougueSpeedUps();
        TQClanManager.instance?.CleanupRogueClanHelps();
    }

    /// <summary>Counts the items that were used on it before.</summary>
    public void AddUsedItems() => AddSpeedUp(TQItemManager.instance?.GetSpeedupTimeForUserDataUUID(timerType, UserDataUuid!, startTime) ?? 0);

    /// <summary>What one help takes off: a share of the whole length, or some minutes where that is more.</summary>
    public long amountPerHelp => TQWhiteboard.constants is { } constants ? Timing.PerHelp(constants, timerType, length) : 0;

    /// <summary>It goes faster from now on, and always has. The items that were used on it still count.</summary>
    public void SetLength(long length) => this.length = length;

    public void Set(long startTime, long length, string userDataUuid)
    {
        Set(startTime, length);
        UserDataUuid = userDataUuid;
    }

    public void Set(long startTime, long length)
    {
        (this.startTime, this.length, speedUpTime) = (startTime, length, 0);
        speedUpItems = [];
    }

    public void SetUserDataUuid(string userDataUuid) => UserDataUuid = userDataUuid;

    public void SetStaticDataId(int staticDataId) => this.staticDataId = staticDataId;

    public void AlterStartTime(long startTime) => this.startTime = startTime;

    public void AddSpeedUp(long milliseconds)
    {
        foreach (var child in childTimers) child.AddSpeedUp(milliseconds);
        speedUpTime += milliseconds;
    }

    public void AddSpeedUp(UserItemUsageProto usage)
    {
        if (TQDataManager.instance.Get<ItemProto>(usage.ItemId) is { ItemType: ItemType.SpeedUp } item)
            AddSpeedUp(TQUtil.MinToMilliseconds(item.Amount));
    }

    public void AddSpeedUps(List<UserItemUsageProto> usages)
    {
        speedUpItems.AddRange(usages);
        foreach (var usage in usages) AddSpeedUp(usage);
        OnSpeedUp?.Invoke(usages);
    }

    public void AddChildTimer(TQTimer child)
    {
        if (!childTimers.Exists(other => other.UserDataUuid == child.UserDataUuid)) childTimers.Add(child);
    }

    /// <summary>Lets go of its owner and its children. It still answers.</summary>
    public void Release()
    {
        OnBecameFree = OnGemSpeedup = null;
        foreach (var child in childTimers) child.Release();
        childTimers.Clear();
    }

    bool IsFreeWith(long left) => canBeFree && left < TQUtil.MinToMilliseconds(TQWhiteboard.constants!.MaxMinutesForFreeSpeedUp);
}
