using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// Zindles that come in pieces are put together once all pieces are there.
public sealed partial class TQMonsterManager
{
    /// <summary>Those whose pieces are all in and whose time is running.</summary>
    public static readonly List<PZMonster> combiningMonsters = [];

    /// <summary>Those that the last request named, until its reply is here.</summary>
    public static readonly List<string> monsterIdsToFinishCombining = [];

    const long AskAgainAfter = 10_000;

    /// <summary>Those that the server has refused, and when to ask for them again.</summary>
    readonly Dictionary<string, long> refused = [];

    CombineUserMonsterPiecesRequestProto? combineRequestProto;

    static TQMonsterManager() => GameState.Reloading += () =>
    {
        combiningMonsters.Clear();
        monsterIdsToFinishCombining.Clear();
    };

    void IUpdate.Update()
    {
        for (var i = combiningMonsters.Count - 1; i >= 0; i--)
            if (combiningMonsters[i] is { combineTimeLeft: <= 0 } zindle && refused.GetValueOrDefault(zindle.monsterUUID) <= TQUtil.timeNowMillis) CombineMonster(zindle);
        SendCombineRequest();
    }

    public void StartMonsterCombine(PZMonster zindle)
    {
        if (zindle.monster.MinutesToCombinePieces == 0)
        {
            CombineMonster(zindle);
            return;
        }
        // The server has begun to count when it handed out the last piece.
        var start = zindle.userMonster!.CombineStartTime is > 0 and var told ? told : TQUtil.timeNowMillis;
        zindle.userMonster.CombineStartTime = start;
        zindle.SetTimer(GameActionType.CombineMonster, start, 0);
        if (!combiningMonsters.Contains(zindle)) combiningMonsters.Add(zindle);
    }

    static bool IsBeingCombined(PZMonster zindle) => combiningMonsters.Contains(zindle) || monsterIdsToFinishCombining.Contains(zindle.monsterUUID);

    public void CombineMonster(PZMonster zindle)
    {
        combineRequestProto ??= new() { Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis };
        zindle.userMonster!.IsComplete = true;
        combineRequestProto.UserMonsterUuids.Add(zindle.monsterUUID);
        combiningMonsters.Remove(zindle);
    }

    public void SendCombineRequest()
    {
        if (combineRequestProto is { } request) Send(request);
    }

    void Send(CombineUserMonsterPiecesRequestProto request)
    {
        combineRequestProto = null;
        monsterIdsToFinishCombining.AddRange(request.UserMonsterUuids);
        UWSNetworkManager.Instance.SendRequest(request, EventProtocolRequest.CCombineUserMonsterPiecesEvent, tag => DealWithCombineResponse(tag, request));
    }

    /// <summary>Pays for the time that is left.</summary>
    public void SpeedUpCombine(PZMonster zindle)
    {
        var gems = zindle.combineFinishGems;
        if (TQResourceManager.instance?.Spend(ResourceType.Gems, gems) != true) return;
        // What is due in this frame anyway goes its own way, without the price.
        SendCombineRequest();
        CombineMonster(zindle);
        combineRequestProto!.GemCost = gems;
        SendCombineRequest();
    }

    /// <summary>From the list of running timers.</summary>
    public void SpeedUpCombineMonster(string uuid)
    {
        if (GetMonsterByMonsterUUID(uuid) is not { Timer: { } timer } zindle) return;
        if (timer.isFree) SpeedUpCombine(zindle);
        else TQItemManager.instance?.Init(timer, () => SpeedUpCombine(zindle));
    }

    void DealWithCombineResponse(string tag, CombineUserMonsterPiecesRequestProto request)
    {
        var status = UWSNetworkManager.Instance.GetResponse<CombineUserMonsterPiecesResponseProto>(tag)?.Status;
        if (status != ResponseStatus.Success) TQUtil.LogError($"Problem combining pieces: {status}");
        foreach (var uuid in request.UserMonsterUuids)
        {
            monsterIdsToFinishCombining.Remove(uuid);
            if (GetMonsterByMonsterUUID(uuid) is not { } zindle) continue;
            if (status == ResponseStatus.Success) Finish(zindle);
            else TakeApart(zindle);
        }
        TQActionManager.Goon.OnHealQueueChanged?.Invoke();
    }

    void Finish(PZMonster zindle)
    {
        refused.Remove(zindle.monsterUUID);
        // An update may have come in between.
        zindle.userMonster!.IsComplete = true;
        // One that took no time came whole with what it was won with.
        if (zindle.Timer is { } timer)
        {
            timer.AddSpeedUp(timer.timeLeft);
            TQActionManager.Popup.DisplayGreenError?.Invoke($"{zindle.monster.DisplayName} is complete!");
        }
        TQActionManager.Goon.OnFinishCombining?.Invoke(zindle);
        TQActionManager.Goon.OnMonsterListChanged?.Invoke();
        TQActionManager.UI.OnStrengthRecalculate?.Invoke();
    }

    // The player is told once; the game goes on asking.
    void TakeApart(PZMonster zindle)
    {
        zindle.userMonster!.IsComplete = false;
        if (!combiningMonsters.Contains(zindle)) combiningMonsters.Add(zindle);
        if (zindle.Timer is null) zindle.SetTimer(GameActionType.CombineMonster, zindle.userMonster.CombineStartTime, 0);
        if (refused.TryAdd(zindle.monsterUUID, 0)) TakenBack($"{zindle.monster.DisplayName} could not be put together yet.");
        refused[zindle.monsterUUID] = TQUtil.timeNowMillis + AskAgainAfter;
    }
}
