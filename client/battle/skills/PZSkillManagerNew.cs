using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The skills of a battle: both sides' skills, who acts on whom, and for how long. The battle tells it when something happens.</summary>
[Pending("skills")]
public sealed partial class PZSkillManagerNew : Component
{
    public static PZSkillManagerNew? Instance;

    /// <summary>The banners of the two sides.</summary>
    public PZSkillAnimator? playerSkillAnimator, enemySkillAnimator;

    /// <summary>The skills of the Zindles that fight now.</summary>
    public PZSkillController? playerController, enemyController;

    /// <summary>Uses this skill in place of the Zindle's own when it is 1 or more; to try skills.</summary>
    public int forcePlayerSkill, forceEnemySkill;

    /// <summary>With the skills of the enemy that has just come.</summary>
    public void InitEnemySkill(SkillProto? skillData) { }

    /// <summary>With the skill of the player's Zindle that fights now; one that fought before gets its old one back.</summary>
    public void InitPlayerSkill(SkillProto? skillData) { }

    /// <summary>Every battle begins with this.</summary>
    public void ResetEverything() { }

    public void EnemyDeathReset() { }

    public bool WasSkillManagerInitalized(PZCombatUnit enemy, PZCombatUnit player) => false;

    /// <param name="uid">The player's Zindle that fights now.</param>
    public Routine UpdateSkills(SkillTriggerPoint triggerPoint, string uid) => Run(Nothing());

    /// <summary>None when there is no skill to start.</summary>
    public Routine? ActivatePlayerSkill() => null;

    public Routine? ActivateEnemySkill() => null;

    /// <summary>The player's Zindle was swapped.</summary>
    public Routine UpdateReferences() => Run(Nothing());

    /// <summary>What becomes of a hit; the skill of who strikes changes it first.</summary>
    /// <param name="isPlayer">Whether the player's Zindle is the one that is hit.</param>
    public int ModifyDamage(int damage, bool isPlayer) => damage;

    /// <summary>A gem has left the board, or has become a rocket, grenade or molotov.</summary>
    public void GemDestroyed(PZGem gem) { }

    public void AddNewCakeToSpecialGems(PZGem cake) { }

    public void AddCakeFromSpecialGems(PZGem cake) { }

    public void CureChill() { }

    public void CurePoison() { }

    protected override void OnCreate() => Instance = this;

    static IEnumerator<Wait> Nothing() { yield break; }
}
