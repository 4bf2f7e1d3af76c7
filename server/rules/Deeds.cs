using Com.Sorvik.Proto;
using AchievementType = Com.Sorvik.Proto.AchievementProto.Types.AchievementType;

namespace Brindlecove.Server;

/// <summary>
/// The one place that hears what a player has done, and knows what it means for quests, achievements and events. Whoever changes something tells it
/// there, and only there: <c>new Deeds(turn).Sold(sold.Count);</c> Amounts are those that the game counts too.
/// </summary>
sealed class Deeds(Turn turn, Player player)
{
    public Deeds(Turn turn) : this(turn, turn.Player) { }

    // The town

    /// <summary>A building has reached its level.</summary>
    public void Upgraded(FullUserStructureProto building)
    {
        Count(AchievementType.UpgradeBuilding, 1, level: building.StructId);
        Quests.CatchUp(turn, player);
    }

    /// <summary>Money from a building has come into the purse.</summary>
    public void Collected(ResourceType type, int amount) => Count(AchievementType.CollectResource, amount, type);

    public void Cleared() => Count(AchievementType.RemoveObstacle, 1);

    // Zindles

    public void Sold(int zindles) => Count(AchievementType.SellMonster, zindles);

    public void Healed(int zindles) => Count(AchievementType.HealMonsters, zindles);

    public void Fed(int experience) => Count(AchievementType.EnhancePoints, experience);

    // Battles

    public void WonLevel(Run run) => Quests.Count(turn, player, (job, _) => QuestJobs.Won(job, run.Task.TaskId, run.Stages));

    /// <summary>An attack was won, and with it what the defender had to give, be there room for it or not.</summary>
    public void WonDuel(PvpHistoryProto battle)
    {
        Count(AchievementType.StealResource, battle.CashStolenFromStorage + battle.CashStolenFromGenerators, ResourceType.Cash);
        Count(AchievementType.StealResource, battle.OilStolenFromStorage + battle.OilStolenFromGenerators, ResourceType.Oil);
        Count(AchievementType.WinPvpBattle, 1);
    }

    // The squad

    public void JoinedSquad() => Count(AchievementType.JoinClan, 1);

    /// <summary>Asked the squad to shorten something.</summary>
    public void AskedForHelp() => Count(AchievementType.SolicitHelp, 1);

    public void Helped(int times) => Count(AchievementType.GiveHelp, times);

    /// <summary>Asked the squad to lend a Zindle.</summary>
    public void AskedForZindle() => Count(AchievementType.RequestZindle, 1);

    void Count(AchievementType type, int amount, ResourceType resource = ResourceType.NoResource, int level = 0)
    {
        // Neighbours ask for no rewards.
        if (player.User.IsFake) return;
        foreach (var goal in turn.Content.Data.Achievements)
            if (goal.AchievementType == type && goal.ResourceType == resource && goal.StaticDataId == level) player.Progress(goal).Add(goal, amount);
    }
}
