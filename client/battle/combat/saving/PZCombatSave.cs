using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>
/// A battle as it stood at its last quiet moment: plain values, which the server keeps while the game is closed. What comes back may be
/// anything, so it is looked through before anybody uses it.
/// </summary>
public sealed class PZCombatSave
{
    const int MostPacked = 256 * 1024, MostUnpacked = 4 * 1024 * 1024, MostTurns = 10_000;

    /// <summary>The run it belongs to.</summary>
    public string userTaskUuid = "";

    public string activePlayerUserMonsterUuid = "";
    public PZZindleSave?[] serializedTeamMonsters = new PZZindleSave?[TQMonsterManager.TEAM_SLOTS];

    /// <summary>What a squad mate has lent.</summary>
    public PZZindleSave? serializedClanMonster;
    public int totalEnemies, activeEnemyHealth;

    /// <summary>Where the enemy waits that is fought. The server may have heard of the next one already, when it has not heard of a later save.</summary>
    public int taskStageId;

    /// <summary>Cakes make it faster and faster.</summary>
    public float enemySpeed;
    public List<string> dropLessTsfUuids = [];
    public BattleStats battleStats = new();

    /// <summary>None while the enemy is still on its way.</summary>
    public List<CombatTurn> turns = [];

    /// <summary>How many of them have been taken; the last of these is running.</summary>
    public int currTurnIndex;
    public int currTurn, currPlayerDamage;
    public int playerSkillPoints, enemySkillPoints;
    public bool b_canUpdatePlayerSkillPoints = true, b_canUpdateEnemySkillPoints = true;
    public GemSaveData?[][]? board;
    public PZCombatSkillSave? skillSave;

    public byte[] Pack() => TQUtil.ZipObject(this);

    /// <summary>The battle that is packed there; none when it is none.</summary>
    public static PZCombatSave? Unpack(byte[] packed)
    {
        if (packed.Length is 0 or > MostPacked) return null;
        var save = TQUtil.UnZipObject<PZCombatSave>(packed, MostUnpacked);
        return save is not null && save.IsSound() ? save : null;
    }

    IEnumerable<PZZindleSave?> Everybody => serializedTeamMonsters.Append(serializedClanMonster);

    bool IsSound() =>
        userTaskUuid is not null && activePlayerUserMonsterUuid is not null && dropLessTsfUuids is not null && !dropLessTsfUuids.Contains(null!)
        && battleStats.orbs is { Length: 6 } && skillSave?.IsSound() == true
        && serializedTeamMonsters is { Length: TQMonsterManager.TEAM_SLOTS } && Everybody.Any(zindle => zindle is { currHP: > 0 })
        && Everybody.All(zindle => zindle is null || IsKnown(zindle))
        && turns is { Count: <= MostTurns } && turns.TrueForAll(Enum.IsDefined) && currTurnIndex >= 0
        && enemySpeed is >= 0 and < MostTurns && currTurn >= 0 && currPlayerDamage >= 0 && totalEnemies >= 0 && playerSkillPoints >= 0 && enemySkillPoints >= 0;

    static bool IsKnown(PZZindleSave zindle) =>
        zindle.MonsterForUserUuid is not null && TQDataManager.instance.Has<MonsterProto>(zindle.MonsterId) && zindle.CurrentLvl > 0 && zindle.CurrentExp >= 0;

    /// <summary>Whether the saved board covers one of this size.</summary>
    public bool HasBoard(int width, int height) =>
        board is not null && board.Length >= width && board.Take(width).All(column => column is not null && column.Length >= height);
}
