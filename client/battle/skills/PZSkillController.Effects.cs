using Engine;

namespace Brindlecove;

// What skills do to the battle around them.
public abstract partial class PZSkillController
{
    /// <summary>Says something on the owner's banner. Who wants to wait for it yields what it gives.</summary>
    protected Wait Announce(string text, int stacks = 0) => Announce(OwnerSkillAnimator, ownerUnit, text, skillData.Name, stacks);

    /// <summary>Says it, and shows the skill itself: what it is, and who has it.</summary>
    protected Wait Enter(string text, int stacks = 0)
    {
        ShowItself(Target);
        return Announce(text, stacks);
    }

    /// <summary>Its icon jumps up and goes to somebody, with its voice.</summary>
    protected void ShowItself(PZCombatUnit? target)
    {
        Manager?.After(IsQuick ? 0 : SkillEmblem.ShownFor, () => TQSoundManager.instance?.PlayOneShot(Skill_FX_Name));
        if (ownerUnit is { } owner && target is not null) Manager?.ShowEmblem($"{skillData.ImgNamePrefix}icon", owner, SkillAuras.On(target).Chest, isQuick: IsQuick);
    }

    /// <summary>A picture pops up on somebody and bursts.</summary>
    protected static void ShowOn(PZCombatUnit unit, string picture) => Manager?.ShowEmblem(picture, unit, SkillAuras.On(unit).Head);

    /// <summary>It strikes without waiting for what is shown.</summary>
    protected virtual bool IsQuick => false;

    /// <summary>Who will feel it.</summary>
    protected virtual PZCombatUnit? Target => ownerUnit;

    protected Wait Announce(PZSkillAnimator? banner, PZCombatUnit? who, string text, string header, int stacks = 0) =>
        banner is not null && who?.monster is { } zindle ? banner.Animate(zindle.monster, skillData, text, header, stacks) : Wait.Frame;

    /// <summary>The owner strikes out of turn. It is over when the hit has been taken.</summary>
    protected Wait Strike(int damage) =>
        cachedCombatManager is not { } combat ? Wait.Frame : IsEnemys ? combat.InteruptWithEnemyTurn(damage) : combat.InteruptWithPlayerTurn(damage);

    /// <summary>Shuts the owner's meter, or opens it again, empty. A meter that shows another Zindle's skill by now is left alone.</summary>
    protected void LockMeter(bool isLocked)
    {
        if (IsEnemys && Manager?.enemyController == this) cachedCombatManager?.ToggleEnemySkillLock(isLocked);
        if (!IsEnemys && Manager?.playerController == this) cachedCombatManager?.TogglePlayerSkillLock(isLocked);
    }

    /// <summary>Who is seen with it while it lasts. Nobody when the victim itself shows what it suffers from.</summary>
    protected virtual PZCombatUnit? Wearer => ownerUnit;

    /// <summary>The look of somebody asleep.</summary>
    protected const string Stun = "skillstun";

    protected void PoisonEnemy(float damage, int turns, float chance)
    {
        Manager?.afflictions.EnemyPoison = Skill_FX_Name;
        CurrentEnemy?.SetPoisonDamageDetails(damage, turns, chance);
    }

    protected void ConfuseEnemy(int turns, float chance)
    {
        Manager?.afflictions.EnemyConfusion = Skill_FX_Name;
        CurrentEnemy?.SetConfusionDamageDetails(turns, chance);
    }

    /// <summary>Its look on a fighter.</summary>
    public void ShowSkillApplyFX(PZCombatUnit? unit)
    {
        if (unit is { alive: true }) SkillAuras.On(unit).Show(Skill_FX_Name);
    }

    public void HideSkillFX(PZCombatUnit? unit)
    {
        if (unit is not null) SkillAuras.On(unit).Hide(Skill_FX_Name);
    }

    public void DisplaySkillEffectIconsOn(TurnIconOwner unitType, int duration) =>
        TQActionManager.Skill.OnSkillShowIconEffect?.Invoke(Icon(unitType, duration));

    public void HideIconEffect(TurnIconOwner unitType) => TQActionManager.Skill.OnSkillHideIconEffect?.Invoke(Icon(unitType, 0));

    PZSkillIconData Icon(TurnIconOwner unitType, int duration) =>
        new(unitType, duration, skillData.ImgNamePrefix, ownerUUid.Length > 0 ? ownerUUid : opponentUUid);

    /// <summary>A share or multiple of a damage; halves go to the even neighbour.</summary>
    protected static int Times(float factor, int damage) => (int)MathF.Round(factor * damage);
}
