/*
 * Runs a player's odd jobs from the board to the payout, with the jobs kept in the player's own
 * list. Spawn and Refresh fill that list through Bring, which picks kinds by weight in Draw and
 * rolls time and damage in Offer. A job then passes through Begin, Complete and Redeem in that
 * order. TimeStarted and TimeCompleted, zero until set, mark how far it is, and a step is refused
 * while the one before it is missing. Redeem takes the job off the list, which lets the next one
 * begin.
 */
using Com.Sorvik.Proto;
using Jobs = Brindlecove.Rules.MiniJobs;

namespace Brindlecove.Server;

/// <summary>Odd jobs: the board brings some every few hours, and one team at a time goes out.</summary>
static class MiniJobs
{
    static IList<UserMiniJobProto> All(Player player) => player.MiniJobs.UserMiniJobProtos;

    /// <summary>
    /// Searches only the list of the player who asks, so the id of a job already redeemed is
    /// refused as not existing.
    /// </summary>
    static UserMiniJobProto Job(Turn turn, string id) => All(turn.Player).FirstOrDefault(job => job.UserMiniJobUuid == id) ?? throw new Refusal(ResponseStatus.FailDoesntExist);

    public static SpawnMiniJobResponseProto Spawn(Turn turn, SpawnMiniJobRequestProto request)
    {
        var board = turn.Records.Working<MiniJobCenterProto>() ?? throw new Refusal(ResponseStatus.FailNotEnabled);
        Refusal.If(Jobs.NextAt(board, turn.Player.User.LastMiniJobSpawnedTime) > turn.Now + Timers.Grace, ResponseStatus.FailNotExpiredYet);
        // The wait starts anew even when the board was full and Bring adds nothing.
        turn.Player.User.LastMiniJobSpawnedTime = turn.Now;
        return new() { Status = ResponseStatus.Success, MiniJobs = { Bring(turn, board, Quality.NoQuality) } };
    }

    /// <summary>All that nobody has begun make way for better ones.</summary>
    public static RefreshMiniJobResponseProto Refresh(Turn turn, RefreshMiniJobRequestProto request)
    {
        var board = turn.Records.Working<MiniJobCenterProto>() ?? throw new Refusal(ResponseStatus.FailNotEnabled);
        // A positive ItemId names the item; otherwise the first refresh item whose quality equals
        // the requested one is used.
        var item = turn.Content.Items.Values.Where(item => item.ItemType == ItemType.RefreshMiniJob)
            .FirstOrDefault(item => request.ItemId > 0 ? item.ItemId == request.ItemId : item.Quality == request.MinQualitySpawned) ?? throw new Refusal(ResponseStatus.FailDoesntExist);
        Items.Take(turn, [item.ItemId], request.GemsSpent);
        // Begun jobs stay and keep taking up room on the board. ToList copies the matches first,
        // because the list must not change while it is being read.
        foreach (var job in All(turn.Player).Where(job => job.TimeStarted == 0).ToList()) All(turn.Player).Remove(job);
        return new() { Status = ResponseStatus.Success, MiniJobs = { Bring(turn, board, item.Quality) } };
    }

    public static BeginMiniJobResponseProto Begin(Turn turn, BeginMiniJobRequestProto request)
    {
        var (player, job) = (turn.Player, Job(turn, request.UserMiniJobUuid));
        // A finished job keeps its TimeStarted, so it too blocks the next one until it is
        // redeemed.
        Refusal.If(All(player).Any(other => other.TimeStarted > 0), ResponseStatus.FailAlreadyStarted);
        var team = request.UserMonsterUuids.Distinct().Select(player.FreeZindle).ToList();
        var research = turn.Records.Benefits;
        // Ids are made distinct above, so one sent twice (3 ids, 2 zindles) fails the count
        // instead of adding its strength double.
        Refusal.If(team.Count != request.UserMonsterUuids.Count
            || !Jobs.IsEnough(job.MiniJob, research, [.. team.Select(zindle => (new Zindle(turn.Content.Monsters[zindle.MonsterId], zindle.CurrentLvl), zindle.CurrentHealth))]), ResponseStatus.FailOther);
        job.TimeStarted = turn.Now;
        // Redeem finds by these ids who has to take the damage.
        job.UserMonsterUuids.Add(request.UserMonsterUuids);
        return new() { Status = ResponseStatus.Success };
    }

    /// <summary>Told twice, it stays done and costs nothing more.</summary>
    public static CompleteMiniJobResponseProto Complete(Turn turn, CompleteMiniJobRequestProto request)
    {
        var (player, job) = (turn.Player, Job(turn, request.UserMiniJobUuid));
        Refusal.If(job.TimeStarted == 0, ResponseStatus.FailNotComplete);
        if (job.TimeCompleted > 0) return new() { Status = ResponseStatus.Success };
        var left = Timers.Left(turn, player, GameActionType.MiniJob, job.UserMiniJobUuid, job.TimeStarted, Jobs.Milliseconds(job));
        // Gems are demanded only while time is left, and here, unlike with obstacles, the price
        // may come out as free.
        Refusal.If(left > 0 && request.GemCost < GemPrices.ForTime(turn.Content.Constants, left, canBeFree: true), ResponseStatus.FailInsufficientGems);
        player.Spend(ResourceType.Gems, request.GemCost);
        job.TimeCompleted = turn.Now;
        Running.Ended(turn, player, GameActionType.MiniJob, job.UserMiniJobUuid);
        new Deeds(turn).FinishedJob(job.MiniJob.Quality);
        return new() { Status = ResponseStatus.Success };
    }

    public static RedeemMiniJobResponseProto Redeem(Turn turn, RedeemMiniJobRequestProto request)
    {
        var (player, job) = (turn.Player, Job(turn, request.UserMiniJobUuid));
        Refusal.If(job.TimeCompleted == 0, ResponseStatus.FailNotComplete);
        // The damage falls due on collecting, not when the time is up. Health stops at 0 (50 less
        // 80 gives 0), and members who have left the roster are passed over.
        foreach (var zindle in player.Roster.UsersMonsters.Where(zindle => job.UserMonsterUuids.Contains(zindle.UserMonsterUuid)))
            zindle.CurrentHealth = Math.Max(0, zindle.CurrentHealth - Jobs.Damage(job));
        All(player).Remove(job);
        return new() { Status = ResponseStatus.Success, Rewards = new Rewards(turn).Grant(job.MiniJob.RewardOne, job.MiniJob.RewardTwo, job.MiniJob.RewardThree).Granted };
    }

    // As many as the board has room for. A small board has none of the better ones: those come from the larger boards then.
    static List<UserMiniJobProto> Bring(Turn turn, MiniJobCenterProto board, Quality atLeast)
    {
        var good = turn.Content.Own.MiniJobs.Where(job => job.Quality >= atLeast).ToList();
        var open = good.Where(job => job.RequiredStructId <= board.StructInfo.StructId).ToList();
        if (open.Count == 0) open = [.. good.Where(job => job.Quality == atLeast)];
        var (all, before) = (All(turn.Player), All(turn.Player).Count);
        // With 3 jobs there and a limit of 5, two are added. The check on open keeps Draw from an
        // empty list, which has no last element to fall back on.
        while (all.Count < board.GeneratedJobLimit && open.Count > 0)
        {
            // Nothing hangs there twice as long as there is something else.
            var other = open.Where(job => all.All(old => old.MiniJob.MiniJobId != job.MiniJobId)).ToList();
            all.Add(Offer(turn, Draw(turn, other.Count > 0 ? other : open)));
        }
        // New jobs go to the end of the list, so skipping the former count leaves just them.
        return [.. all.Skip(before)];
    }

    /// <summary>
    /// Picks by weight: a roll below the sum of the chances is reduced by each in turn, and the job
    /// that takes it below zero wins. With chances 5, 3 and 2, a roll of 6 becomes 1, then -2, so
    /// the second is drawn. The last job catches a rest left by rounding.
    /// </summary>
    static MiniJobProto Draw(Turn turn, List<MiniJobProto> open)
    {
        var at = turn.Chance.NextSingle() * open.Sum(job => job.ChanceToAppear);
        return open.Find(job => (at -= job.ChanceToAppear) < 0) ?? open[^1];
    }

    static UserMiniJobProto Offer(Turn turn, MiniJobProto job)
    {
        // Next leaves out its upper bound, so the 1 added here and for the damage lets the maximum
        // itself come up.
        var minutes = turn.Chance.Next(job.DurationMinMinutes, job.DurationMaxMinutes + 1);
        return new()
        {
            UserMiniJobUuid = $"{Guid.NewGuid()}", MiniJob = job, DurationMinutes = minutes, DurationSeconds = minutes * 60, BaseDmgReceived = turn.Chance.Next(job.MinDmgDealt, job.MaxDmgDealt + 1),
        };
    }
}
