using Com.Sorvik.Proto;

namespace Brindlecove.Rules;

/// <summary>Events: points for every full amount of what a goal asks for, and a reward for each of three marks.</summary>
public static class EventPoints
{
    public const int Tiers = 3;

    public static int For(MiniEventGoalProto goal, int progress) => goal.GoalAmt > 0 ? progress / goal.GoalAmt * goal.PointsGained : 0;

    /// <summary>All that the player has in this event.</summary>
    public static int Of(UserMiniEventProto record)
    {
        var points = 0;
        foreach (var goal in record.MiniEvent?.Goals ?? []) points += For(goal, Progress(record, goal)?.Progress ?? 0);
        return points;
    }

    /// <summary>How far the player is with a goal; none for one that is not begun.</summary>
    public static UserMiniEventGoalProto? Progress(UserMiniEventProto record, MiniEventGoalProto goal)
    {
        foreach (var progress in record.Goals)
            if (progress.MiniEventGoalId == goal.MiniEventGoalId) return progress;
        return null;
    }

    /// <summary>Brings on the first goal of this kind, and only that.</summary>
    /// <returns>It, and what it has brought; none when the event has no such goal.</returns>
    public static (UserMiniEventGoalProto Progress, int Points)? Add(UserMiniEventProto record, MiniEventGoalProto.Types.MiniEventGoalType type, int amount)
    {
        foreach (var goal in record.MiniEvent.Goals)
        {
            if (goal.GoalType != type) continue;
            var progress = Progress(record, goal);
            if (progress is null) record.Goals.Add(progress = new() { UserUuid = record.UserUuid, MiniEventGoalId = goal.MiniEventGoalId, MiniEventTimetableId = record.MiniEventTimetableId });
            var before = For(goal, progress.Progress);
            progress.Progress = (int)Math.Min((long)progress.Progress + amount, int.MaxValue);
            return (progress, For(goal, progress.Progress) - before);
        }
        return null;
    }

    /// <summary>The points that a tier takes.</summary>
    public static int Wanted(UserMiniEventProto record, int tier) => tier switch
    {
        1 => record.MiniEvent.LvlEntered.TierOneMinPts,
        2 => record.MiniEvent.LvlEntered.TierTwoMinPts,
        _ => record.MiniEvent.LvlEntered.TierThreeMinPts,
    };

    public static bool IsRedeemed(UserMiniEventProto record, int tier) => tier switch { 1 => record.TierOneRedeemed, 2 => record.TierTwoRedeemed, _ => record.TierThreeRedeemed };

    public static void Redeem(UserMiniEventProto record, int tier)
    {
        if (tier == 1) record.TierOneRedeemed = true;
        else if (tier == 2) record.TierTwoRedeemed = true;
        else record.TierThreeRedeemed = true;
    }

    /// <summary>Tiers that are reached and not collected, the first of them first.</summary>
    public static IEnumerable<int> Waiting(UserMiniEventProto record)
    {
        if (record.MiniEvent?.LvlEntered is null) yield break;
        var points = Of(record);
        for (var tier = 1; tier <= Tiers; tier++)
            if (points >= Wanted(record, tier) && !IsRedeemed(record, tier)) yield return tier;
    }

    /// <summary>What a tier gives.</summary>
    public static IEnumerable<RewardProto> Prizes(UserMiniEventProto record, int tier) =>
        record.MiniEvent.LvlEntered.Rewards.Where(prize => prize.TierLvl == tier && prize.RewardProto is not null).Select(static prize => prize.RewardProto);
}
