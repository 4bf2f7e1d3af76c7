using Com.Sorvik.Proto;
using AchievementType = Com.Sorvik.Proto.AchievementProto.Types.AchievementType;

namespace Brindlecove.Server;

/// <summary>Achievements: how far the player is, and the gems for those that are done.</summary>
static class Achievements
{
    // Clocks differ, and a battle may end with a bang. Battles that end as soon as they begin have no more time than one.
    const int MoreSeconds = 60, LongestBattle = 3600;

    /// <summary>
    /// The game tells all that it counts. Most of it is known here; only what happens on the board is not, so that is believed as far as a battle
    /// of that length allows. It waits for the battle's end: a battle that goes on after the line broke ends, and is told, once more.
    /// </summary>
    public static AchievementProgressResponseProto Progress(Turn turn, AchievementProgressRequestProto request)
    {
        var (player, told) = (turn.Player, turn.Player.Get<ToldBattle>());
        var reply = new AchievementProgressResponseProto { Status = ResponseStatus.Success };
        if (Battle(player) is not { } battle) return reply;
        if (told.StartTime != battle.Start) told.Counts.Clear();
        told.StartTime = battle.Start;
        // A battle that was kept may go on after others have ended.
        var begin = Math.Clamp(told.LastEnd, battle.Start - MoreSeconds * 1000L, battle.Start);
        var seconds = (int)Math.Clamp((turn.Now - begin) / 1000, 0, LongestBattle);
        foreach (var record in request.UapList.DistinctBy(static record => record.AchievementId))
            if (turn.Content.Find<AchievementProto>(record.AchievementId) is { } goal && Most(turn, goal.AchievementType, seconds, battle.Enemies) is { } most)
                told.Counts[goal.AchievementId] = Math.Min(record.Progress - player.Progress(goal).Progress, most);
        return reply;
    }

    /// <summary>The battle that began then has ended, and what was told of it counts. What was told of one that is kept waits for its own end.</summary>
    public static void CountBattle(Turn turn, Player player, long start)
    {
        var told = player.Get<ToldBattle>();
        if (told.StartTime == start)
        {
            foreach (var (id, amount) in told.Counts)
                if (turn.Content.Find<AchievementProto>(id) is { } goal) player.Progress(goal).Add(goal, amount);
            told.Counts.Clear();
        }
        // Who plays alone cheats nobody, and may play faster than the clock.
        if (turn.Options.ShortestFight > TimeSpan.Zero) told.LastEnd = turn.Now;
    }

    /// <summary>Asked again it is refused, like anything that is not done or whose rank before is not collected.</summary>
    public static AchievementRedeemResponseProto Redeem(Turn turn, AchievementRedeemRequestProto request)
    {
        var player = turn.Player;
        var goal = turn.Content.Find<AchievementProto>(request.AchievementId) ?? throw new Refusal(ResponseStatus.FailDoesntExist);
        var progress = player.Progress(goal);
        Refusal.If(progress.IsRedeemed, ResponseStatus.FailAlreadyFulfilled);
        Refusal.If(!progress.IsComplete, ResponseStatus.FailNotComplete);
        Refusal.If(goal.PrerequisiteId > 0 && !player.HasRedeemed(goal.PrerequisiteId), ResponseStatus.FailNotEnabled);
        progress.IsRedeemed = true;
        new Rewards(turn).GrantResource(ResourceType.Gems, goal.GemReward);
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>Buildings, and what leads into squads, that the player had before anybody counted.</summary>
    public static void CatchUp(Turn turn, Player player)
    {
        var records = turn.RecordsOf(player);
        foreach (var goal in turn.Content.Data.Achievements)
        {
            if (IsThere(turn, player, goal)) player.Progress(goal).Add(goal, goal.Quantity);
            if (goal.AchievementType == AchievementType.UpgradeBuilding && records.Standing(goal.StaticDataId) is > 0 and var standing)
                player.Progress(goal).Add(goal, standing - player.Progress(goal).Progress);
        }
    }

    // What leads into squads is done by whoever has it, however they came by it: a house that is being built, a squad of old.
    static bool IsThere(Turn turn, Player player, AchievementProto goal) => turn.Content.Constants.ClanConstants.AchievementIdsForClanRewards.Contains(goal.AchievementId) && goal.AchievementType switch
    {
        AchievementType.UpgradeBuilding => player.Town.OwnerNormStructs.Any(building => turn.Content.Reaches(turn.Content.Building(building.StructId), goal.StaticDataId)),
        AchievementType.JoinClan => player.User.Clan is { ClanUuid.Length: > 0 },
        _ => false,
    };

    static (long Start, int Enemies)? Battle(Player player) =>
        player.Get<Duel>() is { Enemy: { } enemy } duel ? (duel.StartTime, enemy.DefenderMonsters.Count + (enemy.Cmtd is null ? 0 : 1))
        : player.Get<Run>() is { Task: not null } run ? (run.StartTime, run.Stages.Count)
        : null;

    /// <summary>More than anybody can do in a battle of so many seconds; none for what is not told by the game.</summary>
    static int? Most(Turn turn, AchievementType type, int seconds, int enemies) => type switch
    {
        AchievementType.DefeatMonsters => Math.Min(enemies, seconds),
        AchievementType.DestroyOrbs => seconds * 30,
        AchievementType.MakeCombo => seconds * 5,
        AchievementType.CreateRocket or AchievementType.CreateGrenade => seconds * 2,
        AchievementType.CreateRainbow => seconds,
        AchievementType.TakeDamage => seconds * turn.Player.Roster.UsersMonsters.Max(zindle => turn.Skills(zindle).Health(turn.Records.Benefits)),
        _ => null,
    };

    extension(Player player)
    {
        /// <summary>How far the player is with an achievement.</summary>
        public UserAchievementProto Progress(AchievementProto goal)
        {
            var all = player.Quests.UserAchievements;
            var progress = all.FirstOrDefault(progress => progress.AchievementId == goal.AchievementId);
            if (progress is null) all.Add(progress = new() { AchievementId = goal.AchievementId });
            return progress;
        }

        public bool HasRedeemed(int achievementId) => player.Quests.UserAchievements.Any(progress => progress.AchievementId == achievementId && progress.IsRedeemed);

        /// <summary>All that leads into squads is collected.</summary>
        public bool HasSquadGoals(Turn turn) => turn.Content.Constants.ClanConstants.AchievementIdsForClanRewards.All(player.HasRedeemed);
    }

    extension(UserAchievementProto progress)
    {
        public void Add(AchievementProto goal, int amount)
        {
            if (amount < 1 || progress.IsComplete) return;
            progress.Progress = (int)Math.Min((long)progress.Progress + amount, goal.Quantity);
            progress.IsComplete = progress.Progress >= goal.Quantity;
        }
    }
}
