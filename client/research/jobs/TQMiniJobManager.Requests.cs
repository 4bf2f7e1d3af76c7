/*
 * Carries out the server requests for mini jobs: restock, begin, complete, redeem and refresh. The
 * public methods check what they can at once and then start a coroutine, which sets isBusy, asks
 * the server, clears isBusy and changes the jobs when the reply is a success. Begin and Redeem
 * wait for their turn and check again afterwards; completing and refreshing are dropped while
 * something is under way. A job goes from idle to started to completed by being replaced with a
 * changed clone, and leaves the list when redeemed.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// What the server is asked, one thing at a time. A refusal leaves everything as it was.
public sealed partial class TQMiniJobManager
{
    /// <summary>After a refusal the server is asked again so much later.</summary>
    const long Minute = 60_000, Moment = 3000;

    /// <summary>
    /// Held from before a request is sent until its answer. Code that waits on it must test its
    /// conditions again afterwards, since the other request may have changed the jobs.
    /// </summary>
    bool isBusy;
    /// <summary>
    /// Moved a minute ahead when a restock fails, and three seconds when a completion fails.
    /// </summary>
    long askAgainAt;

    /// <summary>Sends a team out.</summary>
    /// <param name="answered">Told whether they are on their way.</param>
    public void BeginJob(UserMiniJobProto job, IReadOnlyList<PZMonster> team, Action<bool> answered)
    {
        // Contains compares protobuf messages by content, not by reference.
        if (currActiveJob is null && userMiniJobs.Contains(job)) Run(Begin(job, team, answered));
        else answered(false);
    }

    /// <summary>Brings the team back now: for nothing in the last minutes, else for gems.</summary>
    public void CompleteCurrentJobWithGems(Action? OnComplete = null)
    {
        // The busy test comes before the spending: a tap while a request is under way must not
        // cost gems.
        if (isBusy || currActiveJob is not { TimeCompleted: 0 } || jobTimer is not { } timer) return;
        var gems = timer.gemsNeededToComplete;
        // Below 1 gem the first test settles it, and Spend is not called.
        if (gems < 1 || TQResourceManager.instance!.Spend(ResourceType.Gems, gems)) Run(CompleteCurrentJob(gems, OnComplete));
    }

    /// <summary>Collects what the job has brought.</summary>
    /// <param name="answered">Told whether it was paid.</param>
    public void RedeemCurrJob(Action<bool> answered)
    {
        if (isCompleted) Run(Redeem(currActiveJob!, answered));
        else
        {
            TQActionManager.Popup.DisplayRedError?.Invoke("Job hasn't been completed, cannot redeem.");
            answered(false);
        }
    }

    /// <summary>Brings other jobs, for an item or its price in gems.</summary>
    public void DoRefreshMinijob(ItemProto item, Action? OnComplete)
    {
        if (isBusy) return;
        // An owned item makes the price 0, and that later tells RefreshMinijob to use up the item
        // instead of gems.
        var price = TQItemManager.instance!.DoIOwnThisItem(item.ItemId) ? 0 : TQWhiteboard.priceForItemId(item.ItemId);
        if (price < 1 || TQResourceManager.instance!.Spend(ResourceType.Gems, price)) Run(RefreshMinijob(item, price, OnComplete));
    }

    /// <summary>Offers items and gems; the last minutes are free.</summary>
    public void SpeedUpActiveMinijob()
    {
        if (jobTimer is not { } timer) return;
        if (timer.isFree) CompleteCurrentJobWithGems();
        else TQItemManager.instance?.Init(timer, () => CompleteCurrentJobWithGems());
    }

    IEnumerator<Wait> Spawn()
    {
        isBusy = true;
        var (network, board) = (UWSNetworkManager.Instance, currJobCenter!);
        // Asks for what is missing up to the limit: with 5 allowed and 3 there, 2. Above the limit
        // it asks for 0, not for a negative number.
        yield return network.Ask(new SpawnMiniJobRequestProto
        {
            Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, NumToSpawn = Math.Max(0, board.GeneratedJobLimit - userMiniJobs.Count), StructId = board.StructInfo.StructId,
        }, out Answer<SpawnMiniJobResponseProto> answer);
        isBusy = false;
        var reply = answer.Reply;
        // The pattern also fails for a null reply, so a missing answer counts as a refusal.
        if (reply is not { Status: ResponseStatus.Success })
        {
            TQUtil.LogError($"Problem spawning minijobs: {reply?.Status}");
            askAgainAt = TQUtil.timeNowMillis + Minute;
            yield break;
        }
        // Noted before the count is looked at, so a restock that brings nothing counts as one too.
        TQWhiteboard.localUser!.LastMiniJobSpawnedTime = TQUtil.timeNowMillis;
        if (reply.MiniJobs.Count == 0) yield break;
        userMiniJobs.AddRange(reply.MiniJobs);
        TQActionManager.MiniJob.OnMiniJobRestock?.Invoke();
        TQActionManager.Popup.DisplayOrangeError?.Invoke("Mini jobs have been restocked!");
    }

    IEnumerator<Wait> Begin(UserMiniJobProto job, IReadOnlyList<PZMonster> team, Action<bool> answered)
    {
        yield return Wait.Until(() => !isBusy);
        // Other jobs may have come meanwhile.
        if (currActiveJob is not null || !userMiniJobs.Contains(job))
        {
            answered(false);
            yield break;
        }
        isBusy = true;
        yield return UWSNetworkManager.Instance.Ask(new BeginMiniJobRequestProto
        {
            Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, UserMiniJobUuid = job.UserMiniJobUuid, UserMonsterUuids = { team.Select(zindle => zindle.monsterUUID) },
        }, out Answer<BeginMiniJobResponseProto> answer);
        isBusy = false;
        var status = answer.Reply?.Status;
        if (status != ResponseStatus.Success)
        {
            TQUtil.LogError($"Problem beginning minijob: {status}");
            TQActionManager.Popup.DisplayRedError?.Invoke("The team could not leave. Please try again.");
            answered(false);
            yield break;
        }
        // Working on a clone leaves the message that rows and views hold unchanged. The list and
        // currActiveJob are then both given the same new object.
        var begun = job.Clone();
        begun.TimeStarted = TQUtil.timeNowMillis;
        begun.UserMonsterUuids.Add(team.Select(zindle => zindle.monsterUUID));
        Replace(currActiveJob = begun);
        StartTimer(begun);
        TQAnalyticsManager.instance?.LogMiniJobStart(begun.MiniJob.MiniJobId, begun.DurationSeconds, team);
        TQSolvaneManager.instance?.RecordMiniJobStart(begun.MiniJob.Name, begun.DurationSeconds);
        // They are not to be seen in the streets meanwhile.
        if (TQBuildingManager.instance is { } town)
            foreach (var zindle in team.Where(static zindle => zindle.teamSlot != 0)) town.RemoveMonsterFromScene(zindle, town.playerUnits);
        // Answered before the events, so the caller has its result when the listeners run.
        answered(true);
        TQActionManager.MiniJob.OnMiniJobBeginResponse?.Invoke();
        TQActionManager.MiniJob.OnMiniJobBegin?.Invoke(begun);
    }

    IEnumerator<Wait> CompleteCurrentJob(int gems, Action? OnComplete)
    {
        // No wait here: CompleteCurrentJobWithGems has already turned away calls made while busy.
        isBusy = true;
        var (network, job) = (UWSNetworkManager.Instance, currActiveJob!);
        yield return network.Ask(new CompleteMiniJobRequestProto
        {
            Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, UserMiniJobUuid = job.UserMiniJobUuid, IsSpeedUp = gems > 0, GemCost = gems,
        }, out Answer<CompleteMiniJobResponseProto> answer);
        isBusy = false;
        var status = answer.Reply?.Status;
        if (status != ResponseStatus.Success)
        {
            TQActionManager.Popup.DisplayRedError?.Invoke($"Problem completing job: {status}");
            askAgainAt = TQUtil.timeNowMillis + Moment;
            yield break;
        }
        var done = job.Clone();
        done.TimeCompleted = TQUtil.timeNowMillis;
        Replace(currActiveJob = done);
        // With the timer gone, SpeedUpActiveMinijob and CompleteCurrentJobWithGems do nothing more
        // for this job.
        jobTimer = null;
        TQMiniEventManager.instance?.CheckCompleteMiniJob(done.MiniJob.Quality);
        TQSolvaneManager.instance?.RecordMiniJobFinish(done.MiniJob.Name);
        TQAnalyticsManager.instance?.LogMiniJobCollect(done.MiniJob, gems);
        if (gems > 0) TQActionManager.MiniJob.OnMiniJobGemsComplete?.Invoke();
        TQActionManager.MiniJob.OnMiniJobComplete?.Invoke();
        TQTimer.ForgetEnded();
        OnComplete?.Invoke();
    }

    IEnumerator<Wait> Redeem(UserMiniJobProto job, Action<bool> answered)
    {
        yield return Wait.Until(() => !isBusy);
        // The job may have been redeemed while this waited, and then it must not be asked for
        // again.
        if (currActiveJob != job)
        {
            answered(false);
            yield break;
        }
        isBusy = true;
        // Works out the lists just before sending, because both the health in the request and the
        // health taken off after it are read from them.
        SetTeamAndDamage();
        // What was collected before comes into the purse before the reward.
        yield return TQResourceManager.instance!.RunCollectResources();
        yield return UWSNetworkManager.Instance.Ask(new RedeemMiniJobRequestProto
        {
            Sender = TQWhiteboard.localMupWithResources, ClientTime = TQUtil.timeNowMillis, UserMiniJobUuid = job.UserMiniJobUuid,
            Umchp = { teamToDamage.Select((zindle, i) => new UserMonsterCurrentHealthProto { UserMonsterUuid = zindle.monsterUUID, CurrentHealth = zindle.currHP - damageDelt[i] }) },
        }, out Answer<RedeemMiniJobResponseProto> answer);
        isBusy = false;
        var reply = answer.Reply;
        if (reply is not { Status: ResponseStatus.Success })
        {
            TQUtil.LogError($"Problem redeeming job: {reply?.Status}");
            TQActionManager.Popup.DisplayRedError?.Invoke("The job could not be collected. Please try again.");
            answered(false);
            yield break;
        }
        // The same subtraction as in the request, now made locally: 100 health with 30 damage
        // becomes 70. It waits for success, so a refusal costs no health.
        for (var i = 0; i < teamToDamage.Count; i++) teamToDamage[i].currHP -= damageDelt[i];
        // Cleared before answered runs, so a late tap in the collecting window finds no active job
        // and does nothing.
        currActiveJob = null;
        userMiniJobs.RemoveAll(other => other.UserMiniJobUuid == job.UserMiniJobUuid);
        // Brings back into the town those with a team slot, as Begin took such members out.
        if (TQBuildingManager.instance is { } town)
            foreach (var zindle in teamToDamage.Where(static zindle => zindle.teamSlot != 0)) town.AddMonsterToScene(zindle, town.playerUnits);
        TQSolvaneManager.instance?.RecordMiniJobCollected(job.MiniJob.Name);
        TQWhiteboard.UpdateGameStateForRewardProto(reply.Rewards);
        answered(true);
        TQActionManager.MiniJob.OnMiniJobRedeem?.Invoke();
        // An open team view listens to this and refreshes its grid, since those who are back may
        // have time now.
        TQActionManager.Goon.OnMonsterListChanged?.Invoke();
    }

    IEnumerator<Wait> RefreshMinijob(ItemProto item, int gems, Action? OnComplete)
    {
        isBusy = true;
        var (network, board) = (UWSNetworkManager.Instance, currJobCenter!);
        // Taken before the request, so that the jobs removed afterwards are the ones named in it.
        var idle = userMiniJobs.FindAll(static job => job.TimeStarted == 0);
        TQActionManager.MiniJob.OnMiniJobRefreshBegin?.Invoke();
        // The idle jobs go, and so count as free places: with a limit of 5 and 4 jobs, 3 of them
        // idle, it asks for 5 - 4 + 3 = 4. ItemId is 0 when gems pay.
        yield return network.Ask(new RefreshMiniJobRequestProto
        {
            Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, DeleteUserMiniJobIds = { idle.Select(static job => job.UserMiniJobUuid) },
            ItemId = gems < 1 ? item.ItemId : 0, GemsSpent = gems, MinQualitySpawned = item.Quality, NumToSpawn = board.GeneratedJobLimit - userMiniJobs.Count + idle.Count, StructId = board.StructInfo.StructId,
        }, out Answer<RefreshMiniJobResponseProto> answer);
        isBusy = false;
        var reply = answer.Reply;
        if (reply is { Status: ResponseStatus.Success })
        {
            TQSolvaneManager.instance?.RecordMiniJobRefresh(gems < 1 ? item.ItemId : 0, gems);
            // Passes the new count, not a difference: 3 held gives 2. When gems pay, the stock of
            // items stays as it was.
            if (gems < 1) TQItemManager.instance!.AddItem(item.ItemId, Math.Max(0, TQItemManager.instance.GetUserItemCount(item.ItemId) - 1));
            userMiniJobs.RemoveAll(idle.Contains);
            userMiniJobs.AddRange(reply.MiniJobs);
        }
        else
        {
            TQActionManager.Popup.DisplayRedError?.Invoke("There was a problem in refreshing Minijobs");
            TQUtil.LogError($"There was a problem in refreshing Minijobs : {reply?.Status}");
        }
        // Runs after a refusal as well, so that listeners told of the beginning also hear of the
        // end.
        TQActionManager.MiniJob.OnMiniJobRefreshResponse?.Invoke();
        OnComplete?.Invoke();
    }
}
