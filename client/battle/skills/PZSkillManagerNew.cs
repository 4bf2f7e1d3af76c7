using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The skills of a battle: both sides' skills, who acts on whom, and for how long. The battle tells it when something happens.</summary>
public sealed partial class PZSkillManagerNew : Component, IUpdate
{
    public static PZSkillManagerNew? Instance;

    /// <summary>The banners of the two sides.</summary>
    public PZSkillAnimator? playerSkillAnimator, enemySkillAnimator;

    /// <summary>The skills of the Zindles that fight now.</summary>
    public PZSkillController? playerController, enemyController;

    /// <summary>Uses this skill in place of the Zindle's own when it is 1 or more; to try skills.</summary>
    public int forcePlayerSkill, forceEnemySkill;

    /// <summary>The skills that work on a Zindle of the player, by the Zindle: its own, and those that an enemy used on it.</summary>
    public readonly OrderedDictionary<string, PZSkillController> buffsAppliedToPlayer = [], nerfsAppliedToPlayer = [];

    /// <summary>The enemy's own skills that run.</summary>
    public readonly List<PZSkillController> skillsAppliedToEnemy = [];

    /// <summary>The skill of every Zindle of the player that has fought in this battle.</summary>
    public readonly List<PZSkillController> allCurrentPlayerControllers = [];

    static PZCombatManager? Combat => PZCombatManager.instance;

    protected override void OnCreate() => Instance = this;

    void IUpdate.Update() => afflictions.Update(this);

    // Who fights

    /// <summary>With the skill of the enemy that has just come.</summary>
    public void InitEnemySkill(SkillProto? skillData)
    {
        enemyController = skillData is null ? null : MakeSkill(skillData.Type, SKillOwnerType.ENEMY);
        if (enemyController is null) return;
        Node.Add(enemyController);
        enemyController.Run(enemyController.InitSkill(skillData!, SKillOwnerType.ENEMY, Combat?.activeEnemy));
    }

    /// <summary>With the skill of the player's Zindle that fights now; one that fought before gets its old one back, and what runs goes on with the next enemy.</summary>
    public void InitPlayerSkill(SkillProto? skillData)
    {
        var uid = Combat?.activePlayer?.monster?.monsterUUID ?? "";
        if (skillData is not null && playerController?.ownerUUid == uid)
        {
            if (playerController.isActive) playerController.RestoreVisual();
            return;
        }
        playerController = skillData is null ? null : allCurrentPlayerControllers.Find(known => known.ownerUUid == uid);
        if (skillData is null || playerController is not null) return;
        playerController = MakeSkill(skillData.Type, SKillOwnerType.PLAYER);
        if (playerController is null) return;
        playerController.ownerUUid = uid;
        Node.Add(playerController);
        allCurrentPlayerControllers.Add(playerController);
        playerController.Run(playerController.InitSkill(skillData, SKillOwnerType.PLAYER, Combat?.activePlayer));
    }

    /// <summary>Every battle begins with this.</summary>
    public void ResetEverything()
    {
        foreach (var component in Node.Components.ToArray())
            if (component is PZSkillController skill) skill.Remove();
        playerController = enemyController = null;
        buffsAppliedToPlayer.Clear();
        nerfsAppliedToPlayer.Clear();
        skillsAppliedToEnemy.Clear();
        allCurrentPlayerControllers.Clear();
        confusedPlayers.Clear();
        poisonedPlayers.Clear();
        stunnedPlayers.Clear();
        turnsRemaining.Clear();
        PZSkillVisualManager.Instance?.ResetEverything();
        foreach (var fighter in (PZCombatUnit?[])[Combat?.activePlayer, Combat?.activeEnemy])
            if (fighter is not null) SkillAuras.On(fighter).Clear();
        Combat?.ToggleEnemySkillLock(false);
        Combat?.TogglePlayerSkillLock(false);
    }

    /// <summary>The enemy's skill ends with it, and so do those of the player that concern only this enemy.</summary>
    public void EnemyDeathReset()
    {
        if (enemyController is { } fallen)
        {
            fallen.Run(fallen.SkillDeactivate());
            foreach (var uid in nerfsAppliedToPlayer.Where(nerf => nerf.Value == fallen).Select(nerf => nerf.Key).ToArray()) RemoveFromNerfsDict(uid);
        }
        foreach (var buff in buffsAppliedToPlayer.Values.Where(buff => !buff.shouldPersist).ToArray()) buff.Run(buff.SkillDeactivate());
    }

    // What happens

    /// <param name="uid">The player's Zindle that fights now.</param>
    public Routine UpdateSkills(SkillTriggerPoint triggerPoint, string uid) => Run(Update(triggerPoint, uid));

    /// <summary>None when there is no skill to start.</summary>
    public Routine? ActivatePlayerSkill() => playerController is { } skill ? skill.Run(skill.SkillApply()) : null;

    public Routine? ActivateEnemySkill() => enemyController is { } skill ? skill.Run(skill.SkillApply()) : null;

    /// <summary>The player's Zindle was swapped.</summary>
    public Routine UpdateReferences()
    {
        return Run(Steps());

        IEnumerator<Wait> Steps()
        {
            if (enemyController is { } enemy) yield return Wait.For(enemy.UpdateReferences());
            if (playerController is { } player) yield return Wait.For(player.UpdateReferences());
        }
    }

    /// <summary>What becomes of a hit: the skill of who strikes changes it first, then that of who is hit.</summary>
    /// <param name="isPlayer">Whether the player's Zindle is the one that is hit.</param>
    public int ModifyDamage(int damage, bool isPlayer)
    {
        // Skills have nothing to say about a hit that missed.
        if (damage == 0) return 0;
        var (striker, victim) = isPlayer ? (enemyController, playerController) : (playerController, enemyController);
        if (striker is not null) damage = striker.ModifyDamage(damage, isPlayer);
        // No padding helps against an execution.
        if (victim is null || striker is PZSkillKnockout { IsExecuting: true } && victim is not PZSkillShallowGrave) return damage;
        return victim.ModifyDamage(damage, isPlayer);
    }

    /// <summary>A gem has left the board, or has become a rocket, grenade or molotov.</summary>
    public void GemDestroyed(PZGem gem)
    {
        enemyController?.GemRemoved(gem);
        playerController?.GemRemoved(gem);
    }

    public void AddNewCakeToSpecialGems(PZGem cake) => (enemyController as PZSkillCakeDrop)?.specialGems.Add(cake);

    public void AddCakeFromSpecialGems(PZGem cake) => (enemyController as PZSkillCakeDrop)?.specialGems.Remove(cake);

    IEnumerator<Wait> Update(SkillTriggerPoint point, string uid)
    {
        if (nerfsAppliedToPlayer.GetValueOrDefault(uid) is { } nerf) yield return Wait.For(UpdateCompanion(nerf, enemyController, point, uid));
        if (buffsAppliedToPlayer.GetValueOrDefault(uid) is { } buff) yield return Wait.For(UpdateCompanion(buff, playerController, point, uid));
        // Skills may come and go while they are told.
        for (var i = 0; i < skillsAppliedToEnemy.Count; i++) yield return Wait.For(skillsAppliedToEnemy[i].SkillUpdate(point));
    }

    IEnumerator<Wait> UpdateCompanion(PZSkillController skill, PZSkillController? current, SkillTriggerPoint point, string uid)
    {
        if (skill == current)
        {
            if (GetRemainingTurns(uid, skill) is { } rested)
            {
                RemoveFromRemainingTurns(uid, skill);
                skill.Resume(rested.turns);
            }
            if (skill.KeepsMeterShut) LockMeterOf(skill);
        }
        yield return Wait.For(skill.SkillUpdate(point));
    }

    static void LockMeterOf(PZSkillController skill)
    {
        if (skill.SkillOwner == SKillOwnerType.ENEMY) Combat?.ToggleEnemySkillLock(true);
        else Combat?.TogglePlayerSkillLock(true);
    }
}
