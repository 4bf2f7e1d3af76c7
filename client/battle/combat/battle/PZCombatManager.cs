using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// The running battle: who fights, whose turn it is, what was won. One battle has one chain of turns, one strike at a time and one result;
/// the other parts hold the chain, the attacks, the end, and what is kept of it.
/// </summary>
public sealed partial class PZCombatManager : Component
{
    public static PZCombatManager? instance;

    static PZCombatManager() => GameState.Resetting += static () => (instance, latestState) = (null, null);

    public BATTLE_MODE CurrentBattleMode;

    /// <summary>Against a player's team, for whatever reason.</summary>
    public bool pvpMode;

    /// <summary>All of a squad fight this enemy, each in a battle of their own. Nothing begins one yet.</summary>
    public bool raidMode;

    /// <summary>A battle is set up and has not been left yet.</summary>
    public bool combatActive;

    // Who fights

    public PZCombatUnit activePlayer = null!, activeEnemy = null!;

    /// <summary>Those behind them.</summary>
    public PZCombatUnit[] backupPvPAllies = [], backupPvPEnemies = [];

    /// <summary>The player's Zindles in this battle.</summary>
    public readonly List<PZMonster> playerGoonies = [];

    /// <summary>One of the team may be busy elsewhere.</summary>
    public bool IsFighting(PZMonster? zindle) => zindle is not null && playerGoonies.Contains(zindle);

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

    /// <summary>What the player's first attacks deal in the tutorial; later ones always beat the enemy. None outside of it.</summary>
    public Queue<int>? riggedAttacks;

    /// <summary>The bombs on the board that no skill counts.</summary>
    public readonly List<PZGem> bombs = [];

    // The screen

    public PZSkillIndicator? playerSkillIndicator, enemySkillIndicator;
    public PZSkillAnimator? playerSkillAnimator, enemySkillAnimator;
    public PZTurnDisplay? turnDisplay;
    public PZWinLosePopup? winLosePopup;
    public TQPvpUI? pvpUI;

    /// <summary>Slides the board in.</summary>
    public TweenPosition? boardMove;

    /// <summary>All that the screen of a battle has besides.</summary>
    public BattleView View = null!;

    PZPuzzleManager board => PZPuzzleManager.instance!;
    PZCombatScheduler scheduler => PZCombatScheduler.instance!;
    PZSkillManagerNew skills => PZSkillManagerNew.Instance!;
    PZScrollingBackground background => PZScrollingBackground.instance!;

    /// <summary>The player's Zindle that fights, as the skills know it.</summary>
    string ActiveUuid => activePlayer.monster?.monsterUUID ?? "";

    public void ResetBattleStats() => (battleStats, revives) = (new(), 0);

    protected override void OnCreate() => instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Scene.OnCity, OnCity);
        Hear(ref TQActionManager.Puzzle.OnDeploy, OnDeploy);
        Hear(ref TQActionManager.Clan.OnRaidMonsterAttacked, OnRaidEnemyAttacked);
        Hear(ref TQActionManager.Clan.OnRaidMonsterDied, OnRaidEnemyAttacked);
    }

    void OnRaidEnemyAttacked(AttackClanRaidMonsterResponseProto attack)
    {
        if (raidMode && attack.Sender?.UserUuid != TQWhiteboard.localMup?.UserUuid)
            View.Run(activeEnemy.TakeDamage(attack.DmgDealt, canDie: true, isPlayer: false, isShield: false));
    }

    void OnCity()
    {
        StopEverything();
        pvpMode = raidMode = quickAttack = combatActive = false;
        TQWhiteboard.clanAvenging = null;
        savedState = null;
        Payment.Settle(SearchPrice, succeeded: false);
        PZCombatScheduler.instance?.ClearTurns();
        TQStageCompleteScreen.OnCity();
        if (TQWhiteboard.currentTutorial == CURRENT_TUTORIAL.INITIAL) return;
        TQClanManager.instance?.ReBuildClanDonatedZindle();
        TQMonsterManager.instance?.ReBuildTeam();
    }
}
