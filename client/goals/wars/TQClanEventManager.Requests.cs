/*
 * Asks the server for the current squad war, enters the player into it, looks for waiting rewards
 * and claims them. Fetch leads through joinTournament to Join, and Check refills pendingRewards;
 * both fall back on an EveryMinute loop when they cannot be asked or fail. A granted Claim starts
 * both again. The flags hasSentFetchOnLoad and isClaiming hold back a second request of their kind
 * while one is on its way.
 */
using Com.Sorvik.Proto;
using Engine;
using CheckStatus = Com.Sorvik.Proto.CheckTournamentRewardResponseProto.Types.CheckTournamentRewardStatus;
using ClaimStatus = Com.Sorvik.Proto.ClaimTournamentRewardResponseProto.Types.ClaimTournamentRewardStatus;
using FetchStatus = Com.Sorvik.Proto.FetchTournamentResponseProto.Types.FetchTournamentStatus;
using JoinStatus = Com.Sorvik.Proto.JoinTournamentResponseProto.Types.JoinTournamentStatus;

namespace Brindlecove;

// What the server is asked. What cannot be asked now, or failed, is asked again every minute.
public sealed partial class TQClanEventManager
{
    const float RetrievalTimeInterval = 60;

    /// <summary>
    /// The loops that ask again. They are started with ??=, so several failures in a row still
    /// leave one loop of each kind.
    /// </summary>
    Routine? fetching, checking;
    bool hasSentFetchOnLoad, isClaiming;

    static bool CanAsk => UWSNetworkManager.Instance is { connectionReady: true } && !TQTutorialManager.IsOn && TQWhiteboard.localMup is { UserUuid.Length: > 0 }
        && TQAchievementManager.instance is { AreSquadGoalsCollected: true };

    /// <summary>Asks which war there is, and enters the player.</summary>
    public void fetchTournaments()
    {
        // A call while a fetch is on its way also ends up in the loop and does not send a second
        // request.
        if (CanAsk && !hasSentFetchOnLoad) Run(Fetch());
        else fetching ??= Run(EveryMinute(fetchTournaments));
    }

    public void checkTournamentRewards()
    {
        if (CanAsk) Run(Check());
        else checking ??= Run(EveryMinute(checkTournamentRewards));
    }

    /// <summary>Claims the reward of the current war. It is the player's when the answer comes, whoever still looks on.</summary>
    /// <param name="answered">Told whether it was granted, which is no at once while it is claimed already.</param>
    public void handleRedeemTournamentRewardInitiatedByUserWithDelegate(Action<bool> answered)
    {
        if (currentTournament is not null && !isClaiming) Run(Claim(currentTournament.tournament, answered));
        else answered(false);
    }

    static IEnumerator<Wait> EveryMinute(Action ask)
    {
        // Waits before it asks, so the first new try comes after 60 seconds. It has no end of its
        // own; whoever holds the routine must stop it.
        while (true)
        {
            yield return RetrievalTimeInterval;
            ask();
        }
    }

    IEnumerator<Wait> Fetch()
    {
        hasSentFetchOnLoad = true;
        yield return UWSNetworkManager.Instance.AskOrLose(new FetchTournamentRequestProto { Sender = TQWhiteboard.localMup }, out Answer<FetchTournamentResponseProto> answer);
        // Cleared before the answer is judged, since after a failure the flag would otherwise hold
        // back the repeated tries too.
        hasSentFetchOnLoad = false;
        if (answer.Reply is not { Status: FetchStatus.Success } reply)
        {
            TQUtil.LogError($"fetch tournament join issue {answer.Reply?.Status}");
            fetching ??= Run(EveryMinute(fetchTournaments));
        }
        else if (reply.Records is [var record, ..]) joinTournament(record);
    }

    // Only who is in a squad can take part.
    void joinTournament(TournamentRecordProto record)
    {
        // Comes first because the test below reads currentTournament. A refused Join is not
        // repeated by itself, but the next fetch that still brings HasJoined as false tries it
        // again.
        UpdateTournament(record);
        if (!record.HasJoined && IsInSquad && !currentTournament!.hasTournamentEnded) Run(Join(record));
    }

    IEnumerator<Wait> Join(TournamentRecordProto record)
    {
        yield return UWSNetworkManager.Instance.AskOrLose(new JoinTournamentRequestProto { Sender = TQWhiteboard.localMup, TournamentId = record.TournamentId }, out Answer<JoinTournamentResponseProto> answer);
        if (answer.Reply is { Status: JoinStatus.Joined } reply) UpdateTournament(reply.Record);
        else TQUtil.LogError($"join tournament issue {answer.Reply?.Status}");
    }

    IEnumerator<Wait> Check()
    {
        yield return UWSNetworkManager.Instance.AskOrLose(new CheckTournamentRewardRequestProto { Sender = TQWhiteboard.localMup }, out Answer<CheckTournamentRewardResponseProto> answer);
        if (answer.Reply is not { Status: CheckStatus.Success } reply)
        {
            TQUtil.LogError($"check tournament pending rewards issue {answer.Reply?.Status}");
            checking ??= Run(EveryMinute(checkTournamentRewards));
            yield break;
        }
        // Check runs as a routine of its own, so stopping the loop that may have started it does
        // not cut it short. Setting null lets a later failure start a new loop.
        checking?.Stop();
        checking = null;
        pendingRewards.Clear();
        pendingRewards.AddRange(reply.Pending);
        if (pendingRewards.Count > 0) TQActionManager.ClanEvent.ClanEventTierAvailableOrRedeemed?.Invoke();
    }

    /// <summary>
    /// The war is handed in, so the id that is claimed and then removed stays the same even if
    /// currentTournament changes during the wait.
    /// </summary>
    IEnumerator<Wait> Claim(TournamentRecordProto war, Action<bool> answered)
    {
        isClaiming = true;
        yield return UWSNetworkManager.Instance.AskOrLose(new ClaimTournamentRewardRequestProto { Sender = TQWhiteboard.localMupWithResources, TournamentId = war.TournamentId }, out Answer<ClaimTournamentRewardResponseProto> answer);
        // Free again before answered and the event run, so that a claim made from there is not
        // turned away.
        isClaiming = false;
        var isGranted = answer.Reply is { Status: ClaimStatus.Success };
        if (isGranted)
        {
            if (answer.Reply!.Rewards is { } rewards) TQWhiteboard.UpdateGameStateForRewardProto(rewards);
            // Removed before the event below is raised, so that listeners who read the list no
            // longer find the claimed reward.
            pendingRewards.RemoveAll(reward => reward.TournamentId == war.TournamentId);
            TQActionManager.Popup.DisplayPurpleError?.Invoke("You collected your reward");
        }
        else TQActionManager.Popup.DisplayRedError?.Invoke("That did not work. Try again!");
        answered(isGranted);
        if (!isGranted) yield break;
        // Makes the leaderboard popup draw itself anew, after answered has been told. The two
        // requests that follow then bring in the war and the rewards as the server has them now.
        TQActionManager.ClanEvent.ClanEventIsUnavailable?.Invoke();
        fetchTournaments();
        checkTournamentRewards();
    }
}
