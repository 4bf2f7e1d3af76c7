using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>
/// One Zindle as the client sees it, whoever owns it: its kind, the record that says which one it is, and what battles change.
/// The other parts hold its growth, its state and its requests.
/// </summary>
public sealed partial class PZMonster : IComparable
{
    const int ElementCount = 6;

    readonly bool complete;
    float speedCache;
    bool isSpeedOverrride;
    List<UserResearchProto>? opponentResearch;

    /// <summary>One of the player's own, or another player's as its full record shows it.</summary>
    public PZMonster(FullUserMonsterProto record)
    {
        monster = KindOf(record.MonsterId);
        offensiveSkill = Skill(record.OffensiveSkillId);
        defensiveSkill = Skill(record.DefensiveSkillId);
        userMonster = SetupWithUser(record);
    }

    /// <summary>One of an opponent's team.</summary>
    public PZMonster(MinimumUserMonsterProto record)
    {
        monster = KindOf(record.MonsterId);
        pvpMonster = record;
        level = record.MonsterLvl;
        currHP = maxHP;
        SetAttackDamagesForLevel();
        defensiveSkill = Skill(monster.BaseDefensiveSkillId);
    }

    /// <summary>An enemy of the campaign.</summary>
    public PZMonster(TaskStageMonsterProto record)
    {
        monster = KindOf(record.MonsterId);
        taskMonster = record;
        level = record.Level;
        SetupWithTask();
        defensiveSkill = Skill(record.DefensiveSkillId);
    }

    /// <summary>One that nobody owns, for previews and tutorials.</summary>
    public PZMonster(MonsterProto definition, int level, bool isComplete)
    {
        (monster, this.level, complete) = (definition, level, isComplete);
        currHP = maxHP;
        SetAttackDamagesForLevel();
        offensiveSkill = Skill(definition.BaseOffensiveSkillId);
        defensiveSkill = Skill(definition.BaseDefensiveSkillId);
    }

    /// <summary>A saved copy, in full health.</summary>
    public PZMonster(UserMonsterSnapshotProto snapshot) : this(new FullUserMonsterProto
    {
        UserMonsterUuid = snapshot.MonsterForUserUuid,
        MonsterId = snapshot.MonsterId,
        CurrentExp = snapshot.CurrentExp,
        CurrentLvl = snapshot.CurrentLvl,
        OffensiveSkillId = snapshot.OffensiveSkillId,
        DefensiveSkillId = snapshot.DefensiveSkillId,
        IsComplete = true,
    }) => currHP = TQWhiteboard.calculateMaxHealthForMonster(this);

    public MonsterProto monster;

    /// <summary>The player's record of it. This Zindle has a copy of its own, and replaces it when level or team change.</summary>
    public FullUserMonsterProto? userMonster;
    public TaskStageMonsterProto? taskMonster;
    public MinimumUserMonsterProto? pvpMonster;

    /// <summary>Its place in the queue of the hospital.</summary>
    public UserMonsterHealingItem? healingItem;

    /// <summary>Its place in the running enhancement.</summary>
    public UserEnhancementItemProto? enhancement;
    public TQTimer? Timer;
    public SkillProto? offensiveSkill, defensiveSkill;

    /// <summary>Attack by element, in the elements' order.</summary>
    public readonly float[] attackDamages = new float[ElementCount];
    public int teamCost, currHP, level;

    /// <summary>Lent by a squad mate for one battle.</summary>
    public bool isDonatedMonster;

    public string monsterUUID => userMonster?.UserMonsterUuid ?? "";
    public bool isComplete => userMonster?.IsComplete ?? complete;
    public int numPieces => userMonster?.NumPieces ?? 0;
    public int teamSlot => userMonster?.TeamSlotNum ?? 0;
    public int currentXp => userMonster?.CurrentExp ?? 0;
    public string teamIcon => TQMonsterManager.elementIconDict.GetValueOrDefault(monster.MonsterElement, "rockteam");

    /// <summary>Locked against being sold or fed to others.</summary>
    public bool restricted
    {
        get => userMonster is { IsRestrictd: true };
        set
        {
            if (userMonster is null) return;
            userMonster.IsRestrictd = value;
            if (value) TQMonsterManager.instance?.RestrictMonster(monsterUUID);
            else TQMonsterManager.instance?.UnrestrictMonster(monsterUUID);
            TQActionManager.Goon.OnMonsterListChanged?.Invoke();
        }
    }

    public bool isProtected => restricted;

    /// <summary>In a battle with another player a Zindle fights with its own player's research; none for all others.</summary>
    public List<UserResearchProto>? forcedResearchList =>
        pvpMonster is null ? null : opponentResearch ??= [.. TQWhiteboard.loadedPvPUser?.UserResearch ?? []];

    public void UpdateUserMonster(FullUserMonsterProto record) => userMonster = SetupWithUser(record);

    /// <summary>After a research: attacks depend on it.</summary>
    public void RefreshStats()
    {
        if (userMonster is not null) SetAttackDamagesForLevel();
    }

    /// <summary>The order of the roster: whole ones before those in pieces, strong before weak.</summary>
    public int CompareTo(object? other)
    {
        if (other is not PZMonster that) return -1;
        if (isComplete != that.isComplete) return isComplete ? -1 : 1;
        if (isComplete)
            return FirstDifference(
                that.totalStrength.CompareTo(totalStrength), that.currHP.CompareTo(currHP), that.monster.Quality.CompareTo(monster.Quality),
                monster.MonsterId.CompareTo(that.monster.MonsterId), that.currentXp.CompareTo(currentXp));
        if (isCombining != that.isCombining) return isCombining ? -1 : 1;
        // By their ends: the clock goes on while a list is being sorted.
        return isCombining ? (Timer?.finishTime ?? 0).CompareTo(that.Timer?.finishTime ?? 0) : PiecesMissing.CompareTo(that.PiecesMissing);
    }

    int PiecesMissing => monster.NumPuzzlePieces - numPieces;

    static int FirstDifference(params ReadOnlySpan<int> differences)
    {
        foreach (var difference in differences)
            if (difference != 0) return difference;
        return 0;
    }

    static MonsterProto KindOf(int monsterId) =>
        TQDataManager.instance.Get<MonsterProto>(monsterId) ?? throw new KeyNotFoundException($"There is no kind of Zindle {monsterId}");

    static SkillProto? Skill(int id) => id < 1 ? null : TQDataManager.instance.Get<SkillProto>(id);

    FullUserMonsterProto SetupWithUser(FullUserMonsterProto record)
    {
        userMonster = record.Clone();
        level = userMonster.CurrentLvl = record.CurrentLvl <= monster.MaxLevel ? record.CurrentLvl : 1;
        teamCost = CostAtLevel(level);
        currHP = Math.Min(record.CurrentHealth, maxHP);
        SetAttackDamagesForLevel();
        return userMonster;
    }

    void SetupWithTask()
    {
        currHP = MaxHPAtLevel(level);
        SetAttackDamagesForLevel();
    }
}
