using Com.Sorvik.Proto;

namespace Brindlecove;

/// <summary>An achievement, and how far the player is with it.</summary>
public sealed class TQFullAchievement
{
    public TQFullAchievement(AchievementProto achievement, UserAchievementProto? userAchievement = null)
    {
        (this.achievement, this.userAchievement) = (achievement, userAchievement ?? new() { AchievementId = achievement.AchievementId });
        clanAchievement = TQAchievementManager.instance?.clanRewardAchievementIds.Contains(achievement.AchievementId) == true;
    }

    public AchievementProto achievement { get; }
    public UserAchievementProto userAchievement { get; }

    /// <summary>One of the steps that lead into squads.</summary>
    public bool clanAchievement { get; }

    /// <summary>Waits to be collected.</summary>
    public bool IsWaiting => userAchievement is { IsComplete: true, IsRedeemed: false };

    /// <summary>The next rank, also when the player has not begun it.</summary>
    public TQFullAchievement? successor => achievement.SuccessorId == 0 ? null : TQAchievementManager.instance!.Of(achievement.SuccessorId);

    public void AddProgress(int amount)
    {
        if (amount <= 0) return;
        userAchievement.Progress = (int)Math.Min((long)userAchievement.Progress + amount, achievement.Quantity);
        userAchievement.IsComplete = userAchievement.Progress >= achievement.Quantity;
    }

    public void MarkAsRedeemed() => userAchievement.IsRedeemed = true;
}
