/*
 * Carries an enhancement through its three requests to the server: start, complete, collect. The
 * public methods check that a step is allowed and run the coroutine that asks; Update asks for
 * completion by itself once the time is up. Each coroutine sets its flag before it waits, changes
 * the shared currEnhancement and what hangs on it after a successful answer, and then raises its
 * event. The Zindle grows and the feeders are lost when the result is collected, not when it is
 * completed.
 */
using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

// From the first feeder to the last level. One request at a time; what the server refuses has not happened.
public sealed partial class TQEnhancementManager
{
    /// <summary>
    /// isCollecting is cleared by any answer, isCompleting by a successful one; Init resets both.
    /// </summary>
    bool isCompleting, isCollecting;

    /// <summary>The server is being asked whether it may begin.</summary>
    public bool isStarting { get; private set; }

    /// <summary>Begins with those that are picked. The price has been taken already.</summary>
    public void DoSendStartEnhanceRequest(int oil, int gems, TQLoadLock? loadLock = null)
    {
        // The coroutine gets a copy of the list, because feeders can change while it waits and is
        // refilled in another order on success.
        if (!isStarting && !hasEnhancement && tempEnhancementMonster is { } fed && feeders.Count > 0) Run(SendStartEnhanceRequest(fed, [.. feeders], oil, gems, loadLock));
        else TQUtil.LogError("FAIL: Tried to start enhancement without any feeders");
    }

    /// <summary>Finishes now: for nothing in the last minutes, else for gems.</summary>
    public void DoCompleteEnhancementWithGems()
    {
        // At zero or less Update asks for the free completion, so nothing is paid here any more.
        if (isCompleting || finished || enhanceQueueTimer is not { timeLeft: > 0 } queue) return;
        var gems = queue.gemsNeededToComplete;
        if (gems == 0 || TQResourceManager.instance!.Spend(ResourceType.Gems, gems)) Run(SendCompleteEnhancementRequest(gems));
    }

    /// <summary>Finishes in the last minutes; before, offers items and gems.</summary>
    public void SpeedUpCurrentEnhancement()
    {
        if (finished || enhanceQueueTimer is not { } queue) return;
        if (queue.isFree) DoCompleteEnhancementWithGems();
        else TQItemManager.instance?.Init(queue, DoCompleteEnhancementWithGems);
    }

    /// <summary>Takes what has come of it.</summary>
    /// <param name="answered">Told whether the server agreed; the feeders are gone then.</param>
    public void DoCollectEnhancement(Action<bool> answered)
    {
        if (finished && !isCollecting) Run(CollectEnhancement(answered));
        else answered(false);
    }

    void IUpdate.Update()
    {
        // isCompleting keeps the next frames from asking again while the request is out.
        if (hasEnhancement && !isCompleting && !finished && enhanceQueueTimer is { timeLeft: <= 0 }) Run(SendCompleteEnhancementRequest(0));
    }

    IEnumerator<Wait> SendStartEnhanceRequest(PZMonster fed, List<PZMonster> chosen, int oil, int gems, TQLoadLock? loadLock)
    {
        isStarting = true;
        loadLock?.Lock();
        // It may be paid with what was just collected.
        yield return TQResourceManager.instance!.RunCollectResources();
        // Read after the wait and used for each feeder: with a time of 60000 ms, three feeders
        // start 0, 60000 and 120000 ms after the beginning. Feeders is called again on success,
        // and the local times count from that moment.
        var (price, time) = (fed.enhanceCost, TQMath.TimeToEnhanceMonster(fed, null));
        var zindle = new UserEnhancementItemProto { UserMonsterUuid = fed.monsterUUID };
        yield return UWSNetworkManager.Instance.Ask(new SubmitMonsterEnhancementRequestProto
        {
            Sender = TQWhiteboard.localMupWithResources, ClientTime = TQUtil.timeNowMillis, GemsSpent = gems, OilChange = -oil, UeipNew = { zindle, Feeders(TQUtil.timeNowMillis) },
        }, out Answer<SubmitMonsterEnhancementResponseProto> answer);
        isStarting = false;
        loadLock?.Unlock();
        var status = answer.Reply?.Status;
        // No reply at all gives a null status and counts as refused. The picks stay, so the player
        // can try again.
        if (status != ResponseStatus.Success)
        {
            TQUtil.LogError($"Problem starting enhancement: {status}");
            TQActionManager.Popup.DisplayRedError?.Invoke($"{fed.monster.DisplayName} could not be fed. Please try again.");
            yield break;
        }
        (currEnhancement, timer) = (new() { BaseMonster = zindle, Feeders = { Feeders(TQUtil.timeNowMillis) } }, null);
        // Needs the new currEnhancement and an empty timer. It refills feeders first, because the
        // timer that is then built takes its length from their number.
        TakeFeeders();
        // Must follow the new currEnhancement. With hasEnhancement true it drops just
        // tempEnhancementMonster; before that, it would empty feeders too.
        ClearTemp();
        if (!TQTutorialManager.IsOn) FirstEnhanceComplete = true;
        TQAnalyticsManager.instance?.LogZindleFuseStart(fed.monster.DisplayName, fed.level, fed.monster.EvolutionLevel, fed.monster.Quality, (int)(timeLeft / 1000), chosen, gems, oil);
        TQSolvaneManager.instance?.RecordEnhanceStart(fed, chosen, (int)(timeLeft / 1000));
        TQActionManager.Goon.OnStartEnhance?.Invoke();

        // One after another.
        IEnumerable<UserEnhancementItemProto> Feeders(long start) =>
            chosen.Select((feeder, i) => new UserEnhancementItemProto { UserMonsterUuid = feeder.monsterUUID, EnhancingCost = price, ExpectedStartTimeMillis = start + i * time });
    }

    IEnumerator<Wait> SendCompleteEnhancementRequest(int gems)
    {
        isCompleting = true;
        var (network, fed) = (UWSNetworkManager.Instance, enhancementMonster);
        yield return network.Ask(new EnhancementWaitTimeCompleteRequestProto
        {
            Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, IsSpeedup = gems > 0, GemsForSpeedup = gems, UserMonsterUuid = currEnhancement!.BaseMonster.UserMonsterUuid,
        }, out Answer<EnhancementWaitTimeCompleteResponseProto> answer);
        var status = answer.Reply?.Status;
        if (status != ResponseStatus.Success)
        {
            // It is not asked again before the game has started over.
            TQUtil.LogError($"Problem completing enhancement: {status}");
            TQSceneManager.ReconnectPopup();
            yield break;
        }
        isCompleting = false;
        // finished turns true with this swap. A copy is marked instead of the record itself, so
        // whoever still holds the old one sees no change.
        var done = currEnhancement.Clone();
        done.BaseMonster.EnhancingComplete = true;
        currEnhancement = done;
        // Takes off what is left: a completion bought with 90000 ms to go adds 90000, one that is
        // already overdue adds 0.
        timer?.AddSpeedUp(Math.Max(0, timer.timeLeftWithoutCallback));
        timer?.Release();
        if (fed is not null)
        {
            TQAnalyticsManager.instance?.LogZindleFuseEnd(fed.monster.DisplayName, fed.level, fed.monster.EvolutionLevel, fed.monster.Quality, feeders);
            // fed has not grown yet, so this difference is the forecast gain: level 9 with an
            // expected 12 records 3.
            TQSolvaneManager.instance?.RecordEnhanceFinish(fed, fed.GetExpProtoWithMonsters(done.Feeders).ExpectedLevel - fed.level);
        }
        TQTimer.ForgetEnded();
        TQActionManager.Goon.OnEnhanceComplete?.Invoke();
    }

    IEnumerator<Wait> CollectEnhancement(Action<bool> answered)
    {
        isCollecting = true;
        var (network, record, fed) = (UWSNetworkManager.Instance, currEnhancement!, enhancementMonster!);
        // Taken before the request, as Grow changes fed and the strength gained is measured
        // against this value at the end.
        var (grown, gained, strength) = (fed.GetExpProtoWithMonsters(record.Feeders), TQWhiteboard.calculateExperienceIncrease(record), fed.totalStrength);
        yield return network.Ask(new CollectMonsterEnhancementRequestProto
        {
            Sender = TQWhiteboard.localMup, ClientTime = TQUtil.timeNowMillis, Umcep = grown, UserMonsterUuids = { record.Feeders.Select(feeder => feeder.UserMonsterUuid) },
        }, out Answer<CollectMonsterEnhancementResponseProto> answer);
        isCollecting = false;
        var status = answer.Reply?.Status;
        if (status != ResponseStatus.Success)
        {
            TQUtil.LogError($"Problem collecting enhancement: {status}");
            TQActionManager.Popup.DisplayRedError?.Invoke("This could not be collected. Please try again.");
            answered(false);
            yield break;
        }
        (currEnhancement, timer, tempEnhancementMonster) = (null, null, fed);
        // With the record gone this list means picks again, so the eaten must leave it. fed has
        // just become tempEnhancementMonster, ready for another round.
        feeders.Clear();
        // A research may have ended since it was asked.
        Grow(fed, fed.GetExpProtoWithMonsters(record.Feeders));
        // The Zindle has grown by now, but the eaten ones are still in TQMonsterManager until the
        // loop below.
        answered(true);
        // Counted before the removal, since the lookup needs them in the roster.
        var magicians = record.Feeders.Count(feeder => TQMonsterManager.instance!.GetMonsterByMonsterUUID(feeder.UserMonsterUuid) is { } eaten && TQWhiteboard.isViziRer(eaten));
        foreach (var feeder in record.Feeders) TQMonsterManager.instance!.RemoveMonster(feeder.UserMonsterUuid);
        TQActionManager.Quest.OnMonsterEnhanced?.Invoke(gained);
        TQSolvaneManager.instance?.RecordEnhanceCollect(fed);
        Count(fed, gained, fed.totalStrength - strength, magicians);
        TQTimer.ForgetEnded();
        TQActionManager.UI.OnStrengthRecalculate?.Invoke();
        TQActionManager.Goon.OnEnhanceCollected?.Invoke();
    }

    // Whatever follows from the level is worked out anew.
    static void Grow(PZMonster fed, UserMonsterCurrentExpProto grown)
    {
        // Experience, level and health come from one forecast and are set together on a copy,
        // which is then handed over as a whole.
        var record = fed.userMonster!.Clone();
        (record.CurrentExp, record.CurrentLvl, record.CurrentHealth) = (grown.ExpectedExperience, grown.ExpectedLevel, grown.ExpectedHp);
        fed.UpdateUserMonster(record);
    }

    static void Count(PZMonster fed, int experience, int strength, int magicians)
    {
        if (TQMiniEventManager.instance is not { } events) return;
        events.CheckEnhanceXp(experience, fed.monster.Quality);
        // The fed Zindle decides which tally the strength goes to; eaten magicians are counted
        // apart, whoever ate them.
        if (TQWhiteboard.isViziRer(fed)) events.CheckViziRerEnhanceStrengthGained(strength);
        else events.CheckEnhanceStrengthGained(strength);
        if (magicians > 0) events.CheckEnhanceViziRerFeeder(magicians);
    }
}
