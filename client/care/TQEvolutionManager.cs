using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// Lets two Zindles of a kind and a professor become one of the next form. This part knows who could, and what runs; the other one does it.
/// </summary>
public sealed partial class TQEvolutionManager : Component, IUpdate
{
    const long ReloadAfter = 10_000;

    public static TQEvolutionManager? instance;

    readonly List<TQEvoItem> readyList = [], notReadyList = [];
    long lastReloadTime;
    TQTimer? timer;

    /// <summary>What the player is looking at: being prepared, or running already.</summary>
    public UserMonsterEvolutionProto? tempEvolution;

    /// <summary>What runs.</summary>
    public UserMonsterEvolutionProto? currEvolution { get; private set; }

    public bool hasEvolution => tempEvolution is { UserMonsterUuids.Count: > 0 };

    /// <summary>All that is needed has been prepared.</summary>
    public bool ready => tempEvolution is { UserMonsterUuids.Count: > 1, CatalystUserMonsterUuid: not "" };

    public bool isEvolving => currEvolution is { UserMonsterUuids.Count: > 1, CatalystUserMonsterUuid: not "", StartTime: > 0 };

    public PZMonster? tempEvoMonster => Owned(tempEvolution, 0);
    public PZMonster? tempBuddy => Owned(tempEvolution, 1);
    public PZMonster? evolvingMonster => Owned(currEvolution, 0);
    public int oilCost => tempEvoMonster is { } zindle ? Evolving.Price(zindle.monster) : 0;

    /// <summary>Who comes of the running one.</summary>
    public MonsterProto? resultMonster => evolvingMonster is { } zindle ? Evolving.Next(TQDataManager.instance, zindle.monster) : null;

    public string userMonsterUUID1 => currEvolution?.UserMonsterUuids.FirstOrDefault() ?? "";
    public string userMonsterUUID2 => currEvolution?.UserMonsterUuids.ElementAtOrDefault(1) ?? "";
    public string catalystMonsterUUID => currEvolution?.CatalystUserMonsterUuid ?? "";

    /// <summary>Of the running one.</summary>
    public TQTimer? evoTimer
    {
        get
        {
            if (timer is not null || !isEvolving || evolvingMonster is not { } zindle) return timer;
            timer = new TQTimer(GameActionType.Evolve, zindle.monsterUUID, zindle.monster.MonsterId, currEvolution!.StartTime, Evolving.Milliseconds(zindle.monster))
            {
                OnGemSpeedup = FinishWithGemsFromTimer, OnBecameFree = OnBecameFree,
            };
            timer.AddUsedItems();
            return timer;
        }
    }

    public long timeLeftMillis => evoTimer?.timeLeft ?? 0;

    public long TimeLeft() => timeLeftMillis;

    public bool IsMonsterEvolving(string uuid) => isEvolving && (currEvolution!.UserMonsterUuids.Contains(uuid) || currEvolution.CatalystUserMonsterUuid == uuid);

    // Who could

    public IReadOnlyList<TQEvoItem> ReadyToEvolve => readyList;

    /// <summary>Pairs that still lack something.</summary>
    public IReadOnlyList<TQEvoItem> NotReadyToEvolve => notReadyList;

    public TQEvoItem? GetEvoItem(string uuid) => notReadyList.Find(pair => pair.GetMainMonster.monsterUUID == uuid) ?? readyList.Find(pair => pair.GetMainMonster.monsterUUID == uuid);

    /// <summary>The level of the evolution chamber that this kind needs.</summary>
    public int EvoChamberLevelToEvolveMonster(int monsterId) => TQDataManager.instance.Get<MonsterProto>(monsterId) is { } kind ? Evolving.ChamberLevel(TQDataManager.instance, kind) : 0;

    /// <summary>Pairs all that are free, the strongest with the weakest of its kind.</summary>
    /// <param name="throttled">Not if it was done a moment ago.</param>
    public void ReloadMonsterEvoData(bool throttled)
    {
        if (throttled && TQUtil.timeNowMillis - lastReloadTime < ReloadAfter) return;
        lastReloadTime = TQUtil.timeNowMillis;
        readyList.Clear();
        notReadyList.Clear();
        var free = TQMonsterManager.instance?.userMonsters.FindAll(static zindle => zindle.isAvailable) ?? [];
        foreach (var kind in free.Where(static zindle => zindle.monster.EvolutionMonsterId > 0).GroupBy(static zindle => zindle.monster.MonsterId))
        {
            var zindles = kind.Order().ToList();
            for (var (i, j) = (0, zindles.Count - 1); i <= j; i++, j--)
            {
                var (first, partner) = (zindles[i], i < j ? zindles[j] : null);
                var pair = new TQEvoItem(first, partner, partner is null ? null : Professor(first, partner));
                (pair.isReadyForEvolution ? readyList : notReadyList).Add(pair);
            }
        }
    }

    /// <summary>The weakest that is free, if there are enough.</summary>
    static PZMonster? Professor(PZMonster first, PZMonster? partner) => !Evolving.HasProfessors(TQWhiteboard.records, first.monster) ? null
        : TQMonsterManager.instance!.userMonsters
            .Where(zindle => zindle.monster.MonsterId == first.monster.EvolutionCatalystMonsterId && zindle.isAvailable && zindle != first && zindle != partner).Max();

    public void Init(UserMonsterEvolutionProto? evolution)
    {
        StopRoutines();
        (currEvolution, tempEvolution, timer, isStarting, isCompleting, lastReloadTime) = (evolution, null, null, false, false, 0);
        readyList.Clear();
        notReadyList.Clear();
    }

    protected override void OnCreate() => instance = this;

    static PZMonster? Owned(UserMonsterEvolutionProto? evolution, int index) =>
        evolution?.UserMonsterUuids.Count > index ? TQMonsterManager.instance?.GetMonsterByMonsterUUID(evolution.UserMonsterUuids[index]) : null;

    void OnBecameFree()
    {
        var minutes = TQWhiteboard.constants!.MaxMinutesForFreeSpeedUp;
        if (timer is { timeLeftWithoutCallback: >= 0 } && timer.length > TQUtil.MinToMilliseconds(minutes))
            TQActionManager.Popup.DisplayPurpleError?.Invoke($"Your current Evolution is below {minutes} minutes. Free speedup available!");
    }
}
