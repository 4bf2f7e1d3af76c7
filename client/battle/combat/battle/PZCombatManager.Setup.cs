using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// How a battle begins.
public sealed partial class PZCombatManager
{
    /// <summary>The server has not said yet who the enemies are.</summary>
    bool waiting;

    /// <summary>Every battle starts from here: nobody stands on the field, and the team is the player's.</summary>
    void PreInit()
    {
        StopEverything();
        TQClanManager.instance?.ReBuildClanDonatedZindle();
        bombs.Clear();
        droplessStageIds.Clear();
        itemUsedInPvP.Clear();
        board.ResetCakes();
        (savedState, save, riggedAttacks, endPvPBattleResponse) = (null, null, null, null);
        ResetBattleStats();
        TintBoard();
        StopBleeding();
        foreach (var fighter in View.Fighters)
        {
            fighter.DeInit();
            fighter.GoToStartPos();
        }
        enemies.Clear();
        defeatedEnemies.Clear();
        playerGoonies.Clear();
        currPlayerDamage = currTurn = 0;
        foreach (var zindle in TQMonsterManager.instance!.userTeam)
            // Whoever is in hospital or busy elsewhere stays there. In the first battle somebody helps who is nobody's.
            if (zindle is { monster.MonsterId: > 0 } && (zindle.isAvailable || TQTutorialManager.IsOn)) playerGoonies.Add(zindle);
        forfeitChance = FORFEIT_START_CHANCE;
        View.Reset();
        winLosePopup!.Hide();
        // What the last battle still had to tell has been told now.
        isOver = isReported = false;
        pvpUI?.Reset();
        TQActionManager.Puzzle.TogglePvPLoad?.Invoke(false);
        TQActionManager.Puzzle.OnTurnChange?.Invoke(0);
    }

    /// <summary>Whatever still moves belongs to a battle that is over: nobody comes in any more, and nothing is paid for.</summary>
    void StopEverything()
    {
        StopFight();
        foreach (var part in (Component[])[View, turnDisplay!, .. View.Fighters]) part.StopRoutines();
    }

    /// <summary>The first Zindle that can fight steps forward, the others stand behind it, and last the one a squad mate lent.</summary>
    /// <param name="first">Who steps forward instead.</param>
    void LineUp(PZMonster? first = null)
    {
        var lent = Lent;
        first ??= playerGoonies.Find(zindle => zindle.currHP > 0) ?? lent!;
        activePlayer.Init(first);
        activePlayer.GoToStartPos();
        var next = 0;
        foreach (var zindle in playerGoonies)
            if (zindle != first) StandBehind(zindle);
        if (lent is not null && lent != first) StandBehind(lent);
        while (next < backupPvPAllies.Length) backupPvPAllies[next++].DeInit();

        void StandBehind(PZMonster zindle)
        {
            if (zindle.currHP <= 0 || next == backupPvPAllies.Length) return;
            var place = backupPvPAllies[next++];
            place.GoToStartPos();
            place.Init(zindle);
        }
    }

    /// <summary>The team sets out before the server has told who the enemies are.</summary>
    public void PreInitTask()
    {
        ShutMeters();
        PreInit();
        pvpMode = false;
        LineUp();
        skills.ResetEverything();
        InitPlayerMeter();
        playerSkillPoints = 0;
        waiting = true;
        RunScrollToNextEnemy(fromLoad: false);
    }

    /// <summary>Takes the enemies from what the server said.</summary>
    public void InitTask()
    {
        var dungeon = TQWhiteboard.loadedDungeon!;
        TQLoadSavedTask.instance?.ClearSavedTaskData();
        combatActive = true;
        TQWhiteboard.currUserTaskUuid = dungeon.UserTaskUuid;
        TQWhiteboard.currTaskId = dungeon.TaskId;
        TQWhiteboard.currTaskStages = [.. dungeon.Tsp];
        QueueStages(dungeon.Tsp);
        totalEnemies = enemies.Count;
        TQUtil.Log($"Number of stages: {totalEnemies}");
        waiting = false;
        TQAnalyticsManager.instance?.LogPveStart(MapElement?.MapElementId ?? 0, [.. enemies], KindOfTask);
    }

    /// <summary>The player's first battle. Its story moves the fighters itself, and says when a turn begins.</summary>
    public void InitTutorial(MonsterProto boss, MonsterProto enemyOne, MonsterProto enemyTwo)
    {
        PreInit();
        pvpMode = false;
        combatActive = true;
        activeEnemy.Init(new PZMonster(boss, 1, false));
        backupPvPEnemies[1].Init(new PZMonster(enemyOne, 1, false));
        backupPvPEnemies[0].Init(new PZMonster(enemyTwo, 1, false));
        activePlayer.Init(playerGoonies[0]);
        riggedAttacks = new([backupPvPEnemies[1].health + 7, 34]);
        boardMove?.Sample(0);
    }

    void QueueStages(IEnumerable<TaskStageProto> stages)
    {
        foreach (var stage in stages) enemies.Enqueue(new PZMonster(stage.StageMonsters[0]));
    }

    void ShutMeters()
    {
        playerSkillIndicator?.ShutOff();
        enemySkillIndicator?.ShutOff();
    }

    void InitPlayerMeter() => playerSkillIndicator?.Init(playerOffSkill, activePlayer.monster!.monster.MonsterElement, SKillOwnerType.PLAYER);

    void InitEnemyMeter() => enemySkillIndicator?.Init(enemyDefSkill, activeEnemy.monster!.monster.MonsterElement, SKillOwnerType.ENEMY);

    // The task that is fought

    static FullTaskProto? CurrentTask => TQDataManager.instance.Get<FullTaskProto>(TQWhiteboard.currTaskId);

    static TaskMapElementProto? MapElement
    {
        get
        {
            foreach (var element in TQDataManager.instance.GetAll<TaskMapElementProto>().Values)
                if (element.TaskId == TQWhiteboard.currTaskId) return element;
            return null;
        }
    }

    static int KindOfTask => CurrentTask?.Description switch
    {
        { } text when text.Contains("Feeder") => 1,
        { } text when text.Contains("Scientist") => 2,
        _ => 0,
    };

    /// <summary>The stage on which an enemy waits.</summary>
    static TaskStageProto? StageOf(PZMonster? enemy)
    {
        if (enemy?.taskMonster is not { } record) return null;
        foreach (var stage in TQWhiteboard.currTaskStages ?? [])
            if (stage.StageMonsters.Count > 0 && stage.StageMonsters[0].TsfuUuid == record.TsfuUuid) return stage;
        return null;
    }
}
