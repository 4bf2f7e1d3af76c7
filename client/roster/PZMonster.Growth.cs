using Com.Sorvik.Proto;

namespace Brindlecove;

// What a Zindle can do at its level, and what experience makes of it.
public sealed partial class PZMonster
{
    static readonly MonsterLevelInfoProto noLevels = new();

    /// <summary>Its kind at its level, for the rules.</summary>
    public Zindle growth => new(monster, level);

    public MonsterLevelInfoProto baseLevelInfo => monster.LvlInfo.Count == 0 ? noLevels : monster.LvlInfo[0];
    public MonsterLevelInfoProto maxLevelInfo => monster.LvlInfo.Count == 0 ? noLevels : monster.LvlInfo[^1];

    public int maxHP => userMonster is not null || pvpMonster is not null ? TQWhiteboard.calculateMaxHealthForMonster(this)
        : taskMonster is not null ? MaxHPAtLevel(taskMonster.Level)
        : TQMath.MaxHPAtLevel(monster, level);

    /// <summary>Once battle has set it, it stays what it was set to.</summary>
    public float speed
    {
        get
        {
            if (isSpeedOverrride) return speedCache;
            return speedCache = userMonster is not null || pvpMonster is not null ? TQWhiteboard.calculateSpeedForMonster(this) : SpeedAtLevel(level);
        }
        set => (speedCache, isSpeedOverrride) = (value, true);
    }

    public int fireDamage => DamageOf(Element.Fire);
    public int earthDamage => DamageOf(Element.Earth);
    public int waterDamage => DamageOf(Element.Water);
    public int lightDamage => DamageOf(Element.Light);
    public int nightDamage => DamageOf(Element.Dark);
    public int rockDamage => DamageOf(Element.Rock);
    public float totalDamage => fireDamage + earthDamage + waterDamage + lightDamage + nightDamage + rockDamage;
    public int totalStrength => TQWhiteboard.calculateStrengthForMonster(this);

    public int MaxHPAtLevel(int level) => new Zindle(monster, level).EnemyHealth;

    public int CostAtLevel(int level) => new Zindle(monster, level).TeamCost;

    /// <summary>All levels below the highest are equally fast.</summary>
    public float SpeedAtLevel(int level) => TQMath.SpeedAtLevel(monster, level);

    public int StrengthAtLevel(int level)
    {
        if (monster.LvlInfo.Count == 0) return 1;
        var reached = maxLevelInfo.Lvl == 1 ? 0 : (level - 1.0) / (maxLevelInfo.Lvl - 1);
        return (int)(Math.Pow(reached, maxLevelInfo.StrengthExponent) * (maxLevelInfo.Strength - baseLevelInfo.Strength) + baseLevelInfo.Strength);
    }

    /// <summary>That of its own level, which is the only one that anybody asks for.</summary>
    public float TotalAttackAtLevel(int level) => monster.LvlInfo.Count == 0 ? ElementCount : totalDamage;

    // Experience

    public int feederXP => growth.FeederExperience;

    /// <summary>What it gives to the Zindle that is being enhanced.</summary>
    public int enhanceXP => restricted ? 0 : EnhancedZindle is { } zindle ? TQWhiteboard.calculateExperienceIncrease(zindle, this) : feederXP;

    public int enhanceCost => TQWhiteboard.calculateOilCostForNewMonsterWithEnhancement(this, null);

    public long enhanceTime => EnhancedZindle is { } zindle ? TQMath.TimeToEnhanceMonster(zindle, null) : 0;

    static PZMonster? EnhancedZindle => TQEnhancementManager.instance?.enhancementMonster is { monster.MonsterId: not 0 } zindle ? zindle : null;

    public float LevelForMonster(float exp) => Math.Min(monster.MaxLevel, TQWhiteboard.calculateLevelForMonster(monster.MonsterId, exp));

    public int ExpWithFeeders(IEnumerable<PZMonster> feeders) => currentXp + feeders.Sum(feeder => feeder.enhanceXP);

    public float LevelWithFeeders(IEnumerable<PZMonster> feeders) => LevelForMonster(ExpWithFeeders(feeders));

    public int XpRequiredForLevel(int level) => TQWhiteboard.calculateExperienceRequiredForMonster(monster.MonsterId, level);

    /// <summary>The levels that so much more experience brings.</summary>
    public float PercentageOfAddedLevelup(int added, bool checkFeeders)
    {
        var before = currentXp + (checkFeeders ? TQEnhancementManager.instance?.feeders.Sum(feeder => feeder.enhanceXP) ?? 0 : 0);
        return LevelForMonster(before + added) - LevelForMonster(before);
    }

    /// <summary>What it will be once it has eaten all of these.</summary>
    public UserMonsterCurrentExpProto GetExpProtoWithMonsters(IEnumerable<UserEnhancementItemProto> feederItems)
    {
        var experience = currentXp + feederItems.Select(item => TQMonsterManager.instance?.GetMonsterByMonsterUUID(item.UserMonsterUuid)).OfType<PZMonster>()
            .Sum(feeder => TQWhiteboard.calculateExperienceIncrease(this, feeder));
        var (grown, health) = Feeding.After(TQWhiteboard.records, growth, currHP, experience);
        return new() { UserMonsterUuid = monsterUUID, ExpectedExperience = experience, ExpectedLevel = grown, ExpectedHp = health };
    }

    // Worth

    public int sellValue => restricted ? 0 : isComplete ? growth.SellPrice : growth.SellPriceOf(numPieces);

    /// <summary>One hit of an enemy, for all the moves that the player has between its turns.</summary>
    public int GetEnemyRandomDamage(int playerTurns)
    {
        var most = taskMonster?.DmgMultiplier ?? 1;
        var least = 0.6f * most;
        return (int)MathF.Round(totalDamage * (least + (most - least) * Engine.Chance.Next()) * playerTurns);
    }

    // An attack is asked for with every broken gem, so the six are kept.
    void SetAttackDamagesForLevel()
    {
        for (var i = 0; i < ElementCount; i++) attackDamages[i] = monster.LvlInfo.Count == 0 ? 1 : DamageOf((Element)(i + 1));
    }

    int DamageOf(Element element) => TQWhiteboard.calculateElementalDamageForMonster(this, element);
}
