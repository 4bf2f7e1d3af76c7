using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// How a battle ends, and what it brings.
public sealed partial class PZCombatManager
{
    /// <summary>A server that says nothing for so long will not say anything any more.</summary>
    const float Patience = 15;

    const float VictoryLasts = 2;

    /// <summary>Neither turns nor strikes follow any more, unless the team gets up again.</summary>
    bool isOver;

    /// <summary>The server has been told how this battle ended. It is told once.</summary>
    bool isReported;

    /// <summary>It is the player's first win of this task, which pays what the map says.</summary>
    public bool firstTimeUserWonTask;

    /// <summary>Asks the server in a routine; no answer, or none in time, is none.</summary>
    static IEnumerator<Wait> Ask<T>(Google.Protobuf.IMessage request, EventProtocolRequest code, Action<T?> take) where T : class, Google.Protobuf.IMessage
    {
        var network = UWSNetworkManager.Instance;
        var tag = network.SendRequest(request, code);
        var last = Time.RealNow + Patience;
        yield return Wait.Until(() => UWSNetworkManager.responseDict.Has(tag) || Time.RealNow > last);
        take(network.GetResponse<T>(tag));
    }

    /// <summary>Nothing of the fight is seen on who goes on to its result.</summary>
    void EndFight()
    {
        isOver = true;
        HoldBoard();
        View.Blood.FadeOut();
        SkillAuras.On(activePlayer).HideAll();
    }

    IEnumerator<Wait> Win()
    {
        EndFight();
        Run(SendEndResult(userWon: true));
        if (!pvpMode) TQActionManager.Quest.OnTaskCompleted?.Invoke();
        View.Run(RunOn());
        return DelayedWinLosePopup(VictoryLasts);
    }

    /// <summary>The team runs on, over what the last enemy has left.</summary>
    IEnumerator<Wait> RunOn()
    {
        if (activePlayer.alive) activePlayer.unit!.animat = TQUnit.AnimationType.RUN;
        foreach (var ally in backupPvPAllies)
            if (ally.alive) ally.unit!.animat = TQUnit.AnimationType.RUN;
        var end = Time.Now + VictoryLasts;
        while (Time.Now < end) yield return Scrolled();
        View.crate?.Collect();
        TeamStands();
    }

    public Routine SendLoseMessage() => Run(SendEndResult(userWon: false));

    /// <summary>Tells the server how the battle ended.</summary>
    public IEnumerator<Wait> SendEndResult(bool userWon)
    {
        if (isReported) return Nothing();
        isReported = true;
        savedState = null;
        TQActionManager.Quest.OnBattleFinish?.Invoke(battleStats, pvpMode);
        return pvpMode ? SendPvpEnd(userWon) : SendTaskEnd(userWon);
    }

    // A task

    IEnumerator<Wait> SendTaskEnd(bool userWon)
    {
        var won = TQQuestManager.instance?.taskDict;
        firstTimeUserWonTask = userWon && won?.TryAdd(TQWhiteboard.currTaskId, true) != false;
        var request = new EndDungeonRequestProto
        {
            Sender = TQWhiteboard.localMupWithResources, UserTaskUuid = TQWhiteboard.currUserTaskUuid, UserWon = userWon, ClientTime = TQUtil.timeNowMillis,
            FirstTimeUserWonTask = firstTimeUserWonTask, DroplessTsfuUuids = { droplessStageIds },
        };
        if (!userWon) ReportTask(userWon: false);
        endTaskReply = null;
        endTaskTag = UWSNetworkManager.Instance.SendRequest(request, EventProtocolRequest.CEndDungeonEvent, OnDungeonResponseReceived);
        yield break;
    }

    /// <summary>What the server said to the end of this task, once it has.</summary>
    ResponseStatus? endTaskReply;
    string endTaskTag = "";

    // On a line that has broken the battle waits for the new start that is offered then.
    IEnumerator<Wait> TaskEndReply()
    {
        var last = Time.RealNow + Patience;
        while (endTaskReply is null && UWSNetworkManager.Instance.IsRunning)
        {
            View.Waiting.Active = true;
            if (Time.RealNow > last) OnDungeonResponseReceived(endTaskTag);
            yield return Wait.Frame;
        }
        View.Waiting.Active = false;
    }

    void ReportTask(bool userWon)
    {
        var place = MapElement;
        var element = place?.MapElementId ?? 0;
        var drops = new Dictionary<PZMonster, int>();
        var pieces = new List<MonsterProto>();
        var (cash, oil) = (0, 0);
        foreach (var enemy in defeatedEnemies)
        {
            if (enemy.taskMonster is not { } record) continue;
            (cash, oil) = (cash + record.CashReward, oil + record.OilReward);
            if (PieceOf(enemy) is not { } piece) continue;
            drops[enemy] = 1;
            pieces.Add(piece);
        }
        // The first win pays what the map promises.
        if (firstTimeUserWonTask && place is not null) (cash, oil) = (place.CashReward, place.OilReward);
        TQAnalyticsManager.instance?.LogPveResult(element, defeatedEnemies.Count, KindOfTask, revives, userWon ? "Win" : "Lose", userWon ? drops : null);
        TQSolvaneManager.instance?.RecordPvEResult(CurrentTask?.Name ?? "", userWon, userWon ? cash : -1, userWon ? oil : -1, userWon ? pieces : null, isIn: true);
        if (!userWon || element == 0 || TQWhiteboard.UserTasksCompletedList.Exists(task => task.TaskId > TQWhiteboard.currTaskId)) return;
        Preferences.Set(StringConstants.StoredSettingKeys.PVE_CAMPAIGN, element);
        TQSolvaneManager.instance?.RecordCampaignProgression(element);
    }

    public void OnDungeonResponseReceived(string tag)
    {
        var reply = UWSNetworkManager.Instance.GetResponse<EndDungeonResponseProto>(tag);
        endTaskReply = reply?.Status ?? ResponseStatus.FailOther;
        if (reply is not { Status: ResponseStatus.Success })
        {
            TQUtil.LogError($"Problem ending task: {endTaskReply}");
            TQSceneManager.ReconnectPopup();
            return;
        }
        if (reply.UserItem is { ItemId: > 0 } item)
        {
            TQItemManager.instance?.AddItem(item.ItemId, item.Quantity);
            TQWhiteboard.SetBattleEndValues(TQValues.BATTLE_SECTION_ITEM_KEY, item.ItemId);
            if (item.ItemId == TQStageCompleteScreen.ItemOfSection) TQStageCompleteScreen.Instance.ShowStageCompleteScreen = true;
        }
        if (reply.TaskMapSectionName.Length > 0) TQWhiteboard.SetBattleEndValues(TQValues.BATTLE_SECTION_NAME_KEY, reply.TaskMapSectionName);
        if (reply.Utcp is { } completed)
        {
            TQWhiteboard.UserTasksCompletedList.RemoveAll(task => task.TaskId == completed.TaskId);
            TQWhiteboard.UserTasksCompletedList.Add(completed);
        }
        TQMonsterManager.instance?.UpdateOrAddAll([.. reply.UpdatedOrNew]);
    }

    // The result

    IEnumerator<Wait> DelayedWinLosePopup(float seconds)
    {
        yield return Wait.Seconds(seconds);
        if (pvpMode)
        {
            if (TQWhiteboard.clanAvenging is { } avenging)
                TellAvenged(avenging, $"I have successfully avenged you and defeated {avenging.attacker.Name}");
            yield return Wait.For(PvpEndReply());
            if (endPvPBattleResponse is null) yield break;
        }
        else
        {
            yield return Wait.For(TaskEndReply());
            // What the server refused is no victory.
            if (endTaskReply is { } status && status != ResponseStatus.Success) yield break;
            ReportTask(userWon: true);
        }
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.task_win);
        GetRewards();
    }

    void GetRewards()
    {
        if (pvpMode)
        {
            winLosePopup!.InitPvpBattleReward(0, loot.Cash, loot.Oil, DropsOf(defender!), [], endPvPBattleResponse, noRoom);
            return;
        }
        var element = firstTimeUserWonTask ? MapElement : null;
        var xp = defeatedEnemies.Sum(enemy => enemy.taskMonster?.ExpReward ?? 0);
        // The server keeps what found no room for the next victory.
        var kept = TQWhiteboard.UserTasksCompletedList.Find(static done => done.TaskId == TQWhiteboard.currTaskId);
        winLosePopup!.InitWin(xp, element?.CashReward ?? 0, element?.OilReward ?? 0, [.. defeatedEnemies.Select(PieceOf).OfType<MonsterProto>()], [], null, (kept?.UnclaimedCash ?? 0, kept?.UnclaimedOil ?? 0));
        TQResourceManager.instance?.GainExp(xp);
    }

    /// <summary>The Zindle of which a beaten enemy has left a piece. Who has an item leaves nothing else.</summary>
    MonsterProto? PieceOf(PZMonster enemy) =>
        enemy.taskMonster is { ItemId: < 1, PuzzlePieceDropped: true } record && !droplessStageIds.Contains(record.TsfuUuid)
            ? TQDataManager.instance.Get<MonsterProto>(record.PuzzlePieceMonsterId)
            : null;

    static ItemProto? ItemOf(PZMonster enemy) => enemy.taskMonster is { ItemId: > 0 } record ? TQDataManager.instance.Get<ItemProto>(record.ItemId) : null;

    // On the way

    /// <summary>The player has come as far as this stage.</summary>
    void UpdateUserTaskStage(int taskStageId) => TellHealth(taskStageId, activePlayer.monster!);

    /// <summary>After every hit.</summary>
    public void SendUpdatePlayerHealthRequest()
    {
        if (!TQTutorialManager.IsOn && combatActive) TellHealth(pvpMode ? null : StageOf(activeEnemy.monster)?.StageId, activePlayer.monster!);
    }

    static void TellHealth(int? stage, params IEnumerable<PZMonster> zindles)
    {
        var request = new UpdateMonsterHealthRequestProto { Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, Umchp = { zindles.Select(zindle => zindle.GetCurrentHealthProto()) } };
        if (stage is { } id) (request.IsUpdateTaskStageForUser, request.UserTaskUuid, request.NuTaskStageId) = (true, TQWhiteboard.currUserTaskUuid, id);
        UWSNetworkManager.Instance.SendRequest(request, EventProtocolRequest.CUpdateMonsterHealthEvent, DealWithUserTaskStageUpdateResponse);
    }

    static void DealWithUserTaskStageUpdateResponse(string tag)
    {
        var status = UWSNetworkManager.Instance.GetResponse<UpdateMonsterHealthResponseProto>(tag)?.Status;
        if (status != ResponseStatus.Success) TQUtil.LogError($"Problem updating user task stage: {status}");
    }

    static IEnumerator<Wait> Nothing() { yield break; }
}
