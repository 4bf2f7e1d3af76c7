using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>One Zindle as the client sees it.</summary>
[Pending("all but what the shared formulas ask for")]
public sealed class PZMonster
{
    readonly bool complete;

    /// <summary>One of the player's own.</summary>
    public PZMonster(FullUserMonsterProto record)
    {
        userMonster = record;
        monster = TQDataManager.instance.Get<MonsterProto>(record.MonsterId)!;
        level = record.CurrentLvl;
        teamCost = (int)MathF.Floor(monster.LvlInfo[0].TeamCost
            + (monster.LvlInfo[^1].TeamCost - monster.LvlInfo[0].TeamCost) * TQMath.Reached(level, monster.MaxLevel));
        currHP = Math.Min(record.CurrentHealth, TQWhiteboard.calculateMaxHealthForMonster(this));
    }

    /// <summary>One that nobody owns.</summary>
    public PZMonster(MonsterProto definition, int level, bool isComplete)
    {
        (monster, this.level, complete) = (definition, level, isComplete);
        currHP = TQMath.MaxHPAtLevel(definition, level);
    }

    public MonsterProto monster;
    public FullUserMonsterProto? userMonster;
    public int level, currHP, teamCost;

    public string monsterUUID => userMonster?.UserMonsterUuid ?? "";
    public bool isComplete => userMonster?.IsComplete ?? complete;

    public int feederXP => (int)MathF.Round((monster.LvlInfo[^1].FeederExp - monster.LvlInfo[0].FeederExp)
        * TQMath.Reached(level, monster.MaxLevel) + monster.LvlInfo[0].FeederExp);

    [Pending("an opponent's research")]
    public List<UserResearchProto>? forcedResearchList => null;

    [Pending("healing, enhancing, evolving and mini jobs")]
    public bool isAvailable => isComplete;
}
