using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// Builds and upgrades its building: runs the timer, lets the player finish early, asks the server, and brings the new level in. Until the
/// server has agreed to an upgrade the building stays as it is.
/// </summary>
public sealed class TQBuildingUpgrade(TQBuilding building, TQBuildingProgressBar progressBar) : Component, IUpdate
{
    /// <summary>After this many seconds the server is asked again whether a construction is done.</summary>
    const float AskAgainAfter = 3;

    /// <summary>The running or last construction.</summary>
    public TQTimer? buildTimer;

    /// <summary>Called once when a construction has come to its end.</summary>
    public Action? OnFinishUpgrade;

    /// <summary>The server is asked to end the construction, or has done so.</summary>
    public bool isEnding { get; private set; }

    public TQBuildingProgressBar progressBar { get; } = progressBar;
    public TQBuilding building { get; } = building;

    public bool isComplete => building.userStructProto?.IsComplete ?? true;
    public long timeRemaining => buildTimer?.timeLeft ?? 0;
    public string timeLeftString => TQUtil.TimeStringShort(timeRemaining);
    public float progress => buildTimer?.progress ?? 1;
    public int level => building.combinedProto!.structInfo.Level;
    public long upgradeCompleteTime => buildTimer?.finishTime ?? 0;
    public bool timerCanBeFree => buildTimer is { canBeFree: true };
    public int gemsToFinish => TQMath.GemsForTime(timeRemaining, building.obstacle is null);

    static TQBuildingManager manager => TQBuildingManager.instance!;

    /// <summary>Goes on with a construction that was running when the game was left.</summary>
    public void Init(StructureInfoProto sProto, FullUserStructureProto uProto)
    {
        if (uProto is { IsComplete: true } or { PurchaseTime: 0 }) return;
        StartTimer(sProto, uProto.PurchaseTime);
        buildTimer!.AddUsedItems();
    }

    /// <summary>The building is given back to the pool.</summary>
    public void Forget()
    {
        StopRoutines();
        progressBar.Hide();
        manager.RemoveFromCurrentConstructionList(building);
        (buildTimer, isEnding) = (null, false);
    }

    public void StartConstruction() => StartBuild();

    /// <summary>Asks the server for the next level, which the player has paid already.</summary>
    /// <param name="baseResource">What was paid of the building's own resource.</param>
    /// <param name="answered">Told whether the server agreed; if not, the player has the price back.</param>
    public void StartUpgrade(int baseResource, int gems, Action<bool>? answered = null)
    {
        if (building.combinedProto!.successor is { } next) manager.Run(SendUpgradeRequest(next, baseResource, gems, answered));
        else answered?.Invoke(false);
    }

    IEnumerator<Wait> SendUpgradeRequest(TQFullBuildingProto next, int baseResource, int gems, Action<bool>? answered)
    {
        // What has gathered here would be lost: a building site makes nothing.
        if (building.collector is { canCollect: true } collector) collector.Collect();
        yield return TQResourceManager.instance!.RunCollectResources();
        SendUpgrade(next, baseResource, gems, status =>
        {
            if (status == ResponseStatus.Success)
            {
                building.combinedProto = next;
                Report(next, baseResource, gems);
                StartBuild();
            }
            else TQUtil.LogError($"Problem upgrading building: {status}");
            answered?.Invoke(status == ResponseStatus.Success);
        });
    }

    void SendUpgrade(TQFullBuildingProto next, int baseResource, int gems, Action<ResponseStatus?> answered)
    {
        var type = next.structInfo.BuildResourceType;
        var tag = UWSNetworkManager.Instance.SendRequest(new UpgradeNormStructureRequestProto
        {
            Sender = TQWhiteboard.localMup,
            UserStructUuid = building.structUUID,
            TimeOfUpgrade = TQUtil.timeNowMillis,
            ResourceType = type,
            ResourceChange = -baseResource,
            GemsSpent = gems,
        }, EventProtocolRequest.CUpgradeNormStructureEvent, tag =>
        {
            var status = UWSNetworkManager.Instance.GetResponse<UpgradeNormStructureResponseProto>(tag)?.Status;
            Payment.Settle(tag, status == ResponseStatus.Success);
            answered(status);
        });
        Payment.File(tag, type, baseResource, gems);
    }

    static void Report(TQFullBuildingProto next, int paid, int gems)
    {
        var info = next.structInfo;
        TQAnalyticsManager.instance?.LogUpgradeBuilding(info.Name, 1, info.BuildResourceType == ResourceType.Cash ? paid : 0,
            info.BuildResourceType == ResourceType.Oil ? paid : 0, gems, (int)(TQWhiteboard.calculateMilliSecondsBuild(info) / 1000));
        TQSolvaneManager.instance?.RecordUpgradeBuilding(next);
    }

    /// <summary>The builders set to work, now.</summary>
    public void StartBuild()
    {
        var level = building.combinedProto!;
        ReplaceRecord(record => (record.PurchaseTime, record.IsComplete, record.StructId) = (TQUtil.timeNowMillis, false, level.structId));
        StartTimer(level.structInfo, building.userStructProto!.PurchaseTime);
        if (building.storage is not null) manager.UpdateDistribution();
        // The publisher counts in tenths of a second. Nothing waits for its start here.
        TQSolvaneManager.instance?.RecordBuildingTimerStart(level, buildTimer!.length / 100, timeToStart: -1);
        TQActionManager.Building.OnBuildingUpgradeBegin?.Invoke(building);
    }

    void StartTimer(StructureInfoProto info, long start)
    {
        isEnding = false;
        buildTimer = new TQTimer(GameActionType.UpgradeStruct, building.structUUID, info.StructId, start, TQWhiteboard.calculateMilliSecondsBuild(info))
        {
            OnBecameFree = OnBecomeFree,
        };
        building.SetupConstructionSprite();
        building.hoverIcon.Node.Active = building.upgradeSign.Node.Active = false;
        // The bar stands at its end until the server has said that the building is done.
        progressBar.Show(start, () => Math.Max(1, timeRemaining), canBeFree: true);
        manager.currentUnderConstruction = building;
    }

    void IUpdate.Update()
    {
        if (buildTimer is null || isComplete) return;
        if (!isEnding && buildTimer.done)
        {
            // The server knows nothing of the first run's town.
            if (TQTutorialManager.IsFirstRun) End();
            else FinishWithWait();
        }
        building.OnUpdateValues?.Invoke();
    }

    protected override void Listen() => Hear(ref TQActionManager.Research.OnResearchComplete, OnResearchComplete);

    // The builders may work faster now.
    void OnResearchComplete(ResearchProto research)
    {
        if (!isComplete) buildTimer?.SetLength(TQWhiteboard.calculateMilliSecondsBuild(building.combinedProto!.structInfo));
    }

    void OnBecomeFree()
    {
        var minutes = TQWhiteboard.constants!.MaxMinutesForFreeSpeedUp;
        if (TQUtil.MinToMilliseconds(minutes) >= buildTimer!.length || buildTimer.timeLeftWithoutCallback < 0) return;
        TQActionManager.Popup.DisplayPurpleError?.Invoke(
            $"{building.combinedProto!.structInfo.Name} {(level == 1 ? "construction" : "upgrade")} is below {minutes} minutes. Free speedup available!");
    }

    // Early

    /// <summary>True when the server was asked to finish now; false when the player was first offered items, or could not pay.</summary>
    public bool FinishWithPremium(bool playAudio, Sprite? clickedButton, bool withItems)
    {
        if (buildTimer is null || isComplete || isEnding) return false;
        var isFree = TQTutorialManager.IsOn || buildTimer.isFree;
        if (!isFree && withItems)
        {
            TQItemManager.instance?.Init(buildTimer, () => FinishWithPremium(playAudio, null, withItems: false));
            return false;
        }
        var gems = gemsToFinish;
        if (!isFree && !TQResourceManager.instance!.Spend(ResourceType.Gems, gems)) return false;
        if (TQTutorialManager.IsFirstRun) EndEarly();
        else SendPremiumFinishRequest(gems, isFree ? 0 : gems);
        return true;
    }

    void SendPremiumFinishRequest(int gems, int paid)
    {
        isEnding = true;
        var tag = UWSNetworkManager.Instance.SendRequest(new FinishNormStructWaittimeWithDiamondsRequestProto
        {
            Sender = TQWhiteboard.localMup, UserStructUuid = building.structUUID, TimeOfSpeedup = TQUtil.timeNowMillis, GemCostToSpeedup = gems,
        }, EventProtocolRequest.CFinishNormStructWaittimeWithDiamondsEvent, LoadPremiumFinishResponse);
        Payment.File(tag, ResourceType.Gems, paid, gems: 0);
    }

    void LoadPremiumFinishResponse(string tagNum)
    {
        var status = UWSNetworkManager.Instance.GetResponse<FinishNormStructWaittimeWithDiamondsResponseProto>(tagNum)?.Status;
        Payment.Settle(tagNum, status == ResponseStatus.Success);
        // The town may have been built anew meanwhile.
        if (!isEnding) return;
        if (status == ResponseStatus.Success)
        {
            TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingFinishNow);
            EndEarly();
            return;
        }
        TQUtil.LogError($"Problem finishing construction with diamonds: {status}");
        isEnding = false;
    }

    void EndEarly()
    {
        buildTimer!.AddSpeedUp(buildTimer.timeLeft);
        End();
    }

    // In its time

    public void FinishWithWait()
    {
        isEnding = true;
        var now = TQUtil.timeNowMillis;
        UWSNetworkManager.Instance.SendRequest(new NormStructWaitCompleteRequestProto
        {
            Sender = TQWhiteboard.localMup, CurrentClientTime = now, TimeOfCompletion = now, UserStructUuid = { building.structUUID },
        }, EventProtocolRequest.CNormStructWaitCompleteEvent, LoadWaitFinishResponse);
    }

    void LoadWaitFinishResponse(string tagNum)
    {
        var status = UWSNetworkManager.Instance.GetResponse<NormStructWaitCompleteResponseProto>(tagNum)?.Status;
        if (!isEnding) return;
        if (status == ResponseStatus.Success)
        {
            End();
            return;
        }
        // Its clock may be a little behind. The manager counts the seconds: what stands in town counts none during a battle.
        TQUtil.LogError($"Problem completing building from finish: {status}");
        manager.After(AskAgainAfter, () => isEnding = false);
    }

    // The builders are free at once. The new building is unveiled when the bar has run full.
    void End()
    {
        // Until now it healed as fast as before.
        building.hospital?.saveHealthProgressFromIndex(0);
        building.userStructProto!.IsComplete = true;
        manager.RemoveFromCurrentConstructionList(building);
        progressBar.Complete(() =>
        {
            FinishUpgrade();
            OnFinishUpgrade?.Invoke();
            building.Celebrate();
        });
    }

    /// <summary>The building takes its new level, and everyone is told.</summary>
    public void FinishUpgrade()
    {
        var level = building.combinedProto!;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingComplete);
        TQActionManager.Quest.OnStructureUpgraded?.Invoke(building);
        manager.AddToFunctionalityLists(building);
        ReplaceRecord(record => (record.IsComplete, record.StructId, record.LastRetrieved) = (true, level.structId, TQUtil.timeNowMillis));
        level.setPredeccesorsComplete(true);
        building.SetupSprite(level.structInfo.ImgName, false);
        TQActionManager.Building.OnBuildingUpgradeComplete?.Invoke(building);
        TQResourceManager.instance?.DetermineResourceMaxima();
        manager.UpdateDistribution();
        if (building.selected)
        {
            if (TQTutorialManager.IsOn) manager.FullDeselect();
            else manager.SetSelectedBuilding(building);
        }
        building.frame?.CheckTag();
        TQBuildingManager.townHallUnlocks.UpdateTownHallUnlocks(building);
        TQMiniEventManager.instance?.CheckBuildStrength(level.structId);
        TQTimer.ForgetEnded();
        Talcor.MessageBroker.Publish(Talcor.Messages.STRUCT_COMPLETE_NOTIFICATION);
        TQSolvaneManager.instance?.RecordBuildingTimerEnd(level);
        TQActionManager.UI.OnStrengthRecalculate?.Invoke();
    }

    // Whoever holds the old record keeps it as it was.
    void ReplaceRecord(Action<FullUserStructureProto> change)
    {
        var record = building.userStructProto!.Clone();
        change(record);
        manager.ReplaceUserStructure(building.userStructProto, record);
        building.userStructProto = record;
    }

    /// <summary>Upgrades a building whose next level costs nothing, and has it ready at once.</summary>
    public IEnumerator<Wait> UpgradeAndCompleteFreeBuilding(Action? onComplete)
    {
        var next = building.combinedProto!.successor;
        if (next is null || next.incompletePrereqList.Count > 0 || next.structInfo.BuildCost > 0)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke(next is { structInfo.BuildCost: > 0 } ? "Trying to upgrade non-free building" : "Prerequisites not met");
            yield break;
        }
        ResponseStatus? status = null;
        var isAnswered = false;
        SendUpgrade(next, 0, 0, answer => (status, isAnswered) = (answer, true));
        yield return Wait.Until(() => isAnswered);
        if (status != ResponseStatus.Success)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke($"Upgrading Free Building Failed {status}");
            yield break;
        }
        building.combinedProto = next;
        StartBuild();
        SendPremiumFinishRequest(gems: 0, paid: 0);
        yield return Wait.Until(() => isComplete && !progressBar.upgrading);
        onComplete?.Invoke();
    }
}
