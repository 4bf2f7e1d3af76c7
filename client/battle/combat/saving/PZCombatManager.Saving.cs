using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// A battle of the campaign outlives the game: closed in the middle, it goes on there.
public sealed partial class PZCombatManager
{
    /// <summary>Stage enemies that burst and leave nothing.</summary>
    public readonly List<string> droplessStageIds = [];

    /// <summary>The battle as it was last kept; none before the first quiet moment, and after the end.</summary>
    public PZCombatSave? savedState { get; private set; }

    /// <summary>The last quiet moment of all: a server that was lost since then knows only how the last enemy was met.</summary>
    public static PZCombatSave? latestState { get; set; }

    /// <summary>The battle that is being taken up again.</summary>
    PZCombatSave? save;

    bool IsKept => combatActive && !pvpMode && !TQTutorialManager.IsOn && !isOver;

    /// <summary>Keeps the battle as it is now, with the board.</summary>
    public void SaveWithBoardSnapshot()
    {
        // A board may be shuffled before the enemy is there.
        if (!IsKept || activeEnemy.monster is null) return;
        board.BoardSnapshot();
        Save();
    }

    void Save()
    {
        skills.SaveSkillsState();
        var team = TQMonsterManager.instance!;
        latestState = savedState = new()
        {
            userTaskUuid = TQWhiteboard.currUserTaskUuid ?? "",
            activePlayerUserMonsterUuid = ActiveUuid,
            serializedTeamMonsters = [.. team.userTeam.Select(zindle => IsFighting(zindle) ? PZZindleSave.Of(zindle) : null)],
            serializedClanMonster = PZZindleSave.Of(team.clanDonatedMonster),
            totalEnemies = totalEnemies, taskStageId = StageOf(activeEnemy.monster)?.StageId ?? 0,
            activeEnemyHealth = activeEnemy.health, enemySpeed = activeEnemy.monster!.speed,
            dropLessTsfUuids = [.. droplessStageIds],
            battleStats = battleStats with { orbs = [.. battleStats.orbs] },
            turns = [.. scheduler.turns], currTurnIndex = scheduler.currInd,
            currTurn = currTurn, currPlayerDamage = currPlayerDamage,
            playerSkillPoints = playerSkillPoints, enemySkillPoints = enemySkillPoints,
            b_canUpdatePlayerSkillPoints = b_CanUpdatePlayerSkillPoints, b_canUpdateEnemySkillPoints = b_CanUpdateEnemySkillPoints,
            board = board.lastBoardSnapshot, skillSave = skills.savedState,
        };
    }

    /// <summary>A speed has changed in the middle of a turn.</summary>
    public void UpdateScheduledTurns()
    {
        if (savedState is not null) (savedState.turns, savedState.currTurnIndex, savedState.enemySpeed) = ([.. scheduler.turns], scheduler.currInd, activeEnemy.monster!.speed);
    }

    public void onApplicationPause(bool pause)
    {
        if (pause) SendSavedBattle();
        TQWhiteboard.loadedDungeon = null;
        TQWhiteboard.dungeonToLoad = null;
    }

    void SendSavedBattle()
    {
        if (!IsKept) return;
        if (savedState is null) TQUtil.Log("SAVED STATE IS NULL");
        else SendSaveGameRequest(savedState.Pack());
    }

    /// <summary>A game that ends without a word, or loses the server, goes on with the enemy that it met last.</summary>
    IEnumerator<Wait> TellOfArrival()
    {
        if (savedState is not { } save) yield break;
        // That would take longer than a frame.
        var packing = Task.Run(save.Pack);
        while (!packing.IsCompleted) yield return Wait.Frame;
        if (IsKept && TQWhiteboard.currUserTaskUuid == save.userTaskUuid) SendSaveGameRequest(packing.Result);
    }

    static void SendSaveGameRequest(byte[] packed) => UWSNetworkManager.Instance.SendRequest(
        new UpdateClientTaskStateRequestProto { Sender = TQWhiteboard.localMup, TaskState = Google.Protobuf.ByteString.CopyFrom(packed) },
        EventProtocolRequest.CUpdateClientTaskStateEvent, DealWithSaveStateRequest);

    static void DealWithSaveStateRequest(string tag)
    {
        var status = UWSNetworkManager.Instance.GetResponse<UpdateClientTaskStateResponseProto>(tag)?.Status;
        if (status == ResponseStatus.Success) TQUtil.Log("STATE SAVED");
        else TQUtil.LogError($"ERROR SAVING BATTLE STATE! {status}");
    }

    // Going on

    public Routine RunInitLoadedTask(MinimumUserTaskProto minTask, List<TaskStageProto> stages)
    {
        TQWhiteboard.currSceneType = SceneType.PUZZLE;
        (TQWhiteboard.currUserTaskUuid, TQWhiteboard.currTaskStages, TQWhiteboard.currTaskId) = (minTask.UserTaskUuid, stages, minTask.TaskId);
        CurrentBattleMode = BATTLE_MODE.PVE;
        pvpMode = false;
        background.SetBackgrounds(CurrentTask);
        ShutMeters();
        PreInit();
        skills.ResetEverything();
        combatActive = true;
        save = PZCombatSave.Unpack(minTask.ClientState.ToByteArray());
        if (save is null) TQUtil.LogError("Saved board data problem! This just aint right.");
        TakeStages(stages, save is { taskStageId: > 0 } ? save.taskStageId : minTask.CurTaskStageId);
        if (save is null)
        {
            LineUp();
            board.InitBoard(CurrentTask!);
        }
        else
        {
            RestoreTeam(save);
            board.InitBoardFromSave(save, minTask);
        }
        InitPlayerMeter();
        TQAnalyticsManager.instance?.LogPveResume(MapElement?.MapElementId ?? 0, enemies.Count, KindOfTask);
        return Begin(Resume());
    }

    /// <summary>What was beaten counts again, what is left is still to come.</summary>
    void TakeStages(List<TaskStageProto> stages, int current)
    {
        totalEnemies = stages.Count;
        droplessStageIds.AddRange(save?.dropLessTsfUuids ?? []);
        var reached = Math.Max(0, stages.FindIndex(stage => stage.StageId == current));
        QueueStages(stages.Skip(reached));
        defeatedEnemies.AddRange(stages.Take(reached).Select(stage => stage.StageMonsters[0])
            .Where(enemy => !droplessStageIds.Contains(enemy.TsfuUuid)).Select(enemy => new PZMonster(enemy)));
        View.Prizes.Count = defeatedEnemies.Count(enemy => PZCrate.IsLeftBy(enemy.taskMonster!));
    }

    void RestoreTeam(PZCombatSave save)
    {
        var team = TQMonsterManager.instance!;
        team.clanDonatedMonster = save.serializedClanMonster?.ToMonster();
        if (team.clanDonatedMonster is { } lent) lent.isDonatedMonster = true;
        // What was just collected goes first: hospitals wait for it, and would let go of the team only after its health was told.
        TQResourceManager.instance?.SendCollectionsAtOnce();
        team.userTeam = [.. save.serializedTeamMonsters.Select(Restore)];
        playerGoonies.Clear();
        playerGoonies.AddRange(team.userTeam.OfType<PZMonster>());
        // Some may have been hurt in another fight since.
        TellHealth(null, playerGoonies);
        battleStats = save.battleStats;
        (currTurn, currPlayerDamage) = (save.currTurn, save.currPlayerDamage);
        var saved = playerGoonies.Append(team.clanDonatedMonster).FirstOrDefault(zindle => zindle?.monsterUUID == save.activePlayerUserMonsterUuid);
        if (saved is not { currHP: > 0 })
        {
            // Somebody else steps in, so the speeds have to say anew who strikes when.
            save.turns.Clear();
            saved = team.clanDonatedMonster is { currHP: > 0 } mate ? mate : null;
        }
        LineUp(saved);
        TQActionManager.Puzzle.OnTurnChange?.Invoke(playerTurns - currTurn);
    }

    /// <summary>The player's own Zindle goes on itself, so that the town knows afterwards how it fared. It may have been in hospital since.</summary>
    static PZMonster? Restore(PZZindleSave? saved)
    {
        if (saved is null || TQMonsterManager.instance!.GetMonsterByMonsterUUID(saved.MonsterForUserUuid) is not { } own) return saved?.ToMonster();
        // Whoever still lies there comes along, and has his money back.
        TQNewHospitalManager.instance?.removeMonsterFromQueue(own);
        own.currHP = Math.Clamp(Math.Max(saved.currHP, own.currHP), 0, own.maxHP);
        return own;
    }

    IEnumerator<Wait> Resume()
    {
        var isInTurn = save is { turns.Count: > 0, currTurnIndex: > 0 };
        yield return Wait.For(ScrollToNextEnemy(fromLoad: save is not null));
        save = null;
        if (!isInTurn || !BothStand) yield break;
        // The turn goes on where it stood; its beginning is not repeated.
        isStripAhead = false;
        if (scheduler.GetCurrentMove() == CombatTurn.ENEMY) yield return Wait.For(EnemyAttack(0));
        else yield return Wait.For(currTurn == playerTurns ? PlayMoves() : PlayerTurn());
    }

    /// <summary>The enemy stands there again as it was left.</summary>
    void RestoreFighters()
    {
        activeEnemy.health = Math.Clamp(save!.activeEnemyHealth, 1, activeEnemy.monster!.maxHP);
        (scheduler.player, scheduler.enemy) = (activePlayer.monster, activeEnemy.monster);
        (scheduler.turns, scheduler.currInd) = (save.turns, save.currTurnIndex);
        (playerSkillPoints, enemySkillPoints) = (save.playerSkillPoints, save.enemySkillPoints);
        (b_CanUpdatePlayerSkillPoints, b_CanUpdateEnemySkillPoints) = (save.b_canUpdatePlayerSkillPoints, save.b_canUpdateEnemySkillPoints);
    }

    void RestoreSkills()
    {
        skills.Load();
        if (save!.enemySpeed > 0) activeEnemy.monster!.speed = save.enemySpeed;
        Restore(playerSkillIndicator, playerSkillPoints, skills.playerController);
        Restore(enemySkillIndicator, enemySkillPoints, skills.enemyController);

        // A side that is only kept from earning has its points still.
        static void Restore(PZSkillIndicator? meter, int points, PZSkillController? skill)
        {
            meter?.SetPoints(points);
            if (skill is { KeepsMeterShut: true }) meter?.LockIndicator(1);
        }
    }
}
