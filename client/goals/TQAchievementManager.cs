using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

[Pending("achievements")]
public sealed class TQAchievementManager : Component
{
    public static TQAchievementManager? instance;

    /// <summary>The steps that lead into squads, in their order.</summary>
    public readonly List<int> clanRewardAchievementIds = [];

    /// <summary>The last of the squad goals is collected.</summary>
    public bool AreClanAchievemntsDone => false;

    public void Init(StartupResponseProto response) { }

    public void CheckMonstersHealed(int count) { }

    /// <summary>The player has asked squad mates for a Zindle.</summary>
    public void CheckRequestedZindle() { }

    /// <summary>The town stands, and the player may have been in a squad all along.</summary>
    public IEnumerator<Wait> CheckForAlreadyCompletedSquadAchievements() { yield break; }

    protected override void OnCreate() => instance = this;
}
