using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>The running battle: who fights, whose turn it is, what was won. One battle has one chain of turns and one result.</summary>
public sealed partial class PZCombatManager : Component
{
    public static PZCombatManager? instance;

    public BATTLE_MODE CurrentBattleMode;

    /// <summary>Against a player's team, for whatever reason.</summary>
    public bool pvpMode;

    /// <summary>A battle is set up and has not been left yet.</summary>
    public bool combatActive;

    // Who fights

    public PZCombatUnit? activePlayer, activeEnemy;

    /// <summary>Those behind them.</summary>
    public PZCombatUnit[] backupPvPAllies = [], backupPvPEnemies = [];

    /// <summary>The player's Zindles in this battle.</summary>
    public readonly List<PZMonster> playerGoonies = [];

    /// <summary>Enemies that are still to come, and those that have been beaten.</summary>
    public readonly Queue<PZMonster> enemies = [];
    public readonly List<PZMonster> defeatedEnemies = [];
    public int totalEnemies;

    public BattleStats battleStats = new();

    // The player's turn

    /// <summary>Moves in a turn of the player.</summary>
    public int playerTurns = 3;

    int _currTurn;

    /// <summary>Moves that the player has used in this turn.</summary>
    public int currTurn { get => _currTurn; set => _currTurn = Math.Min(value, playerTurns); }

    /// <summary>What the moves of this turn have gathered so far.</summary>
    public int currPlayerDamage;
    public int PlayerDamage => currPlayerDamage;

    /// <summary>Who is striking out of turn; everything else waits for it.</summary>
    public PZCombatUnit? currInterruptingGoon;
    public bool quickAttack;

    /// <summary>The player's last strike out of turn has beaten the enemy.</summary>
    public bool quickAttackEnemyDeath;

    // What the board knows of the enemy's orbs

    public readonly List<PZGem> bombs = [], dropables = [];
    public int BombsCount, DropableCount;
    public bool b_DetonateOnDone = true;

    // The screen

    public PZSkillIndicator? playerSkillIndicator, enemySkillIndicator;
    public PZSkillAnimator? playerSkillAnimator, enemySkillAnimator;
    public PZTurnDisplay? turnDisplay;
    public PZWinLosePopup? winLosePopup;

    /// <summary>Slides the board in.</summary>
    public TweenPosition? boardMove;

    [Pending("battles")]
    public void PreInitTask() { }

    [Pending("battles")]
    public void InitTask() { }

    /// <summary>The player's first battle.</summary>
    [Pending("battles")]
    public void InitTutorial(MonsterProto boss, MonsterProto enemyOne, MonsterProto enemyTwo) { }

    protected override void OnCreate() => instance = this;

    static IEnumerator<Wait> Nothing() { yield break; }
}
