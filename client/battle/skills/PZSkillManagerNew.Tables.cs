/*
 * Records which skill works on whom, and makes skills from their type. A Zindle has at most one
 * buff and one nerf, while turnsRemaining is looked up by Zindle and skill together.
 * UpdateCompanion takes a rested count from there, removes it and resumes the skill with it. In
 * MakeSkill the arms that refuse a side stand first, because a switch takes the first arm that
 * fits: FlameStrike gives null for ENEMY, but a skill for PLAYER and for NONE, which Read uses.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

// Who acts on whom.
public sealed partial class PZSkillManagerNew
{
    /// <summary>The turns that skills had left when their Zindle left the field.</summary>
    public readonly List<PZRemainingSkill> turnsRemaining = [];

    /// <summary>The first one stays.</summary>
    public void AddToPlayerBuffs(string uid, PZSkillController controller) => buffsAppliedToPlayer.TryAdd(uid, controller);

    /// <summary>
    /// A second nerf on the same Zindle is ignored without a sign, as TryAdd keeps the entry that
    /// is there. To put another in its place, call RemoveFromNerfsDict first.
    /// </summary>
    public void AddToPlayerNerfs(string uid, PZSkillController controller) => nerfsAppliedToPlayer.TryAdd(uid, controller);

    public void RemoveFromBuffsDict(string uid) => buffsAppliedToPlayer.Remove(uid);

    /// <summary>
    /// A Zindle without a nerf is no error; nothing happens then.
    /// </summary>
    public void RemoveFromNerfsDict(string uid) => nerfsAppliedToPlayer.Remove(uid);

    /// <summary>
    /// Update tells each entry of this list about every trigger point, so a skill entered twice
    /// would do its work twice in one turn.
    /// </summary>
    public void AddSkillToEnemy(PZSkillController controller)
    {
        if (!skillsAppliedToEnemy.Contains(controller)) skillsAppliedToEnemy.Add(controller);
    }

    public void RemoveFromEnemySkills(PZSkillController controller) => skillsAppliedToEnemy.Remove(controller);

    /// <summary>
    /// The old count is removed first, so a Zindle and skill have one entry here, and the latest
    /// count holds: 3 and then 2 leaves only 2.
    /// </summary>
    public void UpdateRemainingTurns(string uid, int turns, PZSkillController controller)
    {
        RemoveFromRemainingTurns(uid, controller);
        turnsRemaining.Add(new(uid, turns, controller));
    }

    /// <summary>
    /// Both must match, as one skill can have counts for several Zindles. Null means that nothing
    /// was put aside, and UpdateCompanion then lets the skill run on with its own count.
    /// </summary>
    public PZRemainingSkill? GetRemainingTurns(string uid, PZSkillController controller) =>
        turnsRemaining.Find(entry => entry.uid == uid && entry.appliedController == controller);

    public void RemoveFromRemainingTurns(string uid, PZSkillController controller) =>
        turnsRemaining.RemoveAll(entry => entry.uid == uid && entry.appliedController == controller);

    /// <summary>None for a kind that this side does not have.</summary>
    public static PZSkillController? MakeSkill(SkillType type, SKillOwnerType owner) => type switch
    {
        SkillType.CakeDrop or SkillType.Bombs or SkillType.Poison or SkillType.Headshot or SkillType.LifeSteal or SkillType.HellFire
            when owner == SKillOwnerType.PLAYER => null,
        SkillType.FlameStrike when owner == SKillOwnerType.ENEMY => null,
        SkillType.CakeDrop => new PZSkillCakeDrop(),
        SkillType.QuickAttack => new PZSkillQuickAttack(),
        SkillType.Bombs => new PZSkillBombs(),
        SkillType.Poison => new PZSkillPoison(),
        SkillType.RoidRage => new PZSkillRoidRage(),
        SkillType.Momentum => new PZSkillMomentum(),
        SkillType.ThickSkin => new PZSkillThickSkin(),
        SkillType.CritAndEvade => new PZSkillCritAndEvade(),
        SkillType.Headshot => new PZSkillHeadshot(),
        SkillType.LifeSteal => new PZSkillLifeSteal(),
        SkillType.CounterStrike => new PZSkillCounterStrike(),
        SkillType.FlameStrike => new PZSkillFlameStrike(),
        SkillType.Confusion => new PZSkillConfusion(),
        SkillType.StaticField => new PZSkillStaticField(),
        SkillType.BlindingLight => new PZSkillBlindingLight(),
        SkillType.PoisonPowder => new PZSkillPoisonPowder(),
        SkillType.Skewer => new PZSkillSkewer(),
        SkillType.Knockout => new PZSkillKnockout(),
        SkillType.ShallowGrave => new PZSkillShallowGrave(),
        SkillType.HammerTime => new PZSkillHammerTime(),
        SkillType.BloodRage => new PZSkillBloodRage(),
        SkillType.TakeAim => new PZSkillTakeAim(),
        SkillType.HellFire => new PZSkillHellFire(),
        SkillType.Energize => new PZSkillEnergize(),
        SkillType.RightHook => new PZSkillRightHook(),
        SkillType.Curse => new PZSkillCurse(),
        SkillType.Insurance => new PZSkillInsurance(),
        SkillType.FlameBreak => new PZSkillFlameBreak(),
        SkillType.PoisonSkewer => new PZSkillPoisonSkewer(),
        SkillType.Chill => new PZSkillChill(),
        _ => null,
    };
}
