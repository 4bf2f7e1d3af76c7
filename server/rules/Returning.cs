using Com.Sorvik.Proto;

namespace Brindlecove.Server;

/// <summary>What is put right when a player comes back or is visited, since clocks and the game's data may have changed meanwhile.</summary>
static class Returning
{
    public static void SetRight(Turn turn, Player player)
    {
        StartTimers(turn, player);
        StoreUnknown(turn, player);
        Gifts.Fill(turn, player);
        Leagues.Place(turn.Content, player.League);
    }

    /// <summary>Leaves something for a player to read at the next start.</summary>
    public static void Leave(Player player, string text)
    {
        var news = player.Get<SendAdminMessageResponseProto>();
        news.Message += news.Message.Length == 0 ? text : $"\n\n{text}";
    }

    /// <summary>Tells what was left.</summary>
    public static void Tell(Turn turn, Player player)
    {
        var news = player.Get<SendAdminMessageResponseProto>();
        if (news.Message.Length == 0) return;
        turn.Answer(news.Clone());
        news.Message = "";
    }

    // A clock that was set back would stop all that has begun by the old one. It begins now instead, a queue as a whole. What ends,
    // such as a shield, or waits in a queue lies in the future by right.
    static void StartTimers(Turn turn, Player player)
    {
        var (now, latest) = (turn.Now, turn.Now + Timers.Grace);
        foreach (var building in player.Town.OwnerNormStructs) (building.PurchaseTime, building.LastRetrieved) = (Begun(building.PurchaseTime), Begun(building.LastRetrieved));
        foreach (var obstacle in player.Town.Obstacles) obstacle.RemovalStartTime = Begun(obstacle.RemovalStartTime);
        foreach (var zindle in player.Roster.UsersMonsters) zindle.CombineStartTime = Begun(zindle.CombineStartTime);
        foreach (var research in player.Research.UserResearchs) research.TimePurchased = Begun(research.TimePurchased);
        foreach (var job in player.MiniJobs.UserMiniJobProtos) job.TimeStarted = Begun(job.TimeStarted);
        foreach (var usage in player.Items.ItemsInUse) usage.TimeOfEntry = Begun(usage.TimeOfEntry);
        foreach (var entry in player.Campaign.UserEvents) entry.CoolDownStartTime = Begun(entry.CoolDownStartTime);
        foreach (var patient in player.Care.MonstersHealing) patient.QueuedTimeMillis = Begun(patient.QueuedTimeMillis);
        if (player.Care.Evolution is { } evolution) evolution.StartTime = Begun(evolution.StartTime);

        Shift(player.Care.Enhancements?.Feeders ?? [], feeder => feeder.ExpectedStartTimeMillis, (feeder, time) => feeder.ExpectedStartTimeMillis = time);
        Shift(player.BattleItems.BattleItemQueue, item => item.ExpectedStartTime, (item, time) => item.ExpectedStartTime = time);
        var bench = player.Get<Workbench>();
        bench.BusyUntil = Begun(bench.BusyUntil);

        var visits = player.Get<LoginDays>();
        visits.LastTime = Begun(visits.LastTime);

        var user = player.User;
        user.LastObstacleSpawnedTime = Begun(user.LastObstacleSpawnedTime);
        user.LastMiniJobSpawnedTime = Begun(user.LastMiniJobSpawnedTime);
        user.LastFreeBoosterPackTime = Begun(user.LastFreeBoosterPackTime);
        user.LastSecretGiftCollectTime = Begun(user.LastSecretGiftCollectTime);
        user.LastTeamDonationSolicitation = Begun(user.LastTeamDonationSolicitation);
        user.LastLoginTime = Begun(user.LastLoginTime);
        user.LastLogoutTime = Begun(user.LastLogoutTime);

        long Begun(long time) => time > latest ? now : time;

        void Shift<T>(ICollection<T> queue, Func<T, long> time, Action<T, long> set)
        {
            if (queue.Count == 0 || queue.Min(time) is var first && first <= latest) return;
            foreach (var entry in queue) set(entry, time(entry) - first + now);
        }
    }

    // Nothing that a player has built is thrown away because the game's data lack it for a while.
    static void StoreUnknown(Turn turn, Player player)
    {
        var (town, store, content) = (player.Town, player.Get<Storeroom>(), turn.Content);
        Move(town.OwnerNormStructs, store.Buildings, building => content.Building(building.StructId) is null);
        Move(town.Obstacles, store.Obstacles, obstacle => !content.Obstacles.ContainsKey(obstacle.ObstacleId));
        var ground = new Town(turn, player);
        Move(store.Buildings, town.OwnerNormStructs, building =>
            content.Building(building.StructId)?.Info is { } info && ground.HasSpace(building.Coordinates, info.Width, info.Height));
        Move(store.Obstacles, town.Obstacles, obstacle =>
            content.Obstacles.GetValueOrDefault(obstacle.ObstacleId) is { } kind && ground.HasSpace(obstacle.Coordinates, kind.Width, kind.Height));
    }

    static void Move<T>(IList<T> from, IList<T> to, Func<T, bool> which)
    {
        for (var i = from.Count - 1; i >= 0; i--)
        {
            if (!which(from[i])) continue;
            to.Add(from[i]);
            from.RemoveAt(i);
        }
    }
}
