using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Both sides gather points for their skills from broken gems of their elements.
public sealed partial class PZCombatManager
{
    int _playerSkillPoints, _enemySkillPoints;

    /// <summary>A side gains nothing while its skill runs.</summary>
    public bool b_CanUpdatePlayerSkillPoints = true, b_CanUpdateEnemySkillPoints = true;

    public int playerSkillPoints
    {
        get => _playerSkillPoints;
        set { if (b_CanUpdatePlayerSkillPoints) _playerSkillPoints = value; }
    }

    public int enemySkillPoints
    {
        get => _enemySkillPoints;
        set { if (b_CanUpdateEnemySkillPoints) _enemySkillPoints = value; }
    }

    /// <summary>The skill with which the player's Zindle attacks, and the one with which the enemy defends itself.</summary>
    public SkillProto? playerOffSkill => Forced(PZSkillManagerNew.Instance?.forcePlayerSkill) ?? activePlayer?.monster?.offensiveSkill;
    public SkillProto? enemyDefSkill => Forced(PZSkillManagerNew.Instance?.forceEnemySkill) ?? activeEnemy?.monster?.defensiveSkill;

    public bool playerSkillReady => playerOffSkill is { SkillId: > 0 } skill && playerSkillPoints >= skill.OrbCost;

    /// <summary>The enemy is after cakes, and bursts when it strikes.</summary>
    public bool enemyViziRer => activeEnemy?.monster is not null && enemyDefSkill?.Type == SkillType.CakeDrop;

    public void AddPlayerSkillPoint(int points)
    {
        if (playerOffSkill is not { SkillId: > 0, ActivationType: not SkillActivationType.Passive }) return;
        playerSkillPoints += points;
        playerSkillIndicator?.SetPoints(playerSkillPoints);
    }

    public void AddEnemySkillPoint(int points)
    {
        if (enemyDefSkill is not { SkillId: > 0 } skill || skill is { ActivationType: SkillActivationType.Passive, Type: not SkillType.Poison }) return;
        enemySkillPoints += points;
        enemySkillIndicator?.SetPoints(enemySkillPoints);
    }

    /// <summary>A skill starts, or is over and begins to gather anew. Its points are spent, also by who may not gain any.</summary>
    public void TogglePlayerSkillLock(bool locked)
    {
        Lock(playerSkillIndicator, locked);
        _playerSkillPoints = 0;
        b_CanUpdatePlayerSkillPoints = !locked;
    }

    public void ToggleEnemySkillLock(bool locked)
    {
        Lock(enemySkillIndicator, locked);
        _enemySkillPoints = 0;
        b_CanUpdateEnemySkillPoints = !locked;
    }

    static void Lock(PZSkillIndicator? meter, bool locked)
    {
        meter?.LockIndicator(locked ? 1 : 0);
        if (!locked) meter?.SetPoints(0);
    }

    static SkillProto? Forced(int? id) => id > 0 ? TQDataManager.instance.Get<SkillProto>(id.Value) : null;
}
