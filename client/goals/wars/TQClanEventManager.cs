using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>
/// Squad wars: a fight of some days, in which squads collect the points of their members, then a rest in which its rewards are claimed, then the next
/// one. They begin for a player when the squad goals are collected.
/// </summary>
public sealed partial class TQClanEventManager : Component
{
    /// <summary>The server is a little ahead of what it told.</summary>
    const int SecondsAfter = 5;

    public static TQClanEventManager? Instance;

    /// <summary>What the server says the player may claim.</summary>
    public readonly List<TournamentAvailableRewardProto> pendingRewards = [];

    Routine? fightEnd, coolDownEnd;

    /// <summary>The squad war in force; none before one is known.</summary>
    public UserTournament? currentTournament { get; private set; }

    static bool IsInSquad => TQWhiteboard.localMup?.Clan is { ClanUuid.Length: > 0 };

    public void handleStartup()
    {
        fetchTournaments();
        checkTournamentRewards();
    }

    /// <summary>What waits of a war. Badges ask in every frame.</summary>
    public TournamentAvailableRewardProto? getRewardForToournament(int tournamentId)
    {
        foreach (var reward in pendingRewards)
            if (reward.TournamentId == tournamentId) return reward;
        return null;
    }

    protected override void OnCreate() => Instance = this;

    protected override void Listen()
    {
        Hear(ref TQActionManager.Scene.OnCity, CheckAndFetchTournaments);
        Hear(ref TQActionManager.Clan.OnPlayerClanChange, OnPlayerClanChange);
    }

    void CheckAndFetchTournaments()
    {
        if (currentTournament is null) fetchTournaments();
    }

    // Another squad has other rewards, and has to be entered anew.
    void OnPlayerClanChange(string clanUuid, UserClanStatus status, int clanIconId)
    {
        if (currentTournament is null) return;
        pendingRewards.Clear();
        fetchTournaments();
        checkTournamentRewards();
    }

    void UpdateTournament(TournamentRecordProto? record)
    {
        if (record is null) return;
        if (currentTournament?.tournament.TournamentId != record.TournamentId) StopTimers();
        currentTournament = new(record);
        fetching?.Stop();
        fetching = null;
        if (!currentTournament.hasTournamentEnded) fightEnd ??= Run(When(record.EndTime - record.CoolDown, currentActiveTournamentEnded));
        // One that rests already is followed by another one, too.
        coolDownEnd ??= Run(When(record.EndTime, coolDownEnded));
        TQActionManager.ClanEvent.ClanEventIsAvailable?.Invoke();
    }

    // By the clock: the computer may sleep meanwhile.
    static IEnumerator<Wait> When(long millis, Action then)
    {
        var end = Math.Max(millis, TQUtil.timeNowMillis) + 1000 * SecondsAfter;
        while (TQUtil.timeNowMillis < end) yield return 1;
        then();
    }

    void currentActiveTournamentEnded()
    {
        fightEnd = null;
        TQActionManager.ClanEvent.ClanEventHasEnded?.Invoke();
        CheckRewardsOfThisOne();
        fetchTournaments();
    }

    void coolDownEnded()
    {
        coolDownEnd = null;
        CheckRewardsOfThisOne();
        fetchTournaments();
    }

    void CheckRewardsOfThisOne()
    {
        if (currentTournament is { pendingRewards: null } && IsInSquad) checkTournamentRewards();
    }

    void StopTimers()
    {
        fightEnd?.Stop();
        coolDownEnd?.Stop();
        fightEnd = coolDownEnd = null;
    }
}
