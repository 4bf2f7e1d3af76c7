using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// From a pair to one of the next form. One request at a time; what the server refuses has not happened.
public sealed partial class TQEvolutionManager
{
    bool isStarting, isCompleting;

    /// <summary>Prepares a pair, with the professor that its list has found for it. One that evolves already is only shown.</summary>
    public UserMonsterEvolutionProto TryEvolveMonster(PZMonster zindle, PZMonster? partner)
    {
        if (IsMonsterEvolving(zindle.monsterUUID)) return tempEvolution = currEvolution!;
        var pair = GetEvoItem(zindle.monsterUUID);
        var professor = pair is not null && pair.GetSecondMonster == partner && partner is not null ? pair.GetCatalystMonster : Professor(zindle, partner);
        tempEvolution = new() { UserMonsterUuids = { zindle.monsterUUID }, CatalystUserMonsterUuid = professor?.monsterUUID ?? "", StartTime = TQUtil.timeNowMillis };
        if (partner is not null) tempEvolution.UserMonsterUuids.Add(partner.monsterUUID);
        return tempEvolution;
    }

    /// <summary>Pays for what is prepared, in oil, or in items or gems for what is missing of it, and begins.</summary>
    public void StartEvolution(TQLoadLock? loadLock)
    {
        if (isStarting || isEvolving) return;
        if (!ready)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke(tempEvolution is null ? "ERROR: No evolution to start" : "ERROR: Not enough stuff for evolution");
            return;
        }
        TQResourceManager.instance!.Pay(ResourceType.Oil, oilCost, () => StartEvolution(loadLock), (oil, gems) => Run(StartEvolution(loadLock, oil, gems)));
    }

    /// <summary>Finishes now: for nothing in the last minutes, else for gems.</summary>
    public void FinishWithGems(TQLoadLock? loadLock)
    {
        if (isCompleting || evoTimer is not { timeLeft: > 0 } running) return;
        var gems = running.gemsNeededToComplete;
        if (gems == 0 || TQResourceManager.instance!.Spend(ResourceType.Gems, gems)) Run(CompleteEvolution(loadLock, gems));
    }

    public void FinishWithGemsFromTimer() => FinishWithGems(null);

    /// <summary>Finishes in the last minutes; before, offers items and gems.</summary>
    public void SpeedUpCurrentEvolution()
    {
        if (!isEvolving || evoTimer is not { } running) return;
        if (running.isFree) FinishWithGems(null);
        else TQItemManager.instance?.Init(running, FinishWithGemsFromTimer);
    }

    void IUpdate.Update()
    {
        // Nobody would hear of it before the town is there.
        if (isEvolving && !isCompleting && TQBuildingManager.currEvoChamber is not null && TQSceneManager.instance is { loadingState: false } && evoTimer is { timeLeft: <= 0 }) Run(CompleteEvolution(null, 0));
    }

    IEnumerator<Wait> StartEvolution(TQLoadLock? loadLock, int oil, int gems)
    {
        isStarting = true;
        loadLock?.Lock();
        var (network, evolution) = (UWSNetworkManager.Instance, tempEvolution!.Clone());
        // It may be paid with what was just collected.
        yield return TQResourceManager.instance!.RunCollectResources();
        evolution.StartTime = TQUtil.timeNowMillis;
        yield return network.Ask(new EvolveMonsterRequestProto
        {
            Sender = TQWhiteboard.localMup, Evolution = evolution, GemsSpent = gems, OilChange = -oil,
        }, out Answer<EvolveMonsterResponseProto> answer);
        isStarting = false;
        loadLock?.Unlock();
        var status = answer.Reply?.Status;
        if (status != ResponseStatus.Success)
        {
            TQUtil.LogError($"Problem evolving monster: {status}");
            TQActionManager.Popup.DisplayRedError?.Invoke("The evolution could not begin. Please try again.");
            yield break;
        }
        (currEvolution, timer) = (evolution, null);
        if (hasEvolution) tempEvolution = currEvolution;
        if (evolvingMonster is { } zindle)
        {
            TQAnalyticsManager.instance?.LogZindleEvoStart(zindle.monster.DisplayName, zindle.level, zindle.monster.EvolutionLevel, zindle.monster.Quality,
                Owned(currEvolution, 1), TQMonsterManager.instance?.GetMonsterByMonsterUUID(catalystMonsterUUID), resultMonster, gems, oil);
            if (TQBuildingManager.instance is { } town)
                foreach (var uuid in (string[])[userMonsterUUID1, userMonsterUUID2, catalystMonsterUUID]) town.RemoveMonsterFromScene(uuid, town.playerUnits);
        }
        TQActionManager.Goon.OnEvolutionStart?.Invoke();
    }

    IEnumerator<Wait> CompleteEvolution(TQLoadLock? loadLock, int gems)
    {
        isCompleting = true;
        loadLock?.Lock();
        yield return UWSNetworkManager.Instance.Ask(new EvolutionFinishedRequestProto { Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, GemsSpent = gems }, out Answer<EvolutionFinishedResponseProto> answer);
        loadLock?.Unlock();
        var reply = answer.Reply;
        if (reply is not { Status: ResponseStatus.Success, EvolvedMonster: { } record })
        {
            // It is not asked again before the game has started over.
            TQUtil.LogError($"Problem completing evolution: {reply?.Status}");
            TQSceneManager.ReconnectPopup();
            yield break;
        }
        isCompleting = false;
        var (roster, before, gone, wasInTeam) = (TQMonsterManager.instance!, evolvingMonster?.totalStrength ?? 0, currEvolution!, evolvingMonster is { teamSlot: > 0 });
        (currEvolution, timer) = (null, null);
        foreach (var uuid in (string[])[.. gone.UserMonsterUuids, gone.CatalystUserMonsterUuid]) roster.RemoveMonster(uuid);
        var evolved = roster.UpdateOrAdd(record);
        // The grown one goes on where the small one was. A team that fights stays as it is.
        if (wasInTeam && TQWhiteboard.currSceneType == SceneType.CITY && roster.FitsPowerLimit(evolved)) roster.AddToTeam(evolved);
        TQAnalyticsManager.instance?.LogZindleEvoEnd(evolved.monster.DisplayName, evolved.level, evolved.monster.EvolutionLevel, evolved.monster.Quality);
        TQMiniEventManager.instance?.CheckEvolutionStrengthGained(evolved.totalStrength - before);
        ReloadMonsterEvoData(throttled: false);
        TQActionManager.Popup.DisplayGreenError?.Invoke($"{evolved.monster.DisplayName} has finished evolving.");
        TQActionManager.Goon.OnEvolutionComplete?.Invoke(evolved);
        TQTimer.ForgetEnded();
    }
}
