/*
 * Turns a battle monster into plain values and back: Of copies its record and current health, and
 * ToMonster builds a new monster from them.
 */
using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>One of the player's Zindles as a battle left it.</summary>
public sealed class PZZindleSave
{
    public string MonsterForUserUuid = "";
    public int MonsterId, CurrentExp, CurrentLvl, OffensiveSkillId, DefensiveSkillId, currHP;

    /// <summary>
    /// None for an empty slot or a monster without a userMonster record.
    /// </summary>
    public static PZZindleSave? Of(PZMonster? zindle) => zindle?.userMonster is not { } record ? null : new()
    {
        MonsterForUserUuid = record.UserMonsterUuid, MonsterId = record.MonsterId, CurrentExp = record.CurrentExp, CurrentLvl = record.CurrentLvl,
        OffensiveSkillId = record.OffensiveSkillId, DefensiveSkillId = record.DefensiveSkillId, currHP = zindle.currHP,
    };

    public PZMonster ToMonster()
    {
        var zindle = new PZMonster(new UserMonsterSnapshotProto
        {
            MonsterForUserUuid = MonsterForUserUuid, MonsterId = MonsterId, CurrentExp = CurrentExp, CurrentLvl = CurrentLvl,
            OffensiveSkillId = OffensiveSkillId, DefensiveSkillId = DefensiveSkillId,
        });
        // The maximum is known only once the monster is built; if it is 420, a saved 500 becomes
        // 420 and -5 becomes 0.
        zindle.currHP = Math.Clamp(currHP, 0, zindle.maxHP);
        return zindle;
    }
}
