using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What there is for coming back: a reward for each day, by universal time, and after the last one a new set.</summary>
static class Calendar
{
    const long Minute = 60_000, Day = 24 * 60 * Minute;

    /// <summary>The first time on a day pays, every other time only shows the days.</summary>
    public static LoginBonusResponseProto Claim(Turn turn, LoginBonusRequestProto request)
    {
        var (visits, days) = (turn.Player.Get<LoginDays>(), turn.Content.Own.LoginBonuses);
        UserRewardProto? rewards = null;
        if (turn.Now / Day > visits.LastTime / Day)
        {
            (visits.Collected, visits.LastTime) = (visits.Collected % days.Count + 1, turn.Now);
            rewards = new Rewards(turn).Grant(days[visits.Collected - 1].Reward).Granted;
        }
        var midnight = (turn.Now / Day + 1) * Day;
        var reply = new LoginBonusResponseProto
        {
            Status = ResponseStatus.Success, Rewards = rewards,
            DisplayProto = new() { BonusSet = days[0].BonusSet, EndTime = midnight + (days.Count - visits.Collected) * Day, BonusList = { days.Select(day => new LoginBonusProto(day) { IsComplete = day.Day <= visits.Collected }) } },
        };
        // The game asks again when this is over: a game that is left running past midnight gets the next one.
        reply.DisplayProto.BonusList[0].Duration = (midnight - turn.Now + Minute - 1) / Minute;
        return reply;
    }
}
