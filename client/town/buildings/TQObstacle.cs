/*
 * Clears an obstacle in two exchanges with the server. StartRemove checks that a builder is free
 * and takes the price, SendBegin asks, and a successful answer leads to Begin, which starts the
 * timer and the bar. Once the timer is done, Update calls FinishRemove; FinishWithGems does so
 * earlier for gems. The answer to that clears isRemoving, tells the listeners and fades the
 * building into its pool. isAsking is up while an answer is awaited and keeps a second request
 * from going out.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>A tree, a rock or a lost boot in the way, and the clearing of it by a builder.</summary>
public sealed class TQObstacle : Component, IUpdate
{
    const float AskAgainAfter = 3;

    /// <summary>
    /// Null until Begin, which sets it together with isRemoving. Code that has checked isRemoving
    /// therefore uses it without a null test.
    /// </summary>
    public TQTimer? removeTimer;

    /// <summary>None in the tutorial's town.</summary>
    public readonly UserObstacleProto? userObstacle;
    public readonly ObstacleProto obstacle;
    public readonly TQBuilding parentBuilding;

    /// <summary>The server is asked something.</summary>
    public bool isAsking { get; private set; }

    public TQObstacle(TQBuilding building, UserObstacleProto proto) : this(building, proto.ObstacleId) => userObstacle = proto;

    /// <summary>
    /// Leaves userObstacle null, so Resume and StartRemove return at once for such an obstacle.
    /// </summary>
    public TQObstacle(TQBuilding building, MinimumObstacleProto proto) : this(building, proto.ObstacleId) { }

    /// <summary>
    /// An unknown id throws here, so obstacle is never null afterwards.
    /// </summary>
    TQObstacle(TQBuilding building, int obstacleId) =>
        (parentBuilding, obstacle) = (building, TQDataManager.instance.Get<ObstacleProto>(obstacleId) ?? throw new KeyNotFoundException($"There is no kind of obstacle {obstacleId}"));

    /// <summary>A builder is at it.</summary>
    public bool isRemoving { get; private set; }

    /// <summary>It is cleared, and fades.</summary>
    public bool finished { get; private set; }

    /// <summary>
    /// Reads 0 while there is no timer, which makes progress read 1 before a removal has begun.
    /// </summary>
    public long millisLeft => removeTimer?.timeLeft ?? 0;
    public int secsLeft => (int)(millisLeft / 1000);
    /// <summary>
    /// With 60 seconds to remove and 15,000 ms left this is 1 - 15,000 / 60,000 = 0.75.
    /// </summary>
    public float progress => 1 - millisLeft / (obstacle.SecondsToRemove * 1000f);
    public int gemsToFinish => TQMath.GemsForTime(millisLeft, false);
    public bool timerCanBeFree => removeTimer is { canBeFree: true };

    static TQBuildingManager manager => TQBuildingManager.instance!;

    /// <summary>Goes on with a removal that was running when the game was left.</summary>
    public void Resume()
    {
        // A missing userObstacle and a start time of 0 both end here. The old start time is handed
        // on, so the time spent away counts towards the removal.
        if (userObstacle is not { RemovalStartTime: > 0 and var start }) return;
        Begin(start);
        removeTimer!.AddUsedItems();
    }

    public void StartRemove()
    {
        if (userObstacle is null || isRemoving || isAsking) return;
        // With no builder free, the offer is given WaitUntilFinish, which comes back to this
        // method once one has been freed.
        if (!manager.isBuilderAvailable)
        {
            manager.OfferBusyBuilder("remove this obstacle", this, WaitUntilFinish);
            return;
        }
        // isAsking goes up only when Pay calls back with the split between resource and gems, so a
        // payment that is not made does not lock the obstacle.
        TQResourceManager.instance!.Pay(obstacle.RemovalCostType, obstacle.Cost, StartRemove, (paid, gems) =>
        {
            isAsking = true;
            manager.Run(SendBegin(paid, gems));
        }, Payment.GemsFor);
    }

    // What was collected a moment ago may be part of the price.
    IEnumerator<Wait> SendBegin(int paid, int gems)
    {
        var type = obstacle.RemovalCostType;
        yield return TQResourceManager.instance!.RunCollectResources();
        // The change is sent as a negative number: a price of 500 goes out as -500.
        var tag = UWSNetworkManager.Instance.SendRequest(new BeginObstacleRemovalRequestProto
        {
            Sender = TQWhiteboard.localMup, CurTime = TQUtil.timeNowMillis, UserObstacleUuid = userObstacle!.UserObstacleUuid,
            ResourceType = type, ResourceChange = -paid, GemsSpent = gems,
        }, EventProtocolRequest.CBeginObstacleRemovalEvent, DealWithBeginRemovalResponse);
        // Filed under the request's tag, by which DealWithBeginRemovalResponse settles the same
        // payment.
        Payment.File(tag, type, paid, gems);
    }

    /// <summary>Finishes what the builders are at, and begins.</summary>
    public IEnumerator<Wait> WaitUntilFinish()
    {
        yield return Wait.For(manager.FreeBuilder());
        // Asked again after the wait, because StartRemove would put up the offer once more if
        // there were still no builder.
        if (manager.isBuilderAvailable) StartRemove();
    }

    void DealWithBeginRemovalResponse(string tagNum)
    {
        // Lowered before the status is looked at, so that a refused start can be tried again.
        isAsking = false;
        // A missing response gives a null status, which counts as a failure below.
        var status = UWSNetworkManager.Instance.GetResponse<BeginObstacleRemovalResponseProto>(tagNum)?.Status;
        Payment.Settle(tagNum, status == ResponseStatus.Success);
        if (status != ResponseStatus.Success)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke("Problem in beginning obstacle removal");
            TQUtil.LogError($"Problem in beginning obstacle removal :{status}");
            return;
        }
        TQAnalyticsManager.instance?.LogRemoveObstacle();
        Begin(TQUtil.timeNowMillis);
        TQActionManager.Building.OnObstacleStartRemoving?.Invoke();
        if (!TQTutorialManager.IsOn) manager.SetSelectedBuilding(parentBuilding);
    }

    void Begin(long start)
    {
        isRemoving = true;
        removeTimer = new TQTimer(GameActionType.RemoveObstacle, userObstacle!.UserObstacleUuid, obstacle.ObstacleId, start, obstacle.SecondsToRemove * 1000L);
        // The bar is never told less than 1 ms. Its end comes from Complete, after the server has
        // agreed, and not from the clock running out.
        parentBuilding.upgrade.progressBar.Show(start, () => Math.Max(1, millisLeft), canBeFree: false);
        manager.currentUnderConstruction = parentBuilding;
    }

    void IUpdate.Update()
    {
        // The timer stays done while the answer is on its way; without the test of isAsking a
        // request would go out every frame.
        if (isRemoving && !isAsking && removeTimer!.done) FinishRemove(0, spentGems: false);
    }

    /// <summary>True when the server was asked to finish now; false when the player was first offered items, or could not pay.</summary>
    public bool FinishWithGems(Sprite? clickedButton, bool withItems)
    {
        // A timer that is done is refused too, since Update finishes that one without gems.
        if (!isRemoving || isAsking || removeTimer!.done) return false;
        if (withItems)
        {
            // The callback comes back with withItems false, so the second pass goes on to the
            // gems.
            TQItemManager.instance?.Init(removeTimer!, () => FinishWithGems(null, withItems: false));
            return false;
        }
        // Read once, because the price depends on the time left: what is spent and what is
        // reported must be the same number.
        var gems = gemsToFinish;
        if (!TQResourceManager.instance!.Spend(ResourceType.Gems, gems)) return false;
        FinishRemove(gems, spentGems: true);
        return true;
    }

    void FinishRemove(int gems, bool spentGems)
    {
        isAsking = true;
        var tag = UWSNetworkManager.Instance.SendRequest(new ObstacleRemovalCompleteRequestProto
        {
            Sender = TQWhiteboard.localMup, CurTime = TQUtil.timeNowMillis, SpeedUp = spentGems, GemsSpent = gems,
            UserObstacleUuid = userObstacle!.UserObstacleUuid, AtMaxObstacles = manager.obstacles.Count == TQWhiteboard.constants!.MaxObstacles,
        }, EventProtocolRequest.CObstacleRemovalCompleteEvent, DealWithFinishRemovalResponse);
        Payment.File(tag, ResourceType.Gems, 0, gems);
    }

    void DealWithFinishRemovalResponse(string tagNum)
    {
        var status = UWSNetworkManager.Instance.GetResponse<ObstacleRemovalCompleteResponseProto>(tagNum)?.Status;
        Payment.Settle(tagNum, status == ResponseStatus.Success);
        if (status != ResponseStatus.Success)
        {
            TQUtil.LogError($"Problem finishing obstacle removal: {status}");
            // isRemoving stays true, so when isAsking drops after this pause Update asks again if
            // the timer is done. Dropping it at once would repeat a refused request every frame.
            manager.After(AskAgainAfter, () => isAsking = false);
            return;
        }
        (isRemoving, finished) = (false, true);
        manager.RemoveFromCurrentConstructionList(parentBuilding);
        // After a finish with gems there may be time left on the timer; all of it is booked as a
        // speed-up.
        removeTimer!.AddSpeedUp(removeTimer.timeLeft);
        TQActionManager.Town.OnObstacleRemoved?.Invoke(this);
        TQActionManager.Building.OnObstacleRemoved?.Invoke();
        parentBuilding.upgrade.progressBar.Complete(() => Run(EndingAnimation()));
    }

    IEnumerator<Wait> EndingAnimation()
    {
        const float Seconds = 0.6f;
        // Deselected first, because the building goes back to its pool at the end of the fade.
        if (parentBuilding.selected) manager.FullDeselect();
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingComplete);
        TownEffects.Dust(parentBuilding);
        // Goes from 1 to 0 in 0.6 seconds: a frame of 0.03 seconds takes off 0.05.
        for (var left = 1f; left > 0; left -= Time.Delta / Seconds)
        {
            parentBuilding.sprite.Alpha = left;
            yield return Wait.Frame;
        }
        parentBuilding.Pool();
    }
}
