using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>One Zindle's skill in a battle. Each kind of skill is a class of its own, and says what it does at which point.</summary>
[Pending("what all skills share")]
public abstract class PZSkillController : Component
{
    public PZCombatUnit? ownerUnit;
    public SkillTriggerPoint UpdateSkillTriggerPoint, DisableSkillTriggerPoint;
    public SKillOwnerType SkillOwner;
    public SkillProto skillData = new();
    public int EffectDuration, stackUps;
    public bool isBoardModifySkill, isBuffNerfSkill, isActive, shouldBeLocked, shouldPersist, expiresOnDeath;
    public string opponentUUid = "", ownerUUid = "";
    public List<PZGem> specialGems = [];

    public virtual IEnumerator<Wait> InitSkill(SkillProto data, SKillOwnerType owner, PZCombatUnit unit) { yield break; }

    public virtual IEnumerator<Wait> SkillApply() { yield break; }

    public virtual IEnumerator<Wait> SkillUpdate(SkillTriggerPoint triggerPoint) { yield break; }

    public virtual IEnumerator<Wait> SkillDeactivate() { yield break; }

    public virtual IEnumerator<Wait> UpdateReferences() { yield break; }

    /// <param name="isPlayer">Whether the player's Zindle is the one that is hit.</param>
    public virtual int ModifyDamage(int damage, bool isPlayer) => damage;

    public virtual void GemRemoved(PZGem gem) { }

    public virtual void RestoreVisual() { }

    public virtual void DoSkillSpecificTasksOnLoad() { }
}
