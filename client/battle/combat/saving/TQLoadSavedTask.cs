using System.Text.Json;
using Com.Sorvik.Proto;
using Engine;
using Google.Protobuf;

namespace Brindlecove;

/// <summary>Offers to go on with a battle that was left in the middle.</summary>
public sealed class TQLoadSavedTask : Component
{
    /// <summary>The run that the player did not want to go on with.</summary>
    const string SAVED_TASK_KEY = "TASK_CLOSED";

    const int DefaultBoard = 8;

    /// <summary>The key that closes the question must not mean anything else in the same moment.</summary>
    const float SameKey = 0.05f;

    public static TQLoadSavedTask? instance;

    MinimumUserTaskProto? savedTaskProto;
    List<TaskStageProto>? savedStagesProto;

    /// <summary>The question, while it waits for its answer.</summary>
    TQPopup? question;

    public bool hasSavedTask => savedTaskProto is not null && savedStagesProto is not null && Preferences.GetString(SAVED_TASK_KEY) != savedTaskProto.UserTaskUuid;

    public void SaveTaskFromStartup(StartupResponseProto response)
    {
        ClearSavedTaskData();
        // The first tasks are part of the tutorials.
        if (response.CurTask is not { TaskId: > 0 and not (2 or 4) } task) return;
        if (PZCombatManager.latestState is { } latest && FollowsOn(latest, task, response.CurTaskStages)) task.ClientState = ByteString.CopyFrom(latest.Pack());
        if (!IsSound(task, response.CurTaskStages)) return;
        savedTaskProto = task;
        savedStagesProto = [.. response.CurTaskStages];
    }

    /// <summary>Another battle begins: the old one is over for the server as well.</summary>
    public void ClearSavedTaskData() => (savedTaskProto, savedStagesProto) = (null, null);

    /// <summary>Asks whether to go on; tells whether there was something to ask.</summary>
    public bool OnClick()
    {
        if (!hasSavedTask) return false;
        question = TQPopupManager.CreatePopup("Resume Battle?", "You already have a battle in progress, would you like to resume?",
            ["No", "Yes"], ["greymenuoption", "greenmenuoption"], [Decline, Accept], "green").Node.Get<TQPopup>();
        return true;
    }

    void Decline()
    {
        if (savedTaskProto is { } task) Preferences.Set(SAVED_TASK_KEY, task.UserTaskUuid);
        CloseThisPopup();
    }

    void OnBackButton()
    {
        if (question is not null) After(SameKey, CloseThisPopup);
    }

    /// <summary>Without an answer the next start asks again.</summary>
    void CloseThisPopup()
    {
        if (!TQPopupManager.instance.IsThisTopLayer(question)) return;
        question = null;
        ClearSavedTaskData();
        TQActionManager.Popup.CloseTopPopupLayer?.Invoke();
    }

    void Accept()
    {
        question = null;
        TQActionManager.Popup.CloseAllPopups?.Invoke();
        LoadSavedTask();
    }

    public void LoadSavedTask()
    {
        if (savedTaskProto is not { } task || savedStagesProto is not { } stages) return;
        ClearSavedTaskData();
        TQActionManager.Scene.OnPuzzle?.Invoke();
        PZCombatManager.instance!.RunInitLoadedTask(task, stages);
    }

    protected override void OnCreate() => instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Loading.OnStartup, SaveTaskFromStartup);
        Hear(ref TQActionManager.Controls.OnBackButton, OnBackButton);
    }

    // The server lets nobody pass by an enemy of which it has not heard.
    static bool FollowsOn(PZCombatSave latest, MinimumUserTaskProto task, IEnumerable<TaskStageProto> stages)
    {
        var order = stages.Select(static stage => stage.StageId).ToList();
        return latest.userTaskUuid == task.UserTaskUuid && order.IndexOf(latest.taskStageId) <= order.IndexOf(task.CurTaskStageId) + 1;
    }

    static bool IsSound(MinimumUserTaskProto task, IReadOnlyCollection<TaskStageProto> stages)
    {
        try
        {
            var save = PZCombatSave.Unpack(task.ClientState.ToByteArray());
            if (save is null) TQUtil.LogError("saved data is null");
            return save?.userTaskUuid == task.UserTaskUuid && checkSavedBoardSanity(save, task)
                && stages.Count > 0 && stages.All(stage => stage.StageMonsters.Count > 0 && TQDataManager.instance.Has<MonsterProto>(stage.StageMonsters[0].MonsterId));
        }
        catch (Exception error) when (error is InvalidDataException or JsonException or NotSupportedException)
        {
            TQUtil.LogError($"PROBLEM LOADING SAVED TASK AS PROBLEM DE-SERIALIZING! {error.Message}");
            return false;
        }
    }

    /// <summary>Whether the saved board covers that of its task.</summary>
    public static bool checkSavedBoardSanity(PZCombatSave? save, MinimumUserTaskProto task)
    {
        if (save is null || TQDataManager.instance.Get<FullTaskProto>(task.TaskId) is not { } record) return false;
        var layout = record.BoardId > 0 ? TQDataManager.instance.Get<BoardLayoutProto>(record.BoardId) : null;
        var fits = save.HasBoard(layout?.Width ?? DefaultBoard, layout?.Height ?? DefaultBoard);
        if (!fits) TQUtil.LogError("SAVED STATE CORRUPT! LOAD NEW GAME");
        return fits;
    }
}
