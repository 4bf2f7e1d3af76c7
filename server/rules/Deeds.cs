using Com.Sorvik.Proto;
using AchievementType = Com.Sorvik.Proto.AchievementProto.Types.AchievementType;
using Goal = Com.Sorvik.Proto.MiniEventGoalProto.Types.MiniEventGoalType;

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
        Count(Goal.GainBuildingStrength, Strengths.Gained(turn.Content, turn.Content.Building(building.StructId)!.Info));
        Quests.CatchUp(turn, player);
    }

    /// <summary>Money from a building has come into the purse.</summary>
    public void Collected(ResourceType type, int amount) => Count(AchievementType.CollectResource, amount, type);

    public void Cleared() => Count(AchievementType.RemoveObstacle, 1);

    public void FoundOut(ResearchProto research) => Count(Goal.GainResearchStrength, Strengths.Gained(turn.Content, research));

    public void FinishedJob(Quality quality) => Count(EventGoals.Of(Goal.CompleteCommonJob, quality), 1);

    /// <summary>Has tried a claw machine.</summary>
    public void Grabbed(BoosterPackProto machine, bool inBulk) => Count(EventGoals.OfGrab(turn.Content.Data.BoosterPacks.IndexOf(machine), inBulk), 1);

    // Zindles

    public void Sold(int zindles) => Count(AchievementType.SellMonster, zindles);

    public void Healed(int zindles) => Count(AchievementType.HealMonsters, zindles);

    public void Fed(Zindle before, Zindle after, int experience, int cakes)
    {
        Count(AchievementType.EnhancePoints, experience);
        Count(EventGoals.Of(Goal.EnhanceCommon, after.Kind.Quality), experience);
        Count(EventGoals.IsCake(after.Kind) ? Goal.GainEnhanceStrengthFromCakeKid : Goal.GainEnhanceStrength, after.Strength - before.Strength);
        Count(Goal.EnhanceCakeKidFeeder, cakes);
    }

    /// <summary>One of two has become something better.</summary>
    public void Evolved(Zindle first, Zindle evolved) => Count(Goal.GainEvolutionStrength, evolved.Strength - first.Strength);

    // Battles

    public void WonLevel(Run run) => Quests.Count(turn, player, (job, _) => QuestJobs.Won(job, run.Task.TaskId, run.Stages));

    /// <summary>An attack was won, and with it what the defender had to give, be there room for it or not.</summary>
    /// <param name="kind">What the victory is called in an event: that depends on why it was fought, and against whom.</param>
    public void WonDuel(PvpHistoryProto battle, Goal kind, IEnumerable<int> caught)
    {
        var (cash, oil) = (battle.CashStolenFromStorage + battle.CashStolenFromGenerators, battle.OilStolenFromStorage + battle.OilStolenFromGenerators);
        Count(AchievementType.StealResource, cash, ResourceType.Cash);
        Count(AchievementType.StealResource, oil, ResourceType.Oil);
        Count(AchievementType.WinPvpBattle, 1);
        Count(Goal.StealCash, cash);
        Count(Goal.StealOil, oil);
        Count(kind, 1);
        foreach (var zindle in caught) Count(EventGoals.Of(Goal.PvpCatchCommon, turn.Content.Monsters[zindle].Quality), 1);
    }

    /// <summary>Has used a battle item, or thrown it away. It counts where a player is fought.</summary>
    public void Used(BattleItemProto? item)
    {
        if (player.Get<Duel>().Enemy is not null) Count(EventGoals.OfUse(item), 1);
    }

    // The squad

    public void JoinedSquad() => Count(AchievementType.JoinClan, 1);

    /// <summary>Asked the squad to shorten something.</summary>
    public void AskedForHelp() => Count(AchievementType.SolicitHelp, 1);

    public void Helped(int times)
    {
        Count(AchievementType.GiveHelp, times);
        Count(Goal.ClanHelp, times);
    }

    /// <summary>Asked the squad to lend a Zindle.</summary>
    public void AskedForZindle() => Count(AchievementType.RequestZindle, 1);

    /// <summary>Has lent a mate a Zindle.</summary>
    public void Lent(Zindle zindle)
    {
        Count(Goal.ClanDonate, 1);
        Count(Goal.DonateZindleStrength, zindle.StrengthForPlayer);
    }

    public void CalledForRevenge() => Count(Goal.BattleAvengeRequest, 1);

    void Count(Goal goal, int amount)
    {
        if (!player.User.IsFake) MiniEvents.Count(turn, player, goal, amount);
    }

    void Count(AchievementType type, int amount, ResourceType resource = ResourceType.NoResource, int level = 0)
    {
        // Neighbours ask for no rewards.
        if (player.User.IsFake) return;
        foreach (var goal in turn.Content.Data.Achievements)
            if (goal.AchievementType == type && goal.ResourceType == resource && goal.StaticDataId == level) player.Progress(goal).Add(goal, amount);
    }
}
