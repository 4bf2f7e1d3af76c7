using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>One squad war, and how long it goes on: first the fight, then a rest in which its rewards are claimed.</summary>
public sealed class UserTournament(TournamentRecordProto record)
{
    public TournamentRecordProto tournament => record;

    /// <summary>Milliseconds until the fight ends, negative after it.</summary>
    public long secondsTillTournamentEndTime => record.CoolDown < 0 ? 0 : record.EndTime - record.CoolDown - TQUtil.timeNowMillis;

    /// <summary>One that is only announced counts as ended too.</summary>
    public bool hasTournamentEnded => record.CoolDown < 0 || secondsTillTournamentEndTime <= 0;

    /// <summary>Milliseconds until the rest ends.</summary>
    public long secondsTillCoolDownEnd => record.EndTime < 0 ? 0 : record.EndTime - TQUtil.timeNowMillis;

    /// <summary>What the player may claim of it.</summary>
    public TournamentAvailableRewardProto? pendingRewards => TQClanEventManager.Instance?.getRewardForToournament(record.TournamentId);
}
