using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Who falls, who steps in, and how the whole team gets up again.
public sealed partial class PZCombatManager
{
    /// <summary>Whom the player has chosen for the field.</summary>
    PZMonster? deployed;

    /// <summary>How often the team has fallen or run away in this battle.</summary>
    public int revives;

    void OnDeploy(PZMonster zindle)
    {
        if (!isPlayersChoice) return;
        if (!TQTutorialManager.IsOn) UntintBoard();
        if (activePlayer.alive && zindle == activePlayer.monster) TQActionManager.Puzzle.ForceShowSwap?.Invoke();
        else deployed = zindle;
    }

    /// <summary>The player has to pick somebody.</summary>
    IEnumerator<Wait> ReplaceFallen()
    {
        TQActionManager.Puzzle.ForceShowDeployPopup?.Invoke();
        isPlayersChoice = true;
        while (deployed is null && !isRunningAway) yield return Wait.Frame;
        isPlayersChoice = false;
        if (deployed is not null) yield return Wait.For(SwapCharacters(deployed));
    }

    /// <summary>Puts another Zindle on the field. Who does it without need leaves the first strike to the enemy.</summary>
    public IEnumerator<Wait> SwapCharacters(PZMonster swapTo)
    {
        deployed = null;
        HoldBoard();
        TQActionManager.Puzzle.OnTurnChange?.Invoke(0);
        TQActionManager.Puzzle.ForceHideSwap?.Invoke();
        if (activeEnemy.alive && !enemyViziRer) scheduler.Schedule(swapTo, activeEnemy.monster!, WhoBeginsAfterSwap());
        else scheduler.player = swapTo;
        var (leaving, wasAlive) = (activePlayer.monster, activePlayer.alive);
        var from = activePlayer.startingPos;
        var place = Array.FindIndex(backupPvPAllies, ally => ally.monster == swapTo);
        if (place >= 0)
        {
            from = backupPvPAllies[place].Node.Position;
            if (wasAlive) backupPvPAllies[place].Init(leaving!);
            else CloseRanks(place);
        }
        activePlayer.Init(swapTo);
        activePlayer.Node.Position = from;
        yield return Wait.For(BeginAnew());
        CheckBleed(activePlayer);
        if (!TQTutorialManager.IsOn) yield return skills.UpdateSkills(SkillTriggerPoint.NONE, ActiveUuid);
        yield return Wait.For(View.Enter(activePlayer));
        if (!activeEnemy.alive) yield break;
        if (turnDisplay is not null) yield return turnDisplay.RunInit(activePlayer.monster!, activeEnemy.monster!);
        isStripAhead = true;
        PZSkillVisualManager.Instance?.Refresh();
    }

    /// <summary>Whoever waits farthest behind comes up to a place that is free now: behind the others he can hardly be seen.</summary>
    void CloseRanks(int place)
    {
        backupPvPAllies[place].DeInit();
        var last = Array.FindLastIndex(backupPvPAllies, static ally => ally.alive);
        if (last < place) return;
        (backupPvPAllies[place], backupPvPAllies[last]) = (backupPvPAllies[last], backupPvPAllies[place]);
        var next = backupPvPAllies[place];
        next.ChangePlaces(backupPvPAllies[last]);
        View.Run(next.MoveTo(next.Spot, background.scrollSpeed, idleAfter: true));
    }

    /// <summary>Whoever steps forward has all moves, its own skill and an empty meter.</summary>
    IEnumerator<Wait> BeginAnew()
    {
        currTurn = currPlayerDamage = 0;
        if (!TQTutorialManager.IsOn)
        {
            yield return skills.UpdateReferences();
            skills.InitPlayerSkill(playerOffSkill);
        }
        playerSkillPoints = 0;
        InitPlayerMeter();
    }

    int WhoBeginsAfterSwap() =>
        TQTutorialManager.IsOn ? 1
        : activePlayer.alive ? -1
        : !pvpMode && StageOf(activeEnemy.monster) is { AttackerAlwaysHitsFirst: true } ? 1
        : 0;

    internal void OnEnemyDeath()
    {
        battleStats.monstersDefeated++;
        defeatedEnemies.Add(activeEnemy.monster!);
        EnemySkillOnDeath();
        currTurn = 0;
    }

    void EnemySkillOnDeath()
    {
        enemySkillIndicator?.FadeOut();
        if (enemyDefSkill?.Type == SkillType.CakeDrop) board.ResetCakes();
        skills.EnemyDeathReset();
    }

    internal void OnPlayerDeath()
    {
        TintBoard();
        playerSkillIndicator?.FadeOut();
        b_CanUpdatePlayerSkillPoints = true;
        CheckBleed(activePlayer);
    }

    // Getting up again

    public int GetReviveCost() => TQWhiteboard.calculateGemCostToHealTeamDuringBattle(playerGoonies);

    /// <summary>Asks first: the button lies where a battle has just been fought.</summary>
    public void RevivePopup()
    {
        var cost = GetReviveCost();
        TQPopupManager.CreatePopup("Heal Team?", $"Would you like to heal your entire team for {cost} gems?", [$"(g) {cost}"], ["purplemenuoption"], [Heal], "purple", topCloseButton: true);

        void Heal()
        {
            TQActionManager.Popup.CloseAllPopups?.Invoke();
            RunRevive();
        }
    }

    /// <summary>Heals the whole team for gems, and goes on.</summary>
    public Routine RunRevive() => Run(ReviveWithGems());

    IEnumerator<Wait> ReviveWithGems()
    {
        if (isReviving) yield break;
        var cost = GetReviveCost();
        if (!TQResourceManager.instance!.Spend(ResourceType.Gems, cost)) yield break;
        isReviving = true;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.useGems);
        winLosePopup!.ToggleSendDefeatRequest(false);
        // The skill of whoever has fallen is over.
        yield return skills.UpdateReferences();
        foreach (var zindle in playerGoonies) zindle.currHP = zindle.maxHP;
        var request = new ReviveInDungeonRequestProto
        {
            Sender = TQWhiteboard.localMup, UserTaskUuid = TQWhiteboard.currUserTaskUuid, ClientTime = TQUtil.timeNowLocalMillis, GemsSpent = cost,
            ReviveMe = { playerGoonies.Select(zindle => zindle.GetCurrentHealthProto()) },
        };
        ReviveInDungeonResponseProto? reply = null;
        yield return Wait.For(Ask<ReviveInDungeonResponseProto>(request, EventProtocolRequest.CReviveInDungeonEvent, answer => reply = answer));
        isReviving = false;
        if (reply?.Status != ResponseStatus.Success)
        {
            // Without an answer only the server knows what is true; it says so when the game starts over.
            if (reply is not null) SendLoseMessage();
            TQSceneManager.ReconnectPopup();
            yield break;
        }
        TQAnalyticsManager.instance?.LogRetryTransaction(true, cost);
        TQSolvaneManager.instance?.RecordPvERevive(CurrentTask?.Name ?? "", totalEnemies - defeatedEnemies.Count, revives, cost);
        Begin(StandUpAgain());
    }

    /// <summary>The team is paid for, and the server has not answered yet.</summary>
    public bool isReviving { get; private set; }

    IEnumerator<Wait> StandUpAgain()
    {
        isOver = false;
        TQSoundManager.instance?.StartMusic();
        TQMonsterManager.instance!.clanDonatedMonster = null;
        winLosePopup!.Hide();
        View.ShowFight();
        LineUp();
        StopBleeding();
        yield return Wait.For(BeginAnew());
        if (!activeEnemy.alive) yield break;
        scheduler.Schedule(activePlayer.monster!, activeEnemy.monster!, 0);
        // What was paid for is not lost when the game is closed now.
        SaveWithBoardSnapshot();
        yield return Wait.For(WalkTeamIn());
        TeamStands();
        if (turnDisplay is not null) yield return turnDisplay.RunInit(activePlayer.monster!, activeEnemy.monster!);
        isStripAhead = true;
        View.SlideBoardIn(isNew: false);
    }
}
