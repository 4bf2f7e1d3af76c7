/*
 * Takes a tap on a task through to its battle. EngageTask checks the event, the team and the
 * price, asks first if gems are due, and then hands over to Begin. The request runs as a routine
 * on the combat manager: it shows a loading screen, waits for the server, and either sets up the
 * board and the fight or returns to the city. The request, the reply and the loading flag lie in
 * TQWhiteboard, shared by all instances, so the flag bars a second entry from another button too.
 */
using Com.Sorvik.Proto;
using Engine;
using Popup = Brindlecove.TQActionManager.Popup;

namespace Brindlecove;

/// <summary>On what starts a fight: checks the team, tells the server, and goes over into the battle. One fight at a time is entered.</summary>
public sealed class TQTaskable : Component
{
    /// <summary>How long the server may take before the player may try again.</summary>
    const float Patience = 20;

    public FullTaskProto? task;

    /// <summary>It enters the event of the day, which rests between two fights.</summary>
    public bool isEvent;

    public int persistentEventId;

    /// <summary>A tap does nothing.</summary>
    public bool locked;

    /// <summary>
    /// With no task it is -1.
    /// </summary>
    public int taskId => task?.TaskId ?? -1;

    public void Init(FullTaskProto task, int eventId) => (this.task, persistentEventId) = (task, eventId);

    public void OnClick()
    {
        if (!locked) EngageTask();
    }

    public void EngageTask()
    {
        // This also drops a second tap while a request is under way.
        if (TQWhiteboard.isLoadingTask || task is null) return;
        var running = isEvent ? Running : null;
        if (isEvent && running is null)
        {
            TellEnd();
            return;
        }
        // An event's id is taken from the one running now, not from Init; an ordinary task sends
        // 0.
        persistentEventId = running?.EventId ?? 0;
        if (!TQUtil.PreBattleCheck()) return;
        // Only events can cost gems. A price below 1 begins the fight without a question.
        var price = running is null ? 0 : TQEventManager.instance!.PriceToEnter(running);
        if (price < 1) Begin(0);
        else OfferEntry(running!, price);
    }

    /// <summary>The event that has this task now.</summary>
    PersistentEventProto? Running => TQEventManager.instance?.GetActiveEvents().FirstOrDefault(running => running.TaskId == taskId);

    static void TellEnd() => Popup.DisplayRedError?.Invoke("This event has just ended.");

    void OfferEntry(PersistentEventProto running, int price) => TQPopupManager.CreatePopup($"Enter {task!.Name}?", $"Would you like to enter {task.Name} for {price} gems?", [$"(g){price}"], ["purplemenuoption"], [() =>
    {
        Popup.CloseTopPopupLayer?.Invoke();
        // Midnight may have come since the question.
        if (Running != running) TellEnd();
        else if (TQResourceManager.instance!.IsGemsAvaialable(price)) Begin(price);
    }], "purple", b_localiseText: false, topCloseButton: true);

    // The button that was tapped may be gone before the battle stands.
    void Begin(int gems) => PZCombatManager.instance!.Run(BeginDungeonRequest(task!, gems));

    IEnumerator<Wait> BeginDungeonRequest(FullTaskProto task, int gems)
    {
        // Set before the first wait, so no other tap gets between. In this routine only a failure
        // clears it again.
        TQWhiteboard.isLoadingTask = true;
        var screen = TQLoadingScreen.Make();
        screen.Init();
        var section = TQDataManager.instance.GetAll<TaskMapElementProto>().GetValueOrDefault(task.TaskId)?.SectionName;
        screen.SetLoadingMessage(isEvent || section is null ? "Loading" : $"Loading\n{section}");
        TQWhiteboard.dungeonToLoad = Request(task, gems);
        TQWhiteboard.currSceneType = SceneType.PUZZLE;
        var network = UWSNetworkManager.Instance;
        var tag = network.SendRequest(TQWhiteboard.dungeonToLoad, EventProtocolRequest.CBeginDungeonEvent);
        PZCombatManager.instance!.CurrentBattleMode = BATTLE_MODE.PVE;
        var waited = 0f;
        // Ends with the reply or after 20 seconds of added frame times, whichever comes first.
        for (; !UWSNetworkManager.responseDict.Has(tag) && waited < Patience; waited += Time.Delta) yield return Wait.Frame;
        var reply = network.GetResponse<BeginDungeonResponseProto>(tag);
        TQWhiteboard.loadedDungeon = reply;
        screen.StopManualWaitScreen();
        // No reply at all and a refusal are treated alike: the flag and scene type are put back,
        // and the player is offered a reconnect.
        if (reply is not { Status: ResponseStatus.Success })
        {
            yield return Wait.Frame;
            TQWhiteboard.isLoadingTask = false;
            TQWhiteboard.currSceneType = SceneType.CITY;
            TQSceneManager.ReconnectPopup();
            yield break;
        }
        // Noted only after the server's consent, so a failed try does not start the event's rest.
        if (isEvent) TQEventManager.instance!.AddEventToEventHistory(persistentEventId);
        TQSolvaneManager.instance?.RecordPvEStartEvent(task.Name);
        Popup.CloseAllPopups?.Invoke();
        TQActionManager.Scene.OnPuzzle?.Invoke();
        // The board comes to life with the view.
        yield return Wait.Until(static () => PZPuzzleManager.instance is not null);
        PZPuzzleManager.instance!.setUpBoard = false;
        PZPuzzleManager.instance.InitBoard(task);
        PZCombatManager.instance.PreInitTask();
        PZCombatManager.instance.InitTask();
        PZScrollingBackground.instance?.SetBackgrounds(task);
    }

    /// <summary>
    /// Unfinished quests are sent for events only; an ordinary task sends an empty list. The gems
    /// are the price agreed to, or 0.
    /// </summary>
    BeginDungeonRequestProto Request(FullTaskProto task, int gems) => new()
    {
        Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, TaskId = task.TaskId, IsEvent = isEvent, PersistentEventId = persistentEventId, GemsSpent = gems,
        Elem = isEvent ? Element.Fire : Element.NoElement, AlreadyCompletedMiniTutorialTask = true,
        QuestIds = { isEvent ? TQQuestManager.instance!.currQuests.Where(static quest => !quest.complete).Select(static quest => quest.quest.QuestId) : [] },
        HasBeatenTaskBefore = TQWhiteboard.UserTasksCompletedList.Exists(done => done.TaskId == task.TaskId),
    };
}
